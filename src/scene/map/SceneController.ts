import type { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { QVSprite } from '../../ui/widgets/QVSprite'
import type { SceneInfo } from '../SceneInfo'
import type { SceneModule } from '../SceneModule'

/** Used like the id of a gate: leads to the map that the server has stored for the player. */
const CURRENT_MAP = -1
/** Below shadows and figures. */
const RING_Z_ORDER = 1

/** Carries out what tasks, panels and the guide ask for: walking somewhere, fighting, stopping. */
export class SceneController {
  readonly sceneInfo: SceneInfo
  /** The selection rings by the name of their picture. All objects share them. */
  private readonly _roleSelectViews = new Map<string, QVSprite>()

  constructor(readonly sceneModule: SceneModule) {
    this.sceneInfo = sceneModule.sceneInfo
    const { dispatcher } = facade
    dispatcher.addEventListener(EventNames.trigger_walkToNpc, this.walkToNpcHandler, this)
    dispatcher.addEventListener(EventNames.trigger_walkToMonster, this.walkToMonsterHandler, this)
    dispatcher.addEventListener(EventNames.trigger_walkToCollect, this.walkToCollectHandler, this)
    dispatcher.addEventListener(EventNames.trigger_walkToPoint, this.walkToPointHandler, this)
    dispatcher.addEventListener(EventNames.trigger_flyToMap, this.flyToMapHandler, this)
    dispatcher.addEventListener(EventNames.trigger_walkStop, this.walkStopHandler, this)
    dispatcher.addEventListener(EventNames.sceneInfo_afkUpdate, this.afkUpdateHandler, this)
  }

  /**
   * Enters a map through a gate, or with -1 the map that the server has stored for the player. Returns whether the
   * request was sent.
   */
  gotoMap(gateId: number) {
    if (gateId === CURRENT_MAP) return this.requestMap(gateId)
    const { gateTemplateList, mapTemplateList } = gameData.allTemplates
    const gate = gateTemplateList.getGate(gateId)
    const map = gate && mapTemplateList.getMap(gate.nextMapId)
    if (!map) return false
    const level = gameData.selfPlayerInfo?.level ?? 0
    const isLevelAllowed = level >= map.minLevel && level <= map.maxLevel
    if (isLevelAllowed) return this.requestMap(gateId)
    facade.tipsManager.quickTip.show(getText('worldmap.text1', map.minLevel))
    return false
  }

  private requestMap(gateId: number) {
    const { sceneMessageSender } = this.sceneModule
    if (sceneMessageSender.mapEnterPending) return false
    sceneMessageSender.sendMapEnter(gateId)
    return true
  }

  // ---- selection rings

  /** Shows and returns the selection ring with this picture. The caller moves it to the selected object. */
  showRoleSelectView(path: string) {
    let ring = this._roleSelectViews.get(path)
    if (!ring) {
      ring = facade.displayFactory.newQVSprite()
      ring.setFrame(path)
      this._roleSelectViews.set(path, ring)
    }
    if (!ring.parent) facade.layerManager.mapEffContainer.addChild(ring, RING_Z_ORDER)
    return ring
  }

  hideRoleSelectView(path: string) {
    this._roleSelectViews.get(path)?.removeFromParent()
  }

  // ---- requests from tasks and panels

  walkToNpcHandler({ data: npcId = 0 }: GameEvent<number>) {
    this.sceneModule.walkTester.walkToNPC(npcId)
  }

  /** Walks to where the monster lives, and fights automatically there. */
  walkToMonsterHandler({ data: monsterId = 0 }: GameEvent<number>) {
    const monster = gameData.allTemplates.monsterTemplateList.getMonster(monsterId)
    if (monster?.rndPoints) this.sceneModule.walkTester.walkToAFK(monster.sceneId, monster.rndPoints)
  }

  walkToCollectHandler({ data: collectId = 0 }: GameEvent<number>) {
    this.sceneModule.walkTester.walkToCollectByTemplateId(collectId)
  }

  /** The data are map id, x and y. */
  walkToPointHandler({ data }: GameEvent<readonly number[] | undefined>) {
    const [mapId, x, y] = data ?? []
    if (mapId === undefined || x === undefined || y === undefined) return
    this.sceneModule.walkTester.walkToPoint(mapId, { x, y })
  }

  flyToMapHandler({ data: mapId = 0 }: GameEvent<number>) {
    this.sceneModule.flyTester.doFly(mapId)
  }

  walkStopHandler() {
    this.sceneModule.walkTester.walkStop()
  }

  afkUpdateHandler({ data: isOn }: GameEvent<boolean>) {
    const { attackTester } = this.sceneModule
    if (isOn === true) attackTester.startAFK()
    else attackTester.stopAFK()
  }
}
