"""Reads the tables beside this file. Each kind is a folder, with a file for each area of the game."""
import functools
from pathlib import Path

HERE = Path(__file__).parent


@functools.cache
def content(name):
    return (HERE / name).read_text()


def files(kind):
    """The tables of one kind, such as "pictures/land.txt"."""
    return sorted(f"{kind}/{file.name}" for file in (HERE / kind).glob("*.txt"))


def lines(name):
    """The lines of a table, without empty ones and comments."""
    return [line for line in content(name).splitlines() if line.strip() and line[0] != "#"]


def joined(entries):
    """Turns (table, name, value) entries into values by name. A name given twice ends the build."""
    values, tables, mistakes = {}, {}, []
    for table, name, value in entries:
        if name in values:
            mistakes.append(f"{name} is given twice: in {tables[name]} and in {table}")
        values[name], tables[name] = value, table
    if mistakes:
        raise SystemExit("\n".join(mistakes))
    return values
