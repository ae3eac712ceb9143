import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { Reminder } from '../../../data/ReminderType'
import { AwardType } from '../../../data/templates/AwardTemplateList'
import type { FashionTemplateInfo } from '../../../data/templates/FashionTemplateList'
import type { TuJianTemplateInfo } from '../../../data/templates/TuJianTemplateList'
import { followReminders } from '../../../ui/common/followReminders'
import { getAtlasCombatPower, getAtlasStars } from '../../player/bonuses'
import { CollectionKind } from '../FashionMessageSender'
import { CARD_SLOTS, CollectionPanel, getOwnStar } from './CollectionPanel'
import { TuJianItemView } from './TuJianItemView'

/** The red dots of the pages, in the order of their tabs. */
const REMINDERS: readonly Reminder[] = [
  'tujianSJNum',
  'tujianMWNum',
  'tujianSXNum',
  'tujianSBNum',
  'tujianBWNum',
]

/** The atlas: a page of cards for each kind of collectible. Cards are upgraded star by star. */
export class TuJianPanel extends CollectionPanel {
  constructor(_controller: unknown) {
    super({
      layoutName: 'tuJianPanel.ExportJson',
      pages: gameData.allTemplates.tuJianTemplateList.getTuJianList(),
      awardType: AwardType.atlas,
      awardKind: CollectionKind.atlas,
      boxTitleKey: 'TuJianPanel.text2',
      nextBonusKey: 'TuJianPanel.text1',
    })
    this.setTexts({
      titleLabel: getText('TuJianPanel.text3'),
      desLabel2: getText('TuJianPanel.text4'),
      desLabel: getText('TuJianPanel.text5'),
      desLabel4: getText('TuJianPanel.text6'),
    })
    const tabs = this.addTabs(({ name }) => name)
    REMINDERS.forEach((reminder, i) => {
      followReminders(this, [reminder], isWaiting => tabs.setShowPop(i, isWaiting))
    })
    this.follow(gameData.fashionInfo, EventNames.fashion_infoUpdate, ([type]) => this.update(type))
    this.showTotals()
  }

  protected getTotalProgress() {
    return getAtlasStars(gameData.allTemplates, getOwnStar)
  }

  protected getClaimedBoxes() {
    return gameData.fashionInfo.tuJianAwardRecord
  }

  protected showPage(page: TuJianTemplateInfo) {
    const shown = this.listCards(page).slice(0, CARD_SLOTS.length)
    this.showCards(shown.map(card => new TuJianItemView(card)))
    this.showProperties(page)
  }

  private listCards({ id }: TuJianTemplateInfo) {
    return gameData.allTemplates.fashionTemplateList.getList(id) ?? []
  }

  /** The card with the fewest stars decides which bonuses of the page are unlocked, even if it is not shown. */
  private showProperties(page: TuJianTemplateInfo) {
    const cards = this.listCards(page)
    const propertyId = findShownProperty(cards)
    const valueOfAllCards = cards.reduce((sum, card) => sum + getOwnValue(card), 0)
    const fewestStars = Math.min(...cards.map(({ type, templateId }) => getOwnStar(type, templateId)))
    this.setTexts({ baseProValue: `${PropertyType.getNameByType(propertyId)} +${valueOfAllCards}` })
    this.showBonuses(page, propertyId, fewestStars)
  }

  private showTotals() {
    this.countUp('combatLabel', getAtlasCombatPower(gameData.allTemplates, getOwnStar))
    this.showRewardBoxes()
  }

  /** Called after a card has gained a star. It may be on a page that is no longer shown. */
  private update(type: number) {
    const { tuJianList } = gameData.allTemplates.tuJianTemplateList
    if (!tuJianList.some(({ id }) => id === type)) return
    if (this.currentPage?.id === type) this.showProperties(this.currentPage)
    this.showTotals()
  }
}

/** The property that a page shows, by its id. It is the first property of each of its cards. */
function findShownProperty([firstCard]: readonly FashionTemplateInfo[]) {
  const firstStar = firstCard?.stars.get(1)
  return firstStar?.attrStr[0]?.id ?? 0
}

/** What a card adds to the property of its page; 0 for a card that the player does not own. */
function getOwnValue({ type, templateId, stars }: FashionTemplateInfo) {
  return stars.get(getOwnStar(type, templateId))?.attrStr[0]?.value ?? 0
}
