"""Makes the pictures of goods that are drawn or composed: chests, ashes, packs of diamonds and gold, views on cards;
and those of the buttons that lead to teams.

python3 goods.py NOTO/package/icons.json ../art [NAME...]
The same picture set as pictures.py. Needs librsvg2-bin and pngquant.
"""
import base64
import pathlib
import sys

from draw import INK
from farm import add, icon, save


def fade(name, top, bottom):
    return (f'<linearGradient id="{name}" x2="0" y2="1"><stop offset="0" stop-color="{top}"/>'
            f'<stop offset="1" stop-color="{bottom}"/></linearGradient>')


def part(body):
    """Something with an ink line of its own, which lies over what was drawn before."""
    return f'<g filter="url(#line)">{body}</g>'


def good(name, body, defs="", large=False):
    def line(width):
        return (f'<filter id="line" filterUnits="userSpaceOnUse" x="-140" y="-140" width="420" height="420">'
                f'<feMorphology in="SourceAlpha" operator="dilate" '
                f'radius="{width}" result="m"/><feFlood flood-color="{INK}"/><feComposite in2="m" operator="in"/><feMerge><feMergeNode/>'
                '<feMergeNode in="SourceGraphic"/></feMerge></filter>')
    add(name, 136, 136, body, line=0, zoom=128 / 136, defs=defs + line(2.6))
    if large:  # its line is as wide on the screen as that of a small one
        add(f"../large/{name}", 136, 136, body, line=0, zoom=512 / 136, defs=defs + line(1.7))


# --- Chests, closed and, once taken, open and empty

# name: light and dark of the boards, their joints, light and dark of the bands, lock
CHESTS = {
    "wood": ("#EDB06C", "#B06A33", "#8A4E25", "#B27243", "#7A4420", "#D5D9E6"),
    "iron": ("#C9D3E6", "#7C89A8", "#5E6A8A", "#74809F", "#414B68", "#FFD65A"),
    "gold": ("#FFE98F", "#F2A021", "#C97A10", "#FFF6C4", "#EE9A1C", "#F0505C"),
    "royal": ("#B98CF7", "#6A3FC4", "#4A2799", "#FFE98F", "#F0981C", "#5BC0FF"),
}


def bands(top, bottom):
    return "".join(f'<path d="M{x} {top} H{x + 14} V{bottom} H{x}Z" fill="url(#band)"/>'
                   f'<path d="M{x} {top} V{bottom} M{x + 14} {top} V{bottom}" stroke="JOINT" stroke-width="2"/>'
                   f'<circle cx="{x + 7}" cy="{bottom - 9}" r="2.8" fill="#fff" opacity=".8"/>' for x in (24, 98))


BOX = part('<path d="M12 66 H124 V116 Q124 124 116 124 H20 Q12 124 12 116Z" fill="url(#board)"/>'
           f'<path d="M12 86 H124 M12 104 H124" stroke="JOINT" stroke-width="3" opacity=".7"/>{bands(66, 124)}'
           '<path d="M12 112 H124 V116 Q124 124 116 124 H20 Q12 124 12 116Z" fill="#1A1030" opacity=".2"/>')
LID = part('<clipPath id="lid"><path d="M8 64 V50 Q8 14 42 14 H94 Q128 14 128 50 V64Z"/></clipPath>'
           f'<g clip-path="url(#lid)"><path d="M8 14 H128 V64 H8Z" fill="url(#board)"/>'
           f'<path d="M8 38 H128" stroke="JOINT" stroke-width="3" opacity=".7"/>{bands(14, 64)}'
           '<path d="M16 40 Q20 22 42 22 H92" stroke="#fff" stroke-width="5" stroke-linecap="round" fill="none" opacity=".6"/></g>')
RIM = part('<rect x="6" y="58" width="124" height="12" rx="4" fill="url(#band)"/>'
           '<path d="M12 62 H124" stroke="#fff" stroke-width="2.5" stroke-linecap="round" opacity=".6"/>')
LOCK = (part('<path d="M53 54 H83 V76 Q83 88 68 91 Q53 88 53 76Z" fill="url(#band)"/>') + part('<circle cx="68" cy="70" r="6" fill="LOCK"/>')
        + '<circle cx="66" cy="68" r="2" fill="#fff"/>')
# The lid leans back; between it and the box one sees that nothing is left.
BACK = (part('<path d="M12 62 L17 20 Q19 8 32 8 H104 Q117 8 119 20 L124 62Z" fill="url(#band)"/>')
        + '<path d="M22 62 L26 26 Q27 17 37 17 H99 Q109 17 110 26 L114 62Z" fill="JOINT"/>'
        '<path d="M24 42 H112" stroke="#1A1030" stroke-width="3" opacity=".4"/>'
        '<path d="M22 62 L26 26 Q27 17 37 17 H99 Q109 17 110 26 L114 62Z" fill="#1A1030" opacity=".3"/>'
        + part('<path d="M12 72 L24 50 H112 L124 72Z" fill="#2B1B3A"/>'))
FRONT = f'<g transform="translate(0,4)">{RIM}</g>'


def chests():
    for name, (light, dark, joint, band, band_dark, lock) in CHESTS.items():
        def colored(body):
            return body.replace("JOINT", joint).replace("LOCK", lock)
        defs = fade("board", light, dark) + fade("band", band, band_dark)
        closed = colored(BOX + LID + RIM + LOCK)
        if name == "royal":
            closed = f'<g transform="translate(8.8,19) scale(.87)">{closed}</g>' + part(icon("crown", 68, 28, 50))
        good(f"chest_{name}", closed, defs, large=True)
        good(f"chest_{name}_open", colored(BACK + BOX + FRONT), defs)


# --- Ashes of four furnaces, in a bowl of their metal

def ashes():
    metals = {"copper": ("#F6B48E", "#A9502C", "#A08C82", "#6E5A52"), "silver": ("#FFFFFF", "#8D9ABA", "#CDD3E0", "#959DB4"),
              "gold": ("#FFE88F", "#EA9418", "#EAD3A4", "#BD9A58"), "black": ("#7E6E9C", "#251A3A", "#5E5076", "#382C4E")}
    for name, (light, dark, ash, deep) in metals.items():
        heap = part(f'<path d="M20 64 Q34 52 44 36 Q56 12 72 22 Q86 28 94 44 Q102 56 116 64Z" fill="{ash}"/>'
                    f'<path d="M20 64 Q46 58 60 42 Q64 56 84 48 Q96 56 116 64Z" fill="{deep}" opacity=".75"/>'
                    + "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#FF8A2C"/><circle cx="{x}" cy="{y}" r="{r / 2}" fill="#FFE88F"/>'
                              for x, y, r in ((54, 48, 4.4), (78, 36, 3.8), (92, 53, 4))))
        bowl = (part('<path d="M38 100 L30 126 H44 L52 104Z M98 100 L106 126 H92 L84 104Z" fill="url(#metal)"/>')
                + part('<path d="M14 64 H122 Q120 110 68 112 Q16 110 14 64Z" fill="url(#metal)"/>'
                       '<path d="M26 80 Q32 98 52 103" stroke="#fff" stroke-width="5" stroke-linecap="round" fill="none" opacity=".6"/>')
                + part('<rect x="6" y="58" width="124" height="13" rx="6" fill="url(#metal)"/>'))
        good(f"ash_{name}", heap + bowl, fade("metal", light, dark))


# --- Packs: what they hold is heaped higher and higher

def heap(thing, places):
    """From the back to the front."""
    return "".join(part(icon(thing, x, y, size, turn)) for x, y, size, turn in places)


LOW = ((40, 40, 44, -14), (96, 40, 44, 12), (68, 32, 48, 0), (52, 50, 42, 8), (84, 50, 42, -8))
HIGH = ((68, 24, 40, 0), (46, 30, 42, -12), (90, 30, 42, 14), (28, 48, 42, -16), (108, 48, 42, 16), (68, 40, 46, 4), (48, 52, 42, 8), (88, 52, 42, -8))
SACK = part('<path d="M26 56 Q68 68 110 56 Q130 82 120 110 Q112 126 68 126 Q24 126 16 110 Q6 82 26 56Z" fill="url(#cloth)"/>'
            '<path d="M28 102 Q24 88 32 76" stroke="#fff" stroke-width="5" stroke-linecap="round" fill="none" opacity=".5"/>')
HEM = part('<path d="M20 52 Q68 70 116 52 L112 66 Q68 82 24 66Z" fill="#F0D2A0"/>')
PAIL = part('<path d="M14 62 H122 L110 118 Q108 126 100 126 H36 Q28 126 26 118Z" fill="url(#pail)"/>'
            '<path d="M19 86 H117 L115 97 H21Z" fill="#123F86" opacity=".35"/>'
            '<path d="M30 76 L37 112" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".5"/>')
HOOP = (part('<rect x="7" y="57" width="122" height="12" rx="6" fill="#A8DBFF"/>')
        + part('<path d="M14 66 Q68 122 122 66" stroke="#D9DEEA" stroke-width="5" fill="none" stroke-linecap="round"/>'))
CASE = part('<path d="M10 64 H126 V118 Q126 126 118 126 H18 Q10 126 10 118Z" fill="url(#wood)"/>'
            '<path d="M10 88 H126 M10 107 H126" stroke="#8A4E25" stroke-width="3" opacity=".7"/>'
            '<path d="M10 64 H27 V126 H18 Q10 126 10 118Z M109 64 H126 V118 Q126 126 118 126 H109Z" fill="#B8733A"/>')
BOARD = part('<rect x="5" y="58" width="126" height="13" rx="4" fill="#F9CB88"/>')
WHEELS = "".join(f'<g transform="translate({x},112)">{part("""<circle r="15" fill="#B8733A"/>""")}<circle r="9.5" fill="#F6C27C"/>'
                 '<path d="M-11 0 H11 M0 -11 V11" stroke="#8A4E25" stroke-width="3.5"/><circle r="3.6" fill="#3A2A4D"/></g>' for x in (38, 92))
CART = (part('<path d="M104 84 L128 74" stroke="#C27B3E" stroke-width="8" stroke-linecap="round"/>')
        + part('<path d="M10 74 H120 L112 106 H18Z" fill="url(#wood)"/><path d="M14 90 H116" stroke="#8A4E25" stroke-width="3" opacity=".7"/>')
        + part('<rect x="5" y="68" width="120" height="11" rx="4" fill="#F9CB88"/>') + WHEELS)
FULL = ((64, 20, 34, 0), (46, 26, 36, -10), (82, 26, 36, 10), (30, 40, 38, -14), (98, 40, 38, 14), (64, 36, 40, 0),
        (24, 58, 36, -16), (106, 58, 36, 16), (46, 52, 40, -6), (82, 52, 40, 8), (64, 62, 38, 0), (36, 66, 34, 8), (94, 66, 34, -8))


def packs():
    defs = fade("cloth", "#DDB27C", "#A0733F") + fade("pail", "#5BB4F7", "#2A6FC4") + fade("wood", "#EDB06C", "#B8733A")
    handful = ((44, 48, 54, -12), (92, 46, 54, 12), (30, 92, 52, -16), (106, 92, 52, 14), (68, 86, 66, 0))
    packed = {
        "diamonds_1": heap("gem-stone", handful),
        "diamonds_2": heap("gem-stone", LOW) + SACK + HEM + part(icon("gem-stone", 68, 100, 38)),
        "diamonds_3": heap("gem-stone", HIGH) + CASE + BOARD + part(icon("gem-stone", 68, 98, 36)),
        "diamonds_4": heap("gem-stone", FULL) + CART,
        "gold_1": heap("coin", LOW) + SACK + HEM + part(icon("coin", 68, 100, 36)),
        "gold_2": heap("coin", HIGH) + PAIL + HOOP,
        "gold_3": heap("coin", HIGH) + CASE + BOARD + part(icon("coin", 68, 98, 34)),
    }
    for name, body in packed.items():
        good(name, body, defs, large=True)


# --- Backgrounds of the player's card: a small view of what they show

def views():
    for name, view, emblem, place in (("night", "night_sky", "crescent-moon", 'x="-30" y="-60" width="250" height="445"'), ("river", "river", "droplet", 'x="2" y="2" width="132" height="132"')):
        data = base64.b64encode((pathlib.Path(sys.argv[2]) / f"{view}.png").read_bytes()).decode()
        card = f'<image {place} href="data:image/png;base64,{data}"/>'
        good(f"{name}_icon", part(f'<g clip-path="url(#card)">{card}</g>') + '<rect x="11" y="11" width="114" height="114" rx="17" fill="none" '
             'stroke="#fff" stroke-width="6"/>' + part(icon(emblem, 100, 98, 54)), '<clipPath id="card"><rect x="8" y="8" width="120" height="120" rx="20"/></clipPath>')


# --- Buttons of teams: a pair; beside the hard ones, which burn, the usual ones bear a leaf

def teams():
    pair = part(icon("rabbit-face", 95, 56, 92, 8)) + part(icon("fox", 46, 74, 92, -8))
    good("main_btn_team_1", pair)
    good("main_btn_team", pair + part(icon("four-leaf-clover", 107, 104, 54)))
    good("main_btn_em", part(icon("deciduous-tree", 68, 64, 124)) + part(icon("fire", 34, 100, 60, flip=True)) + part(icon("fire", 100, 96, 68)))


if __name__ == "__main__":
    save(chests, ashes, packs, views, teams)
