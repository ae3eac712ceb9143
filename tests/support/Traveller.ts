import { facade, gameData } from '../../src/core/roots'
import { ModuleIds } from '../../src/data/ModuleIds'
import { engine } from '../../src/engine/engine'
import type { Point } from '../../src/engine/geometry'
import type { Node } from '../../src/engine/Node'
import type { MonsterInfo } from '../../src/scene/models/MonsterInfo'
import type { SceneModule } from '../../src/scene/SceneModule'
import type { Game } from './Game'

/** A finger is put down so far from the edges of the window. */
const MARGIN = { x: 90, y: 110 }
const BODY = 40
/** Still near enough to a place, and beside an icon that covers it. */
const BESIDE = 42
const SWIPE = 160

/** Plays in the world with one finger: walks by tapping where he wants to go, and fights by tapping on monsters. */
export class Traveller {
  constructor(private readonly game: Game) {}

  get scene() {
    return facade.moduleManager.getModule(ModuleIds.sceneModule) as SceneModule
  }

  /** Not so between two maps. */
  get isThere() {
    return this.scene.sceneInfo.scenePlayerList.selfPlayer !== null
  }

  get self() {
    const { selfPlayer } = this.scene.sceneInfo.scenePlayerList
    if (!selfPlayer) throw new Error('The player is on no map')
    return selfPlayer
  }

  /** Taps his way there; on another map he has arrived, too. */
  async walkTo(place: Readonly<Point>) {
    const map = gameData.currentMapId
    const isThere = () => gameData.currentMapId !== map || distance(this.self.getPos(), place) < 60
    for (let taps = 0; !isThere(); taps++) {
      if (taps > 60) throw new Error(`No way to ${place.x}, ${place.y}`)
      await this.tapTowards(place)
      // Whoever stood under his finger is slain first.
      for (let frame = 0; frame < 90 && !isThere() && this.isBusy; frame++) await this.game.step()
    }
  }

  private get isBusy() {
    return this.isThere && (this.self.isWalking || this.self.stateInfo.getAttacking())
  }

  /** Until it is dead. */
  async slay(monster: MonsterInfo) {
    const hit = () => {
      const { x, y } = this.toWindow(monster.getPos())
      return this.tap({ x, y: y + BODY })
    }
    while (!(await hit())) await this.walkTo(monster.getPos())
    await this.game.until(`the end of ${monster.getName()}`, () => monster.getHp() <= 0)
  }

  /** The nearest one that is on the screen. */
  findMonster() {
    return this.game.until('a monster', () => {
      const { sceneInfo, sceneMonsterController } = this.scene
      const monster = sceneInfo.sceneMonsterList.getAFKMonsterNearPoint(this.self.getPos())
      return monster && sceneMonsterController.getView(monster) && monster
    })
  }

  async mount() {
    const from = { x: gameData.winWidth / 2, y: 200 }
    engine.touches.began(0, from)
    engine.touches.ended(0, { x: from.x, y: from.y + SWIPE })
    await this.game.until('the mount', () => this.self.figureInfo.characterInfo.getIsHorse())
  }

  /** As far in that direction as the window reaches. */
  private async tapTowards(place: Readonly<Point>) {
    const { winWidth, winHeight } = gameData
    const goal = this.toWindow(place)
    const x = Math.min(winWidth - MARGIN.x, Math.max(MARGIN.x, goal.x))
    const y = Math.min(winHeight - MARGIN.y, Math.max(MARGIN.y, goal.y))
    const self = this.toWindow(this.self.getPos())
    // Where somebody stands whom he cannot strike, he taps beside him.
    for (const spot of spotsAround({ x, y }, self)) if ((await this.tap(spot)) && this.isBusy) return
  }

  /** Answers false where the menu lies over the world. */
  async tap({ x, y }: Readonly<Point>) {
    const { mainMenuLayer } = facade.layerManager
    const { touches } = engine
    touches.endSeries()
    touches.began(0, { x, y })
    const isFree = touches.takersOf(0).every(({ node }) => !isIn(node, mainMenuLayer))
    if (isFree) await this.game.step()
    if (isFree) touches.ended(0, { x, y })
    else touches.cancelled(0)
    await this.game.step()
    return isFree
  }

  private toWindow({ x, y }: Readonly<Point>): Point {
    const { mapLayer } = facade.layerManager
    return { x: x + mapLayer.x, y: mapLayer.y - y }
  }
}

/** The spot itself, those beside it, and then nearer and nearer to the player. */
function* spotsAround(goal: Readonly<Point>, self: Readonly<Point>) {
  yield goal
  for (const x of [0, -BESIDE, BESIDE])
    for (const y of [0, -BESIDE, BESIDE]) yield { x: goal.x + x, y: goal.y + y }
  for (let way = 0.8; way > 0; way -= 0.2) {
    yield { x: self.x + (goal.x - self.x) * way, y: self.y + (goal.y - self.y) * way }
  }
}

function isIn(node: Node, layer: Node) {
  for (let each: Node | null = node; each; each = each.parent) if (each === layer) return true
  return false
}

function distance(a: Readonly<Point>, b: Readonly<Point>) {
  return Math.hypot(a.x - b.x, a.y - b.y)
}
