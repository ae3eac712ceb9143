import { Mp3Encoder } from '@breezystack/lamejs'
import type { music, sounds } from '../../content/ids'
import { bell, drum, flute, inRoom, mixed, RATE, type Sound, string, swish } from './instruments'
import { playTune } from './tunes'

/**
 * How loud it is, and its thousands of bits a second. The client plays music at a fifth of this: what sounds with each
 * touch and blow is little louder then.
 */
const kinds = {
  music: { loud: 0.13, bits: 40 },
  often: { loud: 0.035, bits: 56 },
  seldom: { loud: 0.06, bits: 56 },
} as const

/** From the first on peaks are bent, and none passes the second. */
const PEAKS = [0.7, 0.95] as const
/** An ear adds up what it hears in so many samples. */
const MOMENT = 0.4 * RATE
/** So many samples of silence the encoder puts in front. */
const BREATH = 576

/** Of the loudest stretch of that length. The bass counts little. */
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

function bend(value: number) {
  const [from, most] = PEAKS
  const over = (Math.abs(value) - from) / (most - from)
  return over <= 0 ? value : Math.sign(value) * (from + (most - from) * Math.tanh(over))
}

/** As loud as others of its kind, in the form that browsers play. */
function encoded(sound: Sound, kind: keyof typeof kinds) {
  const { loud, bits } = kinds[kind]
  const level = loud / loudness(sound, kind === 'music' ? sound.length : MOMENT)
  const encoder = new Mp3Encoder(1, RATE, bits)
  const samples = Int16Array.from(sound, value => bend(value * level) * 32767)
  const body = Buffer.concat([encoder.encodeBuffer(samples), encoder.flush()].map(part => Buffer.from(part)))
  return Buffer.concat([introduction(body, (72000 * bits) / RATE), body])
}

/** A frame without sound that tells of the breath: the browser leaves that out, and a click comes with its touch. */
function introduction(body: Buffer, length: number) {
  const frame = Buffer.alloc(length)
  body.copy(frame, 0, 0, 4)
  frame.write('Info', 13)
  frame.writeUInt32BE(1, 17)
  frame.writeUInt32BE(body.length / length, 21)
  frame.write('LAME', 25)
  frame.writeUIntBE(BREATH << 12, 46, 3)
  return frame
}

const room = [0.0291, 0.0347, 0.0411] as const

/** People greet with a few notes of their own. */
const greeting = (play: (midi: number, seconds: number) => Sound, step: number, ...tones: number[]) =>
  inRoom(
    mixed(
      step * tones.length + 0.9,
      tones.map((tone, i) => [i * step, play(tone, i + 1 < tones.length ? step + 0.1 : 0.7), 0.6] as const),
    ),
    0.3,
    room,
  )

/** Short sounds, those that the client plays by name first. */
const effects: Readonly<Record<'Sound1001' | '2001' | keyof typeof sounds, () => Sound>> = {
  // A tap on wood with a little jade in it
  Sound1001: () =>
    mixed(0.22, [
      [0, drum(0.08, 900, 420), 0.7],
      [0.004, bell(88, 0.2), 0.4],
    ]),
  // Something shining goes into the bag
  2001: () =>
    mixed(0.6, [
      [0, bell(79, 0.4), 0.6],
      [0.07, bell(84, 0.45), 0.6],
      [0.14, bell(91, 0.45), 0.5],
    ]),
  swordSwing: () =>
    mixed(0.34, [
      [0, swish(0.3, 700, 3600), 1],
      [0.1, bell(96, 0.24), 0.06],
    ]),
  fanSwing: () => swish(0.4, 420, 1700, 0.4),
  swordSkill: () =>
    inRoom(
      mixed(1.3, [
        [0, swish(0.5, 500, 5200), 0.9],
        [0.12, swish(0.5, 700, 5600), 0.7],
        [0.2, bell(93, 1), 0.22],
        [0.26, bell(100, 0.9), 0.16],
        [0.3, bell(88, 1), 0.14],
      ]),
      0.4,
      room,
    ),
  petalSkill: () =>
    inRoom(
      mixed(1.4, [
        [0, swish(0.7, 1900, 800, 0.3), 0.3],
        ...[84, 86, 88, 91, 93, 96].map(
          (tone, index) => [index * 0.07, string(tone, 0.9, 0.9), 0.3 + index * 0.08] as const,
        ),
      ]),
      0.5,
      room,
    ),
  elderVoice: () => greeting(flute, 0.3, 62, 67, 69),
  smithVoice: () =>
    mixed(0.7, [
      [0, drum(0.2, 300, 120), 0.7],
      [0.18, bell(79, 0.4), 0.5],
      [0.34, bell(79, 0.36), 0.3],
    ]),
  herbalistVoice: () => greeting(string, 0.12, 76, 79, 83, 81),
  envoyVoice: () => greeting(bell, 0.16, 81, 88, 93),
  hunterVoice: () => greeting(string, 0.14, 57, 57, 64),
  beastMasterVoice: () => greeting(flute, 0.16, 72, 76, 74),
}

export type SoundName = keyof typeof effects

/** In seconds. The client plays a blow as soon as the weapon is raised, and it is heard when it lands. */
const raising: Partial<Record<SoundName, number>> = {
  swordSwing: 0.3,
  fanSwing: 0.3,
  swordSkill: 0.15,
  petalSkill: 0.15,
}

const often: ReadonlySet<SoundName> = new Set(['Sound1001', '2001', 'swordSwing', 'fanSwing'])

export function makeTune(name: keyof typeof music, path: string) {
  return new Map([[path, encoded(playTune(name), 'music')]])
}

export function makeSound(name: SoundName, path: string) {
  const [after, made] = [raising[name] ?? 0, effects[name]()]
  const sound = mixed(after + made.length / RATE, [[after, made, 1]])
  return new Map([[path, encoded(sound, often.has(name) ? 'often' : 'seldom')]])
}
