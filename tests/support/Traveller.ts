import { facade, gameData } from '../../src/core/roots'
import { ModuleIds } from '../../src/data/ModuleIds'
import { engine } from '../../src/engine/engine'
import type { Point } from '../../src/engine/geometry'
import type { MonsterInfo } from '../../src/scene/models/MonsterInfo'
import type { SceneModule } from '../../src/scene/SceneModule'
import type { Game } from './Game'
import { isWithin } from './isWithin'
import { BODY_HEIGHT, between, distance, MOUNTING_SWIPE, moveOffMenu } from './worldSpots'

/** How far to tap beside a place that an icon or a figure covers. */
const SIDESTEP = 42
/** The player has arrived when he is this close to a place. */
const ARRIVAL_DISTANCE = 60
const MAX_TAPS = 60
/** Frames after which the player taps again, although he is still walking. */
const FRAMES_PER_TAP = 90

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
  get isOnMap() {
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
    const hasArrived = () =>
      gameData.currentMapId !== map || distance(this.self.getPos(), place) < ARRIVAL_DISTANCE
    for (let taps = 0; !hasArrived(); taps++) {
      if (taps > MAX_TAPS) throw new Error(`The player finds no way to ${place.x}, ${place.y} on map ${map}`)
      await this.tapTowards(place)
      // If the tap hit a monster, the player kills it first.
      for (let frame = 0; frame < FRAMES_PER_TAP && !hasArrived() && this.isBusy; frame++)
        await this.game.step()
    }
  }

  private get isBusy() {
    return this.isOnMap && (this.self.isWalking || this.self.stateInfo.getAttacking())
  }

  /** Attacks a monster, and waits until it is dead. */
  async killMonster(monster: MonsterInfo) {
    const tapMonster = () => {
      const { x, y } = this.toWindow(monster.getPos())
      return this.tap({ x, y: y + BODY_HEIGHT })
    }
    while (!(await tapMonster())) await this.walkTo(monster.getPos())
    await this.game.until(`the death of ${monster.getName()}`, () => monster.getHp() <= 0)
  }

  /** Waits for a monster on the screen, and returns the nearest one. */
  findMonster() {
    return this.game.until('a monster', () => {
      const { sceneInfo, sceneMonsterController } = this.scene
      const monster = sceneInfo.sceneMonsterList.getAFKMonsterNearPoint(this.self.getPos())
      return monster && sceneMonsterController.getView(monster) && monster
    })
  }

  /** Waits until a dead player may revive in a safe place, and lets him do so. */
  async revive() {
    await this.game.until('the button to revive', () => this.game.texts().includes('安全复活'))
    await this.game.press('btn1')
    await this.game.until('the revival', () => !this.self.stateInfo.getIsDead())
  }

  async mount() {
    const from = { x: gameData.winWidth / 2, y: 200 }
    engine.touches.began(0, from)
    engine.touches.ended(0, { x: from.x, y: from.y + MOUNTING_SWIPE })
    await this.game.until('the mount', () => this.self.figureInfo.characterInfo.getIsHorse())
  }

  /** Taps in the direction of a place, as far away as the window allows. */
  private async tapTowards(place: Readonly<Point>) {
    const goal = moveOffMenu(this.toWindow(place), gameData.winWidth, gameData.winHeight)
    const self = this.toWindow(this.self.getPos())
    for (const spot of spotsAround(goal, self)) {
      const isTapped = await this.tap(spot)
      // A tap on somebody who cannot be attacked does not move the player. Then the next spot is tried.
      if (isTapped && this.isBusy) return
    }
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

/** The spots to try for a goal: the goal itself, spots around it, and then spots nearer and nearer to the player. */
function* spotsAround(goal: Readonly<Point>, self: Readonly<Point>) {
  yield goal
  for (const x of [0, -SIDESTEP, SIDESTEP])
    for (const y of [0, -SIDESTEP, SIDESTEP]) yield { x: goal.x + x, y: goal.y + y }
  for (let share = 0.8; share > 0; share -= 0.2) yield between(self, goal, share)
}
