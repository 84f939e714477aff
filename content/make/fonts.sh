#!/usr/bin/env bash
# Makes the fonts of content/fonts: GB2312, Latin and the general standard characters, which names need, in two
# weights. Names and chat are bold, so that one also has what is written in Taiwan, Hong Kong, Japan and Korea.
# Needs fonts-noto-cjk, fonttools and unicode-data.
# More characters, such as those of new game texts, come from the files named as arguments. Players can only write
# what the bold font has; all else is a crossed box.
set -euo pipefail
cd "$(dirname "$0")"
chars=$(mktemp -d)
python3 - "$chars" "$@" <<'PY'
import bz2, sys, unicodedata

def unihan(table, key):
    lines = bz2.open(f"/usr/share/unicode/Unihan_{table}.txt.bz2", "rt")
    return {chr(int(line.split()[0][2:], 16)) for line in lines if line.startswith("U+") and f"\t{key}\t" in line}

def write(weight, chars):
    with open(f"{sys.argv[1]}/{weight}", "w", encoding="utf-8") as file:
        file.write("".join(sorted(chars)))

chars = {chr(c) for c in [*range(0x20, 0x7F), *range(0xA0, 0x180)]} | set("‘’“”…—–·•€™−×÷←↑→↓★☆●○✓✕〇")
for high in range(0xA1, 0xF8):
    for low in range(0xA1, 0xFF):
        try:
            chars.add(bytes([high, low]).decode("gb2312"))
        except UnicodeDecodeError:
            pass
chars |= unihan("OtherMappings", "kTGH")
for name in sys.argv[2:]:
    chars |= set(open(name, encoding="utf-8").read())
chars -= set("\n\r\t")
write("Regular", chars)

others = unihan("IRGSources", "kIICore")  # the Chinese letters that are common in any of these places
# Alphabets and signs; all Korean syllables, since others come and go while a word is typed; narrow kana.
for first, end in (0x180, 0x1100), (0x1E00, 0x3300), (0xAC00, 0xD7A4), (0xFF61, 0xFFA0):
    others |= set(map(chr, range(first, end)))
# A name of blanks, joiners or loose accents alone would look empty.
write("Bold", chars | {c for c in others if unicodedata.category(c)[0] not in "ZCM" and c != "\u3164"})
PY
for weight in Bold Regular; do
  pyftsubset "/usr/share/fonts/opentype/noto/NotoSansCJK-$weight.ttc" --font-number=2 --text-file="$chars/$weight" \
    --layout-features='' --no-hinting --notdef-outline --output-file="../fonts/${weight,,}.otf"
done
rm -r "$chars"
