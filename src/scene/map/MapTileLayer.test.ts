import { beforeEach, expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../../tests/support/FakeFiles'
import { makeScene } from '../../../tests/support/makeScene'
import { gameData } from '../../core/roots'
import { engine } from '../../engine/engine'
import { ConnectionError } from '../../engine/Files'
import { Node } from '../../engine/Node'
import { MapTileLayer } from './MapTileLayer'

/** Eight rows and nine columns of tiles, the last ones cut off. */
const MAP = { x: 0, y: 0, width: 4600, height: 4000 }

let files: FakeFiles
let layer: MapTileLayer
let container: Node

beforeEach(() => {
  files = FakeFiles.install()
  const { sceneInfo } = makeScene()
  enter('meadow')
  Object.assign(sceneInfo.sceneMapList.getMap(gameData.currentMapId)!, MAP)
  container = new Node()
  layer = new MapTileLayer(container, sceneInfo)
})

function enter(picture: string) {
  gameData.preMapPath = gameData.currentMapPath
  gameData.currentMapPath = picture
}

const look = (x: number, y: number) => layer.updateMaps(MAP, { x, y, width: 1136, height: 640 })

const pathOf = (name: string) => `res/imgs/map/meadow/${name}.jpg`
const loaded = () => files.reads.map(path => path.replace('res/imgs/map/meadow/', '').replace('.jpg', ''))

test('the tiles in the view are shown at their positions', () => {
  look(600, 0)
  expect(container.children.map(({ x, y }) => [x, y])).toEqual([
    [768, -256],
    [1280, -256],
    [1792, -256],
    [768, -768],
    [1280, -768],
    [1792, -768],
  ])
})

test('tiles in the view are loaded first, then those around it, then all but the map’s edges', async () => {
  look(0, 0)
  layer.preLoad()
  await playFrames(100)
  const order = loaded()
  expect(order.slice(0, 6).sort()).toEqual(['0_0', '0_1', '0_2', '1_0', '1_1', '1_2'])
  expect(order.slice(6, 12).sort()).toEqual(['0_3', '1_3', '2_0', '2_1', '2_2', '2_3'])
  expect(order.slice(12, 16)).toEqual(['3_1', '3_2', '1_4', '3_3'])
  expect(order.at(-1)).toBe('4_5')
  expect(order.length).toBe(6 + 6 + 14)
})

test('a tile that comes into view is loaded before those that nobody sees yet', async () => {
  layer.preLoad()
  files.hold()
  await playFrames(10)
  expect(loaded(), 'one after the other').toEqual(['1_1'])
  look(0, 0)
  await playFrames(20)
  files.release()
  await playFrames(6)
  expect(loaded().slice(1, 6).sort()).toEqual(['0_0', '0_1', '0_2', '1_0', '1_2'])
})

test('no tiles are loaded while the view stays on those that are shown', async () => {
  look(0, 0)
  await playFrames(60)
  const count = files.reads.length
  look(400, 384)
  await playFrames(10)
  expect([files.reads.length, container.children.length]).toEqual([count, 6])
  look(401, 384)
  await playFrames(10)
  expect(files.reads.length).toBeGreaterThan(count)
})

test('only the tiles in and around the view are kept decoded', async () => {
  const decoded = new Set<string>()
  vi.spyOn(engine.textures, 'keepDecoded').mockImplementation(path => void decoded.add(path))
  vi.spyOn(engine.textures, 'keepOnlyFile').mockImplementation(path => void decoded.delete(path))
  layer.preLoad()
  for (const [x, y] of [
    [0, 0],
    [2000, 0],
    [2300, 2300],
  ] as const) {
    look(x, y)
    await playFrames(100)
  }
  expect([decoded.has(pathOf('3_3')), decoded.has(pathOf('6_7')), decoded.size]).toEqual([true, true, 4 * 5])
})

test('the view counts as loaded when all existing tiles are there, also after a connection loss', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  files.missingPaths.add(pathOf('0_0'))
  const read = vi.spyOn(files, 'read').mockRejectedValue(new ConnectionError('Failed to fetch'))
  look(0, 0)
  await playFrames(100)
  expect(layer.isViewLoaded()).toBe(false)
  read.mockRestore()
  await playFrames(400)
  expect(layer.isViewLoaded()).toBe(true)
})

test('the tiles are kept for a map with the same picture, and removed for another one', async () => {
  look(0, 0)
  await playFrames(100)
  const paths = [...files.reads]
  const kept = () => paths.filter(path => engine.textures.get(path))
  enter('meadow')
  layer.clear()
  look(0, 0)
  await playFrames(10)
  expect([files.reads, kept(), container.children.length]).toEqual([paths, paths, 6])
  enter('cave')
  layer.clear()
  await playFrames(10)
  expect([kept(), container.children.length]).toEqual([[], 0])
})
