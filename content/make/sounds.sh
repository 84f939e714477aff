#!/usr/bin/env bash
# Makes the sounds and the music of content/sounds and of the small games. Needs sox, fluidsynth and fluid-soundfont-gm.
set -euo pipefail
make=$(cd "$(dirname "$0")" && pwd)
cd "$make/../sounds"

sound() { local name=$1; shift; sox -q -R -n -r 44100 -c 1 "$name.ogg" "$@"; }
sound tap synth .07 sine 950:600 fade q 0 .07 .06 gain -8
sound open synth .16 sine 320:640 fade q .02 .16 .1 gain -12
sound close synth .14 sine 640:320 fade q .01 .14 .1 gain -12
sound error synth .25 triangle 220 triangle 207 remix - fade q 0 .25 .15 gain -8
sound coin synth .35 triangle 988 triangle 1319 delay 0 .07 remix - fade l 0 .35 .28 gain -6
sound shoot synth .12 sine 720:260 fade q 0 .12 .1 gain -9
sound hit synth .12 brownnoise lowpass 1800 fade l 0 .12 .11 gain -n -6
sound boom synth .7 brownnoise lowpass 500 overdrive 10 fade l 0 .7 .65 gain -n -4
sox -q -R -v .5 boom.ogg volley.ogg trim 0 .28 repeat 4 gain -n -4
sound freeze synth .5 sine 2600:3400 sine 3900:3100 remix - tremolo 28 70 fade l 0 .5 .45 gain -14
sound merge synth .7 pluck C5 pluck E5 pluck G5 pluck C6 delay 0 .06 .12 .18 remix - fade h 0 .7 .3 gain -4
# Two waves, which fit together.
sox -q -R -n -r 22050 -c 1 waves.ogg synth 8 brownnoise lowpass 700 tremolo .25 80 gain -n -18
sound win synth 1.6 pluck C5 pluck E5 pluck G5 pluck C6 pluck E6 delay 0 .12 .24 .36 .6 remix - reverb 30 fade h 0 1.6 .7 gain -n -4
sound lose synth 1.4 pluck G4 pluck E4 pluck C4 pluck A3 delay 0 .2 .4 .6 remix - fade h 0 1.4 .6 gain -n -6
# What closes each of them: a chord, when the last note has been heard.
sound win_end synth 2 pluck C3 pluck G3 pluck C4 pluck E4 pluck C5 delay .95 1 1.05 1.1 1.15 remix - reverb 40 fade h 0 3.1 1.2 gain -n -9
sound lose_end synth 2 pluck A2 pluck E3 pluck A3 pluck C4 delay .95 1.03 1.11 1.19 remix - reverb 40 fade h 0 3.1 1.2 gain -n -11
sound dig synth .3 brownnoise lowpass 1200 synth .3 triangle mix 130:70 fade q .01 .3 .25 gain -n -6
sound splash synth .5 pinknoise highpass 900 lowpass 5200 tremolo 14 60 fade q .03 .5 .35 gain -n -9
sound clouds synth .9 pinknoise lowpass 1500 fade h .35 .9 .45 gain -n -12
sound steps synth .1 brownnoise lowpass 350 fade l 0 .1 .09 pad 0 .26 repeat 3 gain -n -12
sound birds synth .11 sine 2600:3500 fade q .01 .11 .07 pad 0 .07 repeat 2 pad .3 1.1 repeat 2 gain -22

# The small game's own.
small=$make/../MiniGame_10/AudioClip
cd "$small"
sound click synth .06 sine 1250:820 fade q 0 .06 .05 gain -9
sound plantMix synth .5 pluck G5 pluck B5 pluck D6 delay 0 .05 .1 remix - fade h 0 .5 .25 gain -5
sound damage synth .08 pinknoise highpass 500 lowpass 2600 fade l 0 .08 .07 gain -n -13
sound kill synth .22 triangle 520:130 fade q 0 .22 .16 gain -9
cd "$make/../sounds"

work=$(mktemp -d)
for tune in music fight boss battleBgm; do
  pass=$(python3 "$make/music.py" $tune "$work/tune.mid")
  fluidsynth -q -ni -r 44100 -g 0.6 -F "$work/tune.wav" /usr/share/sounds/sf2/FluidR3_GM.sf2 "$work/tune.mid" > "$work/log"
  sox -q "$work/tune.wav" -C 2 $tune.ogg trim "$pass" "$pass" gain -n -3
done
mv battleBgm.ogg "$small"
rm -r "$work"
