"""What every converter needs: finding a table in the documents and reading its cells.

A converter is a function from the Source to rows, in any module of this folder:

    @table("towers", "kind hp costs", count=12)
    def towers(source):
        for kind, hp, costs in source.rows("Kind", "Hit points", "Costs"):
            yield leading(kind), number(hp), series(costs, 5)

A cell may be a text, a number or a list; a list is written with blanks
between its entries, and as "-" when it is empty.
"""
import re
from collections import namedtuple
from decimal import Decimal

NUMBER = r"-?\d+(?:\.\d+)?"

Converter = namedtuple("Converter", "name columns count rows")
CONVERTERS = []


class NotFound(Exception):
    """The documents do not hold what a converter looks for."""


def table(name, columns, count=None):
    """Announces the converter of content/tables/NAME.tsv, which must give `count` rows."""
    def announce(rows):
        CONVERTERS.append(Converter(name, columns.split(), count, rows))
        return rows
    return announce


class Source:
    """All documents as one text. Tables are known by the first cells of their header."""

    def __init__(self, text):
        self.text = text.replace("\u2212", "-")
        self.tables = [[_cells(line) for line in block.splitlines()]
                       for block in re.findall(r"(?:^\|.*\n?)+", self.text, re.MULTILINE)]

    def all(self, *header):
        """The rows of every table whose header begins so, table by table."""
        return [lines[2:] for lines in self.tables if tuple(lines[0][:len(header)]) == header]

    def rows(self, *header, first=None):
        """The rows of the table whose header begins so; `first` tells alike tables apart by their first cell."""
        found = [rows for rows in self.all(*header) if first in (None, rows[0][0])]
        if not found:
            raise NotFound("table headed " + " | ".join(header))
        if any(rows != found[0] for rows in found):
            raise ValueError("several tables are headed " + " | ".join(header))
        return found[0]

    def phrase(self, pattern):
        """The match of a regular expression in the running text."""
        match = re.search(pattern, self.text)
        if not match:
            raise NotFound(f"phrase like {pattern}")
        return match


def _cells(line):
    return [cell.strip().replace("`", "") for cell in re.split(r"(?<!\\)\|", line.strip())[1:-1]]


def number(cell):
    if not re.fullmatch(NUMBER, cell):
        raise ValueError(f"'{cell}' is no number")
    return Decimal(cell)


def leading(cell):
    """The 3 of "3 vetteris"."""
    return number(cell.split()[0])


def numbers(cell):
    """The numbers of "1, 2, 3" or "{1, 2, 3}"."""
    return [number(item.strip()) for item in cell.strip("{}").split(",")]


def span(cell):
    """Every whole number of "42-44", or the one of "42"."""
    first, _, last = cell.partition("-")
    return range(int(first), int(last or first) + 1)


def series(cell, length):
    """A row of `length` values, unless it is "empty" or a remark such as "(9 entries)" says otherwise.

    Understood are "a to b, step d", "0 at every level", "1 each" and a plain list.
    """
    if remark := re.search(r"\s*\((\d+) entries.*\)$", cell):
        cell, length = cell[:remark.start()], int(remark[1])
    if cell == "empty":
        return []
    if steps := re.fullmatch(rf"({NUMBER}) to ({NUMBER}), step ({NUMBER})", cell):
        first, last, step = map(Decimal, steps.groups())
        values = [first + step * index for index in range(length)]
        if values[-1] != last:
            raise ValueError(f"'{cell}' does not have {length} values")
    elif same := re.fullmatch(rf"({NUMBER}) (?:each|(?:at|for) every \w+)", cell):
        values = [Decimal(same[1])] * length
    else:
        values = numbers(cell)
    if len(values) != length:
        raise ValueError(f"'{cell}' does not have {length} values")
    return values


def cell_text(cell):
    if isinstance(cell, (list, tuple)):
        return " ".join(map(cell_text, cell)) or "-"
    if isinstance(cell, Decimal):
        return format(cell.normalize(), "f")
    return str(cell)
