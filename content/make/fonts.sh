#!/usr/bin/env bash
# Makes the fonts of content/fonts: GB2312, Latin and the general standard characters, which names need, in two
# weights. Needs fonts-noto-cjk, fonttools and unicode-data.
# More characters, such as those of new game texts, come from the files named as arguments. Players can only write
# what the fonts have.
set -euo pipefail
cd "$(dirname "$0")"
chars=$(mktemp)
python3 - "$@" > "$chars" <<'PY'
import bz2, sys
chars = {chr(c) for c in [*range(0x20, 0x7F), *range(0xA0, 0x180)]} | set("‘’“”…—–·•€™−×÷←↑→↓★☆●○✓✕〇")
for high in range(0xA1, 0xF8):
    for low in range(0xA1, 0xFF):
        try:
            chars.add(bytes([high, low]).decode("gb2312"))
        except UnicodeDecodeError:
            pass
for line in bz2.open("/usr/share/unicode/Unihan_OtherMappings.txt.bz2", "rt"):
    if "\tkTGH\t" in line and line.startswith("U+"):
        chars.add(chr(int(line.split()[0][2:], 16)))
for name in sys.argv[1:]:
    chars |= set(open(name, encoding="utf-8").read())
print("".join(sorted(chars - set("\n\r\t"))))
PY
for weight in Bold Regular; do
  pyftsubset "/usr/share/fonts/opentype/noto/NotoSansCJK-$weight.ttc" --font-number=2 --text-file="$chars" \
    --layout-features='' --no-hinting --output-file="../fonts/${weight,,}.otf"
done
rm "$chars"
