import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { MailInfo } from '../MailInfo'
import { claimMails, hasRoomFor } from './claimMails'
import { MailContentView } from './MailContentView'
import { MailItemView } from './MailItemView'

/** Z-order of the opened mail, above the list. */
const CONTENT_ORDER = 99

/** The panel with the list of the player's mails. An opened mail covers the list. */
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

  /** Also scrolls to the top, where new mails are. */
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
    const readMails = gameData.mailItemList.mailList.filter(mail => mail.read && !mail.hasItemReceive())
    if (readMails.length > 0) facade.selfDataMessageSender.sendMailRemove(readMails.map(({ id }) => id))
  }

  /** Claims the attachments of the mails from the top, up to the first ones that do not fit into the bags. */
  private claimAll() {
    const ids: number[] = []
    for (const mail of gameData.mailItemList.mailList) {
      if (!mail.hasItemReceive()) continue
      if (!hasRoomFor(mail)) break
      ids.push(mail.id)
    }
    if (ids.length > 0) claimMails(this, ids, 'acceptBtn')
  }
}
