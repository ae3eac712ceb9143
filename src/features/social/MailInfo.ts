import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { EventNames } from '../../data/EventNames'
import { ItemInfo } from '../player/ItemInfo'
import { MailRecord } from './mailMessages'

const HOURS_OF_DAY = 24

/** One mail. When the server updates a mail, a new object replaces the old one. */
export class MailInfo extends MailRecord {
  /** The attachments as panels show them: items first, then money. */
  readonly items: readonly ItemInfo[]
  readonly leftDay: number

  constructor(
    readonly id: number,
    letter: MailRecord,
  ) {
    super()
    Object.assign(this, letter)
    this.items = [...this.makeItems(), ...this.makeMoney()]
    const { serverTime } = gameData
    const passedDays = serverTime.getBetweenTimeDay(this.sendDate, serverTime.getSystemTimeSec())
    this.leftDay = this.validDate / HOURS_OF_DAY - passedDays
  }

  /** The number of attachments that need room in the bag; money and the like need none. */
  get itemCount() {
    return this.items.filter(({ template }) => !template || !CategoryType.isCurrency(template.categoryId))
      .length
  }

  hasItemReceive() {
    return this.fetchState === 0 && this.items.length > 0
  }

  setFetchFlag(state: number) {
    if (this.fetchState === state) return
    this.fetchState = state
    this.tellChange(EventNames.common_mailFetchUpdate)
  }

  setRead(value: boolean) {
    if (this.read === value) return
    this.read = value
    this.tellChange(EventNames.common_mailReadUpdate)
  }

  private makeItems() {
    return this.itemRecords.map(thing => {
      const item = new ItemInfo()
      facade.playerDataReader.fillItem(item, thing)
      return item
    })
  }

  private makeMoney() {
    const { money0Item, money1Item, money2Item } = gameData.allTemplates.itemTemplateList
    const amounts: [itemId: number, amount: number][] = [
      [money0Item, this.money0],
      [money1Item, this.money1],
      [money2Item, this.money2],
    ]
    return amounts
      .filter(([, amount]) => amount > 0)
      .map(([itemId, amount]) => {
        const item = new ItemInfo()
        item.setTemplateId(itemId)
        item.count = amount
        return item
      })
  }

  private tellChange(type: number) {
    facade.dispatcher.tell(type, this.id)
    gameData.mailItemList.updateMailCount()
  }
}
