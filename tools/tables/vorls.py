"""What each vorl is made of: base stats, skills, mutations, skins and decorations."""
from .source import leading, number, numbers, series, table

SKILL_LEVELS = 11
MUTATION_LEVELS = 5


@table("vorls", "vorl name vorlhpbase vorlbonushpperlevel vorlragebase vorlbonusrageperlevel startingmutations", count=9)
def vorls(source):
    starting = dict(source.rows("Vorl", "Mutations at level 0"))
    for vorl, *stats in source.rows("vorl", "vorlhpbase", first="0 ragezilla"):
        yield *vorl.split(), *map(number, stats), numbers(starting[vorl])


@table("skills", "vorl slot skill skillcd skillfixedcd skillragecost skillnumba skillnumba2", count=45)
def skills(source):
    prices = [[numbers(cell) for cell in row[1:]] for row in source.rows("vorl", "skillcd")]
    for vorl, slot, skill, first, second, _ in source.rows("vorl", "slot", "skill", "skillnumba (value 1)"):
        yield (vorl, slot, skill, *(column[int(slot)] for column in prices[int(vorl)]),
               series(first, SKILL_LEVELS), series(second, SKILL_LEVELS))


@table("mutations", "vorl mutation mutationnumba mutationnumba2", count=99)
def mutations(source):
    for vorl, mutation, first, second, _ in source.rows("vorl", "mutation", "mutationnumba (value 1)"):
        yield leading(vorl), mutation, series(first, MUTATION_LEVELS), series(second, MUTATION_LEVELS)


def _by_slot(source, slots, first):
    for vorl, *values in source.rows("Vorl", *map(str, range(slots)), first=first):
        yield leading(vorl), [number(value) for value in values if value]


@table("skins", "vorl skinnumba", count=9)
def skins(source):
    return _by_slot(source, 11, first="0 ragezilla")


@table("decorations", "vorl decoreffect", count=9)
def decorations(source):
    return _by_slot(source, 16, first="0")
