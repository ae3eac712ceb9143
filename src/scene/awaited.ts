/**
 * The least that the scene's model asks of classes that are not built yet. Whoever builds one takes its interface out
 * of here, and makes it in `SceneModule.setup`.
 */

import type { Point } from '../engine/geometry'
import type { MonsterInfo } from './models/MonsterInfo'
import type { FighterObjectView } from './roles/FighterObjectView'
import type { ScenePlayerView } from './roles/ScenePlayerView'

/** Shows the objects of one kind. */
export interface ViewController {
  clear(): void
}

/** Shows only what is near the player. */
export interface NearViewController extends ViewController {
  updateVisibleByPos(point: Readonly<Point>): void
}

export interface ScenePlayerController extends ViewController {
  getPlayer(userId: number): ScenePlayerView | undefined
  playerClick(view: ScenePlayerView): void
  /** The statue of the city's king. */
  createChenZhu(): void
}

export interface SceneMonsterController extends ViewController {
  getMonster(id: number): FighterObjectView | undefined
  /** The one that shows this model, and not the corpse that may have the same id. */
  getView(monster: MonsterInfo): FighterObjectView | undefined
}

export interface ScenePetController extends ViewController {
  getPet(id: number): FighterObjectView | undefined
}
