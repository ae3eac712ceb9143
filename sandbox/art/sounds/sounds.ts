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
  swordSkill: () =>
    withReverb(
      mixSounds(1.3, [
        [0, swish(0.5, 500, 5200), 0.9],
        [0.12, swish(0.5, 700, 5600), 0.7],
        [0.2, bell(93, 1), 0.22],
        [0.26, bell(100, 0.9), 0.16],
        [0.3, bell(88, 1), 0.14],
      ]),
      0.4,
      echoLengths,
    ),
  petalSkill: () =>
    withReverb(
      mixSounds(1.4, [
        [0, swish(0.7, 1900, 800, 0.3), 0.3],
        ...[84, 86, 88, 91, 93, 96].map(
          (midi, index): TimedSound => [index * 0.07, pluckedString(midi, 0.9, 0.9), 0.3 + index * 0.08],
        ),
      ]),
      0.5,
      echoLengths,
    ),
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
  swordSkill: 0.15,
  petalSkill: 0.15,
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
