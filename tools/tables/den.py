"""What things cost in the den."""
from .source import number, numbers, table


@table("mutationcosts", "vorl mutation mutationcost", count=99)
def mutationcosts(source):
    prices = {row: numbers(source.phrase(rf"row {row} = (\{{.*?\}})")[1]) for row in "AB"}
    for vorl, *rows in source.rows("vorl", "m0", "m1"):
        for mutation, row in enumerate(rows):
            yield number(vorl), mutation, prices[row]


@table("decorcosts", "vorl decorcost decoramount", count=9)
def decorcosts(source):
    for vorl, prices, levels in source.rows("vorl", "item prices"):
        yield number(vorl), numbers(prices), numbers(levels)


@table("petcosts", "step petslotcost petupgradecost", count=5)
def petcosts(source):
    columns = [numbers(source.phrase(rf"`{name}` = (\{{.*?\}})")[1]) for name in ("petslotcost", "petupgradecost")]
    for step, (slot, upgrade) in enumerate(zip(*columns)):
        yield step, slot, upgrade
