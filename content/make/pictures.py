"""Makes the pictures of content/art from two free picture sets.

npm pack @iconify-json/noto@1.2.9 @material-symbols/svg-700@0.47.5, unpack both, then:
python3 pictures.py NOTO/package/icons.json SYMBOLS/package/rounded ../art [NAME...]
Needs librsvg2-bin and pngquant.
"""
import json
import pathlib
import re
import sys

from draw import INK, draw

HERE = pathlib.Path(__file__).parent
GLYPHS = {  # name in the game: name in the symbol set
    "back": "arrow_back", "close": "close", "settings": "settings", "friends": "group", "mail": "mail",
    "shop": "storefront", "add": "add", "remove": "remove", "check": "check", "lock": "lock", "info": "info",
    "help": "help", "search": "search", "refresh": "refresh", "delete": "delete", "edit": "edit", "share": "share",
    "pause": "pause", "play": "play_arrow", "fast": "fast_forward", "sound_on": "volume_up",
    "sound_off": "volume_off", "music": "music_note", "next": "chevron_right",
}
# The ink line around each picture is what makes the set one game; without it greens vanish on grass.
OUTLINED = f"""<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="-4 -4 136 136">
<filter id="line" x="-10%" y="-10%" width="120%" height="120%">
<feMorphology in="SourceAlpha" operator="dilate" radius="LINE" result="m"/><feFlood flood-color="{INK}"/>
<feComposite in2="m" operator="in"/><feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter>
<g filter="url(#line)">BODY</g>EMBLEMS</svg>"""
# The small picture that tells a good from others of its family: the first at the lower right, the second at the lower left.
# Below it there is room for the number of them.
EMBLEMS = tuple(f'<g filter="url(#line)"><g transform="translate({x},54) scale(.5)">BODY</g></g>' for x in (65, -1))

# The same thing in another colour.
TURNED = '<filter id="hue"><feColorMatrix type="hueRotate" values="HUE"/></filter><g filter="url(#hue)">BODY</g>'


def emblems(icons, names):
    return "".join(place.replace("BODY", body(icons, name)) for place, name in zip(EMBLEMS, names))


def body(icons, name):
    return (icons["icons"].get(name) or icons["icons"][icons["aliases"][name]["parent"]])["body"]


def main():
    icons, symbols, out = json.load(open(sys.argv[1])), pathlib.Path(sys.argv[2]), pathlib.Path(sys.argv[3])
    asked = sys.argv[4:]
    for line in (HERE / "pictures.txt").read_text().splitlines():
        words = line.split()
        if not words or words[0][0] == "#" or (asked and words[0] not in asked):
            continue
        name, source = ([word for word in words if word != "+" and "=" not in word] * 2)[:2]
        hue = next((word[4:] for word in words if word.startswith("hue=")), "0")
        shown = body(icons, source)
        outlined = OUTLINED.replace("BODY", TURNED.replace("HUE", hue).replace("BODY", shown) if hue != "0" else shown)
        outlined = outlined.replace("EMBLEMS", emblems(icons, [word[5:] for word in words if word.startswith("with=")]))
        draw(outlined.replace("LINE", "2.6"), out / f"{name}.png", "-w", "128")
        if "+" in words:  # its line is as wide on the screen as that of a small one
            draw(outlined.replace("LINE", "1.7"), out / f"../large/{name}.png", "-w", "512")
    for name, source in GLYPHS.items():
        if not asked or f"glyph_{name}" in asked:
            svg = (symbols / f"{source}-fill.svg").read_text()
            draw(re.sub(r"<svg ", '<svg fill="#fff" ', svg, count=1), out / f"glyph_{name}.png", "-w", "64")


main()
