import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ItemGrid } from '../../../ui/common/ItemGrid'
import { RowList } from '../../../ui/common/RowList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { ItemInfo } from '../../player/ItemInfo'
import type { MailInfo } from '../MailInfo'
import { hasRoomFor } from './hasRoomFor'

const TEXT_WIDTH = 535
const TEXT_HEIGHT = 265
/** Above what lies in the letter. */
const SHORT_TEXT_HEIGHT = 145
/** In frames. */
const REST = 40

/** A letter that is read. Its button first takes what lies in it, then throws the letter away. */
export class MailContentView extends QVNode {
  private readonly cells = new RowList(this, 'itemLayer', {
    make: () => new ItemGrid(true),
    fill: (cell, item: ItemInfo) => cell.show(item),
    size: [82, 82],
    gap: [4, 0],
  })

  constructor(private mail: MailInfo) {
    super('mailContentView.ExportJson')
    // The ground only keeps touches from the list below.
    this.onPress({ bg: () => {}, closeBtn: this.dispose, okBtn: this.act })
    this.follow(gameData.mailItemList, EventNames.common_mailListUpdate, this.showAnew)
    this.follow(facade.dispatcher, EventNames.common_mailFetchUpdate, this.showTaken)
    this.showMail()
  }

  /** The server may have taken the letter away, or told it anew. */
  private showAnew() {
    const mail = gameData.mailItemList.getMail(this.mail.id)
    if (!mail) return this.dispose()
    this.mail = mail
    this.showMail()
  }

  /** Who taps once more does not throw the letter away. */
  private showTaken() {
    this.showMail()
    this.enable(false, 'okBtn')
    this.afterFrames(REST, () => this.enable(true, 'okBtn'))
  }

  private showMail() {
    const { title, content, items } = this.mail
    const isFull = this.mail.hasItemReceive()
    this.setTexts({
      titleLabel: title,
      contentLabel: content,
      okBtn: getText(isFull ? 'mail.btnLabel1' : 'mail.btnLabel2'),
    })
    const textHeight = items.length > 0 ? SHORT_TEXT_HEIGHT : TEXT_HEIGHT
    this.find('contentLabel', QVLabel).setDimensions(TEXT_WIDTH, textHeight)
    this.find('okBtn', QVImageView).setFrame(isFull ? 'btn/ui_btn1_2.png' : 'btn/ui_btn1_3.png')
    this.cells.show(isFull ? items : [])
    this.reveal(items.length > 0 && !isFull, 'acceptFlag')
  }

  /** What counts is what the letter holds now. */
  private act() {
    const { mail } = this
    const { selfDataMessageSender } = facade
    if (!mail.hasItemReceive()) {
      selfDataMessageSender.sendMailRemove([mail.id])
      this.dispose()
    } else if (hasRoomFor(mail)) {
      const take = () => selfDataMessageSender.sendMailAttach([mail.id])
      sendOnce(this, { what: 'letters', send: take, button: 'okBtn' })
    }
  }
}
