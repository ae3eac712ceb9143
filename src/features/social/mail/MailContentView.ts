import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ItemGrid } from '../../../ui/common/ItemGrid'
import { RowList } from '../../../ui/common/RowList'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { ItemInfo } from '../../player/ItemInfo'
import type { MailInfo } from '../MailInfo'
import { claimMails, hasRoomFor } from './claimMails'

const TEXT_WIDTH = 535
/** Height of the text in a mail without attachments, and in one with attachments below the text. */
const FULL_TEXT_HEIGHT = 265
const SHORT_TEXT_HEIGHT = 145
/** After the attachments were claimed, the button is disabled for this many frames. */
const DISABLED_FRAMES = 40
const CLAIM_BUTTON_FRAME = 'btn/ui_btn1_2.png'
const DELETE_BUTTON_FRAME = 'btn/ui_btn1_3.png'

/** An opened mail. Its button claims the attachments. If there are none left, it deletes the mail. */
export class MailContentView extends QVNode {
  private readonly attachmentCells = new RowList(this, 'itemLayer', {
    make: () => new ItemGrid(true),
    fill: (cell, item: ItemInfo) => cell.show(item),
    size: [82, 82],
    gap: [4, 0],
  })

  constructor(private mail: MailInfo) {
    super('mailContentView.ExportJson')
    this.onPress({ closeBtn: this.dispose, okBtn: this.claimOrDelete })
    // A press on the background must not reach the list of mails behind it.
    this.onPress({ bg: () => {} })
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
    this.afterFrames(DISABLED_FRAMES, () => this.enable(true, 'okBtn'))
  }

  private showMail() {
    const { title, content, items } = this.mail
    const hasAttachments = items.length > 0
    const canClaim = this.mail.hasItemReceive()
    const textHeight = hasAttachments ? SHORT_TEXT_HEIGHT : FULL_TEXT_HEIGHT
    this.setTexts({ titleLabel: title, contentLabel: content })
    this.find('contentLabel', QVLabel).setDimensions(TEXT_WIDTH, textHeight)
    this.attachmentCells.show(canClaim ? items : [])
    this.reveal(hasAttachments && !canClaim, 'acceptFlag')
    this.setTexts({ okBtn: getText(canClaim ? 'mail.btnLabel1' : 'mail.btnLabel2') })
    this.find('okBtn', QVImageView).setFrame(canClaim ? CLAIM_BUTTON_FRAME : DELETE_BUTTON_FRAME)
  }

  private claimOrDelete() {
    const { mail } = this
    if (!mail.hasItemReceive()) {
      facade.selfDataMessageSender.sendMailRemove([mail.id])
      this.dispose()
    } else if (hasRoomFor(mail)) claimMails(this, [mail.id], 'okBtn')
  }
}
