import { assert } from '../../core/assert'
import { facade } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { ByteArray } from '../../net/ByteArray'
import { i8, i16, i32, mapped, str, wireRecord } from '../../net/wire'
import { pointList } from '../compactTexts'
import { getOperateDigit } from '../operateType'
import { pickOne } from '../pickOne'
import { triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

const textList = mapped(
  str,
  text => (text === '' ? [] : text.split('|')),
  texts => texts.join('|'),
)

/** Somebody to talk to: where they stand, what they say and offer. */
export class NpcTemplateInfo extends wireRecord({
  templateId: i32,
  name: str,
  funcName: str,
  dialogKey: str,
  mapId: i16,
  sceneX: i16,
  sceneY: i16,
  operateType: i32,
  /** What their panel offers. */
  triggers: triggerList,
  standPoints: pointList,
  /** 0 for those who are not placed in the scene. */
  figureId: i32,
  defaultFigure: i32,
  imagePath: str,
  /** As a monster's. */
  face: i8,
  chatList: textList,
  sound: i16,
}) {
  /** Where the player walks to reach them. */
  rndPoints?: Point
  private dialog = ''

  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    this.rndPoints = pickOne(this.standPoints)
    return this
  }

  get characterType() {
    return getOperateDigit(this.operateType, 0)
  }

  getDialog() {
    if (this.dialogKey !== '') this.dialog ||= facade.descriptTable.getDescript(this.dialogKey)
    return this.dialog
  }
}

/** Everybody to talk to, and who of them stands on each map. */
export class NpcTemplateList extends TemplateList {
  private _npcList = new Map<number, NpcTemplateInfo>()
  sceneList = new Map<number, NpcTemplateInfo[]>()

  override getSliceSize() {
    return 300
  }

  override init(data: ByteArray) {
    super.init(data)
    this._npcList = new Map()
    this.sceneList = new Map()
  }

  override parseItem() {
    const info = new NpcTemplateInfo().readFrom(this._data)
    this._npcList.set(info.templateId, info)
    const placed = this.sceneList.get(info.mapId) ?? []
    this.sceneList.set(info.mapId, placed)
    if (info.figureId !== 0) placed.push(info)
  }

  getNpc(id: number) {
    return assert(this._npcList.get(id), `npc数据不存在：${id}`)
  }

  getNpcByScene(mapId: number) {
    return this.sceneList.get(mapId)
  }
}
