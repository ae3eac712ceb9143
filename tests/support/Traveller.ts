import { facade, gameData } from '../../src/core/roots'
import { ModuleIds } from '../../src/data/ModuleIds'
import { engine } from '../../src/engine/engine'
import type { Point } from '../../src/engine/geometry'
import type { Node } from '../../src/engine/Node'
import type { MonsterInfo } from '../../src/scene/models/MonsterInfo'
import type { SceneModule } from '../../src/scene/SceneModule'
import type { Game } from './Game'

/** Taps stay this far from the edges of the window, where the menu lies. */
const MARGIN = { x: 90, y: 110 }
/** A figure is tapped this far above its feet. */
const BODY_HEIGHT = 40
/** How far to tap beside a place that an icon or a figure covers. */
const SIDESTEP = 42
/** A swipe upwards of this length mounts. */
const SWIPE = 160

/**
 * Plays in the world with one finger, as a player does: walks by tapping on the ground, and fights by tapping on
 * monsters.
 */
export class Traveller {
  constructor(private readonly game: Game) {}

  get scene() {
    return facade.moduleManager.getModule(ModuleIds.sceneModule) as SceneModule
  }

  /** False while the player changes from one map to another. */
  get isThere() {
    return this.scene.sceneInfo.scenePlayerList.selfPlayer !== null
  }

  get self() {
    const { selfPlayer } = this.scene.sceneInfo.scenePlayerList
    if (!selfPlayer) throw new Error('The player is on no map')
    return selfPlayer
  }

  /**
   * Taps on the ground until the player is there. It also ends when he comes to another map, for the place may be a
   * gate.
   */
  async walkTo(place: Readonly<Point>) {
    const map = gameData.currentMapId
    const isThere = () => gameData.currentMapId !== map || distance(this.self.getPos(), place) < 60
    for (let taps = 0; !isThere(); taps++) {
      if (taps > 60) throw new Error(`No way to ${place.x}, ${place.y}`)
      await this.tapTowards(place)
      // If the tap hit a monster, the player kills it first.
      for (let frame = 0; frame < 90 && !isThere() && this.isBusy; frame++) await this.game.step()
    }
  }

  private get isBusy() {
    return this.isThere && (this.self.isWalking || this.self.stateInfo.getAttacking())
  }

  /** Attacks a monster, and waits until it is dead. */
  async slay(monster: MonsterInfo) {
    const tapMonster = () => {
      const { x, y } = this.toWindow(monster.getPos())
      return this.tap({ x, y: y + BODY_HEIGHT })
    }
    while (!(await tapMonster())) await this.walkTo(monster.getPos())
    await this.game.until(`the end of ${monster.getName()}`, () => monster.getHp() <= 0)
  }

  /** Waits for a monster on the screen, and returns the nearest one. */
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

  /** Taps in the direction of a place, as far away as the window allows. */
  private async tapTowards(place: Readonly<Point>) {
    const { winWidth, winHeight } = gameData
    const goal = this.toWindow(place)
    const x = Math.min(winWidth - MARGIN.x, Math.max(MARGIN.x, goal.x))
    const y = Math.min(winHeight - MARGIN.y, Math.max(MARGIN.y, goal.y))
    const self = this.toWindow(this.self.getPos())
    // If the tap hits somebody who cannot be attacked, the player does not move. Then the next spot is tried.
    for (const spot of spotsAround({ x, y }, self)) if ((await this.tap(spot)) && this.isBusy) return
  }

  /** Taps on the world. Returns false, without a tap, if the menu covers this spot. */
  async tap({ x, y }: Readonly<Point>) {
    const { mainMenuLayer } = facade.layerManager
    const { touches } = engine
    touches.endTapSeries()
    touches.began(0, { x, y })
    const isFree = touches.takersOf(0).every(({ node }) => !isWithin(node, mainMenuLayer))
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

/** The spot itself, those around it, and then spots nearer and nearer to the player. */
function* spotsAround(goal: Readonly<Point>, self: Readonly<Point>) {
  yield goal
  for (const x of [0, -SIDESTEP, SIDESTEP])
    for (const y of [0, -SIDESTEP, SIDESTEP]) yield { x: goal.x + x, y: goal.y + y }
  for (let part = 0.8; part > 0; part -= 0.2) {
    yield { x: self.x + (goal.x - self.x) * part, y: self.y + (goal.y - self.y) * part }
  }
}

function isWithin(node: Node, layer: Node) {
  for (let each: Node | null = node; each; each = each.parent) if (each === layer) return true
  return false
}

function distance(a: Readonly<Point>, b: Readonly<Point>) {
  return Math.hypot(a.x - b.x, a.y - b.y)
}
