import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Files } from './Files'
import { Sounds } from './Sounds'

/** Paths of the sounds that can be heard. */
let heard: string[] = []
/** The audio context that was opened last. */
let audio: FakeAudio

/** The volume of the sound that was started last. */
let lastVolume: FakeVolume | null = null

class FakeVolume {
  readonly gain = this
  private level = 1
  private output: FakeVolume | null = null

  /** A volume that changes abruptly while it is in use makes a click. */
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
      connect: (volume: FakeVolume) => (lastVolume = volume),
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
const flushPromises = () => new Promise(setImmediate)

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

test('the first touch starts the current music and looped effects, but no short effect', async () => {
  sounds.playMusic('town')
  sounds.playMusic('field')
  sounds.playEffect('click')
  sounds.playEffect('rain', true)
  await flushPromises()
  expect(heard).toEqual([])
  sounds.unlock()
  sounds.unlock()
  await flushPromises()
  expect(heard).toEqual(['field', 'rain'])
})

test('a sound that is stopped while it is decoded never starts', async () => {
  sounds.unlock()
  sounds.stopEffect(sounds.playEffect('click'))
  sounds.playMusic('town')
  sounds.stopMusic()
  await flushPromises()
  expect(heard).toEqual([])
  expect(sounds.playing).toEqual([])
})

test('an effect is stopped by its handle, and music is replaced by the next one', async () => {
  sounds.unlock()
  const rain = sounds.playEffect('rain', true)
  sounds.playMusic('town')
  await flushPromises()
  sounds.playMusic('field')
  sounds.stopEffect(rain)
  await flushPromises()
  expect(heard).toEqual(['field'])
  expect(sounds.playing).toEqual(['field'])
})

test('audio is suspended while the page is hidden, and resumed by a touch after a phone call', () => {
  sounds.unlock()
  sounds.setSuspended(true)
  expect(audio.state).toBe('suspended')
  sounds.setSuspended(false)
  expect(audio.state).toBe('running')
  audio.state = 'interrupted'
  sounds.unlock()
  expect(audio.state).toBe('running')
})

test('an audio output whose clock stands still is replaced, and only the music goes on', async () => {
  const now = vi.spyOn(performance, 'now').mockReturnValue(1000)
  sounds.playMusic('town')
  sounds.unlock()
  sounds.playEffect('click')
  const first = audio
  for (const [time, soundTime] of [
    [3000, 2],
    [3100, 2],
  ] as const) {
    now.mockReturnValue(time)
    first.currentTime = soundTime
    sounds.unlock()
    expect(audio, 'two quick touches').toBe(first)
  }
  now.mockReturnValue(9000)
  sounds.unlock()
  await flushPromises()
  expect([first.state, audio === first, heard]).toEqual(['closed', false, ['town']])
  now.mockRestore()
})

test('the music volume applies even if it was set before the first touch, and changes smoothly', async () => {
  sounds.musicVolume = 0.2
  sounds.playMusic('town')
  sounds.unlock()
  await flushPromises()
  expect(lastVolume?.loudness).toBe(0.2)
  sounds.musicVolume = 0
  expect([lastVolume?.loudness, heard]).toEqual([0, ['town']])
})

test('a voice message ends when it is stopped by the next one or by a new audio output', async () => {
  const ended: string[] = []
  const speak = async (words: string) => {
    void sounds.playVoice(new TextEncoder().encode(words)).then(() => ended.push(words))
    await flushPromises()
  }
  await expect(sounds.playVoice(new Uint8Array())).rejects.toThrow()
  sounds.unlock()
  await speak('one')
  expect([heard, ended]).toEqual([['one'], []])
  await speak('two')
  expect([heard, ended]).toEqual([['two'], ['one']])
  vi.spyOn(performance, 'now').mockReturnValueOnce(1e6).mockReturnValueOnce(2e6)
  audio.currentTime = 5
  sounds.unlock()
  sounds.unlock()
  await flushPromises()
  expect([heard, ended]).toEqual([[], ['one', 'two']])
})

test('a broken file is reported by its path, and other sounds still play', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  sounds.unlock()
  sounds.playMusic('broken')
  sounds.playEffect('broken')
  sounds.playEffect('click')
  await flushPromises()
  expect(heard).toEqual(['click'])
  expect(sounds.playing).toEqual(['broken', 'click'])
  expect(warn.mock.calls).toEqual(Array(2).fill(['broken cannot be played: Error: no sound']))
  warn.mockRestore()
})
