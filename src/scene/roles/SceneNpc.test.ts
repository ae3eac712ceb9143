import { beforeAll, beforeEach, expect, test } from 'vitest'
import { npcs } from '../../../sandbox/content/ids'
import { loadInterface } from '../../../tests/support/loadInterface'
import { openWorld } from '../../../tests/support/openWorld'
import { makeRoots } from '../../../tests/support/roots'
import { runFrames } from '../../../tests/support/runFrames'
import { gameData } from '../../core/roots'
import { Sprite } from '../../engine/Sprite'
import { type NpcInfo, NpcTaskState } from '../models/NpcInfo'
import type { SceneNpc } from './SceneNpc'

let world: ReturnType<typeof openWorld>
let smith: NpcInfo
let view: SceneNpc

beforeAll(() => {
  makeRoots()
  return loadInterface()
})

beforeEach(() => {
  world = openWorld()
  const { sceneNpcList } = world.sceneInfo
  const template = gameData.allTemplates.npcTemplateList.getNpc(npcs.smith.id)!
  sceneNpcList.addNpc(template)
  smith = sceneNpcList.getNpcs().get(npcs.smith.id)!
  smith.setPos({ x: 1700, y: 20 })
  gameData.winWidth = 1000
  world.addSelf(100)
  runFrames(3)
  view = world.scene.sceneNpcController.getView(smith)!
})

test('the figure of an NPC is created when the player comes near, and kept when he leaves', () => {
  const look = (x: number) => {
    world.scene.sceneNpcController.updateVisibleByPos({ x, y: 20 })
    return [view.isShown(), view.character]
  }
  expect(look(400)).toEqual([false, null])
  const [isShown, figure] = look(800)
  expect([isShown, !!figure]).toEqual([true, true])
  expect(look(400)).toEqual([false, figure])
  expect(look(900)).toEqual([true, figure])
})

test('the icon over an NPC shows the state of its tasks', () => {
  const mark = () =>
    view.children.flatMap(node => (node instanceof Sprite ? node.getSpriteFrame()!.name : []))
  const { canSubmit, canAccept, notFinished, none } = NpcTaskState
  const marks = [canSubmit, canAccept, notFinished, none].map(state => {
    smith.setTaskState(state)
    return mark()
  })
  expect(marks).toEqual([
    ['icon/ui_npcTaskIcon3.png'],
    ['icon/ui_npcTaskIcon2.png'],
    ['icon/ui_npcTaskIcon1.png'],
    [],
  ])
})
