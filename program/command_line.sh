#!/usr/bin/env bash
# Checks what the client answers on the command line. command_line.sh CLIENT
set -u
unset DISPLAY WAYLAND_DISPLAY  # else each wrong option would open a window, and wait until somebody closes it
home=$(mktemp -d)
export HOME=$home XDG_DATA_HOME= XDG_CONFIG_HOME=
export MESA_SHADER_CACHE_DISABLE=true  # the graphics driver would write into the home folder
client=$(realpath "$1")
faults=0
says() {  # EXIT_CODE WORDS OPTIONS...: checks the exit code, and that WORDS are printed
  local code=$1 words=$2 output
  shift 2
  output=$("$client" --headless "$@" 2>&1)
  local got=$?
  [ $got = "$code" ] && grep -q "$words" <<<"$output" && return
  echo "client --headless $*: exit code $got instead of $code, or no '$words' in:"
  echo "$output"
  faults=$((faults + 1))
}
says 1 "no window NoSuchUI" --open NoSuchUI
says 1 "no packed assets in /nodir" --bundles /nodir
says 1 "help names all options" --nonsense
# It lacks its tables where it was copied to, and its content where its sources aren't.
mkdir "$home/bin" && cp "$1" "$home/bin"
client=$home/bin/${1##*/} says 1 "no tables in $home/share"
rm -r "$home/bin"
(cd "$home" && says 1 "no content in $home"; exit $faults) || faults=$((faults + 1))
# With broken bundles the start-up says so, the player confirms, and the game ends before the second tap.
mkdir "$home/ab"
echo '{}' >"$home/ab/root.bytes"
confirm=ZAdozStartRoot/Canvas/ConfirmUI/GoButton/ButtonConfirm
says 1 "ended before the tap on MailUI" --bundles "$home/ab" --tap $confirm --tap MailUI
says 1 "start-up has failed: .*root.bytes" --bundles "$home/ab" --tap $confirm --log
rm -r "$home/ab"
says 0 "The log: " --shot "$home/shot.png"
[ -s "$home/shot.png" ] || { echo "there is no picture"; faults=$((faults + 1)); }
rm -f "$home/shot.png"
mkdir "$home/film"
TMPDIR=$home "$client" --headless --frames 100000 --shot "$home/film/{0}.png" >/dev/null 2>&1 &
until [ -e "$home/film/1.png" ] || ! kill -0 $!; do sleep 0.1; done
kill $!
wait $! && { echo "an interrupted run counts as a good one"; faults=$((faults + 1)); }
rm -r "$home/film"
[ -z "$(ls -A "$home")" ] || { echo "something is left of runs that nobody watches:"; find "$home"; faults=$((faults + 1)); }
rm -r "$home"
exit $faults
