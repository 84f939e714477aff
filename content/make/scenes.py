"""Makes the large pictures of content/art from the small ones: login, start, loading and logo.

python3 scenes.py ../art ../fonts/bold.otf
Needs librsvg2-bin, imagemagick and pngquant.
"""
import base64
import pathlib
import subprocess
import sys

INK = "#3A2A4D"
WIDTH, HEIGHT = 750, 1334


def picture(art, name, x, y, size, flip=False):
    data = base64.b64encode((art / f"{name}.png").read_bytes()).decode()
    turn = f' transform="translate({2 * x + size},0) scale(-1,1)"' if flip else ""
    return f'<image x="{x}" y="{y}" width="{size}" height="{size}"{turn} href="data:image/png;base64,{data}"/>'


def cloud(x, y, size):
    puffs = [(0, 0, 1), (0.9, -0.35, 1.2), (1.9, 0, 1)]
    return "".join(f'<circle cx="{x + dx * size}" cy="{y + dy * size}" r="{r * size}" fill="#fff" opacity=".85"/>'
                   for dx, dy, r in puffs)


def bed(x, y, plants, art):
    width = 40 + 124 * len(plants)
    parts = [f'<rect x="{x}" y="{y}" width="{width}" height="92" rx="20" fill="#7C4A2F" stroke="{INK}" stroke-width="4"/>',
             f'<rect x="{x + 2}" y="{y + 2}" width="{width - 4}" height="76" rx="18" fill="#A8683F"/>',
             f'<rect x="{x + 12}" y="{y + 8}" width="{width - 24}" height="10" rx="5" fill="#fff" opacity=".14"/>']
    parts += [picture(art, name, x + 22 + 124 * i, y - 62, 116) for i, name in enumerate(plants)]
    return "".join(parts)


def scene(art, sky, beds, guests):
    top, horizon = sky
    return f"""<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT}">
<defs><linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="{top}"/><stop offset="1" stop-color="{horizon}"/>
</linearGradient></defs>
<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/>
<circle cx="610" cy="190" r="120" fill="#FFF3B8" opacity=".5"/><circle cx="610" cy="190" r="78" fill="#FFE27A"/>
{cloud(70, 250, 46)}{cloud(430, 420, 34)}{cloud(560, 90, 26)}
<path d="M0 640 Q190 520 420 620 T750 570 V1334 H0Z" fill="#B4E08A"/>
<path d="M0 700 Q240 610 480 690 T750 670 V1334 H0Z" fill="#A0D977"/>
<path d="M0 760 Q300 700 750 770 V1334 H0Z" fill="#8FD06B"/>
<path d="M300 760 Q420 900 260 1060 T330 1334 H520 Q400 1180 470 1050 T400 765Z" fill="#E8CB94"/>
{beds}{guests}</svg>"""


def save(svg, target):
    png = subprocess.run(["rsvg-convert"], input=svg.encode(), stdout=subprocess.PIPE, check=True).stdout
    small = subprocess.run(["pngquant", "128", "--strip", "-"], input=png, stdout=subprocess.PIPE, check=True).stdout
    target.write_bytes(small)


def title(font, text, target):
    def letters(fill, stroke, width):
        return ["-fill", fill, "-stroke", stroke, "-strokewidth", str(width), "-annotate", "+0+0", text]
    png = subprocess.run(["convert", "-size", "620x200", "xc:none", "-font", str(font), "-pointsize", "138",
                          "-gravity", "center", *letters(INK, INK, 30), *letters("#fff", "#fff", 14),
                          *letters("#F24B5B", "none", 0), "png:-"], stdout=subprocess.PIPE, check=True).stdout
    target.write_bytes(subprocess.run(["pngquant", "64", "--strip", "-"], input=png, stdout=subprocess.PIPE,
                                      check=True).stdout)


def main():
    art, font = pathlib.Path(sys.argv[1]), pathlib.Path(sys.argv[2])
    left = bed(30, 860, ["sunflower", "tulip"], art) + bed(460, 930, ["cactus", "corn"], art)
    near = bed(-30, 1120, ["rose", "mushroom"], art) + bed(490, 1180, ["pumpkin", "carrot"], art)
    heroes = picture(art, "hero", 60, 560, 170) + picture(art, "heroine", 190, 580, 160)
    foes = picture(art, "slime", 600, 620, 100, True) + picture(art, "snail", 490, 610, 110)
    save(scene(art, ("#6CC5F2", "#DDF5EC"), left + near, heroes + foes), art / "login.png")
    save(scene(art, ("#F7B267", "#FFE9C9"), left + near, picture(art, "cat", 90, 600, 140)), art / "start.png")
    save(scene(art, ("#5B6FC9", "#C9D8F5"), left, picture(art, "owl", 560, 560, 130) + heroes), art / "loading.png")
    title(font, "合成花园", art / "logo.png")


main()
