import { gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { CollectTemplateInfo } from '../../data/templates/CollectTemplateList'
import type { Color } from '../../engine/geometry'
import type { FighterObjectInfo } from './FighterObjectInfo'
import { SceneObjectInfo } from './SceneObjectInfo'

/** Of a point that can be gathered without end. */
const UNCOUNTED = -1

/** Something on the map to gather. */
export class CollectInfo extends SceneObjectInfo {
  templateId = 0
  template: CollectTemplateInfo | null = null
  /** 1 once the player has gathered it, until it has grown back. */
  clientFlag = 0
  /** The side that it belongs to in the battles of camps. */
  warState = 0
  private _leftCount = UNCOUNTED

  initTemplate(templateId: number) {
    this.templateId = templateId
    this.template = gameData.allTemplates.collectTemplateList.getCollect(templateId) ?? null
  }

  override getObjType(): number {
    return CommonStaticType.soType_collect
  }

  override getNameColor(): Readonly<Color> {
    return ColorType.lightGreen
  }

  override getName() {
    const name = this.template?.name ?? ''
    return this._leftCount === UNCOUNTED ? name : `${name}(${this._leftCount})`
  }

  /** How often it can still be gathered. */
  setCollectLeftCount(count: number) {
    if (this._leftCount === count) return
    this._leftCount = count
    this.tell(EventNames.playerInfo_nameChange)
  }

  /** Only what grows back remembers that it was gathered. */
  setClientFlag(value: number) {
    if (this.template && this.template.resetTime > 0) this.clientFlag = value
  }

  canCollect(player: FighterObjectInfo, _showTip = false) {
    if (!this.template || this.clientFlag !== 0 || this._leftCount === 0) return false
    const { minLevel, maxLevel } = this.template
    const level = player.getLevel()
    return level >= minLevel && level <= maxLevel && player.buffInfo.getCanCollect()
  }
}
