import { beforeEach, describe, expect, test } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { loadInterface } from '../../../tests/support/loadInterface'
import { makeRoots } from '../../../tests/support/roots'
import { runFrames } from '../../../tests/support/runFrames'
import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import { QVListView } from '../widgets/QVListView'
import { QVNode } from '../widgets/QVNode'
import { QVTileContainer } from '../widgets/QVTileContainer'
import { ScrollDir } from '../widgets/ScrollDir'
import { RowList } from './RowList'

interface Mail {
  id: number
  title: string
}

class MailRow extends QVNode {
  constructor(readonly mail: Mail) {
    super()
    this.setContentSize(100, 20)
    this.fill(mail)
  }

  fill({ title }: Mail) {
    this.name = title
  }
}

const mail = (id: number, title = `${id}`): Mail => ({ id, title })
const [a, b, c] = [mail(1), mail(2), mail(3)]

let panel: QVNode
let tips: Node

beforeEach(async () => {
  makeRoots()
  await loadInterface()
  panel = new QVNode()
  facade.layerManager.panelLayer.addChild(panel)
  tips = panel.addOwn(new QVNode())
  tips.name = 'tips'
})

describe.each([
  ['a list', () => new QVListView()],
  ['a grid', () => new QVTileContainer()],
])('%s', (_name, makeList) => {
  let list: QVListView | QVTileContainer

  beforeEach(() => {
    list = panel.addOwn<QVListView | QVTileContainer>(makeList())
    list.name = 'list'
    list.initUI({ width: 100, height: 200 }, ScrollDir.vertical)
  })

  /** The titles of the visible rows from top to bottom. */
  const read = () => {
    runFrames(10)
    return [...list.getContentSp().children].sort((one, other) => other.y - one.y).map(({ name }) => name)
  }

  test('keeps the rows of unchanged items, and creates new rows for changed ones', () => {
    const rows = new RowList(panel, 'list', {
      id: ({ id }: Mail) => id,
      make: each => new MailRow(each),
      gap: 4,
      empty: 'tips',
    })
    rows.show([a, b, c])
    expect([read(), tips.visible]).toEqual([['1', '2', '3'], false])
    const [first, second] = [rows.getRow(1), rows.getRow(2)]
    rows.show([c, mail(2, 'neu'), a])
    expect(read()).toEqual(['3', 'neu', '1'])
    expect([rows.getRow(1) === first, second!.isDisposed, rows.getRow(2)!.isDisposed]).toEqual([
      true,
      true,
      false,
    ])
    rows.show([])
    expect([read(), tips.visible, first!.isDisposed]).toEqual([[], true, true])
  })

  test('updates existing rows if there is a `fill` option', () => {
    const rows = new RowList(panel, 'list', {
      make: (each: Mail) => new MailRow(each),
      fill: (row, each) => row.fill(each),
    })
    rows.show([a, b])
    read()
    const first = rows.getRow(0)
    rows.show([c])
    expect([read(), rows.getRow(0) === first]).toEqual([['3'], true])
  })

  test('releases all nodes and listeners of removed rows', () => {
    runFrames(2)
    const before = countLiveObjects()
    const rows = new RowList(panel, 'list', { id: ({ id }: Mail) => id, make: each => new MailRow(each) })
    for (const items of [[a, b, c], [b], [b, a], []]) {
      rows.show(items, { fromStart: true })
      read()
    }
    expect(countLiveObjects()).toEqual(before)
  })
})
