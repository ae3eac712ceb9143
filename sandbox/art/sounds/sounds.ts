import { Mp3Encoder } from '@breezystack/lamejs'
import type { music, sounds } from '../../content/ids'
import {
  bell,
  drum,
  flute,
  mixSounds,
  pluckedString,
  RATE,
  type Sound,
  swish,
  withReverb,
} from './instruments'
import { playTune } from './tunes'

/**
 * The loudness of each kind of sound, and its bit rate in kbit/s. The client plays music at a fifth of this volume, so
 * that it is a little quieter than touches and attacks.
 */
const soundKinds = {
  music: { loud: 0.13, bits: 40 },
  often: { loud: 0.035, bits: 56 },
  seldom: { loud: 0.06, bits: 56 },
} as const

/** Peaks above the first level are compressed, so that none passes the second. */
const PEAKS = [0.7, 0.95] as const
/** The number of samples over which loudness is measured, as the ear does. */
const LOUDNESS_WINDOW = 0.4 * RATE
/** Samples of silence that the encoder adds at the beginning. */
const ENCODER_DELAY = 576

/** The loudness of the loudest stretch of `length` samples. The bass counts little. */
function loudness(sound: Sound, length: number) {
  let [bass, sum, most] = [0, 0, 0]
  const heard = sound.map(value => {
    bass += (value - bass) * 0.04
    return (value - bass) ** 2
  })
  for (let i = 0; i < heard.length; i++) {
    sum += heard[i]! - (heard[i - length] ?? 0)
    most = Math.max(most, sum)
  }
  return Math.sqrt(most / length)
}

function compressPeak(value: number) {
  const [from, most] = PEAKS
  const over = (Math.abs(value) - from) / (most - from)
  return over <= 0 ? value : Math.sign(value) * (from + (most - from) * Math.tanh(over))
}

/** An MP3 file with the loudness of its kind. */
function encodeMp3(sound: Sound, kind: keyof typeof soundKinds) {
  const { loud, bits } = soundKinds[kind]
  const level = loud / loudness(sound, kind === 'music' ? sound.length : LOUDNESS_WINDOW)
  const encoder = new Mp3Encoder(1, RATE, bits)
  const samples = Int16Array.from(sound, value => compressPeak(value * level) * 32767)
  const body = Buffer.concat([encoder.encodeBuffer(samples), encoder.flush()].map(part => Buffer.from(part)))
  return Buffer.concat([silentFrame(body, (72000 * bits) / RATE), body])
}

/**
 * A silent first frame that tells the browser how much silence to skip. So the sound of a click starts with the touch.
 */
function silentFrame(body: Buffer, length: number) {
  const frame = Buffer.alloc(length)
  // The header is the same in all frames.
  body.copy(frame, 0, 0, 4)
  // The flag 1 says that the number of frames follows.
  frame.write('Info', 13)
  frame.writeUInt32BE(1, 17)
  frame.writeUInt32BE(body.length / length, 21)
  // The delay is in the upper 12 of 24 bits.
  frame.write('LAME', 25)
  frame.writeUIntBE(ENCODER_DELAY << 12, 46, 3)
  return frame
}

const echoLengths = [0.0291, 0.0347, 0.0411] as const

/** Each NPC greets the player with a few notes of its own. */
const greeting = (play: (midi: number, seconds: number) => Sound, step: number, ...tones: number[]) =>
  withReverb(
    mixSounds(
      step * tones.length + 0.9,
      tones.map((tone, i) => [i * step, play(tone, i + 1 < tones.length ? step + 0.1 : 0.7), 0.6] as const),
    ),
    0.3,
    echoLengths,
  )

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
          (tone, index) => [index * 0.07, pluckedString(tone, 0.9, 0.9), 0.3 + index * 0.08] as const,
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
  const [after, made] = [startDelays[name] ?? 0, soundEffects[name]()]
  const sound = mixSounds(after + made.length / RATE, [[after, made, 1]])
  return new Map([[path, encodeMp3(sound, frequentSounds.has(name) ? 'often' : 'seldom')]])
}
