import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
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
import { AdvancePrice } from './AdvancePrice'
import { PillIcon, potential, understanding } from './PillIcon'
import { showShape } from './showShape'

const { style_Horse, style_Pet, style_Wind, style_Foot, style_FaBao, style_ZhengLing, style_ShenJian } =
  CommonStaticType

const STARS = { count: 5, x: 415, y: 490, order: 13 }
const RING = { x: 162, y: 69 }
const PILL_ORDER = 11
const PLACES = [1, 2, 3, 4]
const SKILLS = [0, 1, 2]
const SKILL_MIDDLE = 43
const PROPERTIES = [0, 1, 2, 3, 4]
/** How many stages beyond the own one can be looked at. */
const OUTLOOK = 3
const TEN = 10
const BRIGHTEST = 6

/** Without the price there is room below. */
const LOOK_PLACES = { skillView: 60, propertyView: 265, line: 150 }

/** What is written beside a property that begins with a later stage. */
const LATER_TEXTS: Readonly<Record<number, readonly [string, string?]>> = {
  [style_Horse]: ['10084'],
  [style_Pet]: ['10083', '10082'],
  [style_Wind]: ['10085'],
  [style_Foot]: ['10086'],
  [style_FaBao]: ['10087'],
  [style_ZhengLing]: ['10088'],
  [style_ShenJian]: ['10089'],
}

/** What a shape says that is in use, and what one that could be. */
const USE_TEXTS: Readonly<Record<number, readonly [used: string, use: string]>> = {
  [style_Horse]: ['AdvanceShapePanel.text7', 'AdvanceShapePanel.text10'],
  [style_Pet]: ['AdvanceShapePanel.text8', 'AdvanceShapePanel.text11'],
}
const OTHER_USE_TEXTS = ['AdvanceShapePanel.text9', 'itemTip.btnLabel7'] as const

/** An advance type: its stages page by page, and all that makes it grow. Another player's can only be looked at. */
export class AdvanceShapePanel extends QVNode {
  /** The star whose page is shown; 0 before the first one. */
  private currentStar = 0
  private shape: Disposable | null = null
  private readonly starView = this.addOwn(new StarView(), STARS.order)
  private readonly equips = PLACES.map(place => this.put(`equipCell${place}`, new AdvanceEquipGrid()))
  private readonly skills = SKILLS.map(i =>
    this.put(`skillView/skillCell${i + 1}`, new SkillGrid(false, SKILL_MIDDLE, SKILL_MIDDLE)),
  )
  private readonly pills: readonly PillIcon[]
  private readonly price: AdvancePrice | null

  constructor(
    private readonly item: AdvanceItem,
    private readonly isLook = false,
  ) {
    super('waiGuanShapePanel.ExportJson')
    this.showPicture('bg', 'outPic/role_fasionBg.png')
    this.starView.setPosition(STARS.x, STARS.y)
    const { CHARACTER_BG_EFFECT } = gameData.allTemplates.effectTemplateList
    showEffect(this, 'show_panel', CHARACTER_BG_EFFECT, RING)
    const [later = '', more] = LATER_TEXTS[item.type] ?? []
    this.setTexts({
      descLabel1: getText('SkillGrid.tips1'),
      'propertyView/proTipsLabel': facade.descriptTable.getDescript(later),
      'propertyView/proTipsLabel2': more && facade.descriptTable.getDescript(more),
    })
    this.pills = [potential, understanding].map(pill =>
      this.addOwn(new PillIcon(this, pill, item, isLook), PILL_ORDER),
    )
    this.price = isLook ? null : new AdvancePrice(this, item)
    if (isLook) this.placeForLook()
    else this.listen()
    this.updateAll()
  }

  private placeForLook() {
    this.reveal(false, 'btnView', 'leftBtn', 'rightBtn', 'skillView/line2')
    this.find('skillView').y = LOOK_PLACES.skillView
    this.find('propertyView').y = LOOK_PLACES.propertyView
    this.find('skillView/line1').y = LOOK_PLACES.line
  }

  private listen() {
    const { item } = this
    const { dispatcher } = facade
    const { advanceItemList, itemInfoList } = gameData
    this.onPress({ useBtn: this.use, leftBtn: () => this.turn(-1), rightBtn: () => this.turn(1) })
    onSwipe(this.find('charaterView', QVImageView), this.turn, this)
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, () => {
      this.price?.update()
      for (const pill of this.pills) pill.update()
    })
    this.follow(advanceItemList, EventNames.advance_equipUpdate, changed => {
      if (changed?.[0] === item.type) this.showEquip(changed[1])
      this.showProperties()
    })
    this.follow(dispatcher, EventNames.guide_advanceUp, () => {
      if (isSeen(this)) this.price?.advance()
    })
    // Those of the player who is looked at raise it, too.
    this.follow(dispatcher, EventNames.advance_infoUpdate, changed => {
      if (changed === item) this.updateAll()
    })
    this.follow(item, EventNames.advance_useStarUpdate, this.showUse)
    this.follow(item, EventNames.advance_danUpdate, () => {
      for (const pill of this.pills) pill.update()
      this.showProperties()
    })
    this.follow(item, EventNames.adavnce_propertyUpdate, this.showProperties)
  }

  /** The page of the own star is drawn anew, also when the player had turned to it before. */
  private updateAll() {
    this.showProperties()
    this.price?.update()
    for (const pill of this.pills) pill.update()
    this.showSkills()
    for (const place of PLACES) this.showEquip(place)
    this.currentStar = 0
    this.setStage(this.item.starCount)
  }

  private get table() {
    return gameData.allTemplates.advanceTemplateList
  }

  private stageOf(star: number) {
    return this.table.getStageByStar(star)
  }

  // ---- the pages

  private setStage(star: number) {
    const { type, starCount } = this.item
    const stage = this.stageOf(star)
    const ahead = stage - this.stageOf(starCount)
    if (star <= 0 || star === this.currentStar || ahead > OUTLOOK) return
    this.currentStar = star
    this.grey(ahead === OUTLOOK, 'rightBtn')
    this.reveal(stage > 1 && !this.isLook, 'leftBtn')
    this.reveal(stage < this.table.getMaxStage(type) && !this.isLook, 'rightBtn')
    this.showNumeral(stage)
    const row = this.table.getStageInfo(type, star)
    if (row) {
      const brightness = Math.min(Math.floor(stage / 2) + 1, BRIGHTEST)
      this.shape = this.drop(this.shape)
      this.shape = showShape(this, 'show_panel', type, row, star)
      this.starView.setInfo(STARS.count, ahead > 0 ? 0 : this.table.getCurrentStar(star), brightness)
      this.setTexts({ nameLabel: [row.name, ColorType.itemColorList[brightness]!] })
    }
    this.showUse()
  }

  /** The digits draw one more than they are told: 0 is one, 9 is ten. */
  private showNumeral(stage: number) {
    const isLong = stage > TEN
    this.reveal(!isLong, 'stage_iconbg1')
    this.reveal(isLong, 'stage_iconbg2', 'stage_label2')
    this.setTexts({ stage_label1: Math.min(stage, TEN) - 1, stage_label2: isLong ? stage - TEN - 1 : '' })
  }

  /** A stage below the own one is shown full, one above it with its first star. */
  private turn(way: number) {
    const { type, starCount } = this.item
    const stage = this.stageOf(this.currentStar) + way
    if (stage < 1 || stage > this.table.getMaxStage(type)) return
    const own = this.stageOf(starCount)
    const full = this.table.getTotalStarByStage(stage)
    if (stage === own) this.setStage(starCount)
    else this.setStage(stage < own ? full : this.table.getTotalStarByStage(stage - 1) + 1)
  }

  // ---- the shape that is worn

  private showUse() {
    const { type, starCount } = this.item
    const isReached = this.currentStar <= starCount && !this.isLook
    this.reveal(!isReached && !this.isLook, 'descLabel1')
    this.reveal(isReached, 'useBtn', 'useBtnLabel')
    const isUsed = this.stageOf(this.getUsedStar()) === this.stageOf(this.currentStar)
    const [used, use] = USE_TEXTS[type] ?? OTHER_USE_TEXTS
    const button = this.find('useBtn', QVImageView)
    button.setFrame(isUsed ? 'btn/ui_btn1_4.png' : 'btn/ui_btn1_2.png')
    button.setTouchEnabled(isReached && !isUsed)
    this.setTexts({ useBtnLabel: getText(isUsed ? used : use) })
  }

  /** Without a choice the own stage is worn; 0 under a skin. */
  private getUsedStar() {
    const { currentUseStar, starCount } = this.item
    if (currentUseStar > 0) return currentUseStar
    const skin = gameData.fashionInfo.getFashion(this.skinType)?.currentHuaxing ?? 0
    return skin > 0 ? 0 : starCount
  }

  private get skinType() {
    const { advanceTypeList, fashionTypeList } = CommonStaticType
    return fashionTypeList[advanceTypeList.indexOf(this.item.type)] ?? 0
  }

  private use() {
    const { currentStar, skinType } = this
    const { type } = this.item
    if (!skinType) {
      console.log('+++++找不到对应的时装类型+++++', type)
      return
    }
    const send = () => facade.fashionMessageSender.sendMoveEquip(0, currentStar, type, skinType, 1)
    sendOnce(this, {
      what: `wear ${type}`,
      send,
      button: 'useBtn',
    })
  }

  // ---- what it gives

  private showProperties() {
    const { type, starCount, template, attList, fight } = this.item
    const next = this.isLook ? null : this.table.getStarInfo(type, starCount + 1)
    let isLater = false
    for (const i of PROPERTIES) {
      const property = template?.baseAttrs[i]
      const [name, value, plus] = ['proName', 'proValue', 'proPlusValue'].map(
        part => `propertyView/${part}${i + 1}`,
      ) as [string, string, string]
      if (!property) {
        this.setTexts({ [name]: '', [value]: '', [plus]: '' })
        continue
      }
      const isPercent = PropertyType.isPerProperty(property.id)
      const owned = attList.find(({ id }) => id === property.id)?.value ?? 0
      const gain = (next?.baseAttrs[i]?.value ?? 0) - property.value
      const write = (amount: number) => (isPercent ? `${amount / 100}%` : String(amount))
      isLater ||= isPercent && owned === 0
      this.setTexts({
        [name]: `${PropertyType.getNameByType(property.id)}：`,
        [value]: isPercent && owned === 0 ? '' : write(owned),
        [plus]: next && !(isPercent && isLater) ? `+${write(gain)}` : '',
      })
      const title = this.find(name)
      this.find(value).x = title.x + title.width
    }
    this.reveal(isLater, 'propertyView/proTipsLabel', 'propertyView/proTipsLabel2')
    this.roll('combatLabel', fight)
  }

  private showSkills() {
    const templates = gameData.allTemplates.skillTemplateList.getList(this.item.type) ?? []
    this.skills.forEach((cell, i) => {
      const template = templates[i]
      if (!template) return
      const skill = this.item.skillList.get(template.templateId)
      if (skill && skill.level > 0) cell.setSkillInfo(skill)
      else {
        cell.setSkillTemplateInfo(template)
        cell.setLevel(0)
      }
    })
  }

  private showEquip(place: number) {
    const { type, equipList } = this.item
    this.equips[place - 1]?.setEquipInfo(equipList.get(place), type, place, !this.isLook)
  }
}
