import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Files } from './Files'
import { Sounds } from './Sounds'

/** What is heard, each by the file that it came from. */
let heard: string[] = []
/** The browser's audio, 'running' or 'suspended'. */
let audio: FakeAudio

/** Where the sound that began last comes out. */
let last: FakeVolume | null = null

class FakeVolume {
  readonly gain = this
  private level = 1
  private output: FakeVolume | null = null

  /** One that leaps while it is in use clicks. */
  set value(level: number) {
    if (this.output) heard.push('a click')
    this.level = level
  }

  setTargetAtTime(level: number) {
    this.level = level
  }

  connect(output: FakeVolume) {
    this.output = output
  }

  get loudness(): number {
    return this.level * (this.output?.loudness ?? 1)
  }
}

class FakeAudio {
  state = 'running'
  currentTime = 0
  destination = {}

  constructor() {
    audio = this
  }

  async suspend() {
    this.state = 'suspended'
  }

  async resume() {
    this.state = 'running'
  }

  async close() {
    this.state = 'closed'
    heard = []
  }

  createGain() {
    return new FakeVolume()
  }

  async decodeAudioData(bytes: ArrayBuffer) {
    const sound = new TextDecoder().decode(bytes)
    if (sound === 'broken') throw new Error('no sound')
    return sound
  }

  createBufferSource() {
    const source = {
      buffer: '',
      onended: () => {},
      connect: (volume: FakeVolume) => (last = volume),
      start: () => heard.push(source.buffer),
      stop: () => {
        heard = heard.filter(sound => sound !== source.buffer)
        source.onended()
      },
    }
    return source
  }
}

let sounds: Sounds
const arrive = () => new Promise(setImmediate)

beforeEach(async () => {
  heard = []
  vi.stubGlobal('AudioContext', FakeAudio)
  const loadBytes = async (path: string) => new TextEncoder().encode(path)
  sounds = new Sounds({ loadBytes } as Files)
  for (const path of ['town', 'field', 'click', 'rain', 'broken']) await sounds.load(path)
})

afterEach(() => {
  vi.unstubAllGlobals()
})

test('the first touch starts what should be heard, and nothing that is over', async () => {
  sounds.playMusic('town')
  sounds.playMusic('field')
  sounds.playEffect('click')
  sounds.playEffect('rain', true)
  await arrive()
  expect(heard).toEqual([])
  sounds.wake()
  sounds.wake()
  await arrive()
  expect(heard).toEqual(['field', 'rain'])
})

test('a sound that is stopped before it is unpacked never starts', async () => {
  sounds.wake()
  sounds.stopEffect(sounds.playEffect('click'))
  sounds.playMusic('town')
  sounds.stopMusic()
  await arrive()
  expect(heard).toEqual([])
  expect(sounds.playing).toEqual([])
})

test('effects stop by their handles, the music by the next one', async () => {
  sounds.wake()
  const rain = sounds.playEffect('rain', true)
  sounds.playMusic('town')
  await arrive()
  sounds.playMusic('field')
  sounds.stopEffect(rain)
  await arrive()
  expect(heard).toEqual(['field'])
  expect(sounds.playing).toEqual(['field'])
})

test('nothing is heard while nobody sees the page, nor after a phone call until the next touch', () => {
  sounds.wake()
  sounds.setAsleep(true)
  expect(audio.state).toBe('suspended')
  sounds.setAsleep(false)
  expect(audio.state).toBe('running')
  audio.state = 'interrupted'
  sounds.wake()
  expect(audio.state).toBe('running')
})

test('a speaker whose time stands still is replaced with the next touch, and only the music goes on', async () => {
  const now = vi.spyOn(performance, 'now').mockReturnValue(1000)
  sounds.playMusic('town')
  sounds.wake()
  sounds.playEffect('click')
  const first = audio
  for (const [time, soundTime] of [
    [3000, 2],
    [3100, 2],
  ] as const) {
    now.mockReturnValue(time)
    first.currentTime = soundTime
    sounds.wake()
    expect(audio, 'two quick touches').toBe(first)
  }
  now.mockReturnValue(9000)
  sounds.wake()
  await arrive()
  expect([first.state, audio === first, heard]).toEqual(['closed', false, ['town']])
  now.mockRestore()
})

test('music is as loud as it was set, also before the first touch, and falls silent without a click', async () => {
  sounds.musicVolume = 0.2
  sounds.playMusic('town')
  sounds.wake()
  await arrive()
  expect(last?.loudness).toBe(0.2)
  sounds.musicVolume = 0
  expect([last?.loudness, heard]).toEqual([0, ['town']])
})

test('words are over with their end, with the next ones, and with the speaker', async () => {
  const ended: string[] = []
  const speak = async (words: string) => {
    void sounds.speak(new TextEncoder().encode(words)).then(() => ended.push(words))
    await arrive()
  }
  await expect(sounds.speak(new Uint8Array())).rejects.toThrow()
  sounds.wake()
  await speak('one')
  expect([heard, ended]).toEqual([['one'], []])
  await speak('two')
  expect([heard, ended]).toEqual([['two'], ['one']])
  vi.spyOn(performance, 'now').mockReturnValueOnce(1e6).mockReturnValueOnce(2e6)
  audio.currentTime = 5
  sounds.wake()
  sounds.wake()
  await arrive()
  expect([heard, ended]).toEqual([[], ['one', 'two']])
})

test('a broken file is named, and the others are heard', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  sounds.wake()
  sounds.playMusic('broken')
  sounds.playEffect('broken')
  sounds.playEffect('click')
  await arrive()
  expect(heard).toEqual(['click'])
  expect(sounds.playing).toEqual(['broken', 'click'])
  expect(warn.mock.calls).toEqual(Array(2).fill(['broken cannot be played: Error: no sound']))
  warn.mockRestore()
})
