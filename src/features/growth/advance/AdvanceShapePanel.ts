import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { AdvanceStageInfo } from '../../../data/templates/AdvanceTemplateList'
import { AdvanceEquipGrid } from '../../../ui/common/AdvanceEquipGrid'
import { isSeen } from '../../../ui/common/isSeen'
import { onSwipe } from '../../../ui/common/onSwipe'
import { SkillGrid } from '../../../ui/common/SkillGrid'
import { StarView } from '../../../ui/common/StarView'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showEffect } from '../../../ui/common/showEffect'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { AdvanceItem } from '../AdvanceItem'
import { findSkinType } from '../skinTypes'
import { AdvancePrice } from './AdvancePrice'
import { growthPill, PillIcon, potentialPill } from './PillIcon'
import { showShape } from './showShape'

const { style_Horse, style_Pet, style_Wind, style_Foot, style_FaBao, style_ZhengLing, style_ShenJian } =
  CommonStaticType

const STARS = { count: 5, x: 415, y: 490, zOrder: 13 }
/** Where the light on the ground is drawn, below the companion. */
const GROUND_LIGHT = { x: 162, y: 69 }
const PILL_Z_ORDER = 11
const EQUIP_SLOTS = [1, 2, 3, 4]
const SKILL_CELLS = [1, 2, 3]
const HALF_SKILL_SIZE = 43
const PROPERTY_ROWS = [1, 2, 3, 4, 5]
/** The player can look this many stages ahead. */
const PREVIEWED_STAGES = 3
/** Stages above ten are written with two numerals. */
const LAST_SINGLE_NUMERAL = 10
/** Name and stars get the next colour with every second stage. This is the number of the last colour. */
const LAST_COLOR = 6

/** Other players' companions are shown without a price, and these parts fill its place. */
const OTHER_PLAYER_LAYOUT_Y = { skillView: 60, propertyView: 265, line: 150 }

/** Ids of notes such as "unlocked at stage 2", for a companion's percentage properties. By companion type. */
const PERCENTAGE_NOTES: Readonly<Record<number, readonly [string, string?]>> = {
  [style_Horse]: ['10084'],
  [style_Pet]: ['10083', '10082'],
  [style_Wind]: ['10085'],
  [style_Foot]: ['10086'],
  [style_FaBao]: ['10087'],
  [style_ZhengLing]: ['10088'],
  [style_ShenJian]: ['10089'],
}

/** Captions of the button that puts on a shape, by companion type: if it is worn already, and if not. */
const WEAR_BUTTON_TEXTS: Readonly<Record<number, readonly [worn: string, wear: string]>> = {
  [style_Horse]: ['AdvanceShapePanel.text7', 'AdvanceShapePanel.text10'],
  [style_Pet]: ['AdvanceShapePanel.text8', 'AdvanceShapePanel.text11'],
}
const DEFAULT_WEAR_BUTTON_TEXTS = ['AdvanceShapePanel.text9', 'itemTip.btnLabel7'] as const

const formatPercent = (hundredths: number) => `${hundredths / 100}%`

/**
 * The page of one companion: its stages, which the player can leaf through, its properties, skills and equipment, and
 * the price of the next star. Another player's companion is read-only.
 */
export class AdvanceShapePanel extends QVNode {
  /** The number of a star in the shown stage, see `AdvanceItem.currentUseStar`. 0 before a stage is shown. */
  private shownStar = 0
  private shownShape: Disposable | null = null
  private readonly starView = this.addOwn(new StarView(), STARS.zOrder)
  private readonly equipCells = EQUIP_SLOTS.map(slot => this.put(`equipCell${slot}`, new AdvanceEquipGrid()))
  private readonly skillCells = SKILL_CELLS.map(place =>
    this.put(`skillView/skillCell${place}`, new SkillGrid(false, HALF_SKILL_SIZE, HALF_SKILL_SIZE)),
  )
  private readonly pills: readonly PillIcon[]
  private readonly price: AdvancePrice | null

  constructor(
    private readonly item: AdvanceItem,
    private readonly isOtherPlayer = false,
  ) {
    super('waiGuanShapePanel.ExportJson')
    this.showPicture('bg', 'outPic/role_fasionBg.png')
    this.starView.setPosition(STARS.x, STARS.y)
    const { CHARACTER_BG_EFFECT } = gameData.allTemplates.effectTemplateList
    showEffect(this, 'show_panel', CHARACTER_BG_EFFECT, GROUND_LIGHT)
    this.setTexts({ descLabel1: getText('SkillGrid.tips1') })
    this.explainLockedPercentages()
    this.pills = [potentialPill, growthPill].map(pill =>
      this.addOwn(new PillIcon(this, pill, item, isOtherPlayer), PILL_Z_ORDER),
    )
    this.price = isOtherPlayer ? null : new AdvancePrice(this, item)
    if (isOtherPlayer) this.arrangeForOtherPlayer()
    else this.addListeners()
    this.updateAll()
  }

  private explainLockedPercentages() {
    const [note = '', secondNote] = PERCENTAGE_NOTES[this.item.type] ?? []
    const { descriptTable } = facade
    this.setTexts({
      'propertyView/proTipsLabel': descriptTable.getDescript(note),
      'propertyView/proTipsLabel2': secondNote && descriptTable.getDescript(secondNote),
    })
  }

  private arrangeForOtherPlayer() {
    this.reveal(false, 'btnView', 'leftBtn', 'rightBtn', 'skillView/line2')
    this.find('skillView').y = OTHER_PLAYER_LAYOUT_Y.skillView
    this.find('propertyView').y = OTHER_PLAYER_LAYOUT_Y.propertyView
    this.find('skillView/line1').y = OTHER_PLAYER_LAYOUT_Y.line
  }

  private addListeners() {
    const { item } = this
    const { dispatcher } = facade
    const { advanceItemList, itemInfoList } = gameData
    this.onPress({
      useBtn: this.wearShownShape,
      leftBtn: () => this.turnPage(-1),
      rightBtn: () => this.turnPage(1),
    })
    onSwipe(this.find('charaterView', QVImageView), this.turnPage, this)
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, () => {
      this.price?.update()
      this.updatePills()
    })
    this.follow(advanceItemList, EventNames.advance_equipUpdate, changed => {
      const [type, slot = 0] = changed ?? []
      if (type === item.type) this.showEquip(slot)
      this.showProperties()
    })
    this.follow(dispatcher, EventNames.guide_advanceUp, () => {
      if (isSeen(this)) this.price?.advance()
    })
    // The event is also fired for companions of another player whom the player looks at.
    this.follow(dispatcher, EventNames.advance_infoUpdate, changed => {
      if (changed === item) this.updateAll()
    })
    this.follow(item, EventNames.advance_useStarUpdate, this.updateWearButton)
    this.follow(item, EventNames.advance_danUpdate, () => {
      this.updatePills()
      this.showProperties()
    })
    this.follow(item, EventNames.adavnce_propertyUpdate, this.showProperties)
  }

  /** Redraws everything, and turns back to the stage that the companion has reached. */
  private updateAll() {
    this.showProperties()
    this.price?.update()
    this.updatePills()
    this.showSkills()
    for (const slot of EQUIP_SLOTS) this.showEquip(slot)
    this.redrawReachedStage()
  }

  private redrawReachedStage() {
    // Otherwise `setStage` would skip a stage that is already shown.
    this.shownStar = 0
    this.setStage(this.item.starCount)
  }

  private updatePills() {
    for (const pill of this.pills) pill.update()
  }

  private get stageTable() {
    return gameData.allTemplates.advanceTemplateList
  }

  private getStage(star: number) {
    return this.stageTable.getStageByStar(star)
  }

  // ---- the stages, one page each

  /** Shows the stage to which a star belongs. In a stage that the companion has not reached, no star is lit. */
  private setStage(star: number) {
    const { type, starCount } = this.item
    const stage = this.getStage(star)
    const stagesAhead = stage - this.getStage(starCount)
    if (star <= 0 || star === this.shownStar || stagesAhead > PREVIEWED_STAGES) return
    this.shownStar = star
    this.grey(stagesAhead === PREVIEWED_STAGES, 'rightBtn')
    this.reveal(stage > 1 && !this.isOtherPlayer, 'leftBtn')
    this.reveal(stage < this.stageTable.getMaxStage(type) && !this.isOtherPlayer, 'rightBtn')
    this.showNumeral(stage)
    const row = this.stageTable.getStageInfo(type, star)
    if (row) this.showNameStarsAndShape(row, star)
    this.updateWearButton()
  }

  private showNameStarsAndShape(row: AdvanceStageInfo, star: number) {
    const { type, starCount } = this.item
    const stage = this.getStage(star)
    const litStars = stage > this.getStage(starCount) ? 0 : this.stageTable.getCurrentStar(star)
    const color = Math.min(Math.floor(stage / 2) + 1, LAST_COLOR)
    this.starView.setInfo(STARS.count, litStars, color)
    this.setTexts({ nameLabel: [row.name, ColorType.itemColorList[color]!] })
    this.shownShape = this.drop(this.shownShape)
    this.shownShape = showShape(this, 'show_panel', type, row, star)
  }

  /** The labels' font begins with the numeral one: the digit 0 is drawn as one, 9 as ten. */
  private showNumeral(stage: number) {
    const hasTwoNumerals = stage > LAST_SINGLE_NUMERAL
    this.reveal(!hasTwoNumerals, 'stage_iconbg1')
    this.reveal(hasTwoNumerals, 'stage_iconbg2', 'stage_label2')
    this.setTexts({
      stage_label1: Math.min(stage, LAST_SINGLE_NUMERAL) - 1,
      stage_label2: hasTwoNumerals ? stage - LAST_SINGLE_NUMERAL - 1 : '',
    })
  }

  /** Direction 1 turns to the next stage, -1 to the previous one. */
  private turnPage(direction: number) {
    const stage = this.getStage(this.shownStar) + direction
    if (stage < 1 || stage > this.stageTable.getMaxStage(this.item.type)) return
    this.setStage(this.chooseShownStar(stage))
  }

  /** A completed stage shows all its stars, the current stage the stars gained so far, a later stage none. */
  private chooseShownStar(stage: number) {
    const { starCount } = this.item
    const reachedStage = this.getStage(starCount)
    if (stage === reachedStage) return starCount
    const starsBefore = this.stageTable.getTotalStarByStage(stage - 1)
    return stage < reachedStage ? this.stageTable.getTotalStarByStage(stage) : starsBefore + 1
  }

  // ---- the shape that is worn

  private updateWearButton() {
    const { type, starCount } = this.item
    const isReached = this.shownStar <= starCount
    const isWorn = this.getStage(this.getWornStar()) === this.getStage(this.shownStar)
    const [wornText, wearText] = WEAR_BUTTON_TEXTS[type] ?? DEFAULT_WEAR_BUTTON_TEXTS
    this.reveal(!isReached && !this.isOtherPlayer, 'descLabel1')
    this.reveal(isReached && !this.isOtherPlayer, 'useBtn', 'useBtnLabel')
    this.setTexts({ useBtnLabel: getText(isWorn ? wornText : wearText) })
    const button = this.find('useBtn', QVImageView)
    button.setFrame(isWorn ? 'btn/ui_btn1_4.png' : 'btn/ui_btn1_2.png')
    button.setTouchEnabled(isReached && !isWorn && !this.isOtherPlayer)
  }

  /**
   * The number of a star in the stage whose shape the companion has. That is the reached stage if the player has chosen
   * no other. 0 while the companion wears a skin.
   */
  private getWornStar() {
    const { currentUseStar, starCount } = this.item
    if (currentUseStar > 0) return currentUseStar
    const skin = gameData.fashionInfo.getFashion(this.skinType)?.currentHuaxing ?? 0
    return skin > 0 ? 0 : starCount
  }

  private get skinType() {
    return findSkinType(this.item.type) ?? 0
  }

  private wearShownShape() {
    const { shownStar: star, skinType } = this
    const { type } = this.item
    if (!skinType) {
      console.log('+++++找不到对应的时装类型+++++', type)
      return
    }
    const send = () => requestShape({ companionType: type, skinType, star })
    sendOnce(this, { requestId: `wear ${type}`, send, button: 'useBtn' })
  }

  // ---- properties, skills and equipment

  private showProperties() {
    const { type, starCount, template, fight } = this.item
    const properties = template?.baseAttrs.slice(0, PROPERTY_ROWS.length) ?? []
    const nextStar = this.isOtherPlayer ? undefined : this.stageTable.getStarInfo(type, starCount + 1)
    const firstLockedIndex = properties.findIndex(({ id }) => this.isLockedPercentage(id))
    const hasLockedPercentage = firstLockedIndex >= 0
    PROPERTY_ROWS.forEach((row, i) => {
      const property = properties[i]
      if (!property) {
        this.clearPropertyRow(row)
        return
      }
      // A percentage shows no gain as long as it, or another one above it, is locked.
      const isLockedOrBelow = hasLockedPercentage && i >= firstLockedIndex
      const showsGain = !isLockedOrBelow || !PropertyType.isPerProperty(property.id)
      const gain = nextStar && showsGain ? (nextStar.baseAttrs[i]?.value ?? 0) - property.value : null
      this.showProperty(row, property.id, gain)
    })
    this.reveal(hasLockedPercentage, 'propertyView/proTipsLabel', 'propertyView/proTipsLabel2')
    this.countUp('combatLabel', fight)
  }

  /** A companion gets its percentage properties only at a later stage. Until then they are 0. */
  private isLockedPercentage(id: number) {
    return PropertyType.isPerProperty(id) && this.getPropertyValue(id) === 0
  }

  private getPropertyValue(propertyId: number) {
    return this.item.attList.find(({ id }) => id === propertyId)?.value ?? 0
  }

  /** Shows how much of a property the companion has, and what the next star adds. */
  private showProperty(row: number, id: number, gain: number | null) {
    const nameLabel = `propertyView/proName${row}`
    const valueLabel = `propertyView/proValue${row}`
    const format = PropertyType.isPerProperty(id) ? formatPercent : String
    this.setTexts({
      [nameLabel]: `${PropertyType.getNameByType(id)}：`,
      [valueLabel]: this.isLockedPercentage(id) ? '' : format(this.getPropertyValue(id)),
      [`propertyView/proPlusValue${row}`]: gain === null ? '' : `+${format(gain)}`,
    })
    const name = this.find(nameLabel)
    this.find(valueLabel).x = name.x + name.width
  }

  private clearPropertyRow(row: number) {
    this.setTexts({
      [`propertyView/proName${row}`]: '',
      [`propertyView/proValue${row}`]: '',
      [`propertyView/proPlusValue${row}`]: '',
    })
  }

  private showSkills() {
    const templates = gameData.allTemplates.skillTemplateList.getList(this.item.type) ?? []
    this.skillCells.forEach((cell, i) => {
      const template = templates[i]
      if (!template) return
      const skill = this.item.skillList.get(template.templateId)
      const isLearned = skill !== undefined && skill.level > 0
      if (isLearned) cell.setSkillInfo(skill)
      else {
        cell.setSkillTemplateInfo(template)
        cell.setLevel(0)
      }
    })
  }

  private showEquip(slot: number) {
    const { type, equipList } = this.item
    this.equipCells[slot - 1]?.setEquipInfo(equipList.get(slot), type, slot, !this.isOtherPlayer)
  }
}

/** Asks the server to show a companion in the shape of the stage to which the star with this number belongs. */
function requestShape({
  companionType,
  skinType,
  star,
}: Record<'companionType' | 'skinType' | 'star', number>) {
  const outfitId = 0 // a shape is no outfit
  const putOn = 1
  facade.fashionMessageSender.sendMoveEquip(outfitId, star, companionType, skinType, putOn)
}
