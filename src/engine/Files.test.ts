import { createCanvas } from '@napi-rs/canvas'
import { TextureSource } from 'pixi.js'
import sharp from 'sharp'
import { beforeEach, expect, test } from 'vitest'
import { Files } from './Files'
import { FrameCache } from './FrameCache'
import { readPictureSize } from './pictureSize'
import { TextureCache } from './TextureCache'

const onDisk = new Map<string, Uint8Array | string>()
const textures = new TextureCache()
const frames = new FrameCache()
const files = new Files(textures, frames)
files.device = {
  async read(path) {
    const file = onDisk.get(path)
    if (file === undefined) throw new Error('the server answers 404')
    return typeof file === 'string' ? new TextEncoder().encode(file) : file
  },
  exists: path => onDisk.has(path),
  decode: async bytes => new TextureSource(readPictureSize(bytes)),
}

const picture = createCanvas(64, 32)
const list = { a: { rect: { x: 0, y: 0, width: 10, height: 20 } } }

beforeEach(() => {
  onDisk.clear()
  onDisk.set('atlas.png', picture.toBuffer('image/png'))
  onDisk.set('atlas.plist', JSON.stringify(list))
})

test('an atlas loads its picture and its frames, which can be removed separately', async () => {
  const loading = files.loadAtlas('atlas.png')
  expect(files.pending).toBe(1)
  await loading
  expect(files.pending).toBe(0)
  expect(textures.get('atlas.png')).toMatchObject({ width: 64, height: 32 })
  expect(frames.get('a')).toMatchObject({ width: 10, height: 20 })
  frames.removeList('atlas.plist')
  textures.remove('atlas.png')
  expect([frames.size, textures.size]).toEqual([0, 0])
})

test.each([
  [
    'a missing picture',
    () => onDisk.delete('atlas.png'),
    'atlas.png cannot be loaded: the server answers 404',
  ],
  [
    'a missing list',
    () => onDisk.delete('atlas.plist'),
    'atlas.png cannot be loaded: the server answers 404',
  ],
  ['a damaged picture', () => onDisk.set('atlas.png', 'no picture'), 'atlas.png cannot be loaded: neither'],
  ['a damaged list', () => onDisk.set('atlas.plist', '{'), 'atlas.png cannot be loaded: '],
  [
    'a list without rectangles',
    () => onDisk.set('atlas.plist', '{"a":{}}'),
    '"a" in atlas.plist has no rectangle',
  ],
])('%s makes the atlas fail with a clear message and leaves nothing behind', async (_, damage, message) => {
  damage()
  await expect(files.loadAtlas('atlas.png')).rejects.toThrow(message)
  expect([frames.size, textures.size, files.pending]).toEqual([0, 0, 0])
})

test('a frame that a second atlas has replaced survives the removal of the first atlas', () => {
  const texture = textures.add('x', new TextureSource({ width: 64, height: 64 })).texture
  frames.addList('old', texture, list)
  frames.addList('new', texture, list)
  frames.removeList('old')
  expect(frames.get('a')).not.toBeNull()
  frames.removeList('new')
  expect(frames.get('a')).toBeNull()
})

test('the size of a PNG, JPEG or WebP picture is read from its header', async () => {
  const plain = sharp({ create: { width: 64, height: 32, channels: 3, background: '#804020' } })
  const clear = sharp(picture.toBuffer('image/png'))
  const files = [
    picture.toBuffer('image/png'),
    picture.toBuffer('image/jpeg'),
    await plain.webp().toBuffer(),
    await plain.webp({ lossless: true }).toBuffer(),
    await clear.webp().toBuffer(),
  ]
  expect(files.slice(2).map(file => file.toString('latin1', 12, 16))).toEqual(['VP8 ', 'VP8L', 'VP8X'])
  for (const file of files) expect(readPictureSize(file)).toEqual({ width: 64, height: 32 })
})
