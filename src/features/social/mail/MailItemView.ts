import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { showItem } from '../../../ui/common/showItem'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { MailInfo } from '../MailInfo'

/** Characters of a mail that the list shows. */
const PREVIEW_LENGTH = 25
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
    this.follow(facade.dispatcher, EventNames.common_mailFetchUpdate, this.showState)
    this.follow(facade.dispatcher, EventNames.common_mailReadUpdate, this.showState)
    this.showState()
  }

  private showState() {
    const { read, items, fetchState } = this.mail
    this.reveal(!read, 'unreadIcon')
    this.reveal(items.length > 0 && fetchState !== 0, 'acceptFlag')
  }
}

/** The beginning of the text, in one line. */
function makePreview(content: string) {
  const line = content.replaceAll('\n', ' ')
  return line.length > PREVIEW_LENGTH ? `${line.slice(0, PREVIEW_LENGTH)}...` : line
}
