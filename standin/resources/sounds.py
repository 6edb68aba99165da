"""Plays the tables in "sounds": every sound is synthesised, and ffmpeg encodes the music."""
import array
import functools
import io
import math
import operator
import random
import re
import subprocess
import typing
import wave

from tables import content, files

RATE = 44100
TONES = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}
# The loudness of music and effects and the highest peak of both, as shares of full scale.
MUSIC, EFFECT, PEAK = 0.06, 0.13, 0.7


class Instrument(typing.NamedTuple):
    overtones: dict  # loudness by multiple of the pitch
    rise: float  # seconds
    ring: float  # seconds
    stereo: tuple  # loudness left and right
    bend: float = 0  # the pitch starts higher by this share
    noise: float = 0  # loudness of the noise
    dull: float = 0  # 0 for a hiss, near 1 for a rumble


INSTRUMENTS = {
    "bell": Instrument({1: 1, 2: 0.35, 3: 0.12, 5.4: 0.06}, 0.004, 0.55, (0.8, 0.6)),
    "harp": Instrument({1: 1, 2: 0.5, 3: 0.25, 4: 0.1}, 0.003, 0.35, (0.3, 0.5)),
    "flute": Instrument({1: 1, 2: 0.12, 3: 0.08}, 0.07, 4, (0.3, 0.35), noise=0.02),
    "horn": Instrument({1: 1, 2: 0.6, 3: 0.4, 4: 0.2, 5: 0.1}, 0.025, 2, (0.5, 0.42)),
    "bass": Instrument({1: 1, 2: 0.4, 3: 0.1}, 0.01, 0.8, (0.42, 0.42)),
    "pop": Instrument({1: 1, 2: 0.2}, 0.002, 0.05, (0.7, 0.7), bend=0.8, noise=0.02),
    "anvil": Instrument({1: 1, 2.76: 0.6, 4.1: 0.3, 5.4: 0.2}, 0.001, 0.1, (0.4, 0.4)),
    "drum": Instrument({1: 1, 1.6: 0.3}, 0.002, 0.09, (0.7, 0.7), bend=1.5, noise=0.6, dull=0.9),
    "snare": Instrument({1: 0.4}, 0.002, 0.06, (0.35, 0.3), bend=0.5, noise=1.2, dull=0.5),
    "brush": Instrument({}, 0.002, 0.03, (0.12, 0.18), noise=1),
    "wind": Instrument({}, 0.15, 0.3, (0.5, 0.6), noise=3, dull=0.85),
    "thunder": Instrument({1: 0.3}, 0.004, 0.45, (0.8, 0.8), bend=2, noise=7, dull=0.97),
}


def recipes():
    """Yields the table, the name and the recipe of every sound: its own lines and this program, so
    that a change to the instruments is heard too."""
    for table in files("sounds"):
        for name, text in re.findall(r"^(\w\S+)(.*(?:\n[ \t].*)*)", content(table), re.M):
            yield table, name, f"{text}\f{content('sounds.py')}"


def notes(steps):
    """Yields (step, length in steps, tones) for the words "c4 - e4+g4 ."."""
    for i, step in enumerate(steps):
        if step not in ".-":
            held = next((n for n, later in enumerate(steps[i + 1:]) if later != "-"),
                        len(steps) - i - 1)
            yield i, held + 1, step.split("+")


def frequency(tone):
    parts = re.fullmatch(r"([a-g])([#b]?)(\d)", tone)
    if not parts:
        raise ValueError(f'"{tone}" is no tone')
    letter, sharp, octave = parts.groups()
    half_tones = TONES[letter] + {"#": 1, "b": -1, "": 0}[sharp] + 12 * int(octave) - 57
    return 440 * 2 ** (half_tones / 12)


@functools.cache
def note(instrument, tone, seconds):
    """The samples of one note: it rises, rings, and is damped when its time is over."""
    overtones, rise, ring, _, bend, noise, dull = INSTRUMENTS[instrument]
    pitch = 2 * math.pi * frequency(tone)
    hiss = random.Random(tone).uniform
    damped = 0.08
    samples = []
    rustle = 0
    for i in range(int((seconds + damped) * RATE)):
        t = i / RATE
        loudness = min(t / rise, 1, (seconds + damped - t) / damped) * math.exp(-t / ring)
        angle = pitch * (t - bend * 0.03 * math.exp(-t / 0.03))
        if noise:
            rustle = dull * rustle + (1 - dull) * noise * hiss(-1, 1)
        sound = rustle
        for multiple, share in overtones.items():
            sound += share * math.sin(multiple * angle)
        samples.append(loudness * sound)
    return samples


def add(track, start, samples, loudness):
    """Mixes samples in; those beyond the end wrap around to the beginning, as in a loop."""
    start %= len(track)
    fits = samples[:len(track) - start]
    end = start + len(fits)
    track[start:end] = map(operator.add, track[start:end], (s * loudness for s in fits))
    if len(fits) < len(samples):
        add(track, 0, samples[len(fits):], loudness)


def mixed(tune):
    """The left and the right track."""
    head, *lines = tune.strip().splitlines()
    speed, *kind = head.split()
    seconds = 60 / float(speed)
    parts = {}
    for line in lines:
        instrument, *steps = line.replace("|", " ").split()
        parts.setdefault(instrument, []).extend(steps)

    length = max(map(len, parts.values()))
    tail = 0 if "loop" in kind else 0.5
    tracks = [[0.0] * int((length * seconds + tail) * RATE) for _ in "lr"]
    for instrument, steps in parts.items():
        for again in range(0, length, len(steps)):
            for at, held, tones in notes(steps):
                for tone in tones:
                    samples = note(instrument, tone, held * seconds)
                    for track, loudness in zip(tracks, INSTRUMENTS[instrument].stereo):
                        add(track, int((again + at) * seconds * RATE), samples, loudness)
    return [echoed(track, delay) for track, delay in zip(tracks, (0.19, 0.23))]


def echoed(track, seconds):
    delay = int(seconds * RATE)
    return [sound + 0.22 * track[i - delay] for i, sound in enumerate(track)]


def loudness(left, right, length):
    """The mean of the loudest `length` samples, without the lows that a phone's speaker lacks."""
    keeps = 1 - 2 * math.pi * 500 / RATE  # a high-pass filter at 500 Hz
    before = high = 0
    energy = [0]  # of all samples so far
    for sound in map(operator.add, left, right):
        high = keeps * (high + sound - before)
        before = sound
        energy.append(energy[-1] + high * high)
    return math.sqrt(max(map(operator.sub, energy[length:], energy)) / length) / 2


def fade_ends(track):
    """Lets the track rise from silence and end in it, in 3 ms: encoded, a loop would tick there."""
    length = RATE * 3 // 1000
    for i in range(length):
        track[i] *= i / length
        track[-1 - i] *= i / length


def play(recipe, file):
    tune = recipe.split("\f")[0]
    left, right = mixed(tune)
    if file.suffix == ".wav":
        scale = EFFECT / loudness(left, right, RATE // 10)
    else:
        fade_ends(left)
        fade_ends(right)
        scale = MUSIC / loudness(left, right, len(left))
    if "soft" in tune.splitlines()[0]:
        scale /= 2
    scale = 32767 * min(scale, PEAK / max(map(abs, left + right)))
    samples = array.array("h", (int(s * scale) for pair in zip(left, right) for s in pair))
    data = io.BytesIO()
    with wave.open(data, "wb") as out:
        out.setparams((2, 2, RATE, 0, "NONE", ""))
        out.writeframes(samples.tobytes())
    if file.suffix == ".wav":
        file.write_bytes(data.getvalue())
    else:
        subprocess.run(["ffmpeg", "-loglevel", "error", "-xerror", "-y", "-i", "-",
                        "-b:a", "128k", "-movie_timescale", str(RATE), file],
                       input=data.getvalue(), check=True)
