"""Joins the files in "texts" into the game's five text tables."""
import re

from tables import files, joined, lines

TABLES = ("general", "popup", "contient", "opening", "serif")


def entries():
    """Yields the file, "table key", the table and the line of every text."""
    for file in files("texts"):
        table = None
        for line in lines(file):
            if heading := re.fullmatch(r"\[(\w+)\]\s*", line):
                table = heading[1]
                continue
            key, tab, _ = line.partition("\t")
            if table not in TABLES:
                raise SystemExit(f"{file}: {key} must stand below one of [{'], ['.join(TABLES)}]")
            if not tab:
                raise SystemExit(f"{file}: no tab between key and text in: {line}")
            yield file, f"[{table}] {key}", table, line


def recipes():
    """Yields the source, the name and the content of every text table."""
    texts = joined(entries()).values()
    for table in TABLES:
        yield "texts", f"def_{table}.txt", "".join(f"{line}\n" for _, own, line in texts if own == table)
