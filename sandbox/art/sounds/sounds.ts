import { Mp3Encoder } from '@breezystack/lamejs'
import type { music, sounds } from '../../content/ids'
import {
  bell,
  drum,
  flute,
  mixSounds,
  pluckedString,
  SAMPLE_RATE,
  type Sound,
  swish,
  type TimedSound,
  withReverb,
} from './instruments'
import { playTune } from './tunes'

/**
 * The loudness of each kind of sound, and its bit rate in kbit/s. The client plays music at a fifth of this volume, so
 * that it is a little quieter than touches and attacks.
 */
const soundKinds = {
  music: { loudness: 0.13, bitRate: 40 },
  frequent: { loudness: 0.035, bitRate: 56 },
  rare: { loudness: 0.06, bitRate: 56 },
} as const

/** The number of samples over which loudness is measured, as the ear does. */
const LOUDNESS_WINDOW = 0.4 * SAMPLE_RATE
/** Samples of silence that the encoder adds at the beginning. */
const ENCODER_DELAY = 576
/** Samples in one frame of an MP3 file at this sample rate. */
const SAMPLES_PER_FRAME = 576
/** This flag in the first frame of an MP3 file says that the number of frames follows. */
const HAS_FRAME_COUNT = 1

/** The loudness of the loudest stretch of `length` samples. The bass counts little. */
function measureLoudness(sound: Sound, length: number) {
  let bass = 0
  const energy = sound.map(value => {
    bass += (value - bass) * 0.04
    return (value - bass) ** 2
  })
  let sum = 0
  let highestSum = 0
  for (let i = 0; i < energy.length; i++) {
    sum += energy[i]! - (energy[i - length] ?? 0)
    highestSum = Math.max(highestSum, sum)
  }
  return Math.sqrt(highestSum / length)
}

/** Peaks above the threshold are compressed, so that none passes the limit. */
const PEAK_THRESHOLD = 0.7
const PEAK_LIMIT = 0.95

function compressPeak(value: number) {
  const range = PEAK_LIMIT - PEAK_THRESHOLD
  const excess = (Math.abs(value) - PEAK_THRESHOLD) / range
  return excess <= 0 ? value : Math.sign(value) * (PEAK_THRESHOLD + range * Math.tanh(excess))
}

/** An MP3 file with the loudness of its kind. */
function encodeMp3(sound: Sound, kind: keyof typeof soundKinds) {
  const { loudness, bitRate } = soundKinds[kind]
  const volume = loudness / measureLoudness(sound, kind === 'music' ? sound.length : LOUDNESS_WINDOW)
  const samples = Int16Array.from(sound, value => compressPeak(value * volume) * 32767)
  const encoder = new Mp3Encoder(1, SAMPLE_RATE, bitRate)
  const frames = Buffer.concat([Buffer.from(encoder.encodeBuffer(samples)), Buffer.from(encoder.flush())])
  const frameBits = (SAMPLES_PER_FRAME * bitRate * 1000) / SAMPLE_RATE
  const frameLength = frameBits / 8
  return Buffer.concat([silentFrame(frames, frameLength), frames])
}

/**
 * The first frame of an MP3 file, which is silent. It tells the browser how much silence to skip, so that the sound of
 * a click starts with the touch.
 */
function silentFrame(frames: Buffer, frameLength: number) {
  const frame = Buffer.alloc(frameLength)
  // The header is the same in all frames.
  const headerLength = 4
  frames.copy(frame, 0, 0, headerLength)
  frame.write('Info', 13)
  frame.writeUInt32BE(HAS_FRAME_COUNT, 17)
  frame.writeUInt32BE(frames.length / frameLength, 21)
  frame.write('LAME', 25)
  const delayInUpper12Bits = ENCODER_DELAY << 12
  frame.writeUIntBE(delayInUpper12Bits, 46, 3)
  return frame
}

/** The lengths of the echoes, in seconds. */
const echoLengths = [0.0291, 0.0347, 0.0411] as const

type Instrument = (midi: number, seconds: number) => Sound

/** Each NPC greets the player with a few notes of its own. `interval` is the time between two notes, in seconds. */
function greeting(play: Instrument, interval: number, ...notes: readonly number[]) {
  const melody = notes.map((midi, i): TimedSound => {
    const isLast = i === notes.length - 1
    return [i * interval, play(midi, isLast ? 0.7 : interval + 0.1), 0.6]
  })
  return withReverb(mixSounds(interval * notes.length + 0.9, melody), 0.3, echoLengths)
}

/** Blades cut through the air, each from one frequency to another, in Hz, and then ring. */
const bladeSkill = (
  sweeps: readonly (readonly [start: number, seconds: number, from: number, to: number])[],
  rings: readonly (readonly [start: number, midi: number, loudness: number])[],
) =>
  withReverb(
    mixSounds(1.3, [
      ...sweeps.map(([start, seconds, from, to]): TimedSound => [start, swish(seconds, from, to), 0.8]),
      ...rings.map(([start, midi, loudness]): TimedSound => [start, bell(midi, 1.2 - start), loudness]),
    ]),
    0.4,
    echoLengths,
  )

/** Plucked strings in a breeze, which moves from one frequency to another, in Hz. */
const petalSkill = (from: number, to: number, notes: readonly (readonly [start: number, midi: number])[]) =>
  withReverb(
    mixSounds(1.4, [
      [0, swish(0.7, from, to, 0.3), 0.3],
      ...notes.map(([start, midi], i): TimedSound => [start, pluckedString(midi, 0.9, 0.9), 0.3 + i * 0.08]),
    ]),
    0.5,
    echoLengths,
  )

/** Notes that follow each other at an interval. Times are in seconds. */
const run = (start: number, interval: number, ...notes: readonly number[]) =>
  notes.map((midi, i) => [start + i * interval, midi] as const)

/** Short sounds. The first two are those that the client plays by name. */
const soundEffects: Readonly<Record<'Sound1001' | '2001' | keyof typeof sounds, () => Sound>> = {
  // A tap on wood with a soft chime
  Sound1001: () =>
    mixSounds(0.22, [
      [0, drum(0.08, 900, 420), 0.7],
      [0.004, bell(88, 0.2), 0.4],
    ]),
  // Something shining goes into the bag
  2001: () =>
    mixSounds(0.6, [
      [0, bell(79, 0.4), 0.6],
      [0.07, bell(84, 0.45), 0.6],
      [0.14, bell(91, 0.45), 0.5],
    ]),
  swordSwing: () =>
    mixSounds(0.34, [
      [0, swish(0.3, 700, 3600), 1],
      [0.1, bell(96, 0.24), 0.06],
    ]),
  fanSwing: () => swish(0.4, 420, 1700, 0.4),
  swordWave: () =>
    bladeSkill(
      [
        [0, 0.5, 500, 5200],
        [0.12, 0.5, 700, 5600],
      ],
      [
        [0.2, 93, 0.22],
        [0.26, 100, 0.16],
        [0.3, 88, 0.14],
      ],
    ),
  // Many blades fall one after the other.
  swordRain: () =>
    bladeSkill(
      [5600, 5300, 5000, 4700, 4400].map((from, i) => [i * 0.1, 0.15, from, 1400]),
      [100, 96, 93, 91, 88].map((midi, i) => [0.08 + i * 0.1, midi, 0.12]),
    ),
  // A blade rises from the ground.
  swordPillar: () =>
    bladeSkill(
      [[0, 0.5, 200, 3800]],
      [76, 81, 88, 93].map((midi, i) => [0.1 + i * 0.09, midi, 0.3]),
    ),
  // A blade falls from the sky, and strikes.
  swordHeart: () =>
    bladeSkill(
      [[0.1, 0.24, 5600, 700]],
      [
        [0.3, 69, 0.3],
        [0.3, 81, 0.24],
        [0.3, 88, 0.24],
        [0.34, 93, 0.2],
        [0.4, 100, 0.16],
      ],
    ),
  petalWave: () => petalSkill(1900, 800, run(0, 0.07, 84, 86, 88, 91, 93, 96)),
  // Petals in a row: the same note again and again
  petalLine: () => petalSkill(800, 1900, run(0, 0.1, 91, 91, 91, 91, 96)),
  // A wave that breaks
  petalSea: () => petalSkill(600, 300, run(0, 0.05, 96, 93, 91, 88, 84, 81, 79, 76, 72)),
  // A bud, and then the blossom: a chord
  petalHeart: () => petalSkill(900, 2600, [...run(0, 0.12, 67, 72), ...run(0.34, 0.02, 79, 84, 88, 96)]),
  elderVoice: () => greeting(flute, 0.3, 62, 67, 69),
  smithVoice: () =>
    mixSounds(0.7, [
      [0, drum(0.2, 300, 120), 0.7],
      [0.18, bell(79, 0.4), 0.5],
      [0.34, bell(79, 0.36), 0.3],
    ]),
  herbalistVoice: () => greeting(pluckedString, 0.12, 76, 79, 83, 81),
  envoyVoice: () => greeting(bell, 0.16, 81, 88, 93),
  hunterVoice: () => greeting(pluckedString, 0.14, 57, 57, 64),
  beastMasterVoice: () => greeting(flute, 0.16, 72, 76, 74),
}

export type SoundName = keyof typeof soundEffects

/**
 * Silence before a sound, in seconds. The client plays the sound when the weapon is raised, but it should be heard when
 * the weapon hits.
 */
const startDelays: Partial<Record<SoundName, number>> = {
  swordSwing: 0.3,
  fanSwing: 0.3,
  swordWave: 0.15,
  swordRain: 0.15,
  swordPillar: 0.15,
  swordHeart: 0.15,
  petalWave: 0.15,
  petalLine: 0.15,
  petalSea: 0.15,
  petalHeart: 0.15,
}

const frequentSounds: ReadonlySet<SoundName> = new Set(['Sound1001', '2001', 'swordSwing', 'fanSwing'])

export function makeTune(name: keyof typeof music, path: string) {
  return new Map([[path, encodeMp3(playTune(name), 'music')]])
}

export function makeSound(name: SoundName, path: string) {
  const effect = soundEffects[name]()
  const delay = startDelays[name] ?? 0
  const delayed = mixSounds(delay + effect.length / SAMPLE_RATE, [[delay, effect, 1]])
  return new Map([[path, encodeMp3(delayed, frequentSounds.has(name) ? 'frequent' : 'rare')]])
}
