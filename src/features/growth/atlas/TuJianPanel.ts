import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { Reminder } from '../../../data/ReminderType'
import type { TuJianTemplateInfo } from '../../../data/templates/TuJianTemplateList'
import { followReminders } from '../../../ui/common/followReminders'
import { getAtlasFight, getAtlasStars } from '../../player/gains'
import { CARDS, CollectionPanel, ownStarOf } from './CollectionPanel'
import { TuJianItemView } from './TuJianItemView'

/** In the order of the pages. */
const REMINDERS: readonly Reminder[] = [
  'tujianSJNum',
  'tujianMWNum',
  'tujianSXNum',
  'tujianSBNum',
  'tujianBWNum',
]

/** The atlas: cards of one kind on a page, raised star by star. */
export class TuJianPanel extends CollectionPanel {
  private cards: readonly TuJianItemView[] = []

  constructor(_controller: unknown) {
    super({
      layoutName: 'tuJianPanel.ExportJson',
      rows: gameData.allTemplates.tuJianTemplateList.getTuJianList(),
      awardType: 22,
      awardKind: 1,
      boxTitle: 'TuJianPanel.text2',
      nextStep: 'TuJianPanel.text1',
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

  protected getTotal() {
    return getAtlasStars(gameData.allTemplates, ownStarOf)
  }

  protected getOpened() {
    return gameData.fashionInfo.tuJianAwardRecord
  }

  protected showRow(row: TuJianTemplateInfo) {
    for (const card of this.cards) this.drop(card)
    this.cards = this.listCards(row)
      .slice(0, CARDS.length)
      .map((template, i) => {
        const card = this.put('itemPanel', new TuJianItemView(template))
        const { x, y } = this.placeOf(i)
        card.setPosition(x, y)
        return card
      })
    this.showGains(row)
  }

  private listCards({ id }: TuJianTemplateInfo) {
    return gameData.allTemplates.fashionTemplateList.getList(id) ?? []
  }

  /** A page is as far as its poorest card, shown or not. */
  private showGains(row: TuJianTemplateInfo) {
    const cards = this.listCards(row)
    const propertyId = cards[0]?.stars.get(1)?.attrStr[0]?.id ?? 0
    const stars = cards.map(({ type, templateId }) => ownStarOf(type, templateId))
    const base = cards.reduce((sum, card, i) => sum + (card.stars.get(stars[i]!)?.attrStr[0]?.value ?? 0), 0)
    this.setTexts({ baseProValue: `${PropertyType.getNameByType(propertyId)} +${base}` })
    this.showSteps(row, propertyId, Math.min(...stars))
  }

  private showTotals() {
    this.roll('combatLabel', getAtlasFight(gameData.allTemplates, ownStarOf))
    this.showBoxes()
  }

  /** A card may have gained its star on a page that is no longer shown. */
  private update(type: number) {
    const { tuJianList } = gameData.allTemplates.tuJianTemplateList
    if (!tuJianList.some(({ id }) => id === type)) return
    if (this.row?.id === type) this.showGains(this.row)
    this.showTotals()
  }
}
