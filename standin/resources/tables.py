"""Reads the tables beside this file. Each kind is a folder, with a file for each area of the game."""
import functools
from pathlib import Path

HERE = Path(__file__).parent


@functools.cache
def content(name):
    try:
        return (HERE / name).read_text("utf-8-sig")  # some editors begin a file with a BOM
    except UnicodeDecodeError as error:
        line = error.object.count(b"\n", 0, error.start) + 1
        raise SystemExit(f"{name}: line {line} isn't UTF-8") from error


def files(kind):
    """The tables of one kind, such as "pictures/land.txt"."""
    return sorted(f"{kind}/{file.name}" for file in (HERE / kind).glob("*.txt"))


def lines(name):
    """The lines of a table, without empty ones and comments."""
    return [line for line in content(name).splitlines() if line.strip() and line[0] != "#"]


def joined(entries):
    """Turns entries (table, name, ...) into (table, ...) by name. A name given twice ends the build."""
    by_name, mistakes = {}, []
    for table, name, *more in entries:
        if name in by_name:
            mistakes.append(f"{name} is given twice: in {by_name[name][0]} and in {table}")
        by_name[name] = table, *more
    if mistakes:
        raise SystemExit("\n".join(mistakes))
    return by_name
