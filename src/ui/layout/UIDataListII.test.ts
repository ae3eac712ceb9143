import { deflateSync } from 'fflate'
import { beforeEach, expect, test } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { packed } from '../../net/wire'
import { UIDataII } from './UIDataII'
import type { UIDataListII } from './UIDataListII'
import { WidgetChildrenII } from './WidgetChildrenII'

let list: UIDataListII

beforeEach(() => {
  makeRoots()
  list = gameData.uiDataListII
})

// The options that all widgets have, in the order of the file: class, width 100, height 40, tag, name, x -5, y 7,
// scales 1.5 and 1, rotation 90, visible, z-order 3, opacity 255, blue 10, green 20, red 30, anchor point 0.5 and 0.
const BASE = `"" 0064 0028 ffffffff "node" fffb 0007 0000000f01 0000000100 005a 01 0003 00ff
  000a 0014 001e 0000000501 0000000000`
const BASE_VALUES = {
  width: 100,
  height: 40,
  tag: -1,
  name: 'node',
  x: -5,
  y: 7,
  scaleX: 1.5,
  scaleY: 1,
  rotation: 90,
  visible: true,
  zorder: 3,
  opacity: 255,
  colorB: 10,
  colorG: 20,
  colorR: 30,
  anchorPointX: 0.5,
  anchorPointY: 0,
}
const FONT = { fontName: 'Microsoft YaHei' }

test.each([
  ['Panel', '', {}],
  ['ImageView', '"a.png"', { path: 'a.png' }],
  ['Button', '"a.png"', { path: 'a.png' }],
  [
    'CCUIImageView',
    '0001 0002 0003 0004 "a.png" 01 0050 0060',
    {
      ...{ capInsetsHeight: 1, capInsetsWidth: 2, capInsetsX: 3, capInsetsY: 4 },
      ...{ path: 'a.png', scale9Enable: true, scale9Height: 80, scale9Width: 96 },
    },
  ],
  ['CheckBox', '01 "on" "off"', { selectedState: true, selectPath: 'on', unselectPath: 'off' }],
  [
    'Label',
    '0010 0020 16 01 02 "字"',
    { areaWidth: 16, areaHeight: 32, fontSize: 22, hAlignment: 1, vAlignment: 2, text: '字', ...FONT },
  ],
  ['ScrollView', '02 0010 0020', { direction: 2, innerWidth: 16, innerHeight: 32 }],
  [
    'TextField',
    '"?" 0010 0020 16 "" 01 0008 00 "*"',
    {
      ...{ placeHolder: '?', areaWidth: 16, areaHeight: 32, fontSize: 22, text: '', ...FONT },
      ...{ maxLengthEnable: true, maxLength: 8, passwordEnable: false, passwordStyleText: '*' },
    },
  ],
  ['ListView', '01', { direction: 1 }],
  ['TileContainer', '02', { direction: 2 }],
  ['LoadingBar', '"a.png" 01 c8', { path: 'a.png', direction: 1, percent: 200 }],
  ['LabelAtlas', '03', { labelAtlasType: 3 }],
])('the options of the widget class %s are read and written correctly', (className, literal, values) => {
  const source = bytes(`"${className}" "" 00 ${BASE} ${literal}`)
  const record = new WidgetChildrenII().readFrom(source)
  expect(record.optionData).toMatchObject({ ...BASE_VALUES, ...values })
  expect(source.getPosition()).toBe(source.getLength())
  expect([...packed(out => record.writeTo(out))]).toEqual(source.toArray())
})

/** The file content of a layout of 200 by 300 points, whose root contains one label. */
const layout = (text: string) =>
  `"" "" 012c 00c8 "Panel" "" 01 "Label" "" 00 ${BASE} 0000 0000 14 00 00 "${text}" ${BASE}`
const entry = (name: string, record: string) => {
  const length = bytes(record).getLength().toString(16).padStart(8, '0')
  return `"${name}" ${length} ${record}`
}
const file = (...entries: string[]) => {
  const count = entries.length.toString(16).padStart(4, '0')
  return deflateSync(bytes(`${count} ${entries.join(' ')}`).getBuffer())
}

test('a layout is found by its name, and parsed once', () => {
  expect(list.isComplete()).toBe(false)
  list.initFromData(file(entry('a', layout('old')), entry('b', layout('other')), entry('a', layout('new'))))
  expect(list.isComplete()).toBe(true)
  const found = list.getUIData('a')!
  expect([found.designWidth, found.designHeight]).toEqual([200, 300])
  expect(found.widgetTree.childrens[0]!.optionData).toMatchObject({ text: 'new' })
  expect(list.getUIData('a')).toBe(found)
  expect(list.getUIData('b')).toBeInstanceOf(UIDataII)
  expect(list.getUIData('c')).toBeNull()
})

test('a layout with an unknown widget class throws an error each time, others still work', () => {
  const damaged = layout('').replace('"Label"', '"Lamp"')
  list.initFromData(file(entry('damaged', damaged), entry('good', layout(''))))
  for (let i = 0; i < 2; i++) expect(() => list.getUIData('damaged')).toThrow('Lamp')
  expect(list.getUIData('good')).not.toBeNull()
})
