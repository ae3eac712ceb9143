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
import { BODY_HEIGHT, distance } from '../support/worldSpots'

const MINUTE = 60_000
/** How long the player stays at each place. */
const TIME_PER_PLACE = 2 * MINUTE
/** Taps stay this far from the edges of the window, where the menu lies over the world. */
const MENU_MARGIN = { x: 250, y: 130 }
/** The player walks back when he is farther away from his present place than this, in points. */
const MAX_DISTANCE = 350
/** Taps stay east of this place, since the gate in the west would take the player away. */
const MIN_X = 470
/** The share of taps that aim at a monster, if there is one on the screen. */
const MONSTER_SHARE = 0.7
/** Frames within which a tap must have an effect. */
const MAX_EFFECT_DELAY = 600
const MAX_PAUSE = 40

const ATTACK = 'an attack'
const WALK = 'a mark on the ground and a walk'

/** What the player expects after a tap. */
interface Effect {
  name: string
  hasHappened(): boolean
}

let game: Game
let traveller: Traveller
let hero: Hero

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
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

/** Taps on a point, and returns the effect that the player expects there. */
async function tap(point: Point): Promise<Effect> {
  const { self, scene } = traveller
  const hitTest = vi.spyOn(scene.mapController.getSoController(), 'hitTest')
  const attack = vi.spyOn(scene.sceneMessageSender, 'sendPlayerAttack').mockClear()
  const showDialog = vi.spyOn(facade.layerManager, 'showNpcPanel').mockClear()
  const showTip = vi.spyOn(facade.tipsManager.quickTip, 'show').mockClear()
  const showEffect = vi.spyOn(facade.effectManager, 'create').mockClear()
  if (!(await traveller.tap(point))) return { name: 'the menu', hasHappened: () => true }
  const view = hitTest.mock.results.at(-1)!.value
  const id = view?.getRoleInfo().getObjId()
  if (view instanceof SceneMonster) {
    const monster = view.getRoleInfo()
    const isAttacked = () => attack.mock.calls.some(call => call[5] === id)
    return { name: ATTACK, hasHappened: () => isAttacked() || monster.getHp() <= 0 }
  }
  if (view instanceof SceneCollect)
    return { name: 'gathering', hasHappened: () => self.getCollectId() === id }
  if (view instanceof SceneDrop)
    return { name: 'an item less on the ground', hasHappened: () => !hero.zone!.drops.has(id!) }
  if (view instanceof SceneNpc)
    return { name: 'a dialog', hasHappened: () => showDialog.mock.calls.length > 0 }
  if (view instanceof ScenePlayerView) {
    const isSelected = () => scene.sceneInfo.getCurrentSelectObjInfo()?.getObjId() === id
    return { name: 'a selection or a tip', hasHappened: () => isSelected() || showTip.mock.calls.length > 0 }
  }
  const place = hitTest.mock.lastCall![0]
  const { stageClick } = gameData.allTemplates.effectTemplateList
  const hasMark = () => showEffect.mock.calls.some(([effect]) => effect === stageClick)
  const isMoving = () => self.isWalking || hero.isDazed || mayStay(place)
  return { name: WALK, hasHappened: () => hasMark() && isMoving() }
}

/**
 * Whether a tap on the ground need not make the player walk. While he walks to an NPC, the first tap only asks whether
 * he wants to stop. He may also stand there already, or be unable to reach a place beside a rock.
 */
function mayStay(place: Readonly<Point>) {
  const { self, scene } = traveller
  const { stringUtils } = facade
  return (
    scene.walkTester.clickCount === 1 ||
    scene.mapEntry.isBlocked(place) ||
    stringUtils.getDistance(self.getPos(), place) < 3 ||
    stringUtils.astar.findPath(self.getPos(), place) === null
  )
}

// ---- where the player taps

function toWindow({ x, y }: Readonly<Point>) {
  const { mapLayer } = facade.layerManager
  return { x: x + mapLayer.x, y: mapLayer.y - y }
}

/** Moves a point away from the menu. */
function clamp({ x, y }: Readonly<Point>) {
  const { winWidth, winHeight } = gameData
  return {
    x: Math.min(winWidth - MENU_MARGIN.x, Math.max(MENU_MARGIN.x, x)),
    y: Math.min(winHeight - MENU_MARGIN.y, Math.max(MENU_MARGIN.y, y)),
  }
}

function isOffMenu(point: Readonly<Point>) {
  const { x, y } = clamp(point)
  return x === point.x && y === point.y
}

/** Picks a monster or any other point on the screen, or the way back if the player is too far away from his place. */
function pickPoint(place: Readonly<Point>, random: () => number) {
  const { winWidth, winHeight } = gameData
  const monsters = [...traveller.scene.sceneInfo.sceneMonsterList.monsterList.values()]
    .map(monster => toWindow(monster.getPos()))
    .filter(isOffMenu)
  const monster = monsters[Math.floor(random() * monsters.length)]
  const anyPoint = { x: random() * winWidth, y: random() * winHeight }
  const goal = toWindow(place)
  if (distance(goal, { x: winWidth / 2, y: winHeight / 2 }) > MAX_DISTANCE) return goal
  if (monster && random() < MONSTER_SHARE) return { x: monster.x, y: monster.y + BODY_HEIGHT }
  return anyPoint
}

test('every tap on the world has an effect that the player sees', async () => {
  const random = seededRandom(1)
  const { hunter, herbBank, bambooGrove, wolfDen } = valleyPlaces
  const places = [hunter, herbBank, bambooGrove, wolfDen, bambooGrove]
  const countByEffect: Record<string, number> = {}
  const start = game.clock.now
  const end = start + places.length * TIME_PER_PLACE

  while (game.clock.now < end) {
    const { self } = traveller
    if (self.stateInfo.getIsDead()) await traveller.revive()
    // The dialog with an NPC covers a part of the world.
    if (game.find('dialogLabel')) await game.press('closeBtn')
    const place = places[Math.floor((game.clock.now - start) / TIME_PER_PLACE)]!
    const { x, y } = clamp(pickPoint(place, random))
    const eastOfGate = Math.max(x, MIN_X + facade.layerManager.mapLayer.x)
    const effect = await tap({ x: eastOfGate, y })
    const isOver = () => effect.hasHappened() || self.stateInfo.getIsDead()
    await game.until(`${effect.name} at ${JSON.stringify(self.getPos())}`, isOver, MAX_EFFECT_DELAY)
    countByEffect[effect.name] = (countByEffect[effect.name] ?? 0) + 1
    await game.step(Math.floor(random() * MAX_PAUSE))
  }
  expect(countByEffect[ATTACK], 'attacks').toBeGreaterThan(100)
  expect(countByEffect[WALK], 'walks').toBeGreaterThan(100)
})
