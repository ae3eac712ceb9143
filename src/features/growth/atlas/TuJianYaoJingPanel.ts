import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { PropertyType } from '../../../data/PropertyType'
import type { FashionTemplateInfo } from '../../../data/templates/FashionTemplateList'
import { ask } from '../../../ui/common/ask'
import { lightButton } from '../../../ui/common/light'
import { onClick } from '../../../ui/common/onClick'
import { onSwipe } from '../../../ui/common/onSwipe'
import { PageDotView } from '../../../ui/common/PageDotView'
import { raiseFashion } from '../../../ui/common/raiseFashion'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { getFashionFight } from '../../player/gains'
import { ownStarOf } from './CollectionPanel'
import { TuJianYaoJingItemView } from './TuJianYaoJingItemView'

const { style_tuJianYaoJing: FAIRIES } = CommonStaticType

const SLOTS = [0, 1, 2, 3, 4, 5, 6, 7]
const COLUMNS = 4
const CARD = { x: 2, y: 255, width: 175, height: 250 }
/** From a card to where its frame stands. */
const FRAME = { x: 95, y: 150 }
const DOTS = { x: 445, y: 25, interval: 30 }
const PROPERTIES = [0, 1, 2, 3, 4, 5, 6]

/** The cards of the fairies, eight on a page. Each day of the week has one of them. */
export class TuJianYaoJingPanel extends QVPanel {
  private readonly cards = gameData.allTemplates.fashionTemplateList.getList(FAIRIES) ?? []
  private readonly views = SLOTS.map(slot => this.makeView(slot))
  private readonly dots = this.addOwn(
    new PageDotView(Math.ceil(this.cards.length / SLOTS.length), DOTS.interval),
  )
  /** From 0. */
  private page = -1
  /** Always one of the page that is shown. */
  private selected: FashionTemplateInfo | null = null

  constructor(_controller: unknown) {
    super('yaoJingPanel.ExportJson')
    this.dots.setPosition(DOTS.x, DOTS.y)
    this.showPicture('combatImg', 'outPic/ui_yaojingFlag.png')
    this.setTexts({
      titleLabel: '※妖精激活及升星增加的属性及战力直接加成到人物',
      desLabel: '该妖精为主人加成',
    })
    this.onPress({ upBtn: this.raise })
    onSwipe(this.find('itemView', QVImageView), way => this.setPage(this.page + way), this, true)
    this.follow(gameData.fashionInfo, EventNames.fashion_infoUpdate, ([type, templateId]) => {
      if (type === FAIRIES) this.update(templateId)
    })
    this.follow(facade.dispatcher, EventNames.common_testerItemUpdate, this.showDots)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.showSelected)
    this.showFight()
    this.setPage(0)
  }

  private makeView(slot: number) {
    const view = this.put('itemView', new TuJianYaoJingItemView())
    view.setPosition(
      CARD.x + CARD.width * (slot % COLUMNS),
      CARD.y - CARD.height * Math.floor(slot / COLUMNS),
    )
    onClick(view, () => this.select(slot), this, true)
    return view
  }

  private cardAt(slot: number) {
    return this.cards[this.page * SLOTS.length + slot] ?? null
  }

  private setPage(page: number) {
    const last = Math.max(0, Math.ceil(this.cards.length / SLOTS.length) - 1)
    const next = Math.min(last, Math.max(0, page))
    if (next === this.page) return
    this.page = next
    this.dots.setPage(next)
    this.views.forEach((view, slot) => {
      view.setData(this.cardAt(slot))
    })
    this.showDots()
    this.selected = null
    this.select(gameData.serverTime.getWeekDay() - 1)
  }

  private showDots() {
    this.views.forEach((view, slot) => {
      const card = this.cardAt(slot)
      view.setPopIcon(card !== null && this.hasStones(card))
    })
  }

  /** As the reminders have counted them. */
  private hasStones(card: FashionTemplateInfo) {
    const [itemId = 0, needed = 0] = this.getCost(card) ?? []
    return needed > 0 && (facade.playerInfoTester?.hunshiList.get(itemId) ?? 0) >= needed
  }

  private getCost({ type, templateId, stars }: FashionTemplateInfo) {
    return stars.get(ownStarOf(type, templateId) + 1)?.needItems[0]
  }

  // ---- the chosen card

  private select(slot: number) {
    const card = this.cardAt(slot)
    if (card) {
      const { x, y } = this.views[slot]!
      this.find('selectImg').setPosition(x + FRAME.x, y + FRAME.y)
      this.selected = card
    }
    this.showSelected()
  }

  private showSelected() {
    const { selected } = this
    this.reveal(selected !== null, 'selectImg', 'upBtn')
    this.showProperties()
    const canRaise = this.canRaise()
    const isOwned = selected !== null && ownStarOf(selected.type, selected.templateId) > 0
    const isTop = selected !== null && !this.getCost(selected)
    const caption = (isTop && '已满级') || (isOwned && '升星') || (canRaise ? '可激活' : '未激活')
    this.setTexts({ upBtn: caption })
    this.enable(selected !== null && !isTop, 'upBtn')
    lightButton(this, 'upBtn', canRaise)
    if (selected) this.viewOf(selected)?.setPopIcon(canRaise)
  }

  /** One that is not owned yet gives nothing of what it promises. The last page may have none for today. */
  private showProperties() {
    const { selected } = this
    const star = selected ? ownStarOf(selected.type, selected.templateId) : 0
    const row = selected?.stars.get(Math.max(1, star))
    for (const i of PROPERTIES) {
      const property = row?.attrStr[i]
      const text = property && `${PropertyType.getNameByType(property.id)}：${star > 0 ? property.value : 0}`
      this.setTexts({ [`starProValue${i + 1}`]: text })
    }
    if (!selected) this.setTexts({ starProValue1: '请选择妖精' })
  }

  /** Whatever bag the stones lie in. */
  private canRaise() {
    const cost = this.selected && this.getCost(this.selected)
    if (!cost) return false
    const [itemId = 0, needed = 0] = cost
    return gameData.itemInfoList.getCountByTempId(itemId) >= needed
  }

  private viewOf(card: FashionTemplateInfo) {
    return this.views.find((_, slot) => this.cardAt(slot) === card)
  }

  private update(templateId: number) {
    const card = this.cards.find(each => each.templateId === templateId)
    if (card) this.viewOf(card)?.updateView()
    this.showSelected()
    this.showFight()
  }

  private showFight() {
    this.roll('combatLabel', getFashionFight(gameData.allTemplates, FAIRIES, ownStarOf))
  }

  private raise() {
    const { selected } = this
    if (!selected) return
    if (this.canRaise()) {
      raiseFashion(this, selected, 'upBtn', this.showSelected)
      return
    }
    if (this.cards.indexOf(selected) + 1 === gameData.serverTime.getWeekDay()) {
      ask(this, { text: '完成每日首充可领取妖精卡片，是否前往？', yes: this.openDailyFirstRecharge })
    } else facade.tipsManager.quickTip.show('妖精卡可通过每日首充获得')
  }

  private openDailyFirstRecharge() {
    facade.layerManager.uiPanelContainer?.close()
    facade.dispatcher.tell(EventNames.panel_open_dailyFirst)
  }
}
