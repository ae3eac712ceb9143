import { seededRandom } from '../../seededRandom'

/** Samples per second. */
export const RATE = 24000

/** The samples of a mono sound, from -1 to 1. */
export type Sound = Float32Array

const FULL_TURN = Math.PI * 2

export const frequencyOf = (midi: number) => 440 * 2 ** ((midi - 69) / 12)

export function makeSamples(seconds: number, at: (time: number, index: number) => number): Sound {
  const samples = new Float32Array(Math.ceil(seconds * RATE))
  for (let i = 0; i < samples.length; i++) samples[i] = at(i / RATE, i)
  return samples
}

/**
 * A plucked silk string, as of a zither. A short wave runs round a loop and loses its high frequencies
 * (Karplus-Strong).
 */
export function pluckedString(midi: number, seconds: number, bright = 0.5): Sound {
  const frequency = frequencyOf(midi)
  // Short loops pass the filter more often, so it must dampen less each time.
  const edge = Math.min(0.95, 0.54 + frequency / 2600)
  // The loop holds whole samples. An all-pass filter adds the missing fraction, so that the pitch is exact.
  const period = RATE / frequency - (1 - edge)
  const loop = new Float32Array(Math.floor(period - 0.2))
  const rest = period - loop.length
  const tune = (1 - rest) / (1 + rest)
  const random = seededRandom(midi * 7 + 1)
  // Every partial has a fixed loudness. With random ones some notes of a melody could hardly be heard.
  const partials = Math.ceil(loop.length / 2) - 1
  for (let partial = 1; partial <= partials; partial++) {
    const dullness = Math.hypot(1, (partial * frequency) / (1000 + bright * 5000))
    const loud = 0.8 / Math.sqrt(partials) / dullness
    const from = random() * FULL_TURN
    for (let i = 0; i < loop.length; i++)
      loop[i]! += loud * Math.sin((FULL_TURN * partial * i) / loop.length + from)
  }
  // Low strings ring longer than high ones.
  const keep = 0.9985 - frequency / 240000
  let [at, before, soft, tuned] = [0, 0, 0, 0]
  return makeSamples(seconds, time => {
    const value = loop[at]!
    const filtered = (value * edge + before * (1 - edge)) * keep
    before = value
    tuned = tune * filtered + soft - tune * tuned
    soft = filtered
    loop[at] = tuned
    at = (at + 1) % loop.length
    return value * Math.min(1, (seconds - time) * 8) * 0.9
  })
}

/**
 * A bamboo flute: breath first, then the tone, then a slow vibrato. More breath would sound like a hiss in long notes.
 */
export function flute(midi: number, seconds: number): Sound {
  const frequency = frequencyOf(midi)
  const random = seededRandom(midi + 3)
  let [phase, breath] = [0, 0]
  return makeSamples(seconds + 0.12, time => {
    const tremble = Math.min(1, Math.max(0, time - 0.25) * 2.5)
    const slide = time < 0.06 ? 1 - (0.06 - time) * 0.5 : 1
    phase += (FULL_TURN * frequency * slide * (1 + 0.005 * tremble * Math.sin(time * 33))) / RATE
    breath += (random() * 2 - 1 - breath) * 0.32
    const swell = Math.min(1, time / 0.07) * Math.min(1, Math.max(0, seconds + 0.12 - time) / 0.14)
    const tone =
      Math.sin(phase) + 0.36 * Math.sin(phase * 2) + 0.13 * Math.sin(phase * 3) + 0.05 * Math.sin(phase * 4)
    return (
      swell *
      (tone * 0.42 * (1 + 0.07 * tremble * Math.sin(time * 33)) +
        breath * (0.015 + 0.2 * Math.exp(-time * 22)))
    )
  })
}

export function bell(midi: number, seconds: number): Sound {
  const frequency = frequencyOf(midi)
  const partials = [
    [1, 1, 1],
    [2.01, 0.5, 1.5],
    [2.98, 0.32, 2.2],
    [4.2, 0.2, 3.4],
    [5.43, 0.12, 5],
  ] as const
  return makeSamples(seconds, time => {
    let value = 0
    for (const [times, loud, fade] of partials) {
      value +=
        loud * Math.sin(FULL_TURN * frequency * times * time) * Math.exp((-time * fade * 3.4) / seconds)
    }
    return value * 0.4 * Math.min(1, time * 600) * Math.min(1, (seconds - time) * 12)
  })
}

/** Many soft voices that hold a note. */
export function choir(midi: number, seconds: number): Sound {
  const frequency = frequencyOf(midi)
  return makeSamples(seconds, time => {
    const swell = Math.min(1, time / 1.1) * Math.min(1, (seconds - time) / 1.1)
    let value = 0
    for (const [detune, loud] of [
      [0.997, 1],
      [1, 1],
      [1.0035, 1],
      [2.002, 0.35],
      [3, 0.12],
    ] as const) {
      value += loud * Math.sin(FULL_TURN * frequency * detune * time + detune * 40)
    }
    return value * 0.13 * swell
  })
}

export function drum(seconds: number, from: number, to: number): Sound {
  const random = seededRandom(11)
  let [phase, skin] = [0, 0]
  return makeSamples(seconds, time => {
    phase += (FULL_TURN * (to + (from - to) * Math.exp(-time * 26))) / RATE
    skin += (random() * 2 - 1 - skin) * 0.4
    return Math.exp((-time * 5) / seconds) * Math.sin(phase) + skin * Math.exp(-time * 60) * 0.5
  })
}

/** Something cuts through the air: noise that moves from one frequency to another. */
export function swish(seconds: number, from: number, to: number, sharp = 0.12): Sound {
  const random = seededRandom(from + 5)
  let [low, band] = [0, 0]
  return makeSamples(seconds, time => {
    const part = time / seconds
    const frequency = from * (to / from) ** part
    const step = 2 * Math.sin((Math.PI * Math.min(frequency, RATE / 6)) / RATE)
    const noise = random() * 2 - 1
    low += step * band
    band += step * (noise - low - sharp * band)
    return band * Math.sin(part * Math.PI) ** 1.6 * 0.55
  })
}

/** Mixes sounds, each of which starts at its own time, in seconds. */
export function mixSounds(
  seconds: number,
  parts: readonly (readonly [at: number, sound: Sound, loud: number])[],
): Sound {
  const all = new Float32Array(Math.ceil(seconds * RATE))
  for (const [at, part, loud] of parts) {
    const start = Math.round(at * RATE)
    const end = Math.min(part.length, all.length - start)
    for (let i = 0; i < end; i++) all[start + i]! += part[i]! * loud
  }
  return all
}

/** Adds reverb: a few echoes of different lengths, which two short all-pass filters blur. */
export function withReverb(dry: Sound, wet: number, lengths: readonly number[], hold = 0.78): Sound {
  const out = new Float32Array(dry.length)
  for (const seconds of lengths) {
    const delay = new Float32Array(Math.round(seconds * RATE))
    let [at, dull] = [0, 0]
    for (let i = 0; i < dry.length; i++) {
      const echo = delay[at]!
      dull += (echo - dull) * 0.45
      delay[at] = dry[i]! + dull * hold
      at = (at + 1) % delay.length
      out[i]! += echo / lengths.length
    }
  }
  for (const seconds of [0.0051, 0.0127]) {
    const delay = new Float32Array(Math.round(seconds * RATE))
    let at = 0
    for (let i = 0; i < out.length; i++) {
      const held = delay[at]!
      const value = out[i]! + held * 0.6
      delay[at] = value
      out[i] = held - value * 0.6
      at = (at + 1) % delay.length
    }
  }
  for (let i = 0; i < dry.length; i++) out[i] = dry[i]! + out[i]! * wet
  return out
}
