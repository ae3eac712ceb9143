import { beforeEach, expect, test } from 'vitest'
import { facade, gameData } from '../../../../src/core/roots'
import { setReporter } from '../../../../src/engine/report'
import { QVNode } from '../../../../src/ui/widgets/QVNode'
import { loadInterface } from '../../../../tests/support/loadInterface'
import { makeRoots } from '../../../../tests/support/roots'
import { brokenFiles } from '../../../found'
import { packLayouts, readLayouts } from './layoutFile'
import { background, box, group, image, label, panel, within } from './notation'
import { styles } from './styles'

beforeEach(async () => {
  makeRoots()
  await loadInterface()
})

test('every layout can be created, and contains only frames that exist', async () => {
  const layouts = await readLayouts()
  gameData.uiDataListII.initFromData(packLayouts(layouts))
  const reports: string[] = []
  for (const name of layouts.keys()) {
    setReporter(message => reports.push(`${name}: ${message}`))
    new QVNode(name).dispose()
  }
  expect(layouts.size).toBeGreaterThan(0)
  expect(brokenFiles).toEqual([])
  expect(reports).toEqual([])
})

test('widgets are placed relative to the lower left corner of their parent', () => {
  const layout = panel(
    400,
    300,
    box('board', 'board/ui_board6', 100, 50, 200, 100),
    within(
      background('board/ui_board7', 10, 20, 60, 40),
      label('inner', 60, 20, styles.text, 'right', { text: '字' }),
    ),
    group('group', 30, 40, 10, 10, image('icon', 'btn/ui_addBtn', 5, 5)),
  )
  const node = facade.uiCreator.create(layout, new QVNode())
  const cornerOf = (...path: string[]) => {
    let found = node.getChildByName(path[0]!)!
    for (const name of path.slice(1)) found = found.getChildByName(name)!
    return found.toScene({ x: 0, y: 0 })
  }
  expect(cornerOf('board')).toEqual({ x: 100, y: 50 })
  expect(cornerOf('group')).toEqual({ x: 30, y: 40 })
  expect(cornerOf('group', 'icon')).toEqual({ x: 35 - 18, y: 45 - 18 })
  const inner = node.getChildByName('default')!.getChildByName('inner')!
  expect(inner.toScene({ x: inner.width, y: inner.height / 2 })).toEqual({ x: 70, y: 40 })
})
