/**
 * The least that the scene's model asks of classes that are not built yet. Whoever builds one takes its interface out
 * of here, and makes it in `SceneModule.setup`.
 */

import type { Point } from '../engine/geometry'
import type { DropInfo } from './models/DropInfo'
import type { FighterObjectInfo } from './models/FighterObjectInfo'
import type { MonsterInfo } from './models/MonsterInfo'
import type { ScenePlayerInfo } from './models/ScenePlayerInfo'

export interface SceneMessageSender {
  /** A map was asked for, and the answer has not come. */
  mapEnterPending: boolean
  sendMapEnter(gateId: number): void
  sendRoundInfo(): void
  sendWalk(path: readonly Readonly<Point>[]): void
  sendWalkStep(x: number, y: number, index: number): void
  sendRiderUp(value: boolean): void
  sendFixPlayerPos(x: number, y: number): void
  sendPickup(dropId: number): void
}

export interface AttackTester {
  playerCanBeAttack(player: ScenePlayerInfo, showTip: boolean): boolean
  monsterCanBeAttack(monster: MonsterInfo, showTip: boolean): boolean
  targetCanBeAttack(target: FighterObjectInfo, showTip: boolean): boolean
  startAFK(): void
  /** The player acts for himself. */
  stopAFK(): void
}

export interface RoleVisibleTester {
  checkPlayerShow(player: ScenePlayerInfo): boolean
}

export interface PickupTester {
  canPickup(drop: DropInfo, showTip: boolean): boolean
}

export interface FlyTester {
  /** Whether the request went out. */
  doFly(mapId: number): boolean
}

/** Shows the objects of one kind. */
export interface ViewController {
  clear(): void
}

/** Shows only what is near the player. */
export interface NearViewController extends ViewController {
  updateVisibleByPos(point: Readonly<Point>): void
}

export interface ScenePlayerController extends ViewController {
  getPlayer(userId: number): { isShown(): boolean; stopAttack(): void } | undefined
}

export interface SceneMonsterController extends ViewController {
  getMonster(id: number): unknown
}

export interface ScenePetController extends ViewController {
  getPet(id: number): unknown
}

export interface MapTester {
  /** The player sees the map that he entered. */
  enterMapComplate(): void
}

export interface ScenePanelController {
  init(): void
  clear(): void
  clearData(): void
}
