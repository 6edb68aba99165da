"""Writes the animations of the tables in "animations", as docs/keyframes.md describes them."""
from pictures import PIXELS_PER_POINT
from tables import files, lines


def sprites(name, sheets):
    """Yields the sprites' names: for "419x344*23", "Star_419x344.png", "Star_419x344_2.png"..."""
    for size, count in (sheet.split("*") for sheet in sheets):
        yield f"{name}_{size}.png"
        yield from (f"{name}_{size}_{i}.png" for i in range(2, int(count) + 1))


def animation(line):
    """The name and the text of the animation that a line describes."""
    name, *sheets, frames_each, x, y = line.split()
    frames_each, x, y = int(frames_each), float(x) * PIXELS_PER_POINT, float(y) * PIXELS_PER_POINT
    pictures = list(sprites(name, sheets))
    turns = ", ".join(f"{i * frames_each} picture {picture}" for i, picture in enumerate(pictures))
    return f"{name}.sam", "\n".join([
        f"size {2 * x:g} 0",
        *(f"sprite {picture} none opacity 0" for picture in pictures),
        f"sprite Shown none at {x:g} {y:g}",
        f"section {name} {len(pictures) * frames_each}",
        f"Shown {turns}", ""])


def recipes():
    """Yields the table, the name and the text of every animation."""
    for table in files("animations"):
        for line in lines(table):
            try:
                yield table, *animation(line)
            except ValueError as error:
                raise SystemExit(f"{table}: {line}: {error}") from error
