import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { valleyPlaces } from '../../sandbox/content/places'
import { dice } from '../../sandbox/dice'
import { bring } from '../../sandbox/server/world/bring'
import type { Hero } from '../../sandbox/server/world/Hero'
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
/** Around the part of the window where nothing lies above the world. */
const EDGE = { x: 250, y: 130 }
/** He strays no farther from where he is to play. */
const STRAY = 350
/** From the feet to where one taps on somebody. */
const BODY = 40
/** West of that the gate would take him away. */
const WEST = 470
/** Frames until the player would tap again. */
const PATIENCE = 600

let game: Game
let traveller: Traveller
let hero: Hero

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(Math, 'random').mockImplementation(dice(7))
  game = await Game.start()
  hero = (await game.enter()).hero!
  traveller = new Traveller(game)
  bring(hero, game.world.zones.get(maps.valley.id), valleyPlaces.camp)
  await game.until('the valley', () => hero.zone && facade.panelQuote.getLoadingPercent() === 0)
})

afterEach(async () => {
  vi.restoreAllMocks()
  await game.close()
})

/** Taps there. Gives what the player expects of it, by what was under his finger, and whether he sees it. */
async function tap(point: Point): Promise<[effect: string, isSeen: () => boolean]> {
  const { self, scene } = traveller
  const hitTest = vi.spyOn(scene.mapController.getSoController(), 'hitTest')
  const mark = vi.spyOn(facade.effectManager, 'setEffect').mockClear()
  const strike = vi.spyOn(scene.sceneMessageSender, 'sendPlayerAttack').mockClear()
  const talk = vi.spyOn(facade.layerManager, 'showNpcPanel').mockClear()
  const tell = vi.spyOn(facade.tipsManager.quickTip, 'show').mockClear()
  if (!(await traveller.tap(point))) return ['the menu', () => true]
  const view = hitTest.mock.results.at(-1)!.value
  const id = view?.getRoleInfo().getObjId()
  if (view instanceof SceneMonster) {
    const monster = view.getRoleInfo()
    return ['a blow', () => strike.mock.calls.some(call => call[5] === id) || monster.getHp() <= 0]
  }
  if (view instanceof SceneCollect) return ['his work', () => self.getCollectId() === id]
  if (view instanceof SceneDrop) return ['a thing less', () => !hero.zone!.drops.has(id!)]
  if (view instanceof SceneNpc) return ['a talk', () => talk.mock.calls.length > 0]
  if (view instanceof ScenePlayerView) {
    const isSelected = () => scene.sceneInfo.getCurrentSelectObjInfo()?.getObjId() === id
    return ['a ring or a word', () => isSelected() || tell.mock.calls.length > 0]
  }
  const place = hitTest.mock.lastCall![0]
  const { stageClick } = gameData.allTemplates.effectTemplateList
  const { stringUtils } = facade
  // On his way to a talk the first tap only asks whether he means it. Beside a rock he may stand already.
  const canStay = () =>
    scene.walkTester.clickCount === 1 ||
    scene.mapEntry.isBlocked(place) ||
    stringUtils.getDistance(self.getPos(), place) < 3 ||
    stringUtils.astar.findPath(self.getPos(), place) === null
  const isMarked = () => mark.mock.calls.some(([effect]) => effect === stageClick)
  return ['a mark and his steps', () => isMarked() && (self.isWalking || hero.isDazed || canStay())]
}

test('ten minutes in the valley with one finger: no tap without an effect that the player sees', async () => {
  const chance = dice(1)
  const { winWidth, winHeight } = gameData
  const { hunter, herbBank, bambooGrove, wolfDen } = valleyPlaces
  const places = [hunter, herbBank, bambooGrove, wolfDen, bambooGrove]
  const { mapLayer } = facade.layerManager
  const toWindow = ({ x, y }: Readonly<Point>) => ({ x: x + mapLayer.x, y: mapLayer.y - y })
  const within = (value: number, edge: number, size: number) => Math.min(size - edge, Math.max(edge, value))
  const isOnScreen = ({ x, y }: Point) =>
    within(x, EDGE.x, winWidth) === x && within(y, EDGE.y, winHeight) === y
  const seen: Record<string, number> = {}
  const start = game.clock.now

  while (game.clock.now < start + 10 * MINUTE) {
    const { self, scene } = traveller
    if (self.stateInfo.getIsDead()) {
      await game.until('the way back', () => game.texts().includes('安全复活'))
      await game.press('btn1')
      await game.until('his new life', () => !self.stateInfo.getIsDead())
    }
    // The panel of who speaks with him lies over a part of the world.
    if (game.find('dialogLabel')) await game.press('closeBtn')
    const goal = toWindow(places[Math.floor((game.clock.now - start) / (2 * MINUTE))]!)
    const monsters = [...scene.sceneInfo.sceneMonsterList.monsterList.values()]
      .map(monster => toWindow(monster.getPos()))
      .filter(isOnScreen)
    const monster = monsters[Math.floor(chance() * monsters.length)]
    let point = { x: chance() * winWidth, y: chance() * winHeight }
    if (Math.hypot(goal.x - winWidth / 2, goal.y - winHeight / 2) > STRAY) point = goal
    else if (monster && chance() < 0.7) point = { x: monster.x, y: monster.y + BODY }
    const x = Math.max(within(point.x, EDGE.x, winWidth), WEST + mapLayer.x)
    const [effect, isSeen] = await tap({ x, y: within(point.y, EDGE.y, winHeight) })
    const isOver = () => isSeen() || self.stateInfo.getIsDead()
    await game.until(`${effect} at ${JSON.stringify(self.getPos())}`, isOver, PATIENCE)
    seen[effect] = (seen[effect] ?? 0) + 1
    await game.step(Math.floor(chance() * 40))
  }
  expect(seen['a blow']).toBeGreaterThan(100)
  expect(seen['a mark and his steps']).toBeGreaterThan(100)
})
