import { type Random, seededRandom } from '../../seededRandom'

/** Samples per second. */
export const SAMPLE_RATE = 24000

/** The samples of a mono sound, from -1 to 1. */
export type Sound = Float32Array

const FULL_TURN = Math.PI * 2

/** Notes are given by their MIDI numbers: 69 is the a' of 440 Hz, and each further one is a semitone higher. */
const frequencyOf = (midi: number) => 440 * 2 ** ((midi - 69) / 12)

function makeSamples(seconds: number, sampleAt: (time: number) => number): Sound {
  const samples = new Float32Array(Math.ceil(seconds * SAMPLE_RATE))
  for (let i = 0; i < samples.length; i++) samples[i] = sampleAt(i / SAMPLE_RATE)
  return samples
}

/** A random sample of noise, from -1 to 1. */
const noise = (random: Random) => random() * 2 - 1

/**
 * A plucked silk string, as of a zither. A short wave runs round a loop and loses its high frequencies
 * (Karplus-Strong). `brightness` is how many high frequencies it has at first, from 0 to 1.
 */
export function pluckedString(midi: number, seconds: number, brightness = 0.5): Sound {
  const frequency = frequencyOf(midi)
  // Short loops pass the filter more often, so it must dampen less each time.
  const edge = Math.min(0.95, 0.54 + frequency / 2600)
  // The loop holds whole samples. An all-pass filter adds the missing fraction, so that the pitch is exact.
  const period = SAMPLE_RATE / frequency - (1 - edge)
  const loop = firstWave(Math.floor(period - 0.2), frequency, brightness, seededRandom(midi * 7 + 1))
  const fraction = period - loop.length
  const tuning = (1 - fraction) / (1 + fraction)
  // Low strings ring longer than high ones.
  const sustain = 0.9985 - frequency / 240000
  let position = 0
  let previous = 0
  let previousFiltered = 0
  let tuned = 0
  return makeSamples(seconds, time => {
    const value = loop[position]!
    const filtered = (value * edge + previous * (1 - edge)) * sustain
    previous = value
    tuned = tuning * filtered + previousFiltered - tuning * tuned
    previousFiltered = filtered
    loop[position] = tuned
    position = (position + 1) % loop.length
    const fadeOut = Math.min(1, (seconds - time) * 8)
    return value * fadeOut * 0.9
  })
}

/**
 * The wave with which a string begins. Every partial has a fixed loudness: with random ones some notes of a melody
 * could hardly be heard.
 */
function firstWave(length: number, frequency: number, brightness: number, random: Random) {
  const wave = new Float32Array(length)
  const partials = Math.ceil(length / 2) - 1
  for (let partial = 1; partial <= partials; partial++) {
    const dullness = Math.hypot(1, (partial * frequency) / (1000 + brightness * 5000))
    const loudness = 0.8 / Math.sqrt(partials) / dullness
    const phase = random() * FULL_TURN
    for (let i = 0; i < length; i++)
      wave[i]! += loudness * Math.sin((FULL_TURN * partial * i) / length + phase)
  }
  return wave
}

/** Seconds that a flute needs to fade out after its note. */
const FLUTE_RELEASE = 0.12

/**
 * A bamboo flute: breath first, then the tone, then a slow vibrato. More breath would sound like a hiss in long notes.
 */
export function flute(midi: number, seconds: number): Sound {
  const frequency = frequencyOf(midi)
  const random = seededRandom(midi + 3)
  const length = seconds + FLUTE_RELEASE
  let phase = 0
  let breath = 0
  return makeSamples(length, time => {
    const vibratoDepth = Math.min(1, Math.max(0, time - 0.25) * 2.5)
    const vibrato = Math.sin(time * 33)
    // At first the pitch slides up to the note.
    const slide = time < 0.06 ? 1 - (0.06 - time) * 0.5 : 1
    phase += (FULL_TURN * frequency * slide * (1 + 0.005 * vibratoDepth * vibrato)) / SAMPLE_RATE
    breath += (noise(random) - breath) * 0.32
    const fadeIn = Math.min(1, time / 0.07)
    const fadeOut = Math.min(1, Math.max(0, length - time) / 0.14)
    const tone =
      Math.sin(phase) + 0.36 * Math.sin(phase * 2) + 0.13 * Math.sin(phase * 3) + 0.05 * Math.sin(phase * 4)
    const toneLoudness = 0.42 * (1 + 0.07 * vibratoDepth * vibrato)
    const breathLoudness = 0.015 + 0.2 * Math.exp(-time * 22)
    return fadeIn * fadeOut * (tone * toneLoudness + breath * breathLoudness)
  })
}

/** One of the frequencies that sound together in a note. */
interface Partial {
  /** The frequency of the partial as a multiple of the note's frequency. */
  multiple: number
  loudness: number
}

/** High partials of a bell fade faster. */
const bellPartials: readonly (Partial & { fading: number })[] = [
  { multiple: 1, loudness: 1, fading: 1 },
  { multiple: 2.01, loudness: 0.5, fading: 1.5 },
  { multiple: 2.98, loudness: 0.32, fading: 2.2 },
  { multiple: 4.2, loudness: 0.2, fading: 3.4 },
  { multiple: 5.43, loudness: 0.12, fading: 5 },
]

export function bell(midi: number, seconds: number): Sound {
  const frequency = frequencyOf(midi)
  return makeSamples(seconds, time => {
    let value = 0
    for (const { multiple, loudness, fading } of bellPartials) {
      const wave = Math.sin(FULL_TURN * frequency * multiple * time)
      value += loudness * wave * Math.exp((-time * fading * 3.4) / seconds)
    }
    const fadeIn = Math.min(1, time * 600)
    const fadeOut = Math.min(1, (seconds - time) * 12)
    return value * 0.4 * fadeIn * fadeOut
  })
}

/** Three voices that are slightly out of tune with each other, and two weak overtones. */
const choirPartials: readonly Partial[] = [
  { multiple: 0.997, loudness: 1 },
  { multiple: 1, loudness: 1 },
  { multiple: 1.0035, loudness: 1 },
  { multiple: 2.002, loudness: 0.35 },
  { multiple: 3, loudness: 0.12 },
]

/** Many soft voices that hold a note. */
export function choir(midi: number, seconds: number): Sound {
  const frequency = frequencyOf(midi)
  return makeSamples(seconds, time => {
    const fadeIn = Math.min(1, time / 1.1)
    const fadeOut = Math.min(1, (seconds - time) / 1.1)
    let value = 0
    for (const { multiple, loudness } of choirPartials)
      value += loudness * Math.sin(FULL_TURN * frequency * multiple * time + multiple * 40)
    return value * 0.13 * (fadeIn * fadeOut)
  })
}

/** A drum whose pitch falls from one frequency to another, in Hz, with a short rattle of its skin. */
export function drum(seconds: number, from: number, to: number): Sound {
  const random = seededRandom(11)
  let phase = 0
  let skin = 0
  return makeSamples(seconds, time => {
    const frequency = to + (from - to) * Math.exp(-time * 26)
    phase += (FULL_TURN * frequency) / SAMPLE_RATE
    skin += (noise(random) - skin) * 0.4
    return Math.exp((-time * 5) / seconds) * Math.sin(phase) + skin * Math.exp(-time * 60) * 0.5
  })
}

/**
 * Something cuts through the air: noise that moves from one frequency to another, in Hz. The larger `width` is, the
 * more frequencies beside it can be heard.
 */
export function swish(seconds: number, from: number, to: number, width = 0.12): Sound {
  const random = seededRandom(from + 5)
  // A state-variable filter, which lets one band of frequencies pass.
  let low = 0
  let band = 0
  return makeSamples(seconds, time => {
    const fraction = time / seconds
    const frequency = from * (to / from) ** fraction
    const step = 2 * Math.sin((Math.PI * Math.min(frequency, SAMPLE_RATE / 6)) / SAMPLE_RATE)
    const input = noise(random)
    low += step * band
    band += step * (input - low - width * band)
    return band * Math.sin(fraction * Math.PI) ** 1.6 * 0.55
  })
}

/** A sound in a mix, with the time at which it starts, in seconds. */
export type TimedSound = readonly [start: number, sound: Sound, loudness: number]

export function mixSounds(seconds: number, parts: readonly TimedSound[]): Sound {
  const mix = new Float32Array(Math.ceil(seconds * SAMPLE_RATE))
  for (const [start, sound, loudness] of parts) {
    const first = Math.round(start * SAMPLE_RATE)
    const end = Math.min(sound.length, mix.length - first)
    for (let i = 0; i < end; i++) mix[first + i]! += sound[i]! * loudness
  }
  return mix
}

/**
 * Adds reverb: a few echoes of different lengths, in seconds, which two short all-pass filters blur. `strength` is the
 * loudness of the echoes.
 */
export function withReverb(dry: Sound, strength: number, echoLengths: readonly number[]): Sound {
  const reverb = new Float32Array(dry.length)
  for (const seconds of echoLengths) addEcho(reverb, dry, seconds, 1 / echoLengths.length)
  for (const seconds of [0.0051, 0.0127]) applyAllPass(reverb, seconds)
  return dry.map((value, i) => value + reverb[i]! * strength)
}

/** Adds an echo that repeats, each time weaker and duller. */
function addEcho(target: Sound, source: Sound, seconds: number, loudness: number) {
  const delay = new Float32Array(Math.round(seconds * SAMPLE_RATE))
  let dull = 0
  for (let i = 0; i < source.length; i++) {
    const position = i % delay.length
    const echo = delay[position]!
    dull += (echo - dull) * 0.45
    delay[position] = source[i]! + dull * 0.78
    target[i]! += echo * loudness
  }
}

/** The gain of the all-pass filter. It is used twice: two different gains would make some frequencies louder. */
const ALL_PASS_GAIN = 0.6

/** An all-pass filter: all frequencies stay equally loud, but are spread in time. */
function applyAllPass(sound: Sound, seconds: number) {
  const delay = new Float32Array(Math.round(seconds * SAMPLE_RATE))
  for (let i = 0; i < sound.length; i++) {
    const position = i % delay.length
    const delayed = delay[position]!
    const value = sound[i]! + delayed * ALL_PASS_GAIN
    delay[position] = value
    sound[i] = delayed - value * ALL_PASS_GAIN
  }
}
