#!/usr/bin/env bash
# Makes pictures of content/art from the drawings beside this script: drawings.sh ../art [NAME...]
# What is white can be shown in any colour. Needs librsvg2-bin and pngquant, and the font of ../fonts for words.
set -eu
cd "$(dirname "$0")"
out=$1; shift
[ $# -gt 0 ] || set -- $(ls drawings | sed 's/\.svg$//')
for name in "$@"; do
  case $name in
    garden|field|night_sky|shopwall|scene_*|rays|ring|glow|glint|shadow|fade|wheel|rune_circle|*_fest_bn) zoom=1 ;;  # large or soft
    *) zoom=2 ;;
  esac
  rsvg-convert -z $zoom "drawings/$name.svg" -o "$out/$name.png"
  # Few colours would show as rings in soft light.
  case $name in
    rays|ring|glow|glint|shadow|fade) ;;
    *) pngquant --force --strip --quality=80-98 --output "$out/$name.png" "$out/$name.png" ;;
  esac
  # Whole screens are larger than that on most devices.
  case $name in
    garden|field|night_sky|shopwall|scene_*|wheel)
      rsvg-convert -z 1.5 "drawings/$name.svg" | pngquant --strip --quality=80-98 - > "$out/../large/$name.png" ;;
  esac
done
