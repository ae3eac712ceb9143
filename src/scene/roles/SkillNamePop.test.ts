import { expect, test } from 'vitest'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { loadInterface } from '../../../tests/support/loadInterface'
import { makeRoots } from '../../../tests/support/roots'
import { runFrames } from '../../../tests/support/runFrames'
import { facade, gameData } from '../../core/roots'
import type { Sprite } from '../../engine/Sprite'
import { SkillNamePop } from './SkillNamePop'

test('each skill that shows its name has a picture of it, which stays for a second', async () => {
  makeRoots()
  await loadInterface()
  fillAllTables()
  const { sceneBloodNode } = facade.layerManager
  const rows = [...gameData.allTemplates.skillTemplateList.skillList.values()].filter(
    row => row.showSkillName,
  )
  expect(rows.length).toBeGreaterThan(8)
  for (const { templateId } of rows) new SkillNamePop(templateId, { x: 0, y: 0 })
  const frames = sceneBloodNode.children.map(sprite => (sprite as Sprite).getSpriteFrame()?.name)
  expect(frames).toEqual(rows.flatMap(row => ['scene/ui_skillBg.png', `scene/${row.iconPath}.png`]))
  const [, name] = sceneBloodNode.children
  runFrames(1)
  expect([name!.scaleX, name!.opacity]).toEqual([expect.closeTo(7.2), 0])
  runFrames(63)
  expect([name!.scaleX, name!.opacity]).toEqual([1.2, 255])
  runFrames(1)
  expect(sceneBloodNode.children).toEqual([])
})
