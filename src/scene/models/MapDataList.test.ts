import { deflateSync } from 'fflate'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { FakeFiles, playFrames } from '../../../tests/support/FakeFiles'
import { fillTable } from '../../../tests/support/fillTable'
import { recordEvents } from '../../../tests/support/recordEvents'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { MapTemplateInfo } from '../../data/templates/MapTemplateList'
import { filled } from '../../net/wire'
import { MapDataList } from './MapDataList'

const { mapBlock_empty, mapBlock_full, mapBlock_alpha } = CommonStaticType

/** 1000 by 650 pixels, three cells across and two down. */
const CITY_FILE = deflateSync(bytes('00000001 000003e8 0000028a 0003 0002 006400 00c864').getBuffer())
const CITY = 1
const CITY_AT_NIGHT = 2
const CAVE = 3
const file = (name: string) => `res/imgs/map/${name}.txt`

let files: FakeFiles
let list: MapDataList
let heard: ReturnType<typeof recordEvents>

beforeEach(() => {
  makeRoots()
  files = FakeFiles.install()
  files.contents.set(file('city'), CITY_FILE)
  const map = (mapId: number, mapDataPath: string) => filled(MapTemplateInfo, { mapId, mapDataPath })
  fillTable(gameData.allTemplates.mapTemplateList, [
    map(CITY, 'city'),
    map(CITY_AT_NIGHT, 'city'),
    map(CAVE, 'cave'),
  ])
  gameData.currentMapDataPath = 'city'
  list = new MapDataList()
  heard = recordEvents(list, 'sceneInfo_mapData')
})

test('a map file is loaded once, and its data are there at once from then on', async () => {
  for (let times = 0; times < 2; times++) list.loadData(CITY)
  await playFrames(6)
  expect(heard).toEqual([['sceneInfo_mapData', 'city']])
  list.loadData(CITY_AT_NIGHT)
  expect(heard).toHaveLength(2)
  expect(files.reads).toEqual([file('city')])

  const map = list.getMap(CITY_AT_NIGHT)!
  expect([map.width, map.height, map.maxBroadCountX, map.maxBroadCountY]).toEqual([1000, 650, 2, 3])
  const cells = [
    [0, 0],
    [79, 39],
    [79, 40],
    [80, 79],
    [120, 0],
    [-1, 50],
    [50, -1],
    [50, 80],
  ].map(([x, y]) => map.getValue(x!, y!))
  expect(cells).toEqual([0, mapBlock_full, mapBlock_alpha, mapBlock_full, ...Array(4).fill(mapBlock_empty)])
})

test('path search uses only the data of the current map', async () => {
  gameData.currentMapDataPath = 'cave'
  list.loadData(CITY)
  await playFrames(6)
  const { astar } = facade.stringUtils
  expect([heard.length, astar.isEmpty(0, 1)]).toEqual([1, true])
  gameData.currentMapDataPath = 'city'
  list.loadData(CITY)
  expect([heard.length, astar.isEmpty(0, 1)]).toEqual([2, false])
})

describe('a map whose file cannot be used', () => {
  const cutOff = deflateSync(bytes('00000001 000003e8 0000028a 0003 0002 0064').getBuffer())

  test.each([
    ['is missing', undefined],
    ['is damaged', new Uint8Array([1, 2, 3])],
    ['is cut off', cutOff],
  ])('because it %s is reported, and loaded again at the next entry', async (_reason, content) => {
    const report = vi.spyOn(facade, 'doPrintError').mockImplementation(() => {})
    if (content) files.contents.set(file('city'), content)
    else files.missingPaths.add(file('city'))
    list.loadData(CITY)
    await playFrames(6)
    expect([report.mock.calls.length, heard.length, list.getMap(CITY)]).toEqual([1, 0, undefined])
    expect(list.isLoading('city')).toBe(false)

    files.missingPaths.clear()
    files.contents.set(file('city'), CITY_FILE)
    list.loadData(CITY)
    expect(list.isLoading('city')).toBe(true)
    await playFrames(6)
    expect([report.mock.calls.length, heard.length, list.isLoading('city')]).toEqual([1, 1, false])
  })
})
