import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { MailInfo } from '../MailInfo'
import { hasRoomFor } from './hasRoomFor'
import { MailContentView } from './MailContentView'
import { MailItemView } from './MailItemView'

const CONTENT_ORDER = 99

/** The player's mails. */
export class MailPanel extends QVPanel {
  private readonly rows = new RowList(this, 'itemLayer__1', {
    make: (mail: MailInfo) => this.makeRow(mail),
    id: mail => mail.id,
    gap: [0, 14],
    empty: 'tipsLabel',
  })
  private contentView: MailContentView | null = null

  constructor() {
    super('mailPanel.ExportJson', { mask: 200, closesWithMap: true, hidesWorld: true })
    this.onPress({ closeBtn: this.dispose, delBtn: this.deleteRead, acceptBtn: this.claimAll })
    this.follow(gameData.mailItemList, EventNames.common_mailListUpdate, this.showMails)
    this.showMails()
  }

  /** Scrolls to the top, where new mails are. */
  private showMails() {
    this.rows.show(gameData.mailItemList.mailList, { fromStart: true })
  }

  private makeRow(mail: MailInfo) {
    const row = new MailItemView(mail)
    onClickInList(row, () => this.open(mail), this)
    return row
  }

  private open(mail: MailInfo) {
    if (!mail.read) {
      mail.setRead(true)
      facade.selfDataMessageSender.sendMailRed(mail.id)
    }
    this.drop(this.contentView)
    this.contentView = this.addOwn(new MailContentView(mail), CONTENT_ORDER)
  }

  /** Deletes the mails that are read and have no unclaimed attachments. */
  private deleteRead() {
    const done = gameData.mailItemList.mailList.filter(mail => mail.read && !mail.hasItemReceive())
    if (done.length > 0) facade.selfDataMessageSender.sendMailRemove(done.map(({ id }) => id))
  }

  /** Claims the attachments of all mails, up to the first one that does not fit into the bag. */
  private claimAll() {
    const full = gameData.mailItemList.mailList.filter(mail => mail.hasItemReceive())
    const end = full.findIndex(mail => !hasRoomFor(mail))
    const ids = full.slice(0, end < 0 ? undefined : end).map(({ id }) => id)
    if (ids.length === 0) return
    const take = () => facade.selfDataMessageSender.sendMailAttach(ids)
    sendOnce(this, { requestId: 'letters', send: take, button: 'acceptBtn' })
  }
}
