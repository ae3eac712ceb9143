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

/** An NPC: its place, its dialogue and its functions. */
export class NpcTemplateInfo extends wireRecord({
  templateId: i32,
  name: str,
  funcName: str, // unused
  /** The id of the NPC's dialogue in the description table. */
  dialogKey: str,
  mapId: i16,
  sceneX: i16,
  sceneY: i16,
  operateType: i32,
  /** The functions that the dialogue panel of the NPC offers. */
  triggers: triggerList,
  standPoints: pointList,
  /** 0 if the NPC is not placed on its map. */
  figureId: i32,
  defaultFigure: i32, // unused
  imagePath: str, // unused
  /** The direction that the NPC faces, with the values of `MonsterTemplateInfo.face`. */
  face: i8,
  chatList: textList, // unused
  /** The sound that is played when the dialogue opens. */
  sound: i16,
}) {
  /** The point to which a player walks to talk to the NPC. Chosen at random from `standPoints`. */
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

/** The NPCs. `sceneList` contains those that are placed on each map. */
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
