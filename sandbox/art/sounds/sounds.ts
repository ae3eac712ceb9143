import { Mp3Encoder } from '@breezystack/lamejs'
import type { music, sounds } from '../../content/ids'
import { bell, drum, flute, inRoom, mixed, RATE, type Sound, string, swish } from './instruments'
import { playTune } from './tunes'

function loudest(side: Sound) {
  let peak = 0.001
  for (const value of side) peak = Math.max(peak, Math.abs(value))
  return peak
}

/** As whole numbers of 16 bits. */
function whole(side: Sound, loud: number) {
  const samples = new Int16Array(side.length)
  for (let i = 0; i < side.length; i++) samples[i] = side[i]! * loud * 32000
  return samples
}

/** As loud as it may be without breaking, in the form that browsers play. */
function encoded(left: Sound, right: Sound, loud: number) {
  const stereo = left !== right
  const level = loud / Math.max(loudest(left), loudest(right))
  const encoder = new Mp3Encoder(stereo ? 2 : 1, RATE, stereo ? 64 : 56)
  const body = encoder.encodeBuffer(whole(left, level), stereo ? whole(right, level) : undefined)
  return Buffer.concat([Buffer.from(body), Buffer.from(encoder.flush())])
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
        [0, swish(0.9, 2400, 900, 0.6), 0.7],
        ...[84, 86, 88, 91, 93, 96].map(
          (tone, index) => [index * 0.07, string(tone, 0.9, 0.9), 0.26] as const,
        ),
      ]),
      0.5,
      room,
    ),
  claw: () =>
    mixed(0.3, [
      [0, swish(0.16, 2600, 800, 0.3), 1],
      [0.05, swish(0.16, 2200, 600, 0.3), 0.8],
    ]),
  smash: () =>
    inRoom(
      mixed(0.9, [
        [0, drum(0.8, 180, 40), 1],
        [0, swish(0.35, 900, 160, 0.7), 0.8],
      ]),
      0.35,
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

export function makeTune(name: keyof typeof music, path: string) {
  const { left, right } = playTune(name)
  return new Map([[path, encoded(left, right, 0.85)]])
}

export function makeSound(name: SoundName, path: string) {
  const made = effects[name]()
  return new Map([[path, encoded(made, made, 0.7)]])
}
