"""Draws pictures.txt: every row becomes one SVG for each of its names, and rsvg-convert a PNG."""
import itertools
import re
import subprocess
import unicodedata

PIXELS_PER_POINT = 2
LINE, CREAM, GREY = "#4a2b3d", "#fff6e2", "#b5aaa5"

# What the end of a name, when it stands in a list, does to the colours: towards which, how far.
LOOKS = {
    "Push": (LINE, 0.25), "Pop": (LINE, 0.25),
    "Mask": (GREY, 0.75), "Off": (GREY, 0.75),
    "Dark": (LINE, 0.5), "_dark": (LINE, 0.5),
    "White": ("#ffffff", 1),
}


def mix(a, b, share):
    """The colour that lies the given share of the way from a to b."""
    pairs = ((int(a[i:i + 2], 16), int(b[i:i + 2], 16)) for i in (1, 3, 5))
    return "#" + "".join(f"{round(x + (y - x) * share):02x}" for x, y in pairs)


def choices(text):
    """The values of each list in a text: "{1..3}" is 1, 2, 3 and "{,Push}" nothing and Push."""
    for inside in re.findall(r"\{(.*?)\}", text):
        span = re.fullmatch(r"(\d+)\.\.(\d+)", inside)
        yield [str(n) for n in range(int(span[1]), int(span[2]) + 1)] if span else inside.split(",")


def fill(text, values):
    values = iter(values)
    return re.sub(r"\{.*?\}", lambda _: next(values), text)


def rows(table):
    """Yields (name, values of its lists, template, size, colour, caption) for every picture."""
    for line in table.splitlines():
        if not line.strip() or line.startswith("#"):
            continue
        name, *columns = line.split(maxsplit=4)
        columns += [""] * (4 - len(columns))
        lists = list(choices(name))
        for picks in itertools.product(*(range(len(values)) for values in lists)):
            values = [values[pick] for values, pick in zip(lists, picks)]
            # Lists in the other columns go along with the name's first one, again from the start
            # when they are shorter.
            along = picks[0] if picks else 0
            yield fill(name, values), values, *(
                fill(column, [other[along % len(other)] for other in choices(column)])
                for column in columns)


class Artist:
    def __init__(self, folder):
        self.folder = folder
        self.palette = dict(line.split() for line in (folder / "palette.txt").read_text().splitlines()
                            if line and not line.startswith("#"))
        self.files = {}

    def file(self, name):
        if name not in self.files:
            self.files[name] = (self.folder / name).read_text()
        return self.files[name]

    def svg(self, values, template, size, colour, caption):
        """Fills a template: whatever stands in braces there is worked out with the names below."""
        w, h = map(float, size.split("x"))
        template, _, figure = template.partition("/")
        tint, share = next((LOOKS[value] for value in values if value in LOOKS), (LINE, 0))
        base = self.palette[colour]
        names = {
            "w": w, "h": h, "caption": caption.replace("&", "&amp;").replace("<", "&lt;"),
            "colour": base, "light": mix(base, CREAM, 0.5), "pale": mix(base, CREAM, 0.82),
            "dark": mix(base, LINE, 0.35), "deep": mix(base, LINE, 0.65),
            "line": LINE, "cream": CREAM, "white": "#ffffff",
        }
        names |= self.palette
        names |= {name: mix(value, tint, share) for name, value in names.items()
                  if str(value).startswith("#")}

        def work_out(text):
            return re.sub(r"\{(.+?)\}", lambda found: shown(eval(found[1], names)), text)

        def fit(width, height):
            """The size at which the caption fills this room, in one line."""
            ems = sum(1 if unicodedata.east_asian_width(c) in "WF" else 0.62 for c in caption)
            return min(height, width / max(ems, 1))

        def draw_figure(x, y, size):
            return (f'<svg x="{x}" y="{y}" width="{size}" height="{size}" viewBox="0 0 100 100">'
                    + work_out(self.file(f"figures/{figure}.svg")) + "</svg>") if figure else ""

        def words(x, y, size, fill=None):
            """The caption around this middle, outlined so that it reads on anything."""
            return (f'<text x="{shown(x)}" y="{shown(y + size * 0.36)}" font-size="{shown(size)}"'
                    f' font-family="\'M PLUS 1\'" font-weight="900" text-anchor="middle"'
                    f' fill="{fill or names["white"]}" stroke="{names["line"]}"'
                    f' stroke-width="{shown(size * 0.22)}" stroke-linejoin="round"'
                    f' paint-order="stroke">{names["caption"]}</text>') if caption else ""

        names |= {"fit": fit, "figure": draw_figure, "words": words, "has_figure": bool(figure)}
        return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {shown(w)} {shown(h)}"'
                f' width="{round(w * PIXELS_PER_POINT)}" height="{round(h * PIXELS_PER_POINT)}">\n'
                + work_out(self.file("templates/common.svg") + self.file(f"templates/{template}.svg"))
                + "</svg>\n")


def shown(value):
    return f"{value:.5g}" if isinstance(value, float) else str(value)


def recipes(folder):
    artist = Artist(folder)
    return {name: artist.svg(*row) for name, *row in rows((folder / "pictures.txt").read_text())}


def draw(svg, file):
    subprocess.run(["rsvg-convert", "-o", file], input=svg.encode(), check=True)
