import { dice } from '../../dice'

/** Samples a second. */
export const RATE = 24000

/** One voice of air pressure, from -1 to 1. */
export type Sound = Float32Array

const TURN = Math.PI * 2

export const pitch = (midi: number) => 440 * 2 ** ((midi - 69) / 12)

export function sound(seconds: number, at: (time: number, index: number) => number): Sound {
  const samples = new Float32Array(Math.ceil(seconds * RATE))
  for (let i = 0; i < samples.length; i++) samples[i] = at(i / RATE, i)
  return samples
}

/** A plucked string of silk, as of a zither: a burst that runs round a loop and loses its edge. */
export function string(midi: number, seconds: number, bright = 0.5): Sound {
  const frequency = pitch(midi)
  // Short loops pass the filter more often, so it must take less from them.
  const edge = Math.min(0.95, 0.54 + frequency / 2600)
  // The loop holds whole samples; what is missing for the true pitch is delayed by a filter of its own.
  const period = RATE / frequency - (1 - edge)
  const loop = new Float32Array(Math.floor(period - 0.2))
  const rest = period - loop.length
  const tune = (1 - rest) / (1 + rest)
  const random = dice(midi * 7 + 1)
  // Each partial has its due: where chance decides, one tone of a melody rings out and the next is hardly heard.
  const partials = Math.ceil(loop.length / 2) - 1
  for (let partial = 1; partial <= partials; partial++) {
    const dullness = Math.hypot(1, (partial * frequency) / (1000 + bright * 5000))
    const loud = 0.8 / Math.sqrt(partials) / dullness
    const from = random() * TURN
    for (let i = 0; i < loop.length; i++)
      loop[i]! += loud * Math.sin((TURN * partial * i) / loop.length + from)
  }
  // Low strings ring longer than high ones.
  const keep = 0.9985 - frequency / 240000
  let [at, before, soft, tuned] = [0, 0, 0, 0]
  return sound(seconds, time => {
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

/** A flute of bamboo: breath first, then the tone, then a slow tremble. Much breath under a long tone is a hiss. */
export function flute(midi: number, seconds: number): Sound {
  const frequency = pitch(midi)
  const random = dice(midi + 3)
  let [phase, breath] = [0, 0]
  return sound(seconds + 0.12, time => {
    const tremble = Math.min(1, Math.max(0, time - 0.25) * 2.5)
    const slide = time < 0.06 ? 1 - (0.06 - time) * 0.5 : 1
    phase += (TURN * frequency * slide * (1 + 0.005 * tremble * Math.sin(time * 33))) / RATE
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
  const frequency = pitch(midi)
  const partials = [
    [1, 1, 1],
    [2.01, 0.5, 1.5],
    [2.98, 0.32, 2.2],
    [4.2, 0.2, 3.4],
    [5.43, 0.12, 5],
  ] as const
  return sound(seconds, time => {
    let value = 0
    for (const [times, loud, fade] of partials) {
      value += loud * Math.sin(TURN * frequency * times * time) * Math.exp((-time * fade * 3.4) / seconds)
    }
    return value * 0.4 * Math.min(1, time * 600) * Math.min(1, (seconds - time) * 12)
  })
}

/** Many soft voices that hold a tone. */
export function choir(midi: number, seconds: number): Sound {
  const frequency = pitch(midi)
  return sound(seconds, time => {
    const swell = Math.min(1, time / 1.1) * Math.min(1, (seconds - time) / 1.1)
    let value = 0
    for (const [detune, loud] of [
      [0.997, 1],
      [1, 1],
      [1.0035, 1],
      [2.002, 0.35],
      [3, 0.12],
    ] as const) {
      value += loud * Math.sin(TURN * frequency * detune * time + detune * 40)
    }
    return value * 0.13 * swell
  })
}

export function drum(seconds: number, from: number, to: number): Sound {
  const random = dice(11)
  let [phase, skin] = [0, 0]
  return sound(seconds, time => {
    phase += (TURN * (to + (from - to) * Math.exp(-time * 26))) / RATE
    skin += (random() * 2 - 1 - skin) * 0.4
    return Math.exp((-time * 5) / seconds) * Math.sin(phase) + skin * Math.exp(-time * 60) * 0.5
  })
}

/** Air that something cuts through; its colour goes from one frequency to another. */
export function swish(seconds: number, from: number, to: number, sharp = 0.12): Sound {
  const random = dice(from + 5)
  let [low, band] = [0, 0]
  return sound(seconds, time => {
    const part = time / seconds
    const frequency = from * (to / from) ** part
    const step = 2 * Math.sin((Math.PI * Math.min(frequency, RATE / 6)) / RATE)
    const noise = random() * 2 - 1
    low += step * band
    band += step * (noise - low - sharp * band)
    return band * Math.sin(part * Math.PI) ** 1.6 * 0.55
  })
}

/** Sounds over each other, each from its own moment on. */
export function mixed(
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

/** The room in which it sounds: a few echoes of unlike lengths, smeared by two more. */
export function inRoom(dry: Sound, wet: number, lengths: readonly number[], hold = 0.78): Sound {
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
