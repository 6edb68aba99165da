"""The game's font: a headline font, with missing symbols added from a second font."""
from pathlib import Path
from unicodedata import normalize

FONT = Path("/usr/share/fonts/opentype/mplus/Mplus1-Black.otf")
SYMBOL_FONT = Path("/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf")
HEARTS = "♥♡"
# Signs that the second font has under another number.
ALIKE = {"〇": "○", "《": "⟪", "》": "⟫", "〔": "❲", "〕": "❳"}
# Wide letters and signs, as Japanese input methods type them: drawn as the narrow ones.
WIDE = ("＂＃＄￥％＆＇＊，－．／；＜＞＠ＡＢＣＤＥＦＧＨＩＪＫＬＭＮＯＰＱＲＳＴＵＶＷＸＹＺ［＼］＾＿｀"
        "ａｂｃｄｅｆｇｈｉｊｋｌｍｎｏｐｑｒｓｔｕｖｗｘｙｚ｛｜｝～")
# Half-width kana, with which many players write their names: the usual ones at half their width.
NARROW = [chr(code) for code in range(0xFF61, 0xFFA0)]
# Signs that neither font has, as the corners of their outlines.
OUTLINES = {
    "【": [(480, -70), (930, -70), (770, 130), (710, 380), (770, 630), (930, 830), (480, 830)],
    "】": [(520, -70), (520, 830), (70, 830), (230, 630), (290, 380), (230, 130), (70, -70)],
    "＋": [(410, 20), (590, 20), (590, 290), (860, 290), (860, 470), (590, 470), (590, 740),
          (410, 740), (410, 470), (140, 470), (140, 290), (410, 290)],
}
EM = 1000  # font units; every added symbol is this wide
GROWTH = 1.25  # the scale of symbols from the second font


def recipe():
    """A text that changes whenever one of the fonts or this program does."""
    return f"{FONT.stat().st_mtime_ns} {SYMBOL_FONT.stat().st_mtime_ns}\n{Path(__file__).read_text()}"


def is_japanese(symbol):
    """Whether the symbol is one of those that Japanese input methods offer."""
    try:
        return bool(symbol.encode("cp932"))
    except UnicodeEncodeError:
        return False


def make(_, file):
    # Imported here because the import is slow, and most builds find the font in the cache.
    from fontTools.pens.t2CharStringPen import T2CharStringPen
    from fontTools.pens.transformPen import TransformPen
    from fontTools.ttLib import TTFont

    font, other = TTFont(FONT), TTFont(SYMBOL_FONT)
    top = font["CFF "].cff.topDictIndex[0]
    shapes, names = other.getGlyphSet(), other.getBestCmap()
    own_shapes, own_names = font.getGlyphSet(), font.getBestCmap()
    scale = GROWTH * EM / other["head"].unitsPerEm
    symbols = [chr(code) for code in names if code not in own_names and is_japanese(chr(code))]
    for symbol in [*HEARTS, *ALIKE, *symbols, *WIDE, *NARROW, *OUTLINES]:
        width = EM // 2 if symbol in NARROW else EM
        pen = T2CharStringPen(width, shapes)
        if symbol in OUTLINES:
            first, *corners = OUTLINES[symbol]
            pen.moveTo(first)
            for corner in corners:
                pen.lineTo(corner)
            pen.closePath()
        elif symbol in WIDE or symbol in NARROW:
            shape = own_shapes[own_names[ord(normalize("NFKC", symbol))]]
            # A voicing mark's shape stands at the right end, where its kana would be below it.
            left = -0.3 * EM if symbol in "ﾞﾟ" else (EM - shape.width) / 2
            shape.draw(TransformPen(pen, (width / EM, 0, 0, 1, left * width / EM, 0)))
        else:
            shape = shapes[names[ord(ALIKE.get(symbol, symbol))]]
            left = (EM - scale * shape.width) / 2
            shape.draw(TransformPen(pen, (scale, 0, 0, scale, left, (1 - GROWTH) * 0.38 * EM)))

        name = f"uni{ord(symbol):04X}"
        glyphs = top.CharStrings
        glyphs.charStrings[name] = len(glyphs.charStringsIndex)
        glyphs.charStringsIndex.append(pen.getCharString(top.Private, top.GlobalSubrs))
        top.charset.append(name)
        # A voicing mark stands over its kana, and would leave a gap before the next one.
        room = EM // 10 if symbol in "ﾞﾟ" else width
        font["hmtx"][name] = font["vmtx"][name] = (room, 0)
        for table in font["cmap"].tables:
            table.cmap[ord(symbol)] = name
    font.setGlyphOrder(top.charset)
    font.save(file)
