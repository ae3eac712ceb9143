import { beforeEach, describe, expect, test } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { loadInterface } from '../../../tests/support/loadInterface'
import { makeRoots } from '../../../tests/support/roots'
import { facade } from '../../core/roots'
import { engine } from '../../engine/engine'
import type { Label } from '../../engine/Label'
import type { Node } from '../../engine/Node'
import { filled } from '../../net/wire'
import { QVCheckBox } from '../widgets/QVCheckBox'
import { QVLabel } from '../widgets/QVLabel'
import { QVNode } from '../widgets/QVNode'
import { QVProgressBar } from '../widgets/QVProgressBar'
import { UIDataII } from './UIDataII'
import { WidgetChildrenII } from './WidgetChildrenII'

beforeEach(async () => {
  makeRoots()
  await loadInterface()
})

function widget(className: string, values: object, ...childrens: WidgetChildrenII[]) {
  const record = filled(WidgetChildrenII, { className, childrens })
  const shown = { scaleX: 1, scaleY: 1, visible: true, opacity: 255 }
  record.optionData = Object.assign(record.createOptionData(className)!, shown, values)
  return record
}

function build(...childrens: WidgetChildrenII[]) {
  const layout = filled(UIDataII, { designWidth: 300, designHeight: 200 })
  layout.widgetTree = widget('Panel', { name: 'root' }, ...childrens)
  return facade.uiCreator.create(layout, new QVNode())
}

const place = ({ x, y }: Node) => [x, y]

describe('a panel with a layout', () => {
  test('has the design size of its layout if the root has no size', () => {
    const panel = build()
    expect([panel.name, panel.width, panel.height]).toEqual(['root', 300, 200])
  })

  test('places children relative to the anchor point of their parent', () => {
    const inner = widget('Panel', { name: 'inner', x: 10, y: 5 })
    const outer = { name: 'outer', x: 10, y: 5, width: 100, height: 40, anchorPointX: 0.5, anchorPointY: 0.5 }
    const panel = build(widget('Panel', outer, inner))
    const node = panel.getChildByName('outer')!
    expect([place(node), place(node.getChildByName('inner')!)]).toEqual([
      [10, 5],
      [60, 25],
    ])
  })

  test('gives widgets without a name the name "default"', () => {
    const panel = build(widget('ImageView', { path: 'null' }), widget('Label', { name: 'null', text: '' }))
    expect(panel.children.map(({ name }) => name)).toEqual(['default', 'default'])
  })

  test('disposes all widgets of its layout, children first', () => {
    const before = countLiveObjects()
    const panel = build(
      widget('CCUIImageView', { name: 'board', path: 'board/ui_board6.png' }, widget('Label', { name: 'a' })),
      widget('TileContainer', { width: 50, height: 50, direction: 1 }),
      widget('ListView', { width: 50, height: 50, direction: 1 }),
      widget('CheckBox', { selectPath: 'btn/ui_checkBox2_1.png', unselectPath: 'btn/ui_checkBox2_2.png' }),
      widget('TextField', { areaWidth: 50, areaHeight: 20 }),
      widget('LabelAtlas', { labelAtlasType: 1 }),
    )
    const ended: string[] = []
    for (const node of panel.___uiClearList!) {
      const { dispose } = node
      if (dispose) node.dispose = () => ended.push(node.name) && dispose.call(node)
    }
    panel.dispose()
    engine.step()
    expect(ended).toEqual([...Array(5).fill('default'), 'a', 'board'])
    expect(countLiveObjects()).toEqual(before)
  })
})

test.each([
  [0, [150, 30]],
  [90, [200, 80]],
  [180, [250, 30]],
  [270, [200, -20]],
])('a progress bar that is rotated by %i degrees keeps its centre', (rotation, expected) => {
  const bar = { x: 200, y: 30, width: 100, rotation, path: 'bar/ui_bar8.png', percent: 50 }
  const node = build(widget('LoadingBar', bar)).children[0] as QVProgressBar
  expect(node).toBeInstanceOf(QVProgressBar)
  expect(place(node)).toEqual(expected)
  expect(node.width * node.scaleX).toBeCloseTo(50)
})

test('a ticked check box shows the picture in `unselectPath`', () => {
  const paths = { selectPath: 'btn/ui_checkBox2_1.png', unselectPath: 'btn/ui_checkBox2_2.png' }
  const box = build(widget('CheckBox', { ...paths, selectedState: true })).children[0] as QVCheckBox
  expect(box).toBeInstanceOf(QVCheckBox)
  expect(box.getSpriteFrame()?.name).toBe('btn/ui_checkBox2_2.png')
})

test('a password field shows the mark of its layout for each letter', () => {
  const options = { areaWidth: 200, areaHeight: 30, fontSize: 20, text: 'abc' }
  const secret = { passwordEnable: true, passwordStyleText: '*' }
  const field = build(widget('TextField', { ...options, ...secret })).children[0]!
  expect((field.children[0] as Label).text).toBe('***')
})

test('the colour of a label is read in the order blue, green, red', () => {
  const label = build(widget('Label', { text: '字', colorB: 1, colorG: 2, colorR: 3 })).children[0]!
  expect(label).toBeInstanceOf(QVLabel)
  expect(label.color).toEqual({ r: 3, g: 2, b: 1 })
})
