"""Makes the pictures of the battlefield in content/art: the field with its paths, the board, what flies, and each plant as
it looks after every merge.

python3 battle.py NOTO/package/icons.json ../art
Needs librsvg2-bin and pngquant; the picture set is that of pictures.py.
"""
import colorsys
import json
import math
import pathlib
import random
import re
import sys

from draw import INK, draw

HEAD = '<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" '

# --- The field. A hundred pixels are one unit of the world; its middle is x = 500, the hero stands at y = 1020.
WIDTH, HEIGHT, TOP = 1000, 1640, 11.2
SAND_END = 1053
# Where monsters walk: the paths of the garden's maps (content/battle/garden/tables/MonsterPathConfig.txt).
PATHS = [[(-3, 4.4), (-0.6, 4.4), (-0.6, 3.3), (-2.9, 3.3), (-2.9, 2.2), (-0.5, 2.2), (-0.3, 1.2)]]
PATHS.append([(-x, z) for x, z in PATHS[0]])


def place(x, z):
    return f"{500 + x * 100:.0f} {(TOP - z) * 100:.0f}"


def gradient(name, *stops):
    colors = "".join(f'<stop offset="{at}" stop-color="{color}"/>' for at, color in stops)
    return f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1">{colors}</linearGradient>'


LAWN = gradient("lawn", (0, "#A6E066"), (1, "#62AE3A"))


def lanes():
    lines = ["M" + " L".join(place(*point) for point in path) for path in PATHS]
    widths = ((78, "#C8924E"), (70, "#DFB06B"), (50, "#E6BB7B"))
    trodden = "".join(f'<path d="{line}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linejoin="round" '
                      'stroke-linecap="round"/>' for width, color in widths for line in lines)
    return f'<g opacity=".5">{trodden}<ellipse cx="500" cy="1016" rx="92" ry="40" fill="#DFB06B"/></g>'


def ripple(x, y, length):
    return (f'<path d="M{x} {y} q{length / 2:.0f} {-length / 5:.0f} {length} 0 t{length} 0" fill="none" '
            'stroke="#D2A25E" stroke-width="4" stroke-linecap="round" opacity=".45"/>')


def pebble(x, y, size):
    return (f'<ellipse cx="{x + 1}" cy="{y + size * .35:.1f}" rx="{size}" ry="{size * .7:.1f}" fill="#B78549" opacity=".5"/>'
            f'<ellipse cx="{x}" cy="{y}" rx="{size}" ry="{size * .7:.1f}" fill="#FBEBC8"/>'
            f'<ellipse cx="{x - size * .25:.1f}" cy="{y - size * .2:.1f}" rx="{size * .45:.1f}" ry="{size * .25:.1f}" fill="#fff" opacity=".8"/>')


def bush(x, y, size):
    puffs = ((-.5, .1, .62), (.5, .1, .62), (0, -.25, .8))
    def circles(color, shift, part):
        return "".join(f'<circle cx="{x + dx * size:.1f}" cy="{y + (dy + shift) * size:.1f}" r="{r * size * part:.1f}" fill="{color}"/>'
                       for dx, dy, r in puffs)
    return (f'<ellipse cx="{x}" cy="{y + size * .7:.1f}" rx="{size * 1.3:.1f}" ry="{size * .26:.1f}" fill="#2D5B2A" opacity=".25"/>'
            + circles("#4C9A3A", .12, 1) + circles("#63B94C", 0, .94) + circles("#86D368", -.12, .6))


def hedge(side, edge, start):
    """With waves towards the sand; where that ends, it goes on below the board."""
    points, y = [], start
    while y < SAND_END + 30:
        points.append((edge + random.uniform(-9, 9), y))
        y += 46
    points[-1] = (edge - 70, points[-1][1])
    def line(shift):
        return " ".join(f"Q{500 + side * (x - 26 + shift):.0f} {y + 23} {500 + side * (x + shift):.0f} {y + 46}" for x, y in points)
    outer, low, below = 500 + side * 520, points[-1][1] + 46, 500 + side * 200
    def shape(color, shift, extra=""):
        return f'<path d="M{outer} {start} H{500 + side * (edge + shift):.0f} {line(shift)} H{below} V{HEIGHT + 9} H{outer}Z" fill="{color}" {extra}/>'
    return (shape("#A8743A", -14, 'opacity=".35"') + shape("#4C9A3A", -6) + shape("#7CCB57", 4) + shape("#8FDB68", 16))


def burrow(x, z):
    """Monsters come out of the dark below the hedge."""
    side = 1 if x > 0 else -1
    at_x, at_y = 500 + x * 100 + side * 58, (TOP - z) * 100 - 34
    leaves = "".join(f'<circle cx="{at_x + 56 * math.cos(a):.0f}" cy="{at_y + 62 * math.sin(a):.0f}" r="17" fill="{color}"/>'
                     for a, color in ((math.pi * (1 + i / 7), "#5DB347" if i % 2 else "#7CCB57") for i in range(8)))
    return (f'<ellipse cx="{at_x}" cy="{at_y}" rx="54" ry="62" fill="#3F7A32"/>'
            f'<ellipse cx="{at_x - side * 10}" cy="{at_y + 50}" rx="66" ry="18" fill="#B98145"/>'
            f'<path d="M{at_x - 44} {at_y + 46} Q{at_x - 50} {at_y - 52} {at_x} {at_y - 52} T{at_x + 44} {at_y + 46}Z" fill="#2C1B33"/>'
            f'<path d="M{at_x - 30} {at_y + 46} Q{at_x - 34} {at_y - 30} {at_x} {at_y - 30} T{at_x + 30} {at_y + 46}Z" fill="#170D20"/>{leaves}')


MEADOW = ((90, 90, 60), (330, 150, 46), (640, 70, 54), (880, 170, 62), (210, 250, 40), (760, 270, 44))
# From the middle to each side, and lower at the right one where there is a second height.
BESIDE_SAND = ((470, 560, 560, 50), (398, 690, 760, 34), (480, 820, 820, 56), (400, 960, 930, 36), (470, 1060, 1060, 50),
               (412, 1190, 1230, 34), (478, 1340, 1340, 54), (416, 1450, 1490, 36))


def lawn(first, columns):
    checks = "".join(f'<rect x="{x * 100}" y="{y * 90}" width="100" height="90" fill="#fff" opacity=".07"/>'
                     for y in range(0, 19) for x in range(first, first + columns) if (x + y) % 2)
    return (f'<rect x="{first * 100}" width="{columns * 100}" height="{HEIGHT}" fill="url(#lawn)"/>{checks}'
            + "".join(bush(*each) for each in MEADOW))


def bushes_beside_sand():
    return "".join(bush(500 + side * x, right if side > 0 else left, size) for side in (-1, 1) for x, left, right, size in BESIDE_SAND)


def wall(sand_start, first, last):
    return "".join(bush(20 + 62 * i, sand_start + i % 2 * 14, 44) for i in range(first // 62 - 1, last // 62 + 2))


# What wide screens show at a side of the field: all that its edge cuts goes on there.
def beside_field(sand_start, first):
    columns = 13
    random.seed(first)
    more = []
    while len(more) < 34:
        x, y, size = random.randrange(first + 90, first + columns * 100 - 90), random.randrange(60, HEIGHT - 60), random.randrange(34, 60)
        if abs(y - sand_start) > 110 and all(math.hypot(x - a, y - b) > 150 for a, b, _ in more):
            more.append((x, y, size))
    more = "".join(bush(*each) for each in sorted(more, key=lambda each: each[1]))
    return (f'{HEAD}width="{columns * 100}" height="{HEIGHT}" viewBox="{first} 0 {columns * 100} {HEIGHT}"><defs>{LAWN}</defs>{lawn(first // 100, columns)}'
            f'<rect x="{first}" y="{sand_start - 20}" width="{columns * 100}" height="{HEIGHT + 20}" fill="#8FDB68"/>'
            f'{bushes_beside_sand()}{more}{wall(sand_start, first, first + columns * 100)}</svg>')


def field(sand_start=400):
    random.seed(5)
    size = (SAND_END - sand_start) / (SAND_END - 400)
    sand = "".join(ripple(random.randrange(190, 760), random.randrange(sand_start + 80, 1010), random.randrange(22, 44))
                   for _ in range(round(26 * size)))
    stones = []
    while len(stones) < round(22 * size):
        x, y = random.randrange(180, 820), random.randrange(sand_start + 70, 1030)
        near = min(math.hypot(x - 500 - px * 100, y - (TOP - pz) * 100) for path in PATHS for px, pz in path)
        if near > 90:
            stones.append(pebble(x, y, random.uniform(4, 10)))
    holes = "".join(burrow(*path[0]) for path in PATHS)
    return (f'{HEAD}width="{WIDTH}" height="{HEIGHT}"><defs>'
            + gradient("sand", (0, "#F9DFA6"), (.5, "#F4D498"), (1, "#EBC17D"))
            + LAWN
            + '<filter id="soft" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="6"/></filter></defs>'
            + lawn(0, 10)
            + f'<path d="M0 {sand_start} H{WIDTH} V{SAND_END + 4} Q700 {SAND_END + 18} 500 {SAND_END + 6} T0 {SAND_END + 6}Z" fill="#6B4A22" opacity=".45" filter="url(#soft)" transform="translate(0 7)"/>'
            + f'<path d="M0 {sand_start} H{WIDTH} V{SAND_END} Q700 {SAND_END + 12} 500 {SAND_END} T0 {SAND_END}Z" fill="url(#sand)"/>'
            + f'<rect y="{SAND_END + 60}" width="{WIDTH}" height="{HEIGHT}" fill="#8FDB68"/>'  # below the board
            + f'{lanes()}{sand}{"".join(stones)}{hedge(-1, 352, sand_start - 20)}{hedge(1, 352, sand_start - 20)}{bushes_beside_sand()}{holes}{wall(sand_start, 0, WIDTH)}</svg>')


RIVER_BUSHES = ((60, 120, 56), (98, 330, 38), (48, 560, 50), (92, 800, 58),
                (925, 90, 42), (945, 290, 58), (900, 520, 40), (940, 720, 56), (905, 900, 38))


def grass(columns):
    checks = "".join(f'<rect x="{x * 100}" y="{y * 100}" width="100" height="100" fill="#fff" opacity=".07"/>'
                     for y in range(10) for x in range(columns) if (x + y) % 2)
    return f'{HEAD}width="{columns * 100}" height="1000"><rect width="{columns * 100}" height="1000" fill="#9ADB60"/>{checks}'


# What wide screens show at both sides of the river: its outer bushes go on there.
def river_bank():
    columns = 8
    own = ((170, 240, 52), (330, 90, 40), (300, 470, 58), (480, 300, 44), (150, 660, 42), (420, 700, 50), (640, 150, 54),
           (590, 540, 40), (280, 890, 54), (560, 880, 46), (690, 360, 42), (660, 740, 56))
    over = [(x + shift, y, size) for x, y, size in RIVER_BUSHES for shift in (-1000, columns * 100)]
    return grass(columns) + "".join(bush(*each) for each in [*over, *own]) + "</svg>"


# Where heroes drift: the picture is laid end to end, so its upper edge goes on where the lower one ends.
def river():
    random.seed(8)
    size = 1000

    def water(width, color):
        def shore(side, y):
            turn = 2 * math.pi * y / size
            return 500 + 20 * math.sin(turn) + side * (width + 9 * math.sin(3 * turn + side))
        bank = [f"{shore(-1, y):.0f} {y}" for y in range(0, size + 1, 20)]
        bank += [f"{shore(1, y):.0f} {y}" for y in range(size, -1, -20)]
        return f'<path d="M{" L".join(bank)}Z" fill="{color}"/>'

    def lily(x, y, r):
        leaf = f'M{x} {y} L{x + r * .9:.0f} {y - r * .3:.0f} A{r} {r * .62:.0f} 0 1 1 {x + r * .3:.0f} {y - r * .58:.0f}Z'
        return (f'<ellipse cx="{x}" cy="{y + 8}" rx="{r}" ry="{r * .62:.0f}" fill="#2B7FBE" opacity=".4"/>'
                f'<path d="{leaf}" fill="#5CC25A" stroke="#2F8A35" stroke-width="4" stroke-linejoin="round"/>')

    waves = "".join(f'<path d="M{random.randrange(300, 640)} {y} q14 -14 28 0 t28 0" fill="none" stroke="#fff" stroke-width="6" '
                    f'stroke-linecap="round" opacity="{random.choice((.4, .8))}"/>' for y in range(50, size, 65))
    leaves = "".join(lily(*each) for each in ((262, 210, 36), (735, 420, 40), (290, 640, 32), (722, 860, 34)))
    bushes = "".join(bush(*each) for each in RIVER_BUSHES)
    return (grass(10) + water(345, "#4C9A3A") + water(338, "#E9C98A") + water(316, "#C89B5A") + water(311, "#4DB2EA")
            + water(285, "#5BBEF2") + water(215, "#6ACBF7") + f'{waves}{leaves}{bushes}</svg>')


# --- The board: a wooden frame that is stretched around its cells, open ground and ground that is still locked.

def board():
    return (f'{HEAD}width="120" height="128"><defs>' + gradient("wood", (0, "#D08A4B"), (1, "#A9602A"))
            + gradient("hollow", (0, "#4A2512"), (.3, "#5E3118"), (1, "#5E3118")) + "</defs>"
            '<rect x="1" y="3" width="118" height="124" rx="30" fill="#6B3A1E"/>'
            '<rect x="4" y="6" width="112" height="118" rx="27" fill="#8A4E25"/>'
            '<rect x="4" y="5" width="112" height="111" rx="27" fill="url(#wood)"/>'
            '<path d="M10 24 Q12 10 29 10 H91 Q108 10 110 24 Q104 15 90 15 H30 Q16 15 10 24Z" fill="#fff" opacity=".45"/>'
            '<rect x="15" y="17" width="90" height="90" rx="20" fill="#3A1B0B"/>'
            '<rect x="17" y="20" width="86" height="86" rx="18" fill="url(#hollow)"/></svg>')


def soil_locked():
    lock = ('<path d="M52 62 V52 a14 14 0 0 1 28 0 V62" fill="none" stroke="#C9B2C9" stroke-width="7"/>'
            '<rect x="43" y="60" width="46" height="36" rx="8" fill="#C9B2C9"/><circle cx="66" cy="75" r="5" fill="#52303F"/><rect x="63.5" y="76" width="5" height="10" rx="2" fill="#52303F"/>')
    return (f'{HEAD}width="132" height="130"><defs>' + gradient("dark", (0, "#4E2B3E"), (1, "#5B3446")) + "</defs>"
            f'<rect x="4" y="5" width="124" height="120" rx="20" fill="url(#dark)"/><path d="M6 28 Q6 7 26 7 H106 Q126 7 126 28 Q120 13 104 13 H28 Q12 13 6 28Z" fill="#2A1220" opacity=".7"/>'
            f'<g opacity=".55">{lock}</g></svg>')


def cell_frame(color, fill):
    return (f'{HEAD}width="132" height="130"><rect x="5" y="6" width="122" height="118" rx="20" fill="{color}" fill-opacity="{fill}" stroke="#fff" stroke-width="9" opacity=".9"/>'
            f'<rect x="5" y="6" width="122" height="118" rx="20" fill="none" stroke="{color}" stroke-width="6"/></svg>')


# --- What flies: their tips point up.

def seed():
    return (f'{HEAD}width="64" height="96"><path d="M32 4 Q58 40 50 68 Q44 92 32 92 Q20 92 14 68 Q6 40 32 4Z" fill="#FFC93C" stroke="{INK}" stroke-width="6" stroke-linejoin="round"/>'
            '<path d="M32 16 Q40 46 34 78" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".8"/><path d="M20 62 Q18 46 26 30" fill="none" stroke="#E0861A" stroke-width="5" stroke-linecap="round"/></svg>')


def thorn():
    return (f'{HEAD}width="40" height="110"><path d="M20 4 L33 84 Q34 104 20 104 Q6 104 7 84Z" fill="#8FE06A" stroke="{INK}" stroke-width="6" stroke-linejoin="round"/>'
            '<path d="M17 30 L13 84" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".8"/></svg>')


# Which cells of the board a plant takes: small, beside its picture.
def shape(*taken):
    cells = "".join(f'<rect x="{6 + 27 * (i % 2)}" y="{6 + 27 * (i // 2)}" width="25" height="25" rx="6" stroke="#8A5A34" stroke-width="3" '
                    f'fill="{"#6FC24A" if i in taken else "#FFF8E7"}"/>' for i in range(4))
    return f'{HEAD}width="64" height="64"><rect width="64" height="64" rx="13" fill="{INK}" opacity=".55"/>{cells}</svg>'


# --- Plants by merge level: one, two, three; then with leaves below and a crown.

OUTLINE = f"""<filter id="line" x="-10%" y="-10%" width="120%" height="120%"><feMorphology in="SourceAlpha" operator="dilate" radius="2.6" result="m"/>
<feFlood flood-color="{INK}"/><feComposite in2="m" operator="in"/><feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter>"""
PLANTS = ("sunflower sunny tulip rose hibiscus hyacinth lotus marigold cactus mushroom chilli corn eggplant tomato "
          "carrot pineapple pumpkin").split()
# Of each figure: where its middle is, and its size beside the whole picture.
BUNCHES = {2: ((43, 48, .66), (78, 72, .84)), 3: ((37, 46, .62), (91, 46, .62), (64, 78, .80)),
           4: ((37, 58, .60), (91, 58, .60), (64, 52, .62), (64, 84, .74))}


def bunch(body, level, crown):
    parts = []
    for x, y, size in BUNCHES[level]:
        parts.append(f'<g transform="translate({x - 64 * size:.1f} {y - 64 * size:.1f}) scale({size})"><g filter="url(#line)">{body}</g></g>')
    if level == 4:
        parts.append(f'<g transform="translate(39 -8) scale(.39)"><g filter="url(#line)">{crown}</g></g>')
    return f'{HEAD}viewBox="-4 -4 136 136">{OUTLINE}{"".join(parts)}</svg>'


def snowy(svg):
    """The same picture in winter: what is green lies under snow, and the sand is ice. Dark and grey things stay."""
    def cold(color):
        hue, light, strength = colorsys.rgb_to_hls(*(int(color[0][i:i + 2], 16) / 255 for i in (1, 3, 5)))
        if light < .25 or strength < .08 or hue > .5:
            return color[0]
        snow, ice = (.58, min(.7 + .36 * light, .985), .5), (.6, .42 + .52 * light, .3)
        rgb = colorsys.hls_to_rgb(*(snow if hue > .17 else ice))
        return "#" + "".join(f"{round(part * 255):02X}" for part in rgb)
    return re.sub("#[0-9A-F]{6}", cold, svg)


def main():
    icons, out = json.load(open(sys.argv[1]))["icons"], pathlib.Path(sys.argv[2])
    names = dict((line.replace("+", "").split() * 2)[:2] for line in (pathlib.Path(__file__).parent / "pictures.txt").read_text().splitlines()
                 if line and line[0] != "#")
    # In a duel, the other one's plants stand on the sand beyond the burrows.
    parts = {"battlefield": field, "battlefield_left": lambda: beside_field(400, -1300), "battlefield_right": lambda: beside_field(400, WIDTH),
             "duel_field": lambda: field(0), "duel_field_left": lambda: beside_field(0, -1300), "duel_field_right": lambda: beside_field(0, WIDTH),
             "snowfield": lambda: snowy(field()), "snowfield_left": lambda: snowy(beside_field(400, -1300)),
             "snowfield_right": lambda: snowy(beside_field(400, WIDTH)),
             "river": river, "river_bank": river_bank, "board": board, "soil_locked": soil_locked, "seed": seed, "thorn": thorn,
             "one_cell": lambda: shape(0), "two_cells": lambda: shape(0, 1)}
    for name, make in parts.items():
        draw(make(), out / f"{name}.png")
    draw(cell_frame("#7BE04A", .35), out / "cell_ok.png")
    draw(cell_frame("#F24B5B", .4), out / "cell_no.png")
    draw(cell_frame("#FFD21F", .0), out / "cell_merge.png")
    for name in PLANTS:
        for level in BUNCHES:
            draw(bunch(icons[names[name]]["body"], level, icons["crown"]["body"]), out / f"{name}_{level}.png", "-w", "160")


main()
