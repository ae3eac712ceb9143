import { gameData } from '../../core/roots'
import { bool, i16, i32, mapped, times, wireRecord } from '../../net/wire'
import { addToList } from '../addToList'
import { TemplateList } from './TemplateList'

const point = mapped(
  times(2, i16),
  ([x, y]) => ({ x, y }),
  ({ x, y }) => [x, y],
)

/** A gate that leads from one map to another. */
export class GateTemplateInfo extends wireRecord({
  id: i32,
  mapId: i32,
  nextMapId: i32,
  pos: point,
  /** Whether the gate is invisible. */
  isHide: bool,
}) {
  private _nextMapName = ''

  getNextMapName() {
    this._nextMapName ||= gameData.allTemplates.mapTemplateList.getMap(this.nextMapId)?.name ?? ''
    return this._nextMapName
  }
}

/** The gates between the maps. */
export class GateTemplateList extends TemplateList {
  readonly gateList = new Map<number, GateTemplateInfo>()
  /** The gates on each map. */
  readonly sceneGateList = new Map<number, GateTemplateInfo[]>()

  override parseItem() {
    const gate = new GateTemplateInfo().readFrom(this._data)
    this.gateList.set(gate.id, gate)
    addToList(this.sceneGateList, gate.mapId, gate)
  }

  getGate(id: number) {
    return this.gateList.get(id)
  }
}
