"""Writes one of the game's tunes as a MIDI file: 16 bars, twice, so that the second pass holds the echo of the first
and loops without a gap. Used by sounds.sh: music.py TUNE OUT.mid prints how many seconds one pass takes."""
import random
import struct
import sys

BEAT = 480
BAR = 4 * BEAT
BARS = 16
LEAD, GUITAR, PAD, BASS = range(4)
DRUMS = 9
KICK, SNARE, SHAKER, TOM = 36, 38, 70, 45

TUNES = {
    # Kalimba, guitar, pad and bass in the garden.
    "music": {"tempo": 84, "programs": (108, 24, 89, 32), "last": (0, 2, 1, 3),
              "chords": ((48, 52, 55, 59), (45, 48, 52, 55), (41, 45, 48, 52), (43, 47, 50, 52)),
              "scale": (72, 74, 76, 79, 81, 84, 86), "drums": ()},
    # A fight among vegetables: marimba, muted guitar, strings, a hopping bass.
    "fight": {"tempo": 126, "programs": (12, 28, 48, 33), "last": (0, 3, 2, 1),
              "chords": ((48, 52, 55, 60), (43, 47, 50, 55), (45, 48, 52, 57), (41, 45, 48, 53)),
              "scale": (72, 74, 76, 79, 81, 84, 88),
              "drums": ((KICK, (0, 4), 84), (SNARE, (2, 6), 58), (SHAKER, range(8), 42))},
    # Something large comes: low brass and toms in a minor key.
    "boss": {"tempo": 138, "programs": (61, 29, 48, 43), "last": (0, 1, 3, 2),
             "chords": ((45, 48, 52, 57), (41, 45, 48, 53), (38, 41, 45, 50), (40, 44, 47, 52)),
             "scale": (57, 60, 62, 64, 67, 69, 72),
             "drums": ((KICK, (0, 3, 4), 96), (SNARE, (2, 6), 74), (TOM, (5, 7), 78))},
    # Plants that fight in circles: a light xylophone over plucked strings.
    "battleBgm": {"tempo": 116, "programs": (13, 45, 49, 32), "last": (0, 1, 3, 2),
                  "chords": ((41, 45, 48, 53), (46, 50, 53, 58), (38, 41, 45, 50), (36, 40, 43, 48)),
                  "scale": (77, 79, 81, 84, 86, 89, 91),
                  "drums": ((KICK, (0, 4), 70), (SHAKER, range(8), 44))},
}

events = []


def note(channel, start, length, pitch, loudness):
    events.append((start, 1, bytes([0x90 | channel, pitch, loudness])))
    events.append((start + length, 0, bytes([0x80 | channel, pitch, 0])))


def compose(tune):
    random.seed(7)
    step = 2
    for bar in range(BARS):
        start = bar * BAR
        chord = tune["chords"][bar % 4 if bar < 12 else tune["last"][bar % 4]]
        if tune["drums"]:
            for i in (0, 3, 4, 7):
                note(BASS, start + i * BEAT // 2, BEAT // 2, chord[0] - 12, 78)
        else:
            note(BASS, start, 3 * BEAT, chord[0] - 12, 62)
        for pitch in chord:
            note(PAD, start, BAR - 20, pitch + 12, 34)
        for i, pitch in enumerate(chord + (chord[0] + 12, chord[2], chord[1], chord[3])):
            note(GUITAR, start + i * BEAT // 2, BEAT // 2, pitch + 12, 44 + random.randrange(8))
        for drum, beats, loudness in tune["drums"]:
            for i in beats:
                note(DRUMS, start + i * BEAT // 2, BEAT // 4, drum, loudness)
        if bar % 8 == 7:
            continue  # the melody breathes
        for i in (0, 2, 3, 5, 6):
            if random.random() < .72:
                step = max(0, min(6, step + random.choice((-2, -1, -1, 1, 1, 2))))
                note(LEAD, start + i * BEAT // 2, BEAT, tune["scale"][step], 66 + random.randrange(14))


def number(value):
    out = [value & 127]
    while value := value >> 7:
        out.insert(0, value & 127 | 128)
    return bytes(out)


tune = TUNES[sys.argv[1]]
compose(tune)
events += [(time + BARS * BAR, order, message) for time, order, message in events]
events.sort(key=lambda event: event[:2])
track = b"\0\xff\x51\x03" + struct.pack(">I", 60000000 // tune["tempo"])[1:]
track += b"".join(b"\0" + bytes([0xC0 | channel, program]) for channel, program in enumerate(tune["programs"]))
last = 0
for time, _, message in events:
    track += number(time - last) + message
    last = time
track += b"\0\xff\x2f\0"
with open(sys.argv[2], "wb") as file:
    file.write(b"MThd" + struct.pack(">IHHH", 6, 0, 1, BEAT) + b"MTrk" + struct.pack(">I", len(track)) + track)
print(BARS * 4 * 60 / tune["tempo"])
