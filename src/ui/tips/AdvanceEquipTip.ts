import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { NameType } from '../../data/NameType'
import { PropertyType } from '../../data/PropertyType'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { Color } from '../../engine/geometry'
import { AdvanceEquipInfo } from '../../features/growth/AdvanceEquipInfo'
import type { ItemInfo } from '../../features/player/ItemInfo'
import { AdvanceEquipGrid } from '../common/AdvanceEquipGrid'
import { AdvanceTipKind } from './AdvanceTipKind'
import { Caption, GoodsTipBase } from './GoodsTipBase'
import { getPropertyPair } from './ItemTipBase'

const TIP_HEIGHT = 410
const PROPERTY_ROWS = [0, 1]
// The cell in the tip is no slot of a companion.
const NO_COMPANION = 0
const NO_SLOT = 0

/** Describes a piece of appearance equipment, and compares it with the piece that the player's companion wears. */
export class AdvanceEquipTip extends GoodsTipBase {
  private readonly equipInfo = new AdvanceEquipInfo()
  private readonly grid = new AdvanceEquipGrid()
  private itemInfo: ItemInfo | null = null
  private type: AdvanceTipKind = AdvanceTipKind.itemFlash

  private readonly stageLabel = this.addLabel(0, 0, ColorType.green)
  private readonly fightLabel = this.addLabel(80, 135, ColorType.orange)
  private readonly plusFightLabel = this.addLabel(200, 135, ColorType.green)
  private readonly propertyNames = PROPERTY_ROWS.map(i => this.addLabel(38, 250 - 30 * i, ColorType.darkGold))
  private readonly propertyValues = PROPERTY_ROWS.map(i => this.addLabel(100, 250 - 30 * i, ColorType.system))

  constructor() {
    super()
    this.grid.setMouseEnabled(false)
    this.find('cellBg').addChild(this.grid)
    this.setCaptions(Caption.use, Caption.smelt)
    this.follow(facade.dispatcher, EventNames.guide_equipRiderEquip, this.guideHandler)
  }

  /** The item is only needed for the button that puts it on. */
  setInfo(
    template: ItemTemplateInfo,
    star: number,
    quality: number,
    type = this.type,
    itemInfo?: ItemInfo | null,
  ) {
    Object.assign(this.equipInfo, { templateId: template.templateId, template, star, quality })
    this.type = type
    this.itemInfo = itemInfo ?? null
    this.updateView()
  }

  getTipHeight() {
    return TIP_HEIGHT
  }

  /** What the piece adds to the combat power. */
  getWaiXingFight() {
    return this.equipInfo.getWaiXingFight()
  }

  override dispose() {
    this.grid.dispose()
    this.equipInfo.dispose()
    super.dispose()
  }

  protected pressFirstButton() {
    const own = this.findOwnCompanion()
    if (!own) return
    const { quickTip } = facade.tipsManager
    if (own.worn && own.worn.getWaiXingFight() >= this.getWaiXingFight()) {
      quickTip.show(getText('AdvanceEquipTip.text3'))
    } else if (own.companion.starCount < this.equipInfo.star) {
      quickTip.show(getText('AdvanceEquipTip.text2', NameType.getAdvanceName(own.companion.type)))
    } else {
      facade.itemTester.useAdvanceEquip(this.itemInfo)
    }
  }

  protected pressSecondButton() {
    this.openFurnace()
  }

  private updateView() {
    const { equipInfo } = this
    const { star, quality } = equipInfo
    const template = equipInfo.template!
    this.grid.setEquipInfo(equipInfo, NO_COMPANION, NO_SLOT)
    this.showItemHead(template)
    this.nameLabel.text = `${template.name}·${NameType.qualityName[quality] ?? ''}`
    this.nameLabel.color = ColorType.getColorByQuality(template.quality + quality)
    const fight = this.getWaiXingFight()
    for (const row of PROPERTY_ROWS) this.showProperty(template, row, fight)
    this.fightLabel.text = getText('common.fightTip', fight)
    this.compareWithWorn(star, fight)
    this.stageLabel.setPosition(this.typeLabel.x + this.typeLabel.width + 8, this.typeLabel.y)
    this.updateBtn()
  }

  /**
   * Shows whether the player's companion can wear the piece, and what it would gain: "+0" if the player does not have
   * the companion. For an empty slot no gain is shown, because it is the piece's combat power, which stands beside it.
   */
  private compareWithWorn(neededStar: number, fight: number) {
    const own = this.findOwnCompanion()
    if (!own) {
      this.stageLabel.text = ''
      this.showFightDifference(0)
      return
    }
    const isBetter = !own.worn || own.worn.getWaiXingFight() < fight
    if (own.companion.starCount < neededStar) this.showNeededStar(neededStar)
    else this.stageLabel.text = isBetter ? getText('AdvanceEquipTip.text4') : ''
    this.showFightDifference(own.worn ? fight - own.worn.getWaiXingFight() : null)
  }

  /**
   * Shows a property of the piece. The template contains only its percentage of the combat power, from which the value
   * is calculated.
   */
  private showProperty(template: ItemTemplateInfo, row: number, fight: number) {
    const { id, value: percent } = getPropertyPair(template, row)
    this.propertyNames[row]!.text = `${PropertyType.getNameByType(id)}：`
    this.propertyValues[row]!.text = String(PropertyType.getProperty(id, (fight * percent) / 100))
  }

  private showNeededStar(star: number) {
    const { advanceTemplateList } = gameData.allTemplates
    const stage = NameType.getChineseNumber2(advanceTemplateList.getStageByStar(star))
    this.stageLabel.text = getText('AdvanceEquipTip.text1', stage, advanceTemplateList.getCurrentStar(star))
    this.stageLabel.color = ColorType.red
  }

  /** Shows how much combat power the piece gains over the worn one; null for an empty slot. */
  private showFightDifference(difference: number | null) {
    const { fightLabel, plusFightLabel } = this
    plusFightLabel.x = fightLabel.x + fightLabel.width + 20
    if (difference === null) {
      plusFightLabel.text = ''
      return
    }
    plusFightLabel.text = difference >= 0 ? `+${difference}` : String(difference)
    if (difference < 0) plusFightLabel.color = ColorType.red
  }

  /** Only the modal form has buttons. */
  private updateBtn() {
    const isModal = this.type === AdvanceTipKind.modal
    const { closeButton, firstButton, secondButton, firstCaption, secondCaption, stageLabel } = this
    for (const part of [closeButton, firstButton, secondButton, firstCaption, secondCaption, stageLabel]) {
      part.visible = isModal
    }
    this.plusFightLabel.visible = this.type !== AdvanceTipKind.flash
    this.fightLabel.x = this.type === AdvanceTipKind.flash ? 120 : 80
  }

  /** The player's companion for which this piece is made, and what it wears in the same slot. */
  private findOwnCompanion() {
    const slot = CategoryType.getAdvanceEquipPlace(this.equipInfo.template?.categoryId ?? 0)
    const companion = slot && gameData.advanceItemList.getItemByType(slot[0])
    return companion ? { companion, worn: companion.equipList.get(slot[1]) } : null
  }

  /**
   * Called by the tutorial. Puts the shown piece on if it is an improvement for the first slot of the player's mount.
   */
  private guideHandler() {
    const own = this.findOwnCompanion()
    if (!own || !this.itemInfo || this.type !== AdvanceTipKind.modal) return
    const isForMount = own.companion.type === CommonStaticType.style_Horse
    const isForFirstSlot = this.equipInfo.template!.categoryId % 10 === 1
    const canBeWorn = own.companion.starCount >= this.equipInfo.star
    const isBetter = !own.worn || own.worn.getWaiXingFight() < this.getWaiXingFight()
    if (!isForMount || !isForFirstSlot || !canBeWorn || !isBetter) return
    facade.itemTester.useAdvanceEquip(this.itemInfo)
    facade.tipsManager.hide()
  }

  private addLabel(x: number, y: number, color: Readonly<Color>) {
    const label = this.addOwn(facade.displayFactory.newQVLabel(18), 5)
    label.color = color
    label.setAnchorPoint(0, 0.5)
    label.setPosition(x, y)
    return label
  }
}
