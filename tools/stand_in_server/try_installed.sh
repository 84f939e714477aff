#!/usr/bin/env bash
# The game on another machine: made for a deployment with keys and addresses of its own, installed, and started in another
# folder by another user who has no home, when the folder that it was made in is gone; then updated. It needs the tools of build/dev.
# try_installed.sh dev: sooner, from what the compiler cache has of build/dev.
set -euo pipefail
preset=${1:-release}
cd "$(dirname "$0")/../.."
built=$PWD/build/dev
folder=$(mktemp -d)
trap 'kill "${server:-}" 2>/dev/null || true; rm -rf "$folder"' EXIT
chmod 755 "$folder"

sed '/^stand_in/d; s/= sample-/= tested-/' content/sample_deployment.txt >"$folder/deployment.txt"
sed 's#^https://[a-z]*\.example##' content/stand_in/web.txt >"$folder/web.txt"
key=$(sed -n 's/^packet_key = //p' "$folder/deployment.txt")
serve() {  # PORT WEB_PORT ANSWERS: begins the server, and waits until it listens
  rm -f "$folder/ports"
  "$built"/tools/stand_in_server/stand_in_server "$1" "$key" "$2" "$3" >"$folder/ports" &
  server=$!
  for _ in $(seq 300); do
    ! grep -qs 'web on port' "$folder/ports" || return 0
    sleep 0.1
  done
  echo "the stand-in server doesn't listen"
  exit 1
}
serve 0 0 "$folder/web.txt"
here=http://127.0.0.1:$(sed 's/.*web on port //' "$folder/ports")

mkdir "$folder/sources"
tar -c --exclude=./build --exclude=./.git . | tar -x --no-same-owner -C "$folder/sources"
(
  cd "$folder/sources"
  sed -i "s#https://[a-z]*\.example#$here#" content/Config.bytes content/make/platform_info.json
  cmake --preset "$preset" -DSHIPPED=ON -DDEPLOYMENT=../deployment.txt
  cmake --build "build/$preset"
  cmake --install "build/$preset" --prefix "$folder/installed"
) >"$folder/log" || { tail -50 "$folder/log"; exit 1; }
mv "$folder/sources" "$folder/moved"
chmod 700 "$folder/moved"
program=$folder/installed/bin/merge-defence
data=$folder/installed/share/merge-defence

{ nm -DC "$program"; strings "$program"; } >"$folder/words"
no() {  # WHAT PATTERN: ends when a name or a text of the program matches
  ! grep -m 1 -E "$2" "$folder/words" || { echo "the program has $1"; exit 1; }
}
no "parts of the workshop" 'stand_in::|Walk_'
no "paths of this machine" "$PWD|$folder"

game() {
  local as_nobody=
  [ "$(id -u)" != 0 ] || as_nobody="setpriv --reuid=nobody --regid=nogroup --clear-groups"
  (cd / && timeout 900 env -i $as_nobody "$program" --headless "$@")
}
misses() {  # FILE: without it the game names it and fails
  mv "$data/$1" "$folder/away"
  ! game --frames 60 >"$folder/said" 2>&1 && grep -F "$data/${1%/root.bytes}" "$folder/said" || { cat "$folder/said"; exit 1; }
  mv "$folder/away" "$data/$1"
}
echo "What is missing is named."
misses deployment.txt
misses ab/root.bytes
misses content/fonts/bold.otf
echo "The player can log in."
game --frames 600 --tap MainLoginUI/m_rectContainer/SwitchActFrame/m_btnLogin

echo "An update that comes damaged is told and tried again, until it is there."
cd "$folder/moved"
# Who can tap the new button has the new version.
sed -i 's/^    SwitchActFrame = AccountLoginWidget$/&\n    m_btnNew-  @c 0,-300 300x100 img=btn_green/' client/login/login.ui
"$built"/tools/pack/pack_assets ../newer "build/$preset/content" ../deployment.txt
cd "$folder"
"$built"/tools/pack/pack_update newer update
version=$(ls update)
login=client_login_login.ab
whole() { echo "file:update/$version/$1"; }
{
  grep -v '^/check' web.txt
  echo "/check -> 200 {\"update\": 1, \"asseturl\": \"$here/$version\"}"
  # The first six tries.
  echo "/$version/root.bytes -> 500"
  echo "/$version/root.bytes -> cut 99 $(whole root.bytes)"
  echo "/$version/ab_list.bytes -> 200 $(whole root.bytes)"
  echo "/$version/$login -> 404"
  echo "/$version/$login -> cut 99 $(whole $login)"
  echo "/$version/$login -> 200 $(whole Config.ab)"
  for file in $(ls "update/$version"); do echo "/$version/$file -> 200 $(whole "$file")"; done
} >updated.txt
kill $server
wait $server || true
ports=($(grep -o '[0-9]*' ports))
serve "${ports[0]}" "${ports[1]}" updated.txt
questions=6
# Four tries get as far as the files. Without a network he is asked before each whether he wants to pay for the download.
[ -n "$(hostname -I)" ] || questions=10
game --frames 2400 \
  $(for _ in $(seq $questions); do echo --tap ZAdozStartRoot/Canvas/ConfirmUI/GoButton/ButtonConfirm; done) \
  --tap MainLoginUI/m_rectContainer/m_btnNew
