import { beforeEach, expect, test, vi } from 'vitest'
import { buffStates, monsters } from '../../../sandbox/content/ids'
import { playFrames } from '../../../tests/support/FakeFiles'
import { fillTable } from '../../../tests/support/fillTable'
import { openWorld } from '../../../tests/support/openWorld'
import { gameData } from '../../core/roots'
import { AnimaTypeTable } from '../../data/AnimaTypeTable'
import { CommonStaticType } from '../../data/CommonStaticType'
import { BuffStateTemplateInfo } from '../../data/templates/BuffStateTemplateList'
import { Sprite } from '../../engine/Sprite'
import { filled } from '../../net/wire'
import type { MonsterInfo } from '../models/MonsterInfo'
import type { FighterObjectView } from './FighterObjectView'

const EFFECT = 106
const [BURNS, GROWS] = [1, 2]

let world: ReturnType<typeof openWorld>
let wolf: MonsterInfo
let view: FighterObjectView

beforeEach(() => {
  world = openWorld()
  world.addSelf()
  wolf = world.addMonster(5, monsters.greyWolf.id, 400)
  view = world.scene.getView(wolf)!
})

test('the effect and the size of a buff are shown as long as it lasts', async () => {
  const row = (id: number, type: number, effect: number) =>
    filled(BuffStateTemplateInfo, { id, type, effect })
  fillTable(gameData.allTemplates.buffStateTemplateList, [row(BURNS, 1, EFFECT), row(GROWS, 3, 150)])
  gameData.allTemplates.effectTemplateList.getEffect(EFFECT)!.time = 999999999
  const size = view.character!.getScaleX()
  const look = async (...states: number[]) => {
    wolf.buffInfo.replaceBuffStates(states)
    await playFrames(8)
    const flames = view.children.filter(node => node instanceof Sprite).length
    return [flames, view.character!.getScaleX() / size]
  }
  expect(await look(BURNS)).toEqual([1, 1])
  expect(await look(GROWS)).toEqual([0, 1.5])
  expect(await look()).toEqual([0, 1])
})

test.each([monsters.greyWolf, monsters.bullKing])(
  'the stars of a dazed monster circle round its head: $name',
  async ({ id }) => {
    const monster = world.addMonster(6, id, 500)
    monster.buffInfo.replaceBuffStates([buffStates.dazed])
    await playFrames(8)
    const stars = world.scene.getView(monster)!.children.find(node => node instanceof Sprite)!
    // In their picture the stars lie above the middle.
    const height = (stars.y + 26 * stars.scaleY) / monster.figureTemplate!.getPicHeight()
    expect(height).toBeGreaterThan(0.75)
    expect(height).toBeLessThan(0.95)
  },
)

test('a monster that starts to walk during its attack shows the walk animation', async () => {
  const isAttacking = () => AnimaTypeTable.isAttackAnima(Reflect.get(view.character!, 'anima'))
  view.playAttack()
  await playFrames(8)
  expect(isAttacking()).toBe(true)
  wolf.setPath([{ x: 700, y: 20 }])
  expect(isAttacking()).toBe(false)
})

test('a figure behind a tree is translucent', () => {
  const { mapBlock_alpha, mapBlock_full } = CommonStaticType
  const ground = vi.spyOn(world.sceneInfo.sceneMapList.getMap(0)!, 'getValue')
  const opacities = [mapBlock_alpha, mapBlock_full].map((value, i) => {
    ground.mockReturnValue(value)
    wolf.setPos({ x: 410 + i, y: 20 })
    return view.character!.getAlpha()
  })
  expect(opacities).toEqual([100, 255])
})

test('a tap on a monster attacks it at once, or gives it to automatic fighting', () => {
  const startAttack = vi.spyOn(world.scene.attackTester, 'startAttack')
  view.doMouseClick()
  expect([world.sceneInfo.getCurrentSelectObjInfo(), startAttack.mock.calls.length]).toEqual([wolf, 1])
  world.sceneInfo.scenePlayerList.selfPlayer!.stateInfo.setAFK()
  view.doMouseClick()
  expect(startAttack).toHaveBeenCalledTimes(1)
})

test('a monster that dies is deselected', () => {
  world.sceneInfo.setCurrentSelectObjInfo(wolf)
  wolf.setServerState(0x80000005)
  expect(world.sceneInfo.getCurrentSelectObjInfo()).toBeNull()
})
