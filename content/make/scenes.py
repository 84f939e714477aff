"""Makes the large pictures of content/art that are composed of others: login, start, loading and logo.

python3 scenes.py ../art ../fonts
Needs librsvg2-bin and pngquant, and the files of pictures.py and drawings.sh.
"""
import base64
import os
import pathlib
import re
import sys
import tempfile

from draw import draw

HERE = pathlib.Path(__file__).parent
WIDTH, HEIGHT = 750, 1334


def drawing(name, x, y, scale=1.0):
    """One of the drawings beside this script; its ids become its own."""
    svg = (HERE / "drawings" / f"{name}.svg").read_text()
    drawing.count += 1
    for mark in set(re.findall(r' id="(\w+)"', svg)):
        own = f"{mark}_{drawing.count}"
        svg = svg.replace(f' id="{mark}"', f' id="{own}"').replace(f"url(#{mark})", f"url(#{own})")
        svg = svg.replace(f'href="#{mark}"', f'href="#{own}"')
    inside = svg[svg.index(">", svg.index("<svg")) + 1:svg.rindex("</svg>")]
    return f'<g transform="translate({x},{y}) scale({scale})">{inside}</g>'


drawing.count = 0


def picture(art, name, x, y, size):
    """Its lower middle stands at that point."""
    data = base64.b64encode((art.parent / "large" / f"{name}.png").read_bytes()).decode()
    return f'<image x="{x - size / 2}" y="{y - size}" width="{size}" height="{size}" href="data:image/png;base64,{data}"/>'


def shadow(x, y, width):
    return f'<ellipse cx="{x}" cy="{y}" rx="{width / 2}" ry="{width / 9}" fill="#1A1030" opacity=".22"/>'


def guest(art, name, x, y, size):
    """Those who end at the chest stand behind grass."""
    if name in ("hero", "heroine"):
        return picture(art, name, x, y, size) + drawing("tufts", x - 85, y - 34)
    return shadow(x, y - 6, size * 0.7) + picture(art, name, x, y, size)


def bed(art, x, y, plants):
    parts = [drawing("bed", x, y)]
    parts += [picture(art, name, x + 66 + 98 * i, y + 66, 112) for i, name in enumerate(plants)]
    return "".join(parts)


def garden(art, guests, light=""):
    beds = [(24, 585, ["sunflower", "tulip"]), (498, 585, ["rose", "cactus"]),
            (2, 740, ["corn", "mushroom"]), (518, 740, ["lotus", "pumpkin"])]
    return (f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="{WIDTH}" '
            f'height="{HEIGHT}">{drawing("garden", 0, 0)}{shadow(375, 556, 250)}{picture(art, "home", 375, 568, 236)}'
            + "".join(bed(art, *each) for each in beds)
            + "".join(guest(art, *each) for each in guests)
            + light + "</svg>")


def save(svg, art, name):
    for zoom, target in ((1, art / f"{name}.png"), (1.5, art.parent / "large" / f"{name}.png")):
        draw(svg, target, "-z", str(zoom), "--unlimited", quality="75-95")


def logo(fonts, text, target):
    letters = 'x="310" y="146" text-anchor="middle" font-family="Noto Sans CJK SC" font-weight="bold" font-size="136"'
    line = 'stroke-linejoin="round" fill="none"'
    svg = f"""<svg xmlns="http://www.w3.org/2000/svg" width="620" height="200">
<defs><linearGradient id="gold" x2="0" y2="1"><stop offset="0.15" stop-color="#FFF3B0"/><stop offset=".5" stop-color="#FFD03C"/>
<stop offset="1" stop-color="#FF8A1C"/></linearGradient></defs>
<text {letters} {line} stroke="#1A1030" stroke-opacity=".3" stroke-width="34" transform="translate(0,10)">{text}</text>
<text {letters} {line} stroke="#34186F" stroke-width="34">{text}</text>
<text {letters} {line} stroke="#7443CC" stroke-width="22" transform="translate(0,-2)">{text}</text>
<text {letters} {line} stroke="#8A3E00" stroke-width="9">{text}</text>
<text {letters} fill="url(#gold)">{text}</text>{drawing("leaf", 528, 6, 0.95)}</svg>"""
    with tempfile.TemporaryDirectory() as cache:
        config = pathlib.Path(cache) / "fonts.conf"
        config.write_text(f"<fontconfig><dir>{fonts.resolve()}</dir><cachedir>{cache}</cachedir></fontconfig>")
        draw(svg, target, "-z", "2", env={**os.environ, "FONTCONFIG_FILE": str(config)})


def main():
    art, fonts = pathlib.Path(sys.argv[1]), pathlib.Path(sys.argv[2])
    heroes = [("heroine", 294, 832, 148), ("hero", 446, 850, 148), ("dog", 366, 902, 92)]
    save(garden(art, heroes), art, "login")
    save(garden(art, [("cat", 372, 770, 96)]), art, "start")
    evening = f'<rect width="{WIDTH}" height="{HEIGHT}" fill="#3A1F7A" opacity=".42"/>'
    save(garden(art, [("owl", 375, 770, 110)], evening), art, "loading")
    logo(fonts, "合成花园", art / "logo.png")


main()
