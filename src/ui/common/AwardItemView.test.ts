import { expect, test } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { loadInterface } from '../../../tests/support/loadInterface'
import { readScreen } from '../../../tests/support/readScreen'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { filled } from '../../net/wire'
import { AwardItemView } from './AwardItemView'

test('a reward looks the same whether it is given as an array or as an object', async () => {
  makeRoots()
  await loadInterface()
  const pearl = filled(ItemTemplateInfo, { templateId: 7, name: '宝珠', quality: 3 })
  fillTable(gameData.allTemplates.itemTemplateList, [pearl])
  for (const entry of [[7, 12345], { templateId: 7, count: 12345 }] as const) {
    const texts = readScreen(new AwardItemView(entry)).map(({ text }) => text)
    expect(texts.filter(text => text !== '')).toEqual(['宝珠', 'x 1.2万'])
  }
})
