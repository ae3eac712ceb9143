import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { IconPathType } from '../../data/IconPathType'
import type { FashionTemplateInfo } from '../../data/templates/FashionTemplateList'
import { QVCheckBox } from '../widgets/QVCheckBox'
import { QVImageView } from '../widgets/QVImageView'
import { QVNode } from '../widgets/QVNode'
import { QVProgressBar } from '../widgets/QVProgressBar'
import { QVSprite } from '../widgets/QVSprite'
import { lightStars } from './lightStars'
import { RedDot } from './RedDot'

/** The centre of the icon's cell, measured from its lower left corner. */
const CELL_CENTRE = 41
const ICON_SCALE = 1.2
const RED_DOT_POSITION = { x: 306, y: 100 }

const { style_fashion_cloth: CLOTH, style_fashion_horse: MOUNT } = CommonStaticType

/** A fashion in the list of a `FashionPanel`: its icon, and either its stars or the progress of collecting it. */
export class FashionTabButton extends QVNode {
  private readonly icon = this.put('itemCell', new QVSprite())
  private readonly redDot = new RedDot(this, RED_DOT_POSITION.x, RED_DOT_POSITION.y)

  constructor(
    readonly type: number,
    readonly template: FashionTemplateInfo,
  ) {
    super('itemTabBtn.ExportJson')
    this.icon.setPosition(CELL_CENTRE, CELL_CENTRE)
    this.icon.setScale(ICON_SCALE)
    this.showPicture(this.icon, facade.resPath.getIconPath(template.iconPath, IconPathType.item))
    this.find('checkBox', QVCheckBox).setTouchEnabled(false)
    if (type === CLOTH) this.find('livePanel/moneyIcon', QVSprite).setFrame('icon/ui_moneyIcon4.png')
    this.find('tipImg', QVSprite).setFrame(type === MOUNT ? 'flag/ui_riderFlag.png' : 'flag/ui_usingFlag.png')
    this.setTexts({ nameLabel: template.name })
    this.setUse(false)
    this.setSelect(false)
    this.follow(gameData.fashionInfo, EventNames.fashion_infoUpdate, ([changed]) => {
      if (changed === type) this.updateInfo()
    })
    this.updateInfo()
  }

  setClickCallBack(callback: () => unknown) {
    this.onPressInList({ checkBoxBtn: callback })
  }

  setSelect(isSelected: boolean) {
    const frame = isSelected ? 'board/ui_board8.png' : 'board/ui_board7.png'
    this.find('btnImg', QVImageView).setFrame(frame)
  }

  /** Marks the fashion as worn. */
  setUse(isUsed: boolean) {
    this.find('checkBox', QVCheckBox).setSelected(isUsed)
    this.reveal(isUsed, 'tipImg')
  }

  /** Shows or hides the red dot. */
  setShowPop(isShown: boolean) {
    this.redDot.show(isShown)
  }

  /** Shows how many of the pieces for the activation the player has collected. */
  updateCount(owned: number, needed: number) {
    this.setTexts({ 'livePanel/moneyLabel': needed > 0 ? `${owned}/${needed}` : '' })
    const percent = needed > 0 ? Math.floor((owned * 100) / needed) : 0
    this.find('livePanel/countBar', QVProgressBar).setPercent(percent)
  }

  override dispose() {
    this.setShowPop(false)
    facade.shaderCache.removeColor(this.icon)
    super.dispose()
  }

  private updateInfo() {
    const star = gameData.fashionInfo.getFashionInfo(this.type, this.template.templateId)?.star ?? 0
    this.reveal(star > 0, 'starPanel', 'checkBox')
    this.reveal(star === 0, 'livePanel', 'notGetFlag')
    facade.shaderCache.setColor(this.icon, star > 0 ? 0 : 1)
    lightStars(this, 'starPanel/starIcon', star)
  }
}
