import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { showItem } from '../../../ui/common/showItem'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { MailInfo } from '../MailInfo'

/** The list shows this many characters of a mail. */
const PREVIEW_LENGTH = 25
/** Gap between the title and the remaining time. */
const TIME_LABEL_GAP = 50

/** A mail in the list, with the beginning of its text and its first attachment. */
export class MailItemView extends QVNode {
  constructor(private readonly mail: MailInfo) {
    super('mailItemView.ExportJson')
    const { title, content, leftDay, items } = mail
    this.setTexts({
      titleLabel: title,
      timeLabel: leftDay < 1 ? getText('mail.panelTips2') : getText('mail.panelTips1', leftDay),
      contentLabel: makePreview(content),
    })
    this.find('timeLabel').x = this.find('titleLabel', QVLabel).width + TIME_LABEL_GAP
    this.reveal(items.length > 0, 'cellBg')
    showItem(this, 'cellBg', items[0])
    this.follow(facade.dispatcher, EventNames.common_mailFetchUpdate, this.updateMarks)
    this.follow(facade.dispatcher, EventNames.common_mailReadUpdate, this.updateMarks)
    this.updateMarks()
  }

  /** Marks an unread mail, and one whose attachments were claimed. */
  private updateMarks() {
    const { mail } = this
    const hasAttachments = mail.items.length > 0
    this.reveal(!mail.read, 'unreadIcon')
    this.reveal(hasAttachments && !mail.hasItemReceive(), 'acceptFlag')
  }
}

/** The beginning of the text, in one line. */
function makePreview(content: string) {
  const line = content.replaceAll('\n', ' ')
  return line.length > PREVIEW_LENGTH ? `${line.slice(0, PREVIEW_LENGTH)}...` : line
}
