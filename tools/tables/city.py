"""What a battle's city is made of: kinds, layouts, lists of templates, street objects and props."""
import re

from .source import number, numbers, span, table

ROADS_HEADER = ("Stage", "mcroadlist entries (variants 0, 1, 2, 3)")
USUAL_CIVILIANS = 3  # for the variants that have no number of their own
NAME = r"(?:mc|fx|buildingframe|\w+animator)\w*"


def templates(cell):
    """The keys of "mcbin, mctree1-mctree3" or "mcparac1 ... mcparac11", without remarks in brackets."""
    keys = []
    for first, last in re.findall(rf"\b({NAME})(?:(?:-| \.\.\. )({NAME}))?", re.sub(r"\(.*?\)", "", cell)):
        if not last:
            keys.append(first)
            continue
        stem, start = re.fullmatch(r"(.*?)(\d+)", first).groups()
        keys += [f"{stem}{n}" for n in range(int(start), int(last[len(stem):]) + 1)]
    return keys


def quoted(text):
    return re.findall(r'"([^"]+)"', text)


@table("buildingkinds", "kind templates stages hp attack firing reload pickups shelter civilians", count=60)
def buildingkinds(source):
    for kind, names, stages, *values, civilians in source.rows("Kind", "Templates (count)", "Stages"):
        keys = templates(names)
        if len(keys) != int(re.search(r"\((\d+)\)", names)[1]):
            raise ValueError(f"'{names}' gives {len(keys)} templates")
        most = numbers(civilians.split(" (")[0])
        most += [USUAL_CIVILIANS] * (len(keys) - len(most))
        yield number(kind), keys, numbers(stages), *map(number, values), most


@table("unitkinds", "kind templates hp attack firing reload tipe", count=63)
def unitkinds(source):
    header = ("Kind", "Templates", "HP", "Attack", "Firing", "Reload", "Placed as")
    for kind, names, *values, placed in source.rows(*header):
        tipe = quoted(placed)[0] if quoted(placed) else placed.split()[-1]
        yield number(kind), templates(names), *map(number, values), tipe


@table("layouts", "stage land buildings street groups", count=294)
def layouts(source):
    for stage, rows in enumerate(source.all("Lands", "Building kinds", "Street objects", "Groups")):
        for lands, buildings, street, groups in rows:
            for land in span(lands.replace("\u2013", "-")):
                pairs = [f"{kind}x{count}" for kind, count in re.findall(r"(\d+)\u00d7(\d+)", groups)]
                yield stage, land, re.findall(r"\d+", buildings), number(street), pairs


@table("templatelists", "name templates")
def templatelists(source):
    for rows in source.all("Field", "Element", "Entries in order"):
        for name, element, entries, _ in rows:
            if name == "mchumanlist":
                for stage, civilians in enumerate(entries.split(";")):
                    yield f"{name}{stage}", templates(civilians)
            elif element == "pair of templates":
                yield name, [f"fxboomerang{skin}{half}" for skin in range(1, 12) for half in (1, 2)]
            elif element.startswith(("template", "animator")):
                yield name, templates(entries)
    roads = source.rows(*ROADS_HEADER)
    for stage, variants, _ in roads:
        yield f"mcroadlist{stage}", templates(variants)
    yield "mcroadbosslist", [(templates(boss) or ["none"])[0] for _, _, boss in roads]
    for name, entries, _ in source.rows("Field", "Templates, in order", "Used as"):
        yield name, templates(entries)
    for name, entries, _ in source.rows("Field", "Content", "Reader", first="buildingframelist")[:2]:
        yield name, templates(entries)
        if name == "buildingframelist":  # indoors, wrecks have a look of their own
            yield "hallframelist", [key.replace("building", "hall") for key in templates(entries)]


@table("streetkinds", "stage kinds once", count=7)
def streetkinds(source):
    found = {}
    for stages, cell in source.rows("City", "Candidate kinds"):
        always, _, rest = cell.partition(";")
        once = re.findall(r'plus (?:a second )?"(\w+)"', rest)
        found |= {int(stage): (quoted(always), once) for stage in re.findall(r"\d", stages)}
    for stage in sorted(found):
        yield stage, *found[stage]


@table("streetobjects", "kind templates props sometimes", count=38)
def streetobjects(source):
    for kind, names, props in source.rows("Kind", "Template", "Props, in order"):
        always, _, sometimes = props.partition("51 in 100")
        yield kind, templates(names)[0], [w for w in quoted(always) if w != "state"], quoted(sometimes)


@table("props", "keyword copies templates", count=28)
def props(source):
    for keyword, copies, names in source.rows("Keyword", "Copies", "Template"):
        yield quoted(keyword)[0], number(copies), templates(names)[-1]


@table("targetkinds", "tipe list", count=37)
def targetkinds(source):
    for name, content, _ in source.rows("Field", "Content", "Reader", first="buildingframelist"):
        if name.endswith("target"):
            yield from ((tipe, name) for tipe in quoted(content))
