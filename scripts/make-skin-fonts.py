#!/usr/bin/python3
"""Makes the font of the factory skins from Inter in data/fonts, with Debian's python3-fonttools. The files are
committed: only who changes them needs this.

Figures all have one width, so that values don't jump while they change, and the hyphen is a minus. Only the
characters that texts can hold are kept. They stand a little closer: the system gives each whole pixels. A text of
size 12 is 10 pixels high."""
import re
from io import BytesIO, StringIO
from pathlib import Path

from fontTools.subset import Options, Subsetter
from fontTools.ttLib import TTFont

data = Path(__file__).resolve().parent.parent / "data"
target = data / "common/Skins/fonts"
characters = [ord(bytes([code]).decode("cp1252", "ignore") or " ") for code in range(32, 256)]


def get_tabular_glyphs(font):
    table = font["GSUB"].table
    glyphs = {}
    for feature in table.FeatureList.FeatureRecord:
        if feature.FeatureTag == "tnum":
            for index in feature.Feature.LookupListIndex:
                for lookup in table.LookupList.Lookup[index].SubTable:
                    glyphs.update(getattr(lookup, "ExtSubTable", lookup).mapping)
    return glyphs


def tighten(font):
    """In parts of the font's size; figures of 12 pixels are then 7 wide."""
    figures = {font.getBestCmap()[ord(character)] for character in "0123456789+-"}
    outlines = font["CFF "].cff.topDictIndex[0].CharStrings
    for glyph, (width, bearing) in list(font["hmtx"].metrics.items()):
        if width == 0:
            continue
        narrower = width - round((0.037 if glyph in figures else 0.018) * font["head"].unitsPerEm)
        font["hmtx"][glyph] = (narrower, bearing)
        # The outline's program begins with its width, unless that is the default.
        outline = outlines[glyph]
        outline.decompile()
        if width != outline.private.defaultWidthX:
            del outline.program[0]
        outline.program.insert(0, narrower - outline.private.nominalWidthX)


def describe(file):
    text = StringIO()
    TTFont(file).saveXML(text, writeVersion=False)
    return re.sub("<checkSumAdjustment.*", "", text.getvalue())


def make(style, name, is_bold):
    font = TTFont(data / f"fonts/Inter-{style}.otf", recalcTimestamp=False)
    tabular = get_tabular_glyphs(font)
    for table in font["cmap"].tables:
        if not table.isUnicode():
            continue
        for character in "0123456789+":
            glyph = table.cmap[ord(character)]
            table.cmap[ord(character)] = tabular.get(glyph, glyph)
        minus = table.cmap[0x2212]
        table.cmap[ord("-")] = tabular.get(minus, minus)

    options = Options()
    options.layout_features = []
    options.name_IDs = [0, 1, 2, 3, 4, 5, 6, 13, 14]
    options.notdef_outline = True
    options.desubroutinize = True
    subsetter = Subsetter(options)
    subsetter.populate(unicodes=characters)
    subsetter.subset(font)
    tighten(font)

    # The size that skins give covers ascent and descent, 680 units, together.
    font["hhea"].ascent = font["OS/2"].sTypoAscender = font["OS/2"].usWinAscent = 2700

    # A changed font has a name of its own, and two styles that any system can tell apart.
    full_name = f"Tessel Sans {name}"
    for name_id, text in {1: "Tessel Sans", 2: name, 3: full_name, 4: full_name, 6: full_name.replace(" ", "-")}.items():
        font["name"].removeNames(nameID=name_id)
        font["name"].setName(text, name_id, 3, 1, 0x409)
    font["OS/2"].fsSelection = 0x20 if is_bold else 0x40
    font["OS/2"].usWeightClass = 700 if is_bold else 400
    font["head"].macStyle = int(is_bold)
    font["CFF "].cff.fontNames[0] = full_name.replace(" ", "-")
    font["OS/2"].ulCodePageRange1 = 1  # windows-1252

    made, path = BytesIO(), target / f"TesselSans-{name}.otf"
    font.save(made)
    # Versions of fonttools write the same font in different bytes: then the file stays as it is.
    if not path.exists() or describe(made) != describe(path):
        path.write_bytes(made.getvalue())


target.mkdir(parents=True, exist_ok=True)
make("Medium", "Regular", False)
make("SemiBold", "Bold", True)
