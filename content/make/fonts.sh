#!/usr/bin/env bash
# Makes the fonts of content/fonts: what GB2312 and Latin need, two weights. Needs fonts-noto-cjk and fonttools.
# More characters, such as those of new game texts, come from the files named as arguments.
set -euo pipefail
cd "$(dirname "$0")"
chars=$(mktemp)
python3 - "$@" > "$chars" <<'PY'
import sys
chars = {chr(c) for c in [*range(0x20, 0x7F), *range(0xA0, 0x180)]} | set("‘’“”…—–·•€™−×÷←↑→↓★☆●○✓✕")
for high in range(0xA1, 0xF8):
    for low in range(0xA1, 0xFF):
        try:
            chars.add(bytes([high, low]).decode("gb2312"))
        except UnicodeDecodeError:
            pass
for name in sys.argv[1:]:
    chars |= set(open(name, encoding="utf-8").read())
print("".join(sorted(chars - set("\n\r\t"))))
PY
for weight in Bold Regular; do
  pyftsubset "/usr/share/fonts/opentype/noto/NotoSansCJK-$weight.ttc" --font-number=2 --text-file="$chars" \
    --layout-features='' --no-hinting --output-file="../fonts/${weight,,}.otf"
done
rm "$chars"
