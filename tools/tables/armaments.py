"""The armaments: their effect by level, and how they move and sit."""
import re

from .source import numbers, series, table

LEVELS = 5


@table("armaments", "type armamenteffect divides aspd msx range mount", count=48)
def armaments(source):
    """Where `divides` names a tuning constant, the effect is that constant divided by the row's values."""
    for kind, effect, data, _ in source.rows("type", "effect, levels 0-4"):
        formula = re.fullmatch(r"([a-z]+) (/ .*)", effect)
        divides, values = (formula[1], formula[2].replace("/ ", "")) if formula else ("-", effect)
        yield kind, series(values, LEVELS), divides, *numbers(data)
