import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { valleyPlaces } from '../../sandbox/content/places'
import { seededRandom } from '../../sandbox/seededRandom'
import type { Hero } from '../../sandbox/server/world/Hero'
import { moveToZone } from '../../sandbox/server/world/moveToZone'
import { facade, gameData } from '../../src/core/roots'
import type { Point } from '../../src/engine/geometry'
import { SceneCollect } from '../../src/scene/roles/SceneCollect'
import { SceneDrop } from '../../src/scene/roles/SceneDrop'
import { SceneMonster } from '../../src/scene/roles/SceneMonster'
import { SceneNpc } from '../../src/scene/roles/SceneNpc'
import { ScenePlayerView } from '../../src/scene/roles/ScenePlayerView'
import { Game } from '../support/Game'
import { Traveller } from '../support/Traveller'

const MINUTE = 60_000
/** Taps stay this far from the edges of the window, where the menu lies over the world. */
const EDGE = { x: 250, y: 130 }
/** The player walks back when he is farther away from his present place than this, in points. */
const MAX_DISTANCE = 350
/** A figure is tapped this far above its feet. */
const BODY_HEIGHT = 40
/** Taps stay east of this place, since the gate in the west would take the player away. */
const MIN_X = 470
/** Frames within which a tap must have an effect. */
const PATIENCE = 600

let game: Game
let traveller: Traveller
let hero: Hero

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(Math, 'random').mockImplementation(seededRandom(7))
  game = await Game.start()
  hero = (await game.enter()).hero!
  traveller = new Traveller(game)
  moveToZone(hero, game.world.zones.get(maps.valley.id), valleyPlaces.camp)
  await game.until('the valley', () => hero.zone && facade.panelQuote.getLoadingPercent() === 0)
})

afterEach(async () => {
  vi.restoreAllMocks()
  await game.close()
})

/** Taps on a point. Returns the effect that the player expects there, and a function that tells whether he sees it. */
async function tap(point: Point): Promise<[effect: string, isVisible: () => boolean]> {
  const { self, scene } = traveller
  const hitTest = vi.spyOn(scene.mapController.getSoController(), 'hitTest')
  const showEffect = vi.spyOn(facade.effectManager, 'create').mockClear()
  const attack = vi.spyOn(scene.sceneMessageSender, 'sendPlayerAttack').mockClear()
  const showDialog = vi.spyOn(facade.layerManager, 'showNpcPanel').mockClear()
  const showTip = vi.spyOn(facade.tipsManager.quickTip, 'show').mockClear()
  if (!(await traveller.tap(point))) return ['the menu', () => true]
  const view = hitTest.mock.results.at(-1)!.value
  const id = view?.getRoleInfo().getObjId()
  if (view instanceof SceneMonster) {
    const monster = view.getRoleInfo()
    return ['an attack', () => attack.mock.calls.some(call => call[5] === id) || monster.getHp() <= 0]
  }
  if (view instanceof SceneCollect) return ['gathering', () => self.getCollectId() === id]
  if (view instanceof SceneDrop) return ['an item less on the ground', () => !hero.zone!.drops.has(id!)]
  if (view instanceof SceneNpc) return ['a dialog', () => showDialog.mock.calls.length > 0]
  if (view instanceof ScenePlayerView) {
    const isSelected = () => scene.sceneInfo.getCurrentSelectObjInfo()?.getObjId() === id
    return ['a selection or a tip', () => isSelected() || showTip.mock.calls.length > 0]
  }
  const place = hitTest.mock.lastCall![0]
  const { stageClick } = gameData.allTemplates.effectTemplateList
  const { stringUtils } = facade
  // While the player walks to an NPC, the first tap only asks whether he wants to stop. He may also stand there
  // already, or be unable to reach a place beside a rock.
  const canStay = () =>
    scene.walkTester.clickCount === 1 ||
    scene.mapEntry.isBlocked(place) ||
    stringUtils.getDistance(self.getPos(), place) < 3 ||
    stringUtils.astar.findPath(self.getPos(), place) === null
  const hasMark = () => showEffect.mock.calls.some(([effect]) => effect === stageClick)
  return ['a mark on the ground and a walk', () => hasMark() && (self.isWalking || hero.isDazed || canStay())]
}

test('every tap on the world has an effect that the player sees', async () => {
  const chance = seededRandom(1)
  const { winWidth, winHeight } = gameData
  const { hunter, herbBank, bambooGrove, wolfDen } = valleyPlaces
  const places = [hunter, herbBank, bambooGrove, wolfDen, bambooGrove]
  const { mapLayer } = facade.layerManager
  const toWindow = ({ x, y }: Readonly<Point>) => ({ x: x + mapLayer.x, y: mapLayer.y - y })
  const clamp = (value: number, edge: number, size: number) => Math.min(size - edge, Math.max(edge, value))
  const isOnScreen = ({ x, y }: Point) =>
    clamp(x, EDGE.x, winWidth) === x && clamp(y, EDGE.y, winHeight) === y
  const countByEffect: Record<string, number> = {}
  const start = game.clock.now

  while (game.clock.now < start + 10 * MINUTE) {
    const { self, scene } = traveller
    if (self.stateInfo.getIsDead()) {
      await game.until('the way back', () => game.texts().includes('安全复活'))
      await game.press('btn1')
      await game.until('the revival', () => !self.stateInfo.getIsDead())
    }
    // The dialog with an NPC covers a part of the world.
    if (game.find('dialogLabel')) await game.press('closeBtn')
    const goal = toWindow(places[Math.floor((game.clock.now - start) / (2 * MINUTE))]!)
    const monsters = [...scene.sceneInfo.sceneMonsterList.monsterList.values()]
      .map(monster => toWindow(monster.getPos()))
      .filter(isOnScreen)
    const monster = monsters[Math.floor(chance() * monsters.length)]
    let point = { x: chance() * winWidth, y: chance() * winHeight }
    const distance = Math.hypot(goal.x - winWidth / 2, goal.y - winHeight / 2)
    if (distance > MAX_DISTANCE) point = goal
    else if (monster && chance() < 0.7) point = { x: monster.x, y: monster.y + BODY_HEIGHT }
    const x = Math.max(clamp(point.x, EDGE.x, winWidth), MIN_X + mapLayer.x)
    const [effect, isVisible] = await tap({ x, y: clamp(point.y, EDGE.y, winHeight) })
    const isOver = () => isVisible() || self.stateInfo.getIsDead()
    await game.until(`${effect} at ${JSON.stringify(self.getPos())}`, isOver, PATIENCE)
    countByEffect[effect] = (countByEffect[effect] ?? 0) + 1
    await game.step(Math.floor(chance() * 40))
  }
  expect(countByEffect['an attack']).toBeGreaterThan(100)
  expect(countByEffect['a mark on the ground and a walk']).toBeGreaterThan(100)
})
