"""Makes the pictures of the farm: its sceneries, lands, crops and buildings, and small figures that walk.

python3 farm.py NOTO/package/icons.json ../art [NAME...]
The same picture set as pictures.py. Needs librsvg2-bin and pngquant.
"""
import json
import pathlib
import re
import sys

from draw import INK, draw

HERE = pathlib.Path(__file__).parent
ICONS = {}
PICTURES = {}  # name: svg


def icon(name, x, y, size, turn=0, flip=False, effect=""):
    """Its middle is at that point. Ids become its own."""
    found = ICONS["icons"].get(name) or ICONS["icons"][ICONS["aliases"][name]["parent"]]
    icon.count += 1
    body = re.sub(r'(id="|url\(#|href="#)', rf"\g<1>n{icon.count}", found["body"])
    side = -1 if flip else 1
    return (f'<g transform="translate({x},{y}) rotate({turn}) scale({side * size / 128},{size / 128}) translate(-64,-64)" {effect}>'
            f"{body}</g>")


icon.count = 0


def add(name, width, height, body, line=2.6, zoom=1.4, defs=""):
    """With an ink line around all of it, as the other pictures have."""
    edge = 4 if line else 0
    svg = (f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" '
           f'width="{(width + 2 * edge) * zoom}" height="{(height + 2 * edge) * zoom}" '
           f'viewBox="{-edge} {-edge} {width + 2 * edge} {height + 2 * edge}"><defs>{defs}</defs>')
    if line:
        svg += (f'<filter id="line" x="-10%" y="-10%" width="120%" height="120%"><feMorphology in="SourceAlpha" operator="dilate" '
                f'radius="{line}" result="m"/><feFlood flood-color="{INK}"/><feComposite in2="m" operator="in"/><feMerge><feMergeNode/>'
                f'<feMergeNode in="SourceGraphic"/></feMerge></filter><g filter="url(#line)">{body}</g></svg>')
    else:
        svg += body + "</svg>"
    PICTURES[name] = svg


# --- Figures: a head with a chest, or a head alone, on short legs

def leg(x, trousers, boots, lift):
    foot = 152 - lift
    return (f'<path d="M{x - 8} 112 V{foot - 10} H{x + 8} V112Z" fill="{trousers}"/>'
            f'<path d="M{x - 13} {foot} Q{x - 14} {foot - 12} {x - 4} {foot - 13} H{x + 9} V{foot}Z" fill="{boots}"/>')


def figure(name, bust, trousers, boots="#6B3A1E", shirt=None, extra=""):
    def body(left, right):
        legs = leg(50, trousers, boots, left) + leg(76, trousers, boots, right)
        hips = f'<path d="M38 104 H90 L87 126 H41Z" fill="{trousers}"/>'
        if shirt is None:
            return legs + hips + icon(bust, 64, 56, 112) + extra
        chest = (f'<path d="M34 82 Q64 66 94 82 L100 112 Q101 118 94 118 H34 Q27 118 28 112Z" fill="{shirt}"/>'
                 f'<circle cx="29" cy="114" r="7" fill="#FFCA28"/><circle cx="99" cy="114" r="7" fill="#FFCA28"/>')
        return legs + hips + chest + icon(bust, 64, 46, 88) + extra
    for part, lifts in (("", (0, 0)), ("_run_1", (12, 0)), ("_run_2", (0, 12))):
        add(name + part, 128, 154, body(*lifts), zoom=1)


MASK = ('<path d="M36 50 Q64 42 92 50 Q92 64 80 64 Q70 64 64 57 Q58 64 48 64 Q36 64 36 50Z" fill="#2B2233"/>'
        '<ellipse cx="50" cy="55" rx="5.5" ry="4.5" fill="#fff"/><ellipse cx="78" cy="55" rx="5.5" ry="4.5" fill="#fff"/>'
        '<circle cx="51" cy="55" r="2.6" fill="#2B2233"/><circle cx="79" cy="55" r="2.6" fill="#2B2233"/>')
STRIPES = "".join(f'<path d="M{30 - i} {y} Q64 {y - 9} {98 + i} {y}" stroke="#fff" stroke-width="5" fill="none"/>' for i, y in enumerate((90, 101, 112)))


def figures():
    figure("farmer_nan", "man-farmer", "#2F6FB7")
    figure("farmer_nv", "woman-farmer", "#2F6FB7")
    figure("guard_nan", "man-guard", "#2D2D3A", "#17131F")
    figure("guard_nv", "woman-guard", "#2D2D3A", "#17131F")
    figure("prince_nan", "prince", "#F2E6C9", "#8A1730", shirt="#B3273E")
    figure("prince_nv", "princess", "#E9A7D8", "#8A1B6E", shirt="#D45FB4")
    figure("elf_nan", "man-elf", "#1F6B54", "#3A2A1E")
    figure("elf_nv", "woman-elf", "#4B2FA0", "#3A2A1E")
    figure("fireman_nan", "man-firefighter", "#4A3B2A", "#17131F")
    figure("fireman_nv", "woman-firefighter", "#4A3B2A", "#17131F")
    figure("ninja_nan", "ninja", "#26262B", "#0F0F13")
    figure("ninja_nv", "ninja", "#3B2B57", "#0F0F13")
    figure("thief_nan", "man", "#3B3F52", "#17131F", shirt="#3A3A48", extra=STRIPES + MASK)
    figure("thief_nv", "woman", "#3B3F52", "#17131F", shirt="#3A3A48", extra=STRIPES + MASK)
    figure("merchant", "person-wearing-turban", "#7A5230")
    figure("girl", "girl", "#D45F7A", "#FFFFFF", shirt="#F28AA5")
    figure("cook", "woman-cook", "#D9D3E3", "#3A2A4D")
    figure("mechanic", "man-mechanic", "#2B3F8F", "#2D2D3A")


# --- Lands: soil in a frame that gets richer; three levels of each

def land(name, level, rim, frame, dark, gold):
    soil, deep = (("#9C6238", "#7A4625"), ("#8A522C", "#66381D"), ("#6F3F22", "#4A2813"))[level - 1]
    rows = "".join(f'<path d="M{26 - i * 3} {y} q{12 + i} -6 {23 + i} 0 t{23 + i} 0 t{23 + i} 0 t{23 + i} 0" fill="none" stroke="{deep}" '
                   f'stroke-width="4" opacity=".6" stroke-linecap="round"/>' for i, y in enumerate((25, 40, 56)))
    top = f'<path d="M20 8 H124 Q131 8 133 15 L141 66 H3 L11 15 Q13 8 20 8Z"'
    body = f'<ellipse cx="72" cy="88" rx="70" ry="10" fill="#1F4A1B" opacity=".3"/>'
    if level == 1:
        grass = "".join(f'<path d="M{x} 78 q3 -12 6 0 q3 -9 7 0Z" fill="#5FA835"/>' for x in range(2, 132, 13))
        body += f'{top} fill="{rim}"/><path d="M24 13 H120 L130 72 H14Z" fill="{soil}"/>{rows}<path d="M3 66 H141 L138 80 Q72 88 6 80Z" fill="{rim}"/>{grass}'
    else:
        edge = "#E9A92A" if gold else dark
        body += (f'{top} fill="{dark}" stroke="{edge}" stroke-width="3"/><path d="M25 15 H119 L128 66 H16Z" fill="{soil}"/>{rows}'
                 f'<rect x="2" y="62" width="140" height="24" rx="7" fill="{frame}" stroke="{edge}" stroke-width="3"/>'
                 f'<path d="M9 67 H135" stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".45"/>')
        if gold:
            body += "".join(f'<circle cx="{x}" cy="76" r="4.5" fill="#FFD94F" stroke="#9A4A00" stroke-width="1.5"/>' for x in (14, 43, 72, 101, 130))
        else:
            body += f'<path d="M12 78 H66 M84 78 H132" stroke="{dark}" stroke-width="2.5" stroke-linecap="round" opacity=".55"/>'
    add(f"{name}_{level}", 144, 98, body, line=0, zoom=1.5)


def lands():
    for level in (1, 2, 3):
        land("land_wood", level, "#7A4625", "#DE9A52", "#7A4420", level == 3)
        land("land_stone", level, "#9A95AB", "#B9B4C6", "#6B6580", level == 3)


# --- Crops by their stages. All stand on the lower edge.

def heap(x, y):
    return f'<path d="M{x - 15} {y} Q{x} {y - 16} {x + 15} {y}Z" fill="#5E3118"/><circle cx="{x - 4}" cy="{y - 7}" r="3" fill="#F0CF94"/><circle cx="{x + 5}" cy="{y - 5}" r="3" fill="#F0CF94"/>'


def crop(name, height, body, **more):
    add(name, 124, height, f'<g transform="translate(8,0)">{body}</g>', **more)


def crops():
    crop("crop_seed", 34, heap(20, 26) + heap(54, 32) + heap(88, 26), line=0)
    crop("crop_sprout", 58, icon("seedling", 22, 30, 36) + icon("seedling", 86, 30, 36, flip=True) + icon("seedling", 54, 36, 42))
    bush = [("herb", 24, 44, 58, -30), ("herb", 84, 44, 58, 0), ("seedling", 54, 46, 66, 0)]
    green = "".join(icon(n, x, y, s, t) for n, x, y, s, t in bush)
    for name, fruit, young in (("tomato", "tomato", green), ("eggplant", "eggplant", green), ("blueberries", "blueberries", green),
                               ("strawberry", "strawberry", green)):
        crop(f"{name}_crop_3", 78, young)
        crop(f"{name}_crop_4", 84, f'<g transform="translate(0,4)">{young}</g>' + icon(fruit, 26, 60, 40, -8) + icon(fruit, 82, 60, 40, 10) + icon(fruit, 54, 44, 44))
    turned = '<filter id="turned"><feColorMatrix type="hueRotate" values="220"/></filter>'
    melons = "".join(icon("melon", x, y, s, effect='filter="url(#turned)"') + icon("sparkles", x + 10, y + 10, s / 2)
                     for x, y, s in ((26, 60, 40), (82, 60, 40), (54, 44, 44)))
    crop("mystery_crop_4", 84, f'<g transform="translate(0,4)">{green}</g>' + melons, defs=turned)
    leaves = "".join(icon("herb", x, y, 40, t) for x, y, t in ((22, 40, -45), (86, 40, -45), (54, 44, -45)))
    crop("carrot_crop_3", 66, leaves)
    crop("carrot_crop_4", 78, icon("carrot", 22, 38, 58, -42) + icon("carrot", 86, 38, 58, -42) + icon("carrot", 54, 46, 62, -42))
    stalks = icon("sheaf-of-rice", 30, 46, 76, 0, True, 'filter="url(#green)"') + icon("sheaf-of-rice", 78, 46, 76, 0, False, 'filter="url(#green)"')
    only_green = '<filter id="green"><feColorMatrix type="hueRotate" values="45"/></filter>'
    crop("corn_crop_3", 88, stalks, defs=only_green)
    crop("corn_crop_4", 100, f'<g transform="translate(0,10)">{stalks}</g>' + icon("ear-of-corn", 28, 48, 60, -30) + icon("ear-of-corn", 80, 48, 60, 0) + icon("ear-of-corn", 54, 60, 62, -15), defs=only_green)
    tree = icon("deciduous-tree", 54, 62, 124)
    crop("apple_crop_2", 66, icon("seedling", 54, 34, 62))
    crop("apple_crop_3", 92, icon("deciduous-tree", 54, 46, 90))
    crop("apple_crop_4", 126, tree + "".join(icon("red-apple", x, y, 26) for x, y in ((30, 34), (54, 18), (78, 32), (42, 58), (68, 56))))
    crop("sunflower_crop_1", 34, heap(20, 26) + heap(54, 32) + heap(88, 26), line=0)
    crop("sunflower_crop_2", 58, icon("seedling", 30, 32, 44) + icon("seedling", 78, 32, 44, 0, True))
    crop("sunflower_crop_3", 84, icon("herb", 30, 46, 66, -42) + icon("herb", 78, 46, 66, -42))
    crop("sunflower_crop_4", 108, icon("sunflower", 30, 60, 92) + icon("sunflower", 78, 60, 92, 0, True))


# --- Things: bags of seeds and manure; buildings

def seeds():
    for name, fruit, colour in (("carrot", "carrot", "#F7C98B"), ("tomato", "tomato", "#F7B0A0"), ("corn", "ear-of-corn", "#FBE08A"), ("eggplant", "eggplant", "#D3B8F0"),
                                ("blueberries", "blueberries", "#B5CDF7"), ("strawberry", "strawberry", "#F9B7C6"), ("apple", "red-apple", "#C5E79C"), ("sunflower", "sunflower", "#FFE48F"), ("mystery", "red-question-mark", "#E3D6FA")):
        bag = (f'<path d="M20 20 L28 12 L36 20 L44 12 L52 20 L60 12 L68 20 L76 12 L84 20 L92 12 L100 20 L108 12 V112 Q108 120 100 120 H28 Q20 120 20 112Z" fill="{colour}"/>'
               f'<path d="M20 30 H108 V38 H20Z" fill="#fff" opacity=".7"/><rect x="32" y="46" width="64" height="62" rx="14" fill="#fff" opacity=".75"/>')
        add(f"{name}_seed", 128, 128, bag + icon(fruit, 64, 77, 54), zoom=1)
    sack = ('<path d="M40 22 Q64 32 88 22 L84 36 Q112 62 106 104 Q104 122 64 122 Q24 122 22 104 Q16 62 44 36Z" fill="#C99A62"/>'
            '<path d="M42 34 Q64 44 86 34" stroke="#7A4420" stroke-width="5" fill="none" stroke-linecap="round"/><path d="M30 92 Q34 64 48 50" stroke="#E8C793" stroke-width="6" fill="none" stroke-linecap="round"/>')
    add("fertilizer", 128, 128, sack + icon("herb", 66, 84, 50), zoom=1)


def buildings():
    add("footprint", 30, 30, '<ellipse cx="9" cy="20" rx="5.5" ry="8" fill="#5E3118"/><ellipse cx="21" cy="10" rx="5.5" ry="8" fill="#5E3118"/>', line=0)
    stripes = "".join(f'<path d="M{10 + i * 24} 34 H{34 + i * 24} V58 A12 11 0 0 1 {10 + i * 24} 58Z" fill="{"#FF7F6E" if i % 2 == 0 else "#FFFDF3"}"/>' for i in range(6))
    add("stall", 164, 150, '<rect x="18" y="40" width="9" height="96" fill="#9A6238"/><rect x="137" y="40" width="9" height="96" fill="#9A6238"/>'
        '<rect x="24" y="44" width="116" height="50" fill="#7A4A2B"/>' + icon("tomato", 50, 84, 34) + icon("carrot", 82, 82, 38) + icon("ear-of-corn", 114, 82, 38) +
        '<rect x="12" y="96" width="140" height="46" rx="7" fill="#E7A55C"/><path d="M12 112 H152 M12 128 H152" stroke="#B5712F" stroke-width="3"/>'
        f'<path d="M18 12 H146 L158 36 H6Z" fill="#E0394F"/>{stripes}' + icon("seedling", 82, 119, 36))
    awning = "".join(f'<path d="M{12 + i * 21} 66 H{33 + i * 21} V88 A10.5 9 0 0 1 {12 + i * 21} 88Z" fill="{"#5BA8F0" if i % 2 == 0 else "#FFFDF3"}"/>' for i in range(6))
    add("small_shop", 150, 152, '<rect x="16" y="52" width="118" height="96" fill="#FBE7C4"/><path d="M16 132 H134 V148 H16Z" fill="#C98A5A"/>'
        '<path d="M75 6 L148 56 H2Z" fill="#7B5BD0"/><path d="M75 6 L148 56 H128 L75 20Z" fill="#5F41B4"/><circle cx="75" cy="40" r="19" fill="#FFF8E7"/>' + icon("shopping-bags", 75, 39, 28) +
        '<rect x="24" y="94" width="56" height="38" rx="3" fill="#8A5530"/><rect x="28" y="98" width="48" height="30" fill="#CDEBFF"/>' + icon("test-tube", 41, 115, 24) + icon("gem-stone", 63, 117, 24) +
        '<rect x="90" y="94" width="34" height="54" rx="4" fill="#9A6238"/><rect x="96" y="101" width="22" height="18" rx="2" fill="#FFE88A"/><circle cx="97" cy="128" r="2.6" fill="#FFD65A"/>'
        f'<rect x="8" y="58" width="134" height="10" rx="3" fill="#2F6FC4"/>{awning}')
    add("signboard", 116, 116, '<rect x="20" y="40" width="10" height="74" rx="3" fill="#8A5530"/><rect x="86" y="40" width="10" height="74" rx="3" fill="#8A5530"/>'
        '<path d="M58 4 L112 30 H4Z" fill="#C8553D"/><rect x="8" y="28" width="100" height="62" rx="6" fill="#D9A066"/><rect x="14" y="34" width="88" height="50" rx="4" fill="#B97C4A"/>'
        '<rect x="20" y="39" width="34" height="40" rx="2" fill="#FFF8E7" transform="rotate(-3 37 59)"/><rect x="60" y="40" width="36" height="24" rx="2" fill="#FFEFB0" transform="rotate(3 78 52)"/>'
        '<path d="M25 49 H48 M25 57 H48 M25 65 H40 M66 49 H90 M66 57 H84" stroke="#A8875C" stroke-width="3" stroke-linecap="round"/><rect x="62" y="68" width="32" height="13" rx="2" fill="#C6F09A"/>')
    stone = '<filter id="stone"><feColorMatrix type="matrix" values=".25 .42 .14 0 .1 .25 .42 .14 0 .1 .26 .44 .16 0 .15 0 0 0 1 0"/></filter>'
    add("statue", 120, 164, icon("owl", 60, 54, 104, 0, False, 'filter="url(#stone)"') +
        '<path d="M24 104 H96 L100 116 H20Z" fill="#D5D0E0"/><rect x="28" y="116" width="64" height="30" fill="#AFA9C0"/><path d="M16 146 H104 L108 162 H12Z" fill="#C7C1D6"/><path d="M34 122 H44 V140 H34Z" fill="#C7C1D6"/>' +
        icon("sheaf-of-rice", 62, 130, 30), defs=stone)


# --- Sceneries: the garden, with more lawn below its fence

def sceneries():
    garden = (HERE / "drawings" / "garden.svg").read_text()
    defs = garden[garden.index("<defs>") + 6:garden.index("</defs>")]
    body = garden[garden.index("</defs>") + 7:garden.rindex("</svg>")]
    up = 190
    body = body.replace("V1334", f"V{1334 + up}").replace('<rect y="820" width="750" height="514"', f'<rect y="{820 + up}" width="750" height="514"')
    body = f'<g transform="translate(0,{-up})">{body}</g>'
    night = '<filter id="night" x="0" y="0" width="100%" height="100%"><feColorMatrix type="matrix" values=".24 .06 .10 0 .01 .08 .30 .12 0 .01 .12 .18 .56 0 .08 0 0 0 1 0"/></filter>'
    stars = "".join(f'<circle cx="{(i * 137 + 31) % 750}" cy="{(i * 71 + 13) % 250}" r="{1.5 + i % 3}" fill="#fff" opacity="{.5 + i % 4 * .12}"/>' for i in range(46))
    moon = '<circle cx="590" cy="70" r="90" fill="#FFF3B0" opacity=".16"/><path d="M602 28 A44 44 0 1 0 634 86 A36 36 0 0 1 602 28Z" fill="#FFF3C4"/>'
    puffs = ((70, 96, 46), (124, 66, 58), (184, 84, 50), (232, 100, 36), (28, 104, 26))
    add("cloud", 280, 150, "".join(f'<circle cx="{x}" cy="{y + 9}" r="{r}" fill="#CFE7F5"/>' for x, y, r in puffs) +
        "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#fff"/>' for x, y, r in puffs), line=0)
    dark = f'<g filter="url(#night)">{body}</g>{stars}{moon}'
    for name, scene, more in (("farm_day", body, defs), ("farm_night", dark, defs + night)):
        add(name, 750, 1334, scene, line=0, zoom=1, defs=more)
        add(f"../large/{name}", 750, 1334, scene, line=0, zoom=1.5, defs=more)
        round_edge = '<clipPath id="card"><rect width="124" height="124" rx="22"/></clipPath>'
        add(f"{name}_icon", 124, 124, f'<g clip-path="url(#card)"><g transform="translate(-92,0) scale(.41)">{scene}</g></g>', zoom=1, defs=more + round_edge)


def save(*makers):
    """Draws what they add: all of it, or what the command line names."""
    ICONS.update(json.load(open(sys.argv[1])))
    out, names = pathlib.Path(sys.argv[2]), sys.argv[3:]
    for make in makers:
        make()
    for name, svg in PICTURES.items():
        if not names or name in names:
            draw(svg, out / f"{name}.png", "--unlimited")


if __name__ == "__main__":
    save(figures, lands, crops, seeds, buildings, sceneries)
