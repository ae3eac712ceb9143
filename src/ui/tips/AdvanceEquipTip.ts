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
import type { Node } from '../../engine/Node'
import { AdvanceEquipInfo } from '../../features/growth/AdvanceEquipInfo'
import type { ItemInfo } from '../../features/player/ItemInfo'
import { AdvanceEquipGrid } from '../common/AdvanceEquipGrid'
import { GoodsTipBase } from './GoodsTipBase'

/** Who opens the tip: a cell of the equipment, something that can be put on, a cell of any item. */
export const AdvanceTipKind = { flash: 1, modal: 2, itemFlash: 3 } as const
export type AdvanceTipKind = (typeof AdvanceTipKind)[keyof typeof AdvanceTipKind]

const HEIGHT = 410
const ROWS = [0, 1]

/** What a piece of equipment of a mount, a wing and the like gives, compared with what is worn in its place. */
export class AdvanceEquipTip extends GoodsTipBase {
  private readonly equipInfo = new AdvanceEquipInfo()
  private readonly grid = new AdvanceEquipGrid()
  private itemInfo: ItemInfo | null = null
  private type: AdvanceTipKind = AdvanceTipKind.itemFlash

  private readonly stageLabel = this.addLabel(0, 0, ColorType.green)
  private readonly fightLabel = this.addLabel(80, 135, ColorType.orange)
  private readonly plusFightLabel = this.addLabel(200, 135, ColorType.green)
  private readonly proNames = ROWS.map(i => this.addLabel(38, 250 - 30 * i, ColorType.darkGold))
  private readonly proValues = ROWS.map(i => this.addLabel(100, 250 - 30 * i, ColorType.system))

  constructor() {
    super()
    this.grid.setMouseEnabled(false)
    this.find('cellBg').addChild(this.grid)
    this.setCaptions('itemTip.btnLabel7', 'itemTip.btnLabel3')
    this.follow(facade.dispatcher, EventNames.guide_equipRiderEquip, this.guideHandler)
  }

  /** The item is there only when the tip can put it on. */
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
    return HEIGHT
  }

  getWaiXingFight() {
    return this.equipInfo.getWaiXingFight()
  }

  override dispose() {
    this.grid.dispose()
    this.equipInfo.dispose()
    super.dispose()
  }

  protected override btnClickHandler(button: Node) {
    facade.soundManager.playSound(facade.soundManager.BTN)
    super.btnClickHandler(button)
  }

  protected pressFirst() {
    const own = this.findOwn()
    if (!own) return
    const { quickTip } = facade.tipsManager
    if (own.worn && own.worn.getWaiXingFight() >= this.getWaiXingFight()) {
      quickTip.show(getText('AdvanceEquipTip.text3'))
    } else if (own.item.starCount < this.equipInfo.star) {
      quickTip.show(getText('AdvanceEquipTip.text2', NameType.getAdvanceName(own.item.type)))
    } else {
      facade.itemTester.useAdvanceEquip(this.itemInfo)
    }
  }

  protected pressSecond() {
    this.openSmelting()
  }

  private updateView() {
    const { equipInfo } = this
    const { star, quality } = equipInfo
    const template = equipInfo.template!
    this.grid.setEquipInfo(equipInfo, 0, 0, false)
    this.showItemHead(template)
    this.nameLabel.text = `${template.name}·${NameType.qualityName[quality] ?? ''}`
    this.nameLabel.color = ColorType.getColorByQuality(template.quality + quality)
    const fight = this.getWaiXingFight()
    for (const i of ROWS) this.showProperty(template, i, fight)
    this.fightLabel.text = getText('common.fightTip', fight)

    const own = this.findOwn()
    const wornFight = own?.worn?.getWaiXingFight() ?? -1
    if (own && own.item.starCount < star) this.showNeededStar(star)
    else this.stageLabel.text = own && wornFight < fight ? getText('AdvanceEquipTip.text4') : ''
    this.stageLabel.setPosition(this.typeLabel.x + this.typeLabel.width + 8, this.typeLabel.y)
    this.showGain(own ? own.worn && fight - wornFight : 0)
    this.updateBtn()
  }

  /** A share of the combat power, as so much of the property as makes it. */
  private showProperty({ propertys }: ItemTemplateInfo, i: number, fight: number) {
    const [id = 0, share = 0] = propertys.slice(2 * i + 2)
    this.proNames[i]!.text = `${PropertyType.getNameByType(id)}：`
    this.proValues[i]!.text = String(PropertyType.getProperty(id, (fight * share) / 100))
  }

  private showNeededStar(star: number) {
    const { advanceTemplateList } = gameData.allTemplates
    const stage = NameType.getChineseNumber2(advanceTemplateList.getStageByStar(star))
    this.stageLabel.text = getText('AdvanceEquipTip.text1', stage, advanceTemplateList.getCurrentStar(star))
    this.stageLabel.color = ColorType.red
  }

  /** Against the worn piece; an empty place has none. */
  private showGain(gain?: number) {
    const { fightLabel, plusFightLabel } = this
    plusFightLabel.text = gain === undefined ? '' : `${gain >= 0 ? '+' : ''}${gain}`
    if (gain !== undefined && gain < 0) plusFightLabel.color = ColorType.red
    plusFightLabel.x = fightLabel.x + fightLabel.width + 20
  }

  /** A tip beside the finger has nothing to press. */
  private updateBtn() {
    const isModal = this.type === AdvanceTipKind.modal
    const { closeButton, firstButton, secondButton, firstCaption, secondCaption, stageLabel } = this
    for (const part of [closeButton, firstButton, secondButton, firstCaption, secondCaption, stageLabel]) {
      part.visible = isModal
    }
    this.plusFightLabel.visible = this.type !== AdvanceTipKind.flash
    this.fightLabel.x = this.type === AdvanceTipKind.flash ? 120 : 80
  }

  /** What the own player has of this kind, and wears in this place. */
  private findOwn() {
    const found = CategoryType.getAdvanceEquipPlace(this.equipInfo.template?.categoryId ?? 0)
    const item = found && gameData.advanceItemList.getItemByType(found[0])
    return item ? { item, worn: item.equipList.get(found[1]) } : null
  }

  /** The guide lets a new rider put on the first piece. */
  private guideHandler() {
    const own = this.findOwn()
    if (own?.item.type !== CommonStaticType.style_Horse || this.type !== AdvanceTipKind.modal) return
    const isFirstPlace = this.equipInfo.template!.categoryId % 10 === 1
    const isBetter = !own.worn || own.worn.getWaiXingFight() < this.getWaiXingFight()
    if (!this.itemInfo || !isFirstPlace || !isBetter || own.item.starCount < this.equipInfo.star) return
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
