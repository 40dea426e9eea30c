"""What a player can strive for: quests and secrets."""
from .source import number, series, span, table


@table("quests", "template lowest highest vorl requirement", count=128)
def quests(source):
    for template, targets, vorl, requirement, _ in source.rows("Template", "Target range"):
        yield template, span(targets)[0], span(targets)[-1], number(vorl), number(requirement)


@table("secrets", "secret goal prize achievement", count=53)
def secrets(source):
    for which, goals, prize, _ in source.rows("Secret", "Goal", "Prize text"):
        for secret, goal in zip(span(which), series(goals, len(span(which)))):
            yield secret, goal, number(prize), f"secret{secret + 1}"
