"""The tuning constants, and the short rows of numbers that go with them."""
import re

from .source import number, numbers, series, table


def _battle_constants(source):
    return source.rows("field", "type", "value", "meaning", "reader", first="ningenhpregenrate")


def _length(kind):
    """The 8 of "float[8]"; None for a single number."""
    brackets = re.search(r"\[(\d+)\]", kind)
    return brackets and int(brackets[1])


@table("tuning", "name value", count=43 + 40)
def constants(source):
    for _, name, _, value, _ in source.rows("Stretch", "Field", "Type", "Value"):
        yield name, number(value)
    for name, kind, value, *_ in _battle_constants(source):
        if not _length(kind):
            yield name, number(value)


@table("tuningrows", "name values")
def rows(source):
    for name, values, _ in source.rows("Field", "Values", "Meaning", first="particledelayerquality"):
        yield name, numbers(values)
    for name, kind, value, *_ in _battle_constants(source):
        if _length(kind):
            yield name, series(value, _length(kind))
    stickers = source.phrase(r"Sticker values .*")[0]
    yield "stickereffect", re.findall(r"`stickereffect\d+` (\d+)", stickers)
    yield "skilllevelreq", numbers(source.phrase(r"`skilllevelreq`: int\[5\] = (\{.*?\})")[1])
    for name in "skillupgradecost", "stagecheckpoint":
        length, value = source.phrase(rf"`{name}`: int\[(\d+)\], every entry (\d+)").groups()
        yield name, [value] * int(length)
