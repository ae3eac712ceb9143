import { beforeEach, describe, expect, test, vi } from 'vitest'
import { fashions } from '../../../sandbox/content/ids'
import { playFrames } from '../../../tests/support/FakeFiles'
import { fillTable } from '../../../tests/support/fillTable'
import { openWorld } from '../../../tests/support/openWorld'
import { runFrames } from '../../../tests/support/runFrames'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { DirType } from '../../data/DirType'
import { EventNames } from '../../data/EventNames'
import { AdvanceStageInfo } from '../../data/templates/AdvanceTemplateList'
import { BuffStateTemplateInfo } from '../../data/templates/BuffStateTemplateList'
import type { Node } from '../../engine/Node'
import { Sprite } from '../../engine/Sprite'
import { filled } from '../../net/wire'
import { PetInfo } from '../models/PetInfo'
import type { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import type { ScenePlayerView } from './ScenePlayerView'

const { style_FaBao, style_ZhengLing, style_Buff, style_Cloth, style_Foot } = CommonStaticType
const { style_fashion_horse, style_isHorse } = CommonStaticType
const MELEE = 30301

let world: ReturnType<typeof openWorld>
let player: ScenePlayerInfo
let view: ScenePlayerView

beforeEach(() => {
  world = openWorld()
  world.addSelf()
  player = world.addPlayer(9, 300)
  view = world.scene.scenePlayerController.getPlayer(9)!
})

/** The visible effects in a layer that all players share, by their atlas. */
const effects = (layer: Node) =>
  layer.children.flatMap(group =>
    group.children.filter(node => node instanceof Sprite).map(({ scaleX }) => [group.name, scaleX]),
  )

test('an invisibility buff hides a player and his pet until it ends', () => {
  const HIDDEN = filled(BuffStateTemplateInfo, { id: 50, states: [5] })
  fillTable(gameData.allTemplates.buffStateTemplateList, [HIDDEN])
  const pet = new PetInfo(world.scene)
  Object.assign(pet, { ownerId: 9 }).setObjId(9)
  world.sceneInfo.scenePetList.addPet(pet)
  runFrames(7)
  const seen = () => [view, world.scene.scenePetController.getPet(9)!].map(each => each.isShown())
  expect(seen()).toEqual([true, true])
  player.buffInfo.replaceBuffStates([HIDDEN.id])
  expect(seen()).toEqual([false, false])
  player.buffInfo.replaceBuffStates([])
  expect(seen()).toEqual([true, true])
})

test('the first tap on a player selects him, the second one attacks', () => {
  const startAttack = vi.spyOn(world.scene.attackTester, 'startAttack')
  view.doMouseClick()
  expect([world.sceneInfo.getCurrentSelectObjInfo(), startAttack.mock.calls.length]).toEqual([player, 0])
  view.doMouseClick()
  expect(startAttack).toHaveBeenCalledOnce()
})

const riding = { [style_fashion_horse]: fashions.tiger, [style_isHorse]: true }

test.each([
  ['on foot', {}, 20],
  ['on a mount', riding, 40],
  // The shape of all players in the team melee.
  ['in the shape of a golem', { ...riding, [style_Buff]: 70 }, 33],
])('a player %s stands at the right height', (_how, styles, height) => {
  player.figureInfo.characterInfo.updateStyle(styles)
  player.setPos({ x: 310, y: 20 })
  expect(view.character!.getPosY() + 20).toBe(height)
})

test('a rider attacks standing on the ground, and then sits on his mount again', () => {
  player.figureInfo.characterInfo.updateStyle(riding)
  const heights = [() => {}, () => view.playAttack(), () => view.stopAttack()].map(act => {
    act()
    return view.character!.getPosY() + player.getPos().y
  })
  expect(heights).toEqual([40, 20, 40])
})

test('other players are hidden while the setting says so', () => {
  const change = (showOtherPlayer: boolean) => {
    gameData.gameSetting.showOtherPlayer = showOtherPlayer
    facade.dispatcher.tell(EventNames.setting_showPlayerChange)
    return view.isShown()
  }
  expect([change(false), change(true)]).toEqual([false, true])
})

describe('the light trail of a weapon', () => {
  const FRONT = 'res/imgs/effects/27.png'
  const BACK = 'res/imgs/effects/28.png'
  const lights = () => effects(facade.layerManager.weaponContainer)

  const strike = async (dir: number) => {
    player.setDir(dir)
    view.playAttack()
    await playFrames(4)
  }

  test('is shown during an attack, and turns with the player', async () => {
    await strike(DirType.rightBottom)
    expect(lights()).toEqual([[FRONT, 1]])
    player.setDir(DirType.leftBottom)
    expect(lights()).toEqual([[FRONT, -1]])
    player.setDir(DirType.rightTop)
    await playFrames(4)
    expect(lights()).toEqual([[BACK, 1]])
    view.stopAttack()
    expect(lights()).toEqual([])
  })

  test('is hidden with the player', async () => {
    view.setShown(false)
    await strike(DirType.rightBottom)
    player.setDir(DirType.rightTop)
    await playFrames(4)
    expect(lights()).toEqual([])
    view.setShown(true)
    expect(lights()).toEqual([[BACK, 1]])
  })

  test('is not shown while a buff gives the player another shape', async () => {
    player.figureInfo.characterInfo.updateStyle({ [style_Buff]: 1 })
    await strike(DirType.rightBottom)
    expect(lights()).toEqual([])
  })
})

describe('the effects that accompany a player', () => {
  const treasures = () => effects(facade.layerManager.shenJianContainer).length
  const circles = () => effects(facade.layerManager.zhengLingContainer).length

  const dress = async (who: ScenePlayerInfo, stage: number) => {
    who.figureInfo.characterInfo.updateStyle({ [style_FaBao]: stage, [style_ZhengLing]: stage })
    await playFrames(12)
    return [treasures(), circles()]
  }

  test('appear, hide and disappear with him', async () => {
    expect(await dress(player, 1)).toEqual([1, 1])
    view.setShown(false)
    expect([treasures(), circles()]).toEqual([0, 0])
    view.setShown(true)
    expect([treasures(), circles()]).toEqual([1, 1])
    expect(await dress(player, 0)).toEqual([0, 0])
    await dress(player, 2)
    world.sceneInfo.scenePlayerList.removePlayer(9)
    expect([treasures(), circles()]).toEqual([0, 0])
  })

  test('are not created anew when only his clothes change', async () => {
    await dress(player, 1)
    const create = vi.spyOn(facade.effectManager, 'create')
    player.figureInfo.characterInfo.updateStyle({ [style_FaBao]: 1, [style_ZhengLing]: 1, [style_Cloth]: 5 })
    expect(create).not.toHaveBeenCalled()
  })

  test('include footprints, if he has that upgrade', () => {
    const print = filled(AdvanceStageInfo, { figureId: 106 })
    vi.spyOn(gameData.allTemplates.advanceTemplateList, 'getStageInfo').mockReturnValue(print)
    const create = vi.spyOn(facade.effectManager, 'create')
    player.setPath([{ x: 900, y: 20 }])
    runFrames(20)
    expect(create).not.toHaveBeenCalled()
    player.figureInfo.characterInfo.updateStyle({ [style_Foot]: 1 })
    runFrames(20)
    expect(create.mock.calls.map(([id]) => id)).toEqual([106, 106])
  })

  test("stay unchanged in a melee, except for the local player's circle on the ground", async () => {
    await dress(player, 1)
    gameData.copyInfo.currentId = MELEE
    expect(await dress(player, 0)).toEqual([1, 1])
    expect(await dress(world.sceneInfo.scenePlayerList.selfPlayer!, 1)).toEqual([1, 2])
  })
})
