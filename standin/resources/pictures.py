"""Draws the tables in "pictures": each picture is written as SVG, and rsvg-convert makes the PNG."""
import functools
import itertools
import math
import re
import subprocess
import unicodedata
import xml.sax.saxutils

from tables import content, files, lines

PIXELS_PER_POINT = 2
LINE, CREAM, GREY, WHITE = "#4a2b3d", "#fff6e2", "#b5aaa5", "#ffffff"

# These values in a name's list tint the picture: the colour that is mixed in, and its share.
LOOKS = {
    "Push": (LINE, 0.25), "Pop": (LINE, 0.25),
    "Mask": (GREY, 0.7), "Off": (GREY, 0.7),
    "Dark": (LINE, 0.5), "_dark": (LINE, 0.5), "Back": (LINE, 0.8),
    "White": (WHITE, 1),
}


# --- The table

def lists(text):
    """The values of each list in a text: "{1..3}" is 1, 2, 3 and "{,Push}" nothing and Push."""
    for inside in re.findall(r"\{(.*?)\}", text):
        span = re.fullmatch(r"(\d+)\.\.(\d+)", inside)
        yield [str(n) for n in range(int(span[1]), int(span[2]) + 1)] if span else inside.split(",")


def fill(text, values):
    values = iter(values)
    return re.sub(r"\{.*?\}", lambda _: next(values), text)


def matching_index(name, picks, other):
    """The index in `other`, a list in another column, that goes with the picks of the name's lists."""
    same = (i for (i, _), values in zip(picks, lists(name)) if len(values) == len(other))
    return next(same, picks[0][0] if picks else 0) % len(other)


def pictures(table):
    """Yields every picture's name, its columns and the values that its name took from lists."""
    above = []
    for line in lines(table):
        name, *columns = line.split(maxsplit=4)
        columns = [re.sub(r'(?<!\S)"(?!\S)', lambda _: other, column) for column, other
                   in itertools.zip_longest(columns, above[:len(columns)], fillvalue="")]
        above = columns
        for picks in itertools.product(*(enumerate(values) for values in lists(name))):
            values = [value for _, value in picks]
            yield fill(name, values), [
                fill(column, [other[matching_index(name, picks, other)]
                              for other in lists(column)])
                for column in columns], values


# --- Drawing

def mix(a, b, share):
    """The colour that lies this share of the way from a to b."""
    pairs = ((int(a[i:i + 2], 16), int(b[i:i + 2], 16)) for i in (1, 3, 5))
    return "#" + "".join(f"{round(x + (y - x) * share):02x}" for x, y in pairs)


@functools.cache
def colours(name, look):
    """All colours by name, and the tones of a picture's main one."""
    palette = dict(line.split() for line in lines("palette.txt"))
    if name not in palette:
        raise LookupError(f'palette.txt has no colour "{name}"')
    own = palette[name]
    tones = {"colour": own, "light": mix(own, CREAM, 0.5), "pale": mix(own, CREAM, 0.82),
             "dark": mix(own, LINE, 0.35), "deep": mix(own, LINE, 0.65),
             "line": LINE, "cream": CREAM, "white": WHITE}
    return {name: mix(colour, *look) for name, colour in (palette | tones).items()}


def shown(value):
    return f"{value:.5g}" if isinstance(value, float) else str(value)


@functools.cache
def compiled(expression):
    return compile(expression.strip(), "<template>", "eval")


class Cell:
    """One drawing of a template. The template's expressions in braces can use these names:
    the colours, w, h, cell (counted from 0, in a sheet), caption, and the functions below."""

    def __init__(self, template, size, tones, caption, cell, count):
        self.template, _, self.figure_name = template.partition("/")
        self.tones = tones
        self.caption = caption
        self.names = tones | {
            "w": size[0], "h": size[1], "cell": cell, "caption": caption,
            # Heads of animated characters have no shoulders, and look to the right. A portrait's
            # trunk goes on to the picture's lower edge.
            "bust": "none" if self.template == "head" else "inline",
            "hem": 110 if self.template == "portrait" else 92,
            "gaze": 7 if self.template == "head" else 0,
            "has_figure": bool(self.figure_name), "figure": self.figure, "words": self.words,
            "t": self.moment(cell, count), "star": self.star, "fit": self.fit,
            "sin": lambda turns: math.sin(turns * math.tau),
            "template": lambda name: self.drawn(f"templates/{name}.svg"),
            "lighter": lambda colour: mix(colour, tones["cream"], 0.5),
            "darker": lambda colour: mix(colour, tones["line"], 0.35),
            # The ground of panels, on which the game's scarlet texts must be legible.
            "ground": lambda colour: mix(colour, "#000000", 0.45)}

    def moment(self, cell, count):
        """An effect's progress, from 0 to 1: by the cell of its sheet, or by a caption such as "3/8"
        when the effect is a row of single pictures."""
        frame = re.fullmatch(r"(\d+)/(\d+)", self.caption)
        if frame:
            cell, count = int(frame[1]) - 1, int(frame[2])
        return cell / max(1, count - 1)

    def star(self, x, y, points, outer, inner, turn=0):
        """The corners of a star, for a polygon."""
        return " ".join(
            f"{x + math.sin(angle) * r:.4g},{y - math.cos(angle) * r:.4g}"
            for i, r in enumerate([outer, inner] * points)
            for angle in [math.radians(turn + i * 180 / points)])

    def drawn(self, file):
        return re.sub(r"\{(.+?)\}", lambda found: shown(eval(compiled(found[1]), self.names)),
                      content(file))

    def fit(self, width, height):
        """The font size at which the caption fills this box, in one line."""
        ems = sum(1 if unicodedata.east_asian_width(c) in "WF" else 0.34 if c == "." else 0.62
                  for c in self.caption)
        return min(height, width / max(ems, 0.3))

    def words(self, x, y, size, fill=None, text=None):
        """The caption or another text centred on x and y, outlined to be legible on any ground."""
        text = text or self.caption
        if not text:
            return ""
        return (f'<text x="{shown(x)}" y="{shown(y + size * 0.36)}" text-anchor="middle"'
                f' font-family="\'M PLUS 1\'" font-weight="900" font-size="{shown(size)}"'
                f' fill="{fill or self.tones["white"]}" stroke="{self.tones["line"]}"'
                f' stroke-width="{shown(size * 0.22)}" stroke-linejoin="round" paint-order="stroke">'
                f'{xml.sax.saxutils.escape(text)}</text>')

    def figure(self, x, y, size, stroke=4.5, name="", colour=""):
        """Draws the picture's figure, or the one called `name`, scaled from its square of 100 to
        `size`. `colour` replaces the picture's main colour."""
        name = name or self.figure_name
        if not name:
            return ""
        if colour:
            other = Cell(name, (size, size), colours(colour, (LINE, 0)), "", 0, 1)
            drawing = other.drawn("templates/common.svg") + other.figure(x, y, size, stroke, name)
            # SVG ids hold for the whole picture, so the recoloured ones get a prefix.
            return re.sub(r'(id="|url\(#|href="#)', rf"\1{colour}-", drawing)
        return (f'<svg x="{shown(x)}" y="{shown(y)}" width="{shown(size)}" height="{shown(size)}"'
                f' viewBox="0 0 100 100" overflow="visible" stroke="{self.tones["line"]}"'
                f' stroke-width="{stroke}"'
                ' stroke-linejoin="round" stroke-linecap="round">'
                f'{self.drawn(f"figures/{name}.svg")}</svg>')


def svg(values, template, size, colour, caption=""):
    w, h, columns, rows = (float(n or 1) for n in
                           re.fullmatch(r"([\d.]+)x([\d.]+)(?:\*(\d+)(?:x(\d+))?)?", size).groups())
    count = int(columns * rows)
    captions = caption.split() if count > 1 and " " in caption else [caption] * count
    tones = colours(colour, next((LOOKS[value] for value in values if value in LOOKS), (LINE, 0)))
    parts = []
    for i in range(count):
        cell = Cell(template, (w, h), tones, captions[i] if i < len(captions) else "", i, count)
        x, y = i % columns * w, i // columns * h
        parts += [cell.drawn("templates/common.svg") if i == 0 else "",
                  f'<svg x="{shown(x)}" y="{shown(y)}" width="{shown(w)}" height="{shown(h)}">\n',
                  cell.drawn(f"templates/{cell.template}.svg"), "</svg>\n"]
    w, h = w * columns, h * rows
    return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {shown(w)} {shown(h)}"'
            f' width="{round(w * PIXELS_PER_POINT)}" height="{round(h * PIXELS_PER_POINT)}">\n'
            f'{"".join(parts)}</svg>\n')


def recipes():
    """Yields the table, the name and the SVG text of every picture."""
    for table in files("pictures"):
        for name, columns, values in pictures(table):
            try:
                yield table, name, svg(values, *columns)
            except Exception as error:
                raise SystemExit(
                    f"{table}: {name} {columns}: {type(error).__name__}: {error}") from error


def draw(recipe, file):
    subprocess.run(["rsvg-convert", "-o", file], input=recipe.encode(), check=True)
