import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { TuJianTemplateInfo } from '../../../data/templates/TuJianTemplateList'
import { AwardBoxes } from '../../../ui/common/AwardBoxes'
import { TALL_BUTTONS, TabGroup, type TabRow } from '../../../ui/common/TabGroup'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { StarLookup } from '../../player/bonuses'

const TABS_TOP = 540
const COLUMNS = 3
const CARD_CELL = { x: -17, y: 205, width: 160, height: 210 }
/** The layout of the atlas has only the first four of these labels. */
const BONUS_LABELS = [1, 2, 3, 4, 5, 6].map(place => `starProValue${place}`)

/** The places for cards on a page. */
export const CARD_SLOTS = [0, 1, 2, 3, 4, 5]

export interface Collection {
  layoutName: string
  /** The pages, one tab each. */
  pages: readonly TuJianTemplateInfo[]
  /** The `type` of the reward boxes in the table of rewards. */
  awardType: number
  /** A `CollectionKind`, for the request that claims a reward box. */
  awardKind: number
  /** Text key for the title of a reward box. */
  boxTitleKey: string
  /** Text key for what the next bonus of a page requires. */
  nextBonusKey: string
}

export const getOwnStar: StarLookup = (type, templateId) => gameData.fashionInfo.getStar(type, templateId)

/**
 * A collection with pages of six cards. Progress on a page unlocks property bonuses, and the progress of all pages
 * together unlocks reward boxes.
 */
export abstract class CollectionPanel extends QVPanel {
  /** The page that is shown. */
  protected currentPage: TuJianTemplateInfo | null = null
  private cards: readonly QVNode[] = []
  private readonly rewardBoxes: AwardBoxes

  protected constructor(private readonly collection: Collection) {
    super(collection.layoutName)
    const { boxTitleKey, awardKind } = collection
    this.rewardBoxes = new AwardBoxes(this, {
      requestId: `collection ${awardKind}`,
      caption: 'progressLabel#',
      bar: 'loadingBar',
      title: ({ need }) => getText(boxTitleKey, need),
      claim: ({ id }) => facade.fashionMessageSender.sendTuJianAward(awardKind, id),
    })
    this.onPress({ getBtn: this.goToSource })
    this.follow(gameData.fashionInfo, EventNames.tuJian_awardUpdate, this.showRewardBoxes)
  }

  /** The progress of all pages together. */
  protected abstract getTotalProgress(): number
  /** The claimed reward boxes. Each is listed by the total progress that it required. */
  protected abstract getClaimedBoxes(): readonly number[]
  protected abstract showPage(page: TuJianTemplateInfo): void

  /** Also opens the first page. */
  protected addTabs(getTitle: (page: TuJianTemplateInfo) => string) {
    const rows = this.collection.pages.map((page, i): TabRow => {
      const icon = facade.resPath.getTuJianPath(page.iconPath)
      const isShown = true
      const needLevel = 1
      const isPicture = true
      return [i, getTitle(page), icon, isShown, needLevel, isPicture]
    })
    const tabs = this.put('tabLayer', new TabGroup(TALL_BUTTONS, rows, this.setTab, this))
    tabs.y = TABS_TOP
    tabs.setTabIndex(0)
    return tabs
  }

  /** Replaces the cards of the previous page. */
  protected showCards(cards: readonly QVNode[]) {
    for (const card of this.cards) this.drop(card)
    this.cards = cards
    cards.forEach((card, i) => {
      const column = i % COLUMNS
      const row = Math.floor(i / COLUMNS)
      card.setPosition(CARD_CELL.x + column * CARD_CELL.width, CARD_CELL.y - row * CARD_CELL.height)
      this.put('itemPanel', card)
    })
  }

  protected showRewardBoxes() {
    const total = this.getTotalProgress()
    this.setTexts({ totalLabel: total })
    const awards = gameData.allTemplates.awardTemplateList.getTypeList(this.collection.awardType)
    if (!awards) return
    const claimed = this.getClaimedBoxes()
    const boxes = awards.map(({ id, condition, awardList }) => {
      const need = Number(condition)
      const items = awardList.map(([templateId = 0, count = 0]) => ({ templateId, count }))
      return { id, need, awards: items, isClaimed: claimed.includes(need) }
    })
    this.rewardBoxes.show(boxes, total)
  }

  /** Lists the bonuses of a page. They all raise the same property, and those that are not unlocked yet are grey. */
  protected showBonuses({ propertyList }: TuJianTemplateInfo, propertyId: number, progress: number) {
    const labels = BONUS_LABELS.filter(label => this.getChildByName(label))
    const propertyName = PropertyType.getNameByType(propertyId)
    labels.forEach((label, i) => {
      const [needed = 0, _propertyId, value] = propertyList[i] ?? []
      const text = value === undefined ? '' : `${propertyName} +${value}`
      this.setTexts({ [label]: [text, needed <= progress ? ColorType.system : ColorType.gray] })
    })
    const thresholds = propertyList.slice(0, labels.length).map(([needed = 0]) => needed)
    this.showNextBonus(thresholds.filter(needed => needed > progress))
  }

  /** Says which progress unlocks the next bonus. `thresholds` has the progress that each locked bonus needs. */
  private showNextBonus(thresholds: readonly number[]) {
    const hasNext = thresholds.length > 0
    this.reveal(hasNext, 'tipsLabel')
    if (hasNext) this.setTexts({ tipsLabel: getText(this.collection.nextBonusKey, Math.min(...thresholds)) })
  }

  private setTab(tab: number) {
    const page = this.collection.pages[tab]
    if (!page || page === this.currentPage) return
    this.currentPage = page
    this.showPage(page)
    const [source] = page.deploy
    if (source) this.setTexts({ getBtn: source.descript })
  }

  /** Leads the player to where he can win the page's cards. */
  private goToSource() {
    if (this.currentPage) facade.triggerManager.handlerList(this.currentPage.deploy)
  }
}
