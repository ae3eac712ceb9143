import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { EventNames } from '../../data/EventNames'
import { ItemInfo } from '../player/ItemInfo'
import { MailRecord } from './mailMessages'

const HOURS_PER_DAY = 24

/** One mail. When the server updates a mail, a new object replaces the old one. */
export class MailInfo extends MailRecord {
  /** The attachments as panels show them: items first, then money. */
  readonly items: readonly ItemInfo[]
  /** Days until the mail expires. Can be a fraction. */
  readonly leftDay: number

  constructor(
    readonly id: number,
    record: MailRecord,
  ) {
    super()
    Object.assign(this, record)
    this.items = [...this.makeItems(), ...this.makeMoneyItems()]
    const { serverTime } = gameData
    const passedDays = serverTime.getBetweenTimeDay(this.sendDate, serverTime.getSystemTimeSec())
    this.leftDay = this.validDate / HOURS_PER_DAY - passedDays
  }

  /** How many attachments need room in the bags. Money and the like need none. */
  get itemCount() {
    const needsRoom = ({ template }: ItemInfo) => !template || !CategoryType.isCurrency(template.categoryId)
    return this.items.filter(needsRoom).length
  }

  /** Whether the mail has attachments that the player has not claimed. */
  hasItemReceive() {
    return this.fetchState === 0 && this.items.length > 0
  }

  setFetchFlag(state: number) {
    if (this.fetchState === state) return
    this.fetchState = state
    this.announceChange(EventNames.common_mailFetchUpdate)
  }

  setRead(value: boolean) {
    if (this.read === value) return
    this.read = value
    this.announceChange(EventNames.common_mailReadUpdate)
  }

  private makeItems() {
    return this.itemRecords.map(record => {
      const item = new ItemInfo()
      facade.playerDataReader.fillItem(item, record)
      return item
    })
  }

  /** Panels show money as items, too: diamonds, bound diamonds and copper. */
  private makeMoneyItems() {
    const { money0Item, money1Item, money2Item } = gameData.allTemplates.itemTemplateList
    const items = [
      makeItem(money0Item, this.money0),
      makeItem(money1Item, this.money1),
      makeItem(money2Item, this.money2),
    ]
    return items.filter(({ count }) => count > 0)
  }

  private announceChange(event: number) {
    facade.dispatcher.tell(event, this.id)
    gameData.mailItemList.updateMailCount()
  }
}

function makeItem(templateId: number, count: number) {
  const item = new ItemInfo()
  item.setTemplateId(templateId)
  item.count = count
  return item
}
