import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { monsters } from '../../../sandbox/content/ids'
import { loadInterface } from '../../../tests/support/loadInterface'
import { openWorld } from '../../../tests/support/openWorld'
import { makeRoots } from '../../../tests/support/roots'
import { runFrames } from '../../../tests/support/runFrames'
import { SELF_ID } from '../../../tests/support/Stage'
import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { EventNames } from '../../data/EventNames'
import { Label } from '../../engine/Label'
import type { Node } from '../../engine/Node'
import { Sprite } from '../../engine/Sprite'

const FIGHTING = 0x80000003
const [MELEE, CLUB_WAR, MERCHANTS, GOD_WAR] = [30301, 30701, 31201, 91012]
const BAR = ['bar/ui_sceneHpBg.png', 'bar/ui_sceneHpBar.jpg']

let world: ReturnType<typeof openWorld>

beforeAll(() => {
  makeRoots()
  return loadInterface()
})

beforeEach(() => {
  world = openWorld()
  world.addSelf()
})

function* walk(node: Node): Generator<Node> {
  yield node
  for (const child of node.children) yield* walk(child)
}

/** The pictures beside and below all names. */
const icons = () =>
  [...walk(facade.layerManager.nameContainer)]
    .filter(node => node instanceof Sprite)
    .map(sprite => sprite.getSpriteFrame()!.name)

/** The texts over a figure, with their height above its feet. */
const lines = (view: Node) =>
  view.children.filter(node => node instanceof Label).map(label => [label.text, label.y])

test.each([
  ['a marriage', 0, { isMarry: 1, marryType: 1 }, 0, ['sceneIcon/ui_marryNameIcon1.png']],
  [
    'a marriage of a higher grade and a sworn brotherhood',
    0,
    { isMarry: 1, marryType: 2, isOath: 1, oathType: 3 },
    0,
    ['sceneIcon/ui_marryNameIcon2.png', 'sceneIcon/ui_oathNameIcon1.png'],
  ],
  ['the team instead of the marriage', MELEE, { isMarry: 1, marryType: 1 }, 2, ['flag/ui_campFlag2.png']],
  ['the other club in a club war', CLUB_WAR, {}, 2, ['flag/ui_campFlag3.png']],
  ['no team outside of team battles', 0, {}, 2, []],
])('the icons beside a name show %s', (_who, copyId, figure, warState, expected) => {
  gameData.copyInfo.currentId = copyId
  const player = world.addPlayer(9, 300)
  Object.assign(player, { warState })
  Object.assign(player.figureInfo, figure)
  runFrames(2)
  expect(icons()).toEqual(expected)
})

test('club and title appear and disappear when they change, and a hidden line keeps its space', () => {
  const player = world.addPlayer(9, 300)
  const view = world.scene.getView(player)!
  runFrames(1)
  expect(lines(view)).toEqual([['青云', 135]])
  player.figureInfo.clubName = '逍遥'
  player.figureInfo.tell(EventNames.playerInfo_club)
  player.setCurrentTitle(701)
  runFrames(1)
  expect(lines(view)).toEqual([
    ['青云', 135],
    ['[族]逍遥', 157],
  ])
  const title = view.children.find(node => !(node instanceof Label))!
  expect(title.y).toBe(135 + 2 * 22 + 15)
  player.figureInfo.clubName = ''
  player.figureInfo.tell(EventNames.playerInfo_club)
  player.setCurrentTitle(0)
  runFrames(1)
  expect([lines(view), title.parent]).toEqual([[['青云', 135]], null])
})

test('the name of an enemy is red, also while he is invincible', () => {
  const isFoe = vi.spyOn(world.scene.attackTester, 'isFoe')
  const colors = [true, false].map((isEnemy, i) => {
    isFoe.mockReturnValue(isEnemy)
    const player = world.addPlayer(9 + i, 300)
    vi.spyOn(player, 'canBeAttacked').mockReturnValue(false)
    const view = world.scene.getView(player)!
    runFrames(1)
    return view.children.find(node => node instanceof Label)!.color
  })
  expect(colors).toEqual([ColorType.red, ColorType.nameBlue])
})

test('some monsters show their name only while they are selected', () => {
  const wolf = world.addMonster(5, monsters.greyWolf.id, 400)
  vi.spyOn(wolf.template!, 'isShowName', 'get').mockReturnValue(false)
  const names = [wolf, null].map(target => {
    world.sceneInfo.setCurrentSelectObjInfo(target)
    runFrames(1)
    return lines(world.scene.getView(wolf)!).map(([text]) => text)
  })
  expect(names).toEqual([[wolf.getName()], []])
})

describe('the HP bar', () => {
  test('is shown during a fight, and hides with the name', () => {
    const wolf = world.addMonster(5, monsters.greyWolf.id, 400)
    const view = world.scene.getView(wolf)!
    runFrames(1)
    expect(icons()).toEqual([])
    wolf.setServerState(FIGHTING)
    runFrames(1)
    expect(icons()).toEqual(BAR)
    view.setShown(false)
    expect(icons()).toEqual([])
    runFrames(1)
    view.setShown(true)
    expect(icons()).toEqual(BAR)
    wolf.setServerState(0x80000001)
    runFrames(1)
    expect(icons()).toEqual([])
  })

  test('shows how much HP is left, and moves with the fighter', () => {
    const wolf = world.addMonster(5, monsters.greyWolf.id, 400)
    wolf.setServerState(FIGHTING)
    runFrames(1)
    const [background, fill] = [...walk(facade.layerManager.nameContainer)].filter(
      node => node instanceof Sprite,
    )
    wolf.setHP(25, 100)
    expect(fill!.scaleX).toBeCloseTo(3.536 / 4)
    wolf.setHP(0, 0)
    expect(fill!.scaleX).toBeCloseTo(3.536 / 4)
    const before = background!.toScene({ x: 0, y: 0 })
    wolf.setPos({ x: 430, y: 30 })
    const after = background!.toScene({ x: 0, y: 0 })
    expect([after.x - before.x, after.y - before.y]).toEqual([30, -10])
  })
})

describe('in an event', () => {
  const infoList = new Map<number, number>()
  const itemList = new Map<number, { score: number }>()
  const tgpsInfo = Object.assign(new EventDispatcher(), { infoList })
  const wuShenInfo = Object.assign(new EventDispatcher(), { itemList })

  beforeEach(() => {
    gameData.warDatas = { tgpsInfo, wuShenInfo, clearData() {}, setSceneInfo() {} } as never
  })

  test('merchants show their goods only if they have more than 500', () => {
    gameData.copyInfo.currentId = MERCHANTS
    const scores = (goods: number, own: number) => {
      infoList.set(9, goods).set(SELF_ID, own)
      tgpsInfo.tell(EventNames.war_tgps_info)
      return lines(world.scene.getView(rich)!).flatMap(([text]) => (text === '青云' ? [] : text))
    }
    const rich = world.addPlayer(9, 300)
    runFrames(1)
    expect([scores(500, 1), scores(501, 1), scores(0, 1)]).toEqual([[], ['x501'], []])
  })

  test('players in the war of gods show their score, but not on its trial map', () => {
    gameData.copyInfo.currentId = GOD_WAR
    itemList.set(9, { score: 3 }).set(10, { score: 3 })
    const texts = (userId: number) =>
      lines(world.scene.getView(world.addPlayer(userId, 300))!).map(([text]) => text)
    expect(texts(9)).toContain('x3')
    gameData.currentMapId = 9102
    expect(texts(10)).not.toContain('x3')
  })
})
