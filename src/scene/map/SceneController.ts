import type { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { QVSprite } from '../../ui/widgets/QVSprite'
import type { SceneInfo } from '../SceneInfo'
import type { SceneModule } from '../SceneModule'

/** The map that the server has the player on. */
const OWN_MAP = -1
/** Below the shadows and figures. */
const RING_ORDER = 1

/** What tasks, panels and the guide ask of the player's figure: to go somewhere, to fight, to stop. */
export class SceneController {
  readonly sceneInfo: SceneInfo
  /** The rings under what is selected, by the name of their picture: one serves all objects. */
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

  /** Through a gate, or with -1 to where the server has the player. Whether the request went out. */
  gotoMap(gateId: number) {
    if (gateId === OWN_MAP) return this.requestMap(gateId)
    const { gateTemplateList, mapTemplateList } = gameData.allTemplates
    const gate = gateTemplateList.getGate(gateId)
    const map = gate && mapTemplateList.getMap(gate.nextMapId)
    if (!map) return false
    const level = gameData.selfPlayerInfo?.level ?? 0
    if (level >= map.minLevel && level <= map.maxLevel) return this.requestMap(gateId)
    facade.tipsManager.quickTip.show(getText('worldmap.text1', map.minLevel))
    return false
  }

  private requestMap(gateId: number) {
    const { sceneMessageSender } = this.sceneModule
    if (sceneMessageSender.mapEnterPending) return false
    sceneMessageSender.sendMapEnter(gateId)
    return true
  }

  // ---- the ring under what is selected

  /** Whoever asks places it. */
  showRoleSelectView(path: string) {
    let ring = this._roleSelectViews.get(path)
    if (!ring) {
      ring = facade.displayFactory.newQVSprite()
      ring.setFrame(path)
      this._roleSelectViews.set(path, ring)
    }
    if (!ring.parent) facade.layerManager.mapEffContainer.addChild(ring, RING_ORDER)
    return ring
  }

  hideRoleSelectView(path: string) {
    this._roleSelectViews.get(path)?.removeFromParent()
  }

  // ---- what others ask for

  walkToNpcHandler({ data: npcId = 0 }: GameEvent<number>) {
    this.sceneModule.walkTester.walkToNPC(npcId)
  }

  /** Fights there by itself. */
  walkToMonsterHandler({ data: monsterId = 0 }: GameEvent<number>) {
    const monster = gameData.allTemplates.monsterTemplateList.getMonster(monsterId)
    if (monster?.rndPoints) this.sceneModule.walkTester.walkToAFK(monster.sceneId, monster.rndPoints)
  }

  walkToCollectHandler({ data: collectId = 0 }: GameEvent<number>) {
    this.sceneModule.walkTester.walkToCollectByTemplateId(collectId)
  }

  /** Map, x and y. */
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
