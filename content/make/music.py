"""Writes the game's tune as a MIDI file: 16 calm bars, 84 beats a minute, twice, so that the second pass holds the
echo of the first and loops without a gap. Used by sounds.sh."""
import random
import struct
import sys

BEAT = 480
BAR = 4 * BEAT
BARS = 16
KALIMBA, GUITAR, PAD, BASS = range(4)
PROGRAMS = (108, 24, 89, 32)
CHORDS = ((48, 52, 55, 59), (45, 48, 52, 55), (41, 45, 48, 52), (43, 47, 50, 52))  # Cmaj7 Am7 Fmaj7 G6
LAST_BARS = (0, 2, 1, 3)
SCALE = (72, 74, 76, 79, 81, 84, 86)  # pentatonic: any two notes go together

events = []


def note(channel, start, length, pitch, loudness):
    events.append((start, 1, bytes([0x90 | channel, pitch, loudness])))
    events.append((start + length, 0, bytes([0x80 | channel, pitch, 0])))


def compose():
    random.seed(7)
    step = 2
    for bar in range(BARS):
        start = bar * BAR
        chord = CHORDS[bar % 4] if bar < 12 else CHORDS[LAST_BARS[bar % 4]]
        note(BASS, start, 3 * BEAT, chord[0] - 12, 62)
        for pitch in chord:
            note(PAD, start, BAR - 20, pitch + 12, 34)
        for i, pitch in enumerate(chord + (chord[0] + 12, chord[2], chord[1], chord[3])):
            note(GUITAR, start + i * BEAT // 2, BEAT // 2, pitch + 12, 44 + random.randrange(8))
        if bar % 8 == 7:
            continue  # the melody breathes
        for i in (0, 2, 3, 5, 6):
            if random.random() < .72:
                step = max(0, min(6, step + random.choice((-2, -1, -1, 1, 1, 2))))
                note(KALIMBA, start + i * BEAT // 2, BEAT, SCALE[step], 66 + random.randrange(14))


def number(value):
    out = [value & 127]
    while value := value >> 7:
        out.insert(0, value & 127 | 128)
    return bytes(out)


compose()
events += [(time + BARS * BAR, order, message) for time, order, message in events]
events.sort(key=lambda event: event[:2])
track = b"\0\xff\x51\x03" + struct.pack(">I", 60000000 // 84)[1:]
track += b"".join(b"\0" + bytes([0xC0 | channel, program]) for channel, program in enumerate(PROGRAMS))
last = 0
for time, _, message in events:
    track += number(time - last) + message
    last = time
track += b"\0\xff\x2f\0"
with open(sys.argv[1], "wb") as file:
    file.write(b"MThd" + struct.pack(">IHHH", 6, 0, 1, BEAT) + b"MTrk" + struct.pack(">I", len(track)) + track)
