import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { PropertyType } from '../../../data/PropertyType'
import type { FashionTemplateInfo } from '../../../data/templates/FashionTemplateList'
import { ask } from '../../../ui/common/ask'
import { lightButton } from '../../../ui/common/light'
import { onClickInList } from '../../../ui/common/onClick'
import { onSwipe } from '../../../ui/common/onSwipe'
import { PageDotView } from '../../../ui/common/PageDotView'
import { raiseFashion } from '../../../ui/common/raiseFashion'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { getFashionCombatPower } from '../../player/bonuses'
import { getOwnStar } from './CollectionPanel'
import { TuJianYaoJingItemView } from './TuJianYaoJingItemView'

const { style_tuJianYaoJing: FAIRIES } = CommonStaticType

const SLOTS = [0, 1, 2, 3, 4, 5, 6, 7]
const COLUMNS = 4
const CARD = { x: 2, y: 255, width: 175, height: 250 }
/** The offset of the selection frame from its card. */
const FRAME_OFFSET = { x: 95, y: 150 }
const PAGE_DOTS = { x: 445, y: 25, interval: 30 }
const PROPERTY_ROWS = [1, 2, 3, 4, 5, 6, 7]

/** The fairy cards (妖精), eight on a page. Each of the first seven belongs to a day of the week, from Monday on. */
export class TuJianYaoJingPanel extends QVPanel {
  private readonly fairyCards = gameData.allTemplates.fashionTemplateList.getList(FAIRIES) ?? []
  private readonly cardViews = SLOTS.map(slot => this.makeCardView(slot))
  private readonly pageDots = this.addOwn(
    new PageDotView(Math.ceil(this.fairyCards.length / SLOTS.length), PAGE_DOTS.interval),
  )
  /** The shown page, counted from 0; -1 before the first one. */
  private page = -1
  /** Always a card of the shown page. Null if the page has no card for today and the player has chosen none. */
  private selected: FashionTemplateInfo | null = null

  constructor(_controller: unknown) {
    super('yaoJingPanel.ExportJson')
    this.pageDots.setPosition(PAGE_DOTS.x, PAGE_DOTS.y)
    this.showPicture('combatImg', 'outPic/ui_yaojingFlag.png')
    this.setTexts({
      titleLabel: '※妖精激活及升星增加的属性及战力直接加成到人物',
      desLabel: '该妖精为主人加成',
    })
    this.onPress({ upBtn: this.upgrade })
    const turnPage = (direction: number) => this.setPage(this.page + direction)
    onSwipe(this.find('itemView', QVImageView), turnPage, this, { endsInside: true })
    this.follow(gameData.fashionInfo, EventNames.fashion_infoUpdate, ([type, templateId]) => {
      if (type === FAIRIES) this.update(templateId)
    })
    this.follow(facade.dispatcher, EventNames.common_testerItemUpdate, this.showRedDots)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.showSelectedCard)
    this.showCombatPower()
    this.setPage(0)
  }

  private makeCardView(slot: number) {
    const view = this.put('itemView', new TuJianYaoJingItemView())
    view.setPosition(
      CARD.x + CARD.width * (slot % COLUMNS),
      CARD.y - CARD.height * Math.floor(slot / COLUMNS),
    )
    onClickInList(view, () => this.select(slot), this)
    return view
  }

  private getCard(slot: number) {
    return this.fairyCards[this.page * SLOTS.length + slot] ?? null
  }

  private setPage(page: number) {
    const lastPage = Math.max(0, Math.ceil(this.fairyCards.length / SLOTS.length) - 1)
    const newPage = Math.min(lastPage, Math.max(0, page))
    if (newPage === this.page) return
    this.page = newPage
    this.pageDots.setPage(newPage)
    this.cardViews.forEach((view, slot) => {
      view.setData(this.getCard(slot))
    })
    this.showRedDots()
    this.selected = null
    const slotOfToday = gameData.serverTime.getWeekDay() - 1
    this.select(slotOfToday)
  }

  private showRedDots() {
    this.cardViews.forEach((view, slot) => {
      const card = this.getCard(slot)
      view.setPopIcon(card !== null && this.hasStones(card))
    })
  }

  /** Uses the reminders' count of soul stones, so that the red dots on the cards match those in the menu. */
  private hasStones(card: FashionTemplateInfo) {
    const [stoneId = 0, needed = 0] = this.getCost(card) ?? []
    const counted = facade.playerInfoTester?.hunshiList.get(stoneId) ?? 0
    return needed > 0 && counted >= needed
  }

  /** The soul stones for the next star, as item id and count; undefined at the last star. */
  private getCost({ type, templateId, stars }: FashionTemplateInfo) {
    return stars.get(getOwnStar(type, templateId) + 1)?.needItems[0]
  }

  // ---- the selected card

  /** If the slot has no card, the selection stays. */
  private select(slot: number) {
    const card = this.getCard(slot)
    if (card) {
      const { x, y } = this.cardViews[slot]!
      this.find('selectImg').setPosition(x + FRAME_OFFSET.x, y + FRAME_OFFSET.y)
      this.selected = card
    }
    this.showSelectedCard()
  }

  private showSelectedCard() {
    const { selected } = this
    const canUpgrade = this.canUpgrade()
    const hasNextStar = selected !== null && this.getCost(selected) !== undefined
    this.reveal(selected !== null, 'selectImg', 'upBtn')
    this.showProperties()
    this.setTexts({ upBtn: this.getUpgradeCaption() })
    this.enable(hasNextStar, 'upBtn')
    lightButton(this, 'upBtn', canUpgrade)
    if (selected) this.findCardView(selected)?.setPopIcon(canUpgrade)
  }

  private getUpgradeCaption() {
    const { selected } = this
    if (selected && !this.getCost(selected)) return '已满级'
    if (selected && getOwnStar(selected.type, selected.templateId) > 0) return '升星'
    return this.canUpgrade() ? '可激活' : '未激活'
  }

  /** A fairy that the player does not own shows 0 for each of its properties. */
  private showProperties() {
    const { selected } = this
    const star = selected ? getOwnStar(selected.type, selected.templateId) : 0
    const properties = selected?.stars.get(Math.max(1, star))?.attrStr ?? []
    PROPERTY_ROWS.forEach((row, i) => {
      const property = properties[i]
      const value = star > 0 ? property?.value : 0
      this.setTexts({
        [`starProValue${row}`]: property && `${PropertyType.getNameByType(property.id)}：${value}`,
      })
    })
    if (!selected) this.setTexts({ starProValue1: '请选择妖精' })
  }

  /** Whether the bags contain enough soul stones now for the next star of the selected fairy. */
  private canUpgrade() {
    const cost = this.selected && this.getCost(this.selected)
    if (!cost) return false
    const [stoneId = 0, needed = 0] = cost
    return gameData.itemInfoList.getCountByTempId(stoneId) >= needed
  }

  private findCardView(card: FashionTemplateInfo) {
    return this.cardViews.find((_, slot) => this.getCard(slot) === card)
  }

  /** Called after a fairy has gained a star. */
  private update(templateId: number) {
    const card = this.fairyCards.find(each => each.templateId === templateId)
    if (card) this.findCardView(card)?.updateView()
    this.showSelectedCard()
    this.showCombatPower()
  }

  private showCombatPower() {
    this.countUp('combatLabel', getFashionCombatPower(gameData.allTemplates, FAIRIES, getOwnStar))
  }

  private upgrade() {
    if (!this.selected) return
    if (this.canUpgrade()) raiseFashion(this, this.selected, 'upBtn', this.showSelectedCard)
    else this.explainSource(this.selected)
  }

  /** Tells the player where to get fairy cards. For the fairy of the weekday he can go to the daily recharge gifts. */
  private explainSource(card: FashionTemplateInfo) {
    const isFairyOfToday = this.fairyCards.indexOf(card) + 1 === gameData.serverTime.getWeekDay()
    if (isFairyOfToday) {
      ask(this, { text: '完成每日首充可领取妖精卡片，是否前往？', yes: this.openDailyFirstRecharge })
    } else facade.tipsManager.quickTip.show('妖精卡可通过每日首充获得')
  }

  private openDailyFirstRecharge() {
    facade.layerManager.uiPanelContainer?.close()
    facade.dispatcher.tell(EventNames.panel_open_dailyFirst)
  }
}
