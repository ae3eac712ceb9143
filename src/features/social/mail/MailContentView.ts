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
/** Height of the text above attachments. */
const SHORT_TEXT_HEIGHT = 145
/** Frames for which the button is disabled after the attachments were claimed. */
const BUTTON_PAUSE = 40

/** An opened mail. Its button claims the attachments, and after that deletes the mail. */
export class MailContentView extends QVNode {
  private readonly cells = new RowList(this, 'itemLayer', {
    make: () => new ItemGrid(true),
    fill: (cell, item: ItemInfo) => cell.show(item),
    size: [82, 82],
    gap: [4, 0],
  })

  constructor(private mail: MailInfo) {
    super('mailContentView.ExportJson')
    // The background only keeps presses from the list below.
    this.onPress({ bg: () => {}, closeBtn: this.dispose, okBtn: this.claimOrDelete })
    this.follow(gameData.mailItemList, EventNames.common_mailListUpdate, this.refresh)
    this.follow(facade.dispatcher, EventNames.common_mailFetchUpdate, this.showClaimed)
    this.showMail()
  }

  /** The server may have deleted or changed the mail. */
  private refresh() {
    const mail = gameData.mailItemList.getMail(this.mail.id)
    if (!mail) return this.dispose()
    this.mail = mail
    this.showMail()
  }

  /** Disables the button for a moment, so that a double press does not delete the mail. */
  private showClaimed() {
    this.showMail()
    this.enable(false, 'okBtn')
    this.afterFrames(BUTTON_PAUSE, () => this.enable(true, 'okBtn'))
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

  private claimOrDelete() {
    const { mail } = this
    const { selfDataMessageSender } = facade
    if (!mail.hasItemReceive()) {
      selfDataMessageSender.sendMailRemove([mail.id])
      this.dispose()
    } else if (hasRoomFor(mail)) {
      const take = () => selfDataMessageSender.sendMailAttach([mail.id])
      sendOnce(this, { requestId: 'letters', send: take, button: 'okBtn' })
    }
  }
}
