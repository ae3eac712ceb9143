import { gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { CollectTemplateInfo } from '../../data/templates/CollectTemplateList'
import type { Color } from '../../engine/geometry'
import type { FighterObjectInfo } from './FighterObjectInfo'
import { SceneObjectInfo } from './SceneObjectInfo'

/** The value of `_leftCount` for a collect point that never runs out. */
const UNLIMITED = -1

/** A collect point: something on the map to gather, such as a herb. */
export class CollectInfo extends SceneObjectInfo {
  templateId = 0
  template: CollectTemplateInfo | null = null
  /** 1 from the moment when the local player has gathered this collect point until it has grown back. */
  clientFlag = 0
  /** The team that owns the collect point in team battles. */
  warState = 0
  private _leftCount = UNLIMITED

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
    return this._leftCount === UNLIMITED ? name : `${name}(${this._leftCount})`
  }

  /** Sets how often the collect point can still be gathered. */
  setCollectLeftCount(count: number) {
    if (this._leftCount === count) return
    this._leftCount = count
    this.tell(EventNames.playerInfo_nameChange)
  }

  /**
   * Marks the collect point as gathered (1) or not (0). Has no effect on those that don't grow back, since the server
   * removes them.
   */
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
