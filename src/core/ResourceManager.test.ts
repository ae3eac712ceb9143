import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../tests/support/FakeFiles'
import { makeRoots } from '../../tests/support/roots'
import { CommonStaticType as clearTypes } from '../data/CommonStaticType'
import { engine } from '../engine/engine'
import { ConnectionError } from '../engine/Files'
import { Sprite } from '../engine/Sprite'
import { LoadPriority } from './LoadPriority'
import type { ResourceManager } from './ResourceManager'

const MINUTE = 60_000

let files: FakeFiles
let manager: ResourceManager
let clock: number

beforeEach(() => {
  clock = 1_000_000
  engine.now = () => clock
  files = FakeFiles.install()
  const { facade } = makeRoots()
  manager = facade.resourceManager
})

afterEach(() => vi.unstubAllGlobals())

test('a download starts every second frame, the highest priority first', async () => {
  const owner = {}
  for (const name of ['a', 'b', 'c']) manager.loadBinary(name, null, owner, undefined, LoadPriority.later)
  manager.loadBinary('next', null, owner)
  manager.loadBinary('awaited', null, owner, undefined, LoadPriority.now)
  manager.loadBinary('c', null, {}, undefined, LoadPriority.now)
  await playFrames(1)
  expect(files.reads).toEqual([])
  await playFrames(3)
  expect(files.reads).toEqual(['c', 'awaited'])
  manager.raisePriority('b', LoadPriority.now)
  await playFrames(6)
  expect(files.reads).toEqual(['c', 'awaited', 'b', 'next', 'a'])
})

test('a file waits until all files of a higher priority are loaded', async () => {
  const owner = {}
  files.hold()
  manager.loadBinary('music', null, owner, undefined, LoadPriority.later)
  await playFrames(2)
  for (const name of ['face', 'hat']) manager.loadBinary(name, null, owner, undefined, LoadPriority.now)
  for (const name of ['neighbour', 'advert']) manager.loadBinary(name, null, owner)
  await playFrames(20)
  expect(files.reads).toEqual(['music', 'face', 'hat'])
  files.release()
  await playFrames(4)
  expect(files.reads).toEqual(['music', 'face', 'hat', 'neighbour', 'advert'])
})

test('a request to a web service does not wait for running downloads', async () => {
  const ask = vi.fn(async () => new Response(''))
  vi.stubGlobal('fetch', ask)
  files.hold()
  for (const name of ['a', 'b', 'c', 'd', 'e'])
    manager.loadBinary(name, null, {}, undefined, LoadPriority.now)
  await playFrames(20)
  manager.loadRemoteTxt('http://x/report', null)
  await playFrames(2)
  expect(ask).toHaveBeenCalledOnce()
  files.release()
})

test('all holders of a file share one download, and later ones get the file at once', async () => {
  const calls: string[] = []
  const owners = ['a', 'b', 'c'].map(name => ({ name }))
  const note = function (this: { name: string }, file: { data: Uint8Array | null }) {
    calls.push(`${this.name} ${new TextDecoder().decode(file.data!)}`)
  }
  for (const owner of owners) manager.loadBinary('map', note, owner)
  manager.loadBinary('map', () => calls.push('a second callback'), owners[0]!)
  await playFrames(2)
  expect(calls).toEqual(['c map', 'b map', 'a map'])

  manager.loadBinary('map', note, { name: 'late' })
  expect(calls.at(-1)).toBe('late map')
  expect(files.reads).toEqual(['map'])
})

test('a released holder is not called back, and an error in a callback stops no other', async () => {
  const calls: string[] = []
  const [a, b, c] = [{}, {}, {}]
  manager.loadBinary('map', () => calls.push('a'), a)
  manager.loadBinary('map', () => calls.push('b'), b)
  manager.loadBinary(
    'map',
    () => {
      manager.removeBinaryQuote('map', b)
      throw new Error('c')
    },
    c,
  )
  const print = vi.spyOn(console, 'error').mockImplementation(() => {})
  await playFrames(2)
  expect(calls).toEqual(['a'])
  expect(print).toHaveBeenCalledOnce()
})

test('a thousand pictures that are requested and released leave no texture behind', async () => {
  const sprites = Array.from({ length: 1000 }, () => new Sprite())
  const path = (i: number) => `picture${i}.png`
  // Every second picture is released before its download starts.
  for (const [i, sprite] of sprites.entries()) {
    manager.loadImageTo(sprite, path(i))
    if (i % 2) manager.removeImageQuote(path(i), sprite)
  }
  await playFrames(1000)
  expect(files.reads).toHaveLength(500)
  expect(engine.textures.size).toBe(500)

  for (let i = 0; i < 1000; i += 2) manager.removeImageQuote(path(i), sprites[i]!)
  clock += 2 * MINUTE
  await playFrames(2)
  expect(engine.textures.size).toBe(500)
  clock += 1
  await playFrames(2)
  expect(engine.textures.size).toBe(0)

  manager.loadImageTo(sprites[0], path(0))
  await playFrames(2)
  expect(files.reads).toHaveLength(501)
})

test.each([
  ['never', clearTypes.source_neverClear, [1, 1, 1]],
  ['at once', clearTypes.source_clearImmedia, [0, 0, 0]],
  ['after two minutes', clearTypes.source_clearOneM, [1, 1, 0]],
  ['after two minutes, whether the scene changes or not', clearTypes.source_changeSceneAndOneM, [1, 1, 0]],
])('an atlas without holders leaves the memory %s', async (_name, clearType, left) => {
  const frame = () => Number(engine.frames.get('frame of a.plist') !== null)
  const [one, other] = [{}, {}]
  manager.loadPlist('a.png', null, one, clearType)
  manager.loadPlist('a.png', null, other)
  await playFrames(2)
  manager.removePlistQuote('a.png', one)
  clock += 5 * MINUTE
  await playFrames(2)
  expect(frame()).toBe(1)

  manager.removePlistQuote('a.png', other)
  const seen: number[] = []
  for (const wait of [0, MINUTE, MINUTE + 1]) {
    clock += wait
    await playFrames(2)
    seen.push(frame())
  }
  expect(seen).toEqual(left)
  engine.frames.removeList('a.plist')
  engine.textures.remove('a.png')
})

test('a picture that is released while it loads does not stay in memory', async () => {
  files.hold()
  const sprite = new Sprite()
  const shown = vi.fn()
  manager.loadImageTo(sprite, 'late.png', shown, clearTypes.source_clearImmedia)
  await playFrames(2)
  manager.removeImageQuote('late.png', sprite)
  await playFrames(2)
  files.release()
  await playFrames(4)
  expect(shown).not.toHaveBeenCalled()
  expect(sprite.getSpriteFrame()).toBeNull()
  expect(engine.textures.get('late.png')).toBeNull()
})

test('a sprite shows the picture that was requested last, even if an older one arrives later', async () => {
  const sprite = new Sprite()
  files.hold()
  manager.loadImageTo(sprite, 'old.png')
  await playFrames(2)
  const held = files
  files = FakeFiles.install()
  manager.loadImageTo(sprite, 'new.png')
  await playFrames(2)
  held.release()
  await playFrames(2)
  expect(sprite.getSpriteFrame()?.name).toBe('new.png')
})

test('a callback learns that a load has failed, and the next request tries again', async () => {
  files.missingPaths.add('a.plist').add('face.png')
  const loaded: boolean[] = []
  const owner = {}
  const ask = () => manager.loadPlist('a.png', file => loaded.push(file.isLoaded), owner)
  ask()
  await playFrames(2)
  expect(engine.textures.get('a.png')).toBeNull()
  files.missingPaths.clear()
  ask()
  await playFrames(2)
  expect(loaded).toEqual([false, true])

  const sprite = new Sprite()
  manager.loadImageTo(sprite, 'old.png')
  await playFrames(2)
  files.missingPaths.add('face.png')
  const done = vi.fn()
  manager.loadImageTo(sprite, 'face.png', done)
  await playFrames(2)
  expect(done).toHaveBeenCalledOnce()
  expect(sprite.getSpriteFrame()?.name).toBe('old.png')
})

describe('after a connection error', () => {
  const breakLine = () => vi.spyOn(files, 'read').mockRejectedValue(new ConnectionError('Failed to fetch'))

  beforeEach(() => void vi.spyOn(console, 'log').mockImplementation(() => {}))

  test.each(['loadBinary', 'loadPlist', 'loadImage', 'loadMusic'] as const)(
    '%s calls back once, when the connection works again',
    async load => {
      const read = breakLine()
      const told = vi.fn()
      manager[load]('file.png', file => told(file.isLoaded), {})
      await playFrames(700)
      expect([told.mock.calls, read.mock.calls.length > 1]).toEqual([[], true])
      read.mockRestore()
      await playFrames(310)
      expect(told.mock.calls).toEqual([[true]])
    },
  )

  test('a picture appears only in the sprites that still want it', async () => {
    const read = breakLine()
    const [patient, gone, other] = [new Sprite(), new Sprite(), new Sprite()]
    for (const sprite of [patient, gone, other]) manager.loadImageTo(sprite, 'button.png')
    await playFrames(50)
    manager.removeImageQuote('button.png', gone)
    manager.loadImageTo(other, 'other.png')
    read.mockRestore()
    await playFrames(310)
    const shown = [patient, gone, other].map(sprite => sprite.getSpriteFrame()?.name)
    expect(shown).toEqual(['button.png', undefined, 'other.png'])
  })

  test('a file without holders is not requested again and does not delay other files', async () => {
    const read = breakLine()
    const owner = {}
    manager.loadBinary('late', null, owner, undefined, LoadPriority.now)
    await playFrames(2)
    read.mockRestore()
    manager.loadBinary('other', null, owner, undefined, LoadPriority.later)
    manager.removeBinaryQuote('late', owner)
    await playFrames(400)
    expect(files.reads).toEqual(['other'])
  })
})

test('a picture is requested only once if it fails without a connection error', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  files.missingPaths.add('broken.png')
  manager.loadImageTo(new Sprite(), 'broken.png')
  await playFrames(700)
  expect(files.reads).toEqual(['broken.png'])
})

test('a text of a web service is requested once for a holder, but every time without one', async () => {
  const answers = ['one', 'two', 'three']
  vi.stubGlobal('fetch', async () => new Response(answers.shift()))
  const texts: (string | null)[] = []
  const note = (file: { data: string | null }) => texts.push(file.data)
  manager.loadRemoteTxt('http://x/list', note)
  manager.loadRemoteTxt('http://x/list', note)
  manager.loadRemoteTxt('http://x/list', note, {})
  await playFrames(8)
  manager.loadRemoteTxt('http://x/list', note, {})
  expect(texts).toEqual(['one', 'two', 'three', 'three'])
})

test('a form is sent with escaped values, and its callback gets the answer or an error', async () => {
  const requests: [url: string, body: unknown][] = []
  const types: (string | null)[] = []
  let status = 200
  vi.stubGlobal('fetch', async (url: string, options: RequestInit) => {
    requests.push([url, options.body])
    types.push(new Headers(options.headers).get('content-type'))
    return new Response('thanks', { status })
  })
  const answered = vi.fn()
  manager.post('http://x/form', answered, { name: 'plain', text: 'a&b=c 好' })
  await playFrames(1)
  status = 500
  manager.post('http://x/form?a=1', answered, 'ready=made')
  await playFrames(1)
  expect(requests).toEqual([
    [expect.stringMatching(/^http:\/\/x\/form\?0\.\d+/), 'name=plain&text=a%26b%3Dc%20%E5%A5%BD'],
    [expect.stringMatching(/^http:\/\/x\/form\?a=1&0\.\d+/), 'ready=made'],
  ])
  expect(types).toEqual(Array(2).fill('application/x-www-form-urlencoded; charset=utf-8'))
  expect(answered.mock.calls).toEqual([[null, 'thanks'], ['load http://x/form?a=1 failed!']])
})

test('requesting or releasing a file without a holder throws', () => {
  const nobody = null as unknown as object
  expect(() => manager.loadBinary('map', null, nobody)).toThrow('加载未设置引用对象')
  expect(() => manager.removeBinaryQuote('map', nobody)).toThrow('removeQuote没有引用对象')
})
