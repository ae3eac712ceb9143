import { mkdtemp, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, relative } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { buildContent } from './build'
import type { Product } from './Product'

const ROOT = join(import.meta.dirname, '..')

let folder: string

beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'content-'))
  await writeFile(join(folder, 'map.ts'), "import { tiles } from './tiles'\nimport type { T } from './T'\n")
  await writeFile(join(folder, 'tiles.ts'), 'export const tiles = 1')
  await writeFile(join(folder, 'T.ts'), 'export type T = 1')
})

afterEach(() => rm(folder, { recursive: true }))

const build = (...products: Product[]) =>
  buildContent(products, { target: join(folder, 'res'), manifestFile: join(folder, 'manifest.json') })

function product(name: string, ...files: string[]): Product {
  const sources = [relative(ROOT, join(folder, 'map.ts'))]
  return { name, sources, make: async () => new Map(files.map(file => [file, Buffer.from(name)])) }
}

test('only products with changed sources or missing files are made again', async () => {
  const map = product('map', 'maps/1.txt')
  expect(await build(map)).toEqual(['map'])
  expect(await build(map)).toEqual([])
  await writeFile(join(folder, 'T.ts'), 'export type T = 2')
  expect(await build(map)).toEqual([])
  await writeFile(join(folder, 'tiles.ts'), 'export const tiles = 2')
  expect(await build(map)).toEqual(['map'])
  await rm(join(folder, 'res/maps/1.txt'))
  expect(await build(map)).toEqual(['map'])
})

test('files that no product makes any more are removed, also from files.json', async () => {
  await build(product('map', 'maps/1.txt', 'maps/2.txt'), product('sound', '1.mp3'))
  await build(product('map', 'maps/2.txt'), product('sound', '1.mp3'))
  expect(JSON.parse(await readFile(join(folder, 'res/files.json'), 'utf8'))).toEqual([
    'res/1.mp3',
    'res/maps/1.txt',
    'res/maps/2.txt',
  ])
  await writeFile(join(folder, 'tiles.ts'), 'export const tiles = 2')
  await build(product('map', 'maps/2.txt'))
  expect(await readdir(join(folder, 'res/maps'))).toEqual(['2.txt'])
  expect(JSON.parse(await readFile(join(folder, 'res/files.json'), 'utf8'))).toEqual(['res/maps/2.txt'])
})

test('a second build without changes writes no file, so that browsers keep what they have cached', async () => {
  const readResult = async () => [
    await readFile(join(folder, 'manifest.json'), 'utf8'),
    (await stat(join(folder, 'res/files.json'))).mtimeMs,
  ]
  const slow: Product = {
    ...product('map', '1.txt'),
    make: () => setTimeout(10, new Map([['1.txt', Buffer.of(1)]])),
  }
  await build(slow, product('sound', '1.mp3'))
  const first = await readResult()
  await build(slow, product('sound', '1.mp3'))
  expect(await readResult()).toEqual(first)
})

test('a product that fails keeps its old files, and the others are still made', async () => {
  await build(product('map', 'maps/1.txt'))
  await writeFile(join(folder, 'tiles.ts'), 'export const tiles = 2')
  const broken = { ...product('map'), make: () => Promise.reject(new Error('no such gate')) }
  await expect(build(broken, product('sound', '1.mp3'))).rejects.toThrow('no such gate')
  expect(await readdir(join(folder, 'res/maps'))).toEqual(['1.txt'])
  expect(await build(product('map', 'maps/1.txt'), product('sound', '1.mp3'))).toEqual(['map'])
})

test.each([
  [true, ['0%', '50%', '100%\n'], ['0%', '100%\n']],
  [false, [''], ['']],
])('the progress is shown only while products are made (in a terminal: %s)', async (isTTY, first, second) => {
  const output: string[] = []
  const write = (text: string) => output.push(text.replace(/^\r?Drawing the game … ?/, ''))
  vi.stubGlobal('process', { ...process, stdout: { isTTY, write } })
  vi.stubGlobal('console', { ...console, log: write })
  const [map, sound] = [product('map', '1.txt'), { ...product('sound', '1.mp3'), sources: [] }]
  await build(map, sound)
  expect(output.splice(0)).toEqual(first)
  await build(map, sound)
  expect(output).toEqual([])
  await writeFile(join(folder, 'tiles.ts'), 'export const tiles = 2')
  await build(map, sound)
  expect(output).toEqual(second)
})
