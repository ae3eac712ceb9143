import { deflateSync } from 'fflate'
import { beforeEach, expect, test, vi } from 'vitest'
import { bytes } from '../../tests/support/bytes'
import { makeRoots } from '../../tests/support/roots'
import { facade } from '../core/roots'
import { filled } from '../net/wire'
import { CopyTemplateInfo } from './templates/CopyTemplateList'
import { ItemTemplateInfo } from './templates/ItemTemplateInfo'
import { NpcTemplateInfo } from './templates/NpcTemplateList'
import { TaskTemplateInfo } from './templates/TaskTemplateList'

let trace: ReturnType<typeof vi.spyOn>

beforeEach(() => {
  trace = vi.spyOn(console, 'log').mockImplementation(() => {})
  makeRoots()
  trace.mockClear()
})

test('fixed texts are filled with values, or keep their placeholders without any', () => {
  const pack = facade.yuyanbaoManager
  expect(pack.getYuyanbao('common.timeTips2', 3, 5)).toBe('3分5秒')
  expect(pack.getYuyanbao('common.timeTips2')).toBe('{0}分{1}秒')
  expect(pack.getYuyanbao('ClubInfo.text15', 1)).toBe('家族名已存在!')
  expect(pack.getYuyanbao(null)).toBe('')
  expect(trace).not.toHaveBeenCalled()
  expect(pack.getYuyanbao('doushenDianPanel.text1')).toBe('')
  expect(trace).toHaveBeenCalledWith('------语言包中未找到doushenDianPanel.text1对应信息-------')
})

function loadDescriptions(literal: string) {
  facade.descriptTable.init(deflateSync(bytes(literal).getBuffer()))
}

test('descriptions are found by a text or a number, and later records replace earlier ones', () => {
  loadDescriptions(`00000003 "10098" "old" "10098" "one\\ntwo" "x" "{0}+{1}={0}"`)
  const table = facade.descriptTable
  expect([table.getDescript(10098), table.getDescript('10098')]).toEqual(['one\ntwo', 'one\ntwo'])
  expect([table.getDescript('missing'), table.getDescript()]).toEqual(['', ''])
  expect(table.getDescriptReplace('x')).toBe('{0}+{1}={0}')
})

test.each([
  [[5, 7], '5+7={0}'],
  [['$&', '$1'], '$&+$1={0}'],
  [['{1}', 7], '7+{1}={0}'],
  [[5], '5+{1}={0}'],
])('the values %j replace only the first occurrence of each placeholder', (values, text) => {
  loadDescriptions(`00000001 "x" "{0}+{1}={0}"`)
  expect(facade.descriptTable.getDescriptReplace('x', values)).toBe(text)
})

test('template rows find their descriptions even if these are loaded later', () => {
  const key = 'text1'
  const item = filled(ItemTemplateInfo, { descriptionKey: key })
  const npc = filled(NpcTemplateInfo, { dialogKey: key })
  const copy = filled(CopyTemplateInfo, { descriptId: key })
  const task = filled(TaskTemplateInfo, { acceptContentId: key, finishContentId: key })
  const readAll = () => [
    item.description,
    npc.getDialog(),
    copy.getDescript(),
    task.getAcceptContent(),
    task.getFinishContent(),
  ]
  expect(readAll()).toEqual(Array(5).fill(''))
  loadDescriptions(`00000001 "text1" "a sword"`)
  expect(readAll()).toEqual(Array(5).fill('a sword'))
})
