import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { bool, i32, num64, str, u8, u16, wireRecord } from '../../net/wire'
import { ItemInfo } from '../player/ItemInfo'

const HOURS_OF_DAY = 24

/** What a mail's message says before its items. */
export class MailRecord extends wireRecord({
  fromServerId: u16,
  fromId: num64,
  fromNick: str,
  title: str,
  content: str,
  /** In seconds of the server's clock. */
  sendDate: i32,
  read: bool,
  /** Copper; diamonds and bound diamonds follow. */
  money2: i32,
  money0: i32,
  money1: i32,
  /** 0 until the attachments are taken. */
  fetchState: u8,
  type: u8,
  /** In hours after it was sent. */
  validDate: i32,
  itemCount: u8,
}) {}

/** One mail. */
export class MailInfo extends MailRecord {
  id = 0
  /** The attachments as panels show them, the money behind the items. */
  items: ItemInfo[] = []
  leftDay = 0

  init(bytes: ByteArray) {
    this.readFrom(bytes)
    this.dropItems()
    this.items = Array.from({ length: this.itemCount }, () => {
      const item = new ItemInfo()
      facade.playerDataReader.setItem(item, bytes)
      return item
    })
    this.addMoney()
    const { serverTime } = gameData
    const passedDays = serverTime.getBetweenTimeDay(this.sendDate, serverTime.getSystemTimeSec())
    this.leftDay = this.validDate / HOURS_OF_DAY - passedDays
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

  dispose() {
    this.dropItems()
  }

  private dropItems() {
    for (const item of this.items) item.dispose()
    this.items = []
  }

  private addMoney() {
    const { money0Item, money1Item, money2Item } = gameData.allTemplates.itemTemplateList
    const amounts: [itemId: number, amount: number][] = [
      [money0Item, this.money0],
      [money1Item, this.money1],
      [money2Item, this.money2],
    ]
    for (const [itemId, amount] of amounts) {
      if (amount <= 0) continue
      const item = new ItemInfo()
      item.setTemplateId(itemId)
      item.count = amount
      this.items.push(item)
    }
  }

  private tellChange(type: number) {
    facade.dispatcher.tell(type, this.id)
    gameData.mailItemList.updateMailCount()
  }
}
