import { EventDispatcher } from '../../core/EventDispatcher'
import type { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { GateTemplateInfo } from '../../data/templates/GateTemplateList'
import type { Point } from '../../engine/geometry'
import type { SceneInfo } from '../SceneInfo'
import { GateInfo } from './GateInfo'
import { SceneObjectTable } from './SceneObjectTable'

/** A player who comes closer than this passes the gate. */
const GATE_RADIUS = 150

/** The gates of the map. Their places come from the gate table. */
export class SceneGateList extends EventDispatcher {
  readonly gateList = new SceneObjectTable<GateInfo>()
  /** Whether the gates of the current map have been added. */
  private gatesAdded = false

  constructor(private readonly sceneInfo: SceneInfo) {
    super()
    sceneInfo.sceneMapList.addEventListener(EventNames.sceneInfo_mapData, this.mapDataComplete, this)
  }

  mapDataComplete({ data: path }: GameEvent<string>) {
    if (this.gatesAdded || path !== gameData.currentMapDataPath) return
    this.gatesAdded = true
    const rows = gameData.allTemplates.gateTemplateList.sceneGateList.get(gameData.currentMapId) ?? []
    for (const row of rows) this.addGate(row)
  }

  addGate(template: GateTemplateInfo) {
    const gate = new GateInfo(this.sceneInfo.sceneModule, template)
    gate.setPos(template.pos, false)
    this.gateList.set(gate.getObjId(), gate)
    this.tell(EventNames.sceneInfo_addGate, gate)
  }

  removeGate(id: number) {
    const gate = this.gateList.get(id)
    if (!gate) return
    this.gateList.delete(id)
    this.tell(EventNames.sceneInfo_removeGate, gate)
    gate.dispose()
  }

  /** Where two gates overlap, the one with the lower id counts, even if the other is nearer. */
  getNearlyGate(point: Readonly<Point>) {
    let found: GateInfo | null = null
    for (const gate of this.gateList.values()) {
      if (found && found.getObjId() < gate.getObjId()) continue
      if (facade.stringUtils.getDistance(gate.getPos(), point) < GATE_RADIUS) found = gate
    }
    return found
  }

  /** A player who enters the same map again keeps its gates. */
  clear() {
    if (gameData.preMapId === gameData.currentMapId) return
    this.gatesAdded = false
    this.gateList.disposeAll()
  }
}
