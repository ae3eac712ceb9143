import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { showItem } from '../../../ui/common/showItem'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { MailInfo } from '../MailInfo'

/** In letters. */
const MOST_CONTENT = 25
const TIME_DISTANCE = 50

/** A letter in the list: how it begins, and the first thing that lies in it. */
export class MailItemView extends QVNode {
  constructor(private readonly mail: MailInfo) {
    super('mailItemView.ExportJson')
    const { title, content, leftDay, items } = mail
    this.setTexts({
      titleLabel: title,
      timeLabel: leftDay < 1 ? getText('mail.panelTips2') : getText('mail.panelTips1', leftDay),
      contentLabel: begin(content),
    })
    this.find('timeLabel').x = this.find('titleLabel', QVLabel).width + TIME_DISTANCE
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

/** In one line. */
function begin(content: string) {
  const line = content.replaceAll('\n', ' ')
  return line.length > MOST_CONTENT ? `${line.slice(0, MOST_CONTENT)}...` : line
}
