import { facade, gameData } from '../../src/core/roots'
import { ModuleIds } from '../../src/data/ModuleIds'
import { engine } from '../../src/engine/engine'
import type { Point } from '../../src/engine/geometry'
import type { MonsterInfo } from '../../src/scene/models/MonsterInfo'
import type { SceneModule } from '../../src/scene/SceneModule'
import type { Game } from './Game'

/** A finger is put down so far from the edges of the window. */
const MARGIN = { x: 90, y: 110 }
const BODY = 40
const SWIPE = 160

/** Plays in the world with one finger: walks by tapping where he wants to go, and fights by tapping on monsters. */
export class Traveller {
  constructor(private readonly game: Game) {}

  get scene() {
    return facade.moduleManager.getModule(ModuleIds.sceneModule) as SceneModule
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
      for (let frame = 0; frame < 90 && !isThere() && this.self.isWalking; frame++) await this.game.step()
    }
  }

  /** Until it is dead. */
  async slay(monster: MonsterInfo) {
    const { x, y } = this.toWindow(monster.getPos())
    await this.game.touch(x, y + BODY)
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
    await this.game.touch(x, y)
  }

  private toWindow({ x, y }: Readonly<Point>): Point {
    const { mapLayer } = facade.layerManager
    return { x: x + mapLayer.x, y: mapLayer.y - y }
  }
}

function distance(a: Readonly<Point>, b: Readonly<Point>) {
  return Math.hypot(a.x - b.x, a.y - b.y)
}
