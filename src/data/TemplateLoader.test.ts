import { beforeEach, expect, test, vi } from 'vitest'
import { packSections, type Section, tableSection } from '../../sandbox/content/templates/templateFile'
import { FakeFiles, playFrames } from '../../tests/support/FakeFiles'
import { recordAlerts } from '../../tests/support/recordAlerts'
import { makeRoots } from '../../tests/support/roots'
import { facade, gameData } from '../core/roots'
import { engine } from '../engine/engine'
import { filled, longStr } from '../net/wire'
import { ItemTemplateInfo } from './templates/ItemTemplateInfo'

const PATH = 'res/data/wubo5.txt'

const items = (...ids: number[]) =>
  ids.map(templateId => filled(ItemTemplateInfo, { templateId, categoryId: 1001 }))
const itemSection = (...ids: number[]) => tableSection('itemTemplateList', items(...ids))

/** A section whose payload is only a record count. */
const countSection = (code: number, count: number): Section => ({ code, write: out => out.writeInt(count) })

/** Word filters that forbid one word in chat. */
const filterSection = (word: string): Section => ({
  code: 1,
  write(out) {
    out.writeInt(0)
    for (const text of ['', word, '', '', '', '', '1-2', '', '']) longStr.write(out, text)
  },
})

/** Reads a file with these sections. Returns the number of frames that this takes. */
function readSections(...sections: Section[]) {
  const done = vi.fn()
  facade.templateLoader.start(packSections(sections), done)
  let frames = 0
  while (done.mock.calls.length === 0 && frames < 1000) {
    engine.step()
    frames++
  }
  engine.step()
  expect(done).toHaveBeenCalledOnce()
  return frames
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  makeRoots()
})

test('unknown sections are skipped, and both item sections fill the same table', () => {
  const second = { ...itemSection(2), code: 7 }
  const frames = readSections(
    { code: 99, write: out => out.writeInt(5) },
    itemSection(1),
    countSection(200, 3),
    second,
  )
  const { itemTemplateList } = gameData.allTemplates
  expect([1, 2, 3].map(id => itemTemplateList.getItem(id)?.templateId)).toEqual([1, 2, undefined])
  expect(frames).toBe(1)
})

test('a table is read correctly even if the one before it left bytes unread', () => {
  const longer = itemSection(1)
  const section = {
    code: longer.code,
    write(out: Parameters<Section['write']>[0]) {
      longer.write(out)
      out.writeInt(-1)
    },
  }
  readSections(section, { ...itemSection(2), code: 7 })
  expect(gameData.allTemplates.itemTemplateList.getItem(2)).toBeDefined()
})

test('a file without sections or with empty tables is read in one frame', () => {
  expect(readSections()).toBe(1)
  makeRoots()
  expect(readSections(countSection(6, 0), countSection(9, 0))).toBe(1)
})

test('long tables are read in slices over several frames', () => {
  const ids = Array.from({ length: 1200 }, (_, i) => i + 1)
  const rows = items(...ids)
  for (const row of rows) row.name = '一个名字很长的东西'.repeat(6)
  const frames = readSections(tableSection('itemTemplateList', rows))
  expect(frames).toBe(3)
  expect(gameData.allTemplates.itemTemplateList.list.size).toBe(1200)
})

test('of several sections with word filters only the first one is used', () => {
  readSections(filterSection('甲'), filterSection('乙'))
  expect(['甲', '乙'].map(word => gameData.wordFiltersInfo!.checkChat(word))).toEqual([false, true])
})

test('when all tables are read, the callback runs before templateComplete', () => {
  const order: string[] = []
  gameData.templateComplete = () => order.push('tables')
  facade.templateLoader.start(packSections([filterSection('甲')]), () => order.push('callback'))
  engine.step()
  expect(order).toEqual(['callback', 'tables'])
})

test('an error in the callback does not discard the tables', () => {
  const print = vi.spyOn(facade, 'doPrintError').mockImplementation(() => {})
  facade.templateLoader.start(packSections([itemSection(1)]), () => {
    throw new Error('not mine')
  })
  engine.step()
  expect(print).toHaveBeenCalledOnce()
  expect(gameData.allTemplates.itemTemplateList.getItem(1)).toBeDefined()
})

test('reading a damaged template file throws', () => {
  expect(() => facade.templateLoader.start(new Uint8Array([1, 2, 3]))).toThrow()
})

test.each([
  ['a negative record count', packSections([filterSection('甲'), itemSection(1), countSection(9, -1)])],
  ['a table that is cut off', packSections([filterSection('甲'), itemSection(1), countSection(9, 5)])],
  ['a file that cannot be decompressed', new Uint8Array([7, 7, 7])],
])('%s shows an alert, and confirming it loads the file again', async (_, damaged) => {
  const print = vi.spyOn(facade, 'doPrintError').mockImplementation(() => {})
  const files = FakeFiles.install()
  const good = packSections([filterSection('乙'), itemSection(5)])
  let content: Uint8Array = damaged
  files.read = async () => new Uint8Array(content)
  const alerts = recordAlerts()
  const done = vi.fn()

  facade.templateLoader.load(done, files)
  await playFrames(6)
  expect(done).not.toHaveBeenCalled()
  expect(alerts).toHaveLength(1)
  expect(print).toHaveBeenCalledOnce()
  expect(gameData.allTemplates.itemTemplateList.list.size, 'incomplete tables are discarded').toBe(0)

  content = good
  const [, text, , , target, confirm] = alerts[0]!
  expect(text).toContain('解析模版表出错')
  confirm!.call(target)
  await playFrames(6)
  expect(done).toHaveBeenCalledOnce()
  expect([...gameData.allTemplates.itemTemplateList.list.keys()]).toEqual([5])
  expect(['甲', '乙'].map(word => gameData.wordFiltersInfo!.checkChat(word))).toEqual([true, false])
})

test('a file that cannot be loaded shows an alert', async () => {
  vi.spyOn(facade, 'doPrintError').mockImplementation(() => {})
  FakeFiles.install().missingPaths.add(PATH)
  const alerts = recordAlerts()
  facade.templateLoader.load(() => {}, {})
  await playFrames(6)
  expect(alerts).toHaveLength(1)
})
