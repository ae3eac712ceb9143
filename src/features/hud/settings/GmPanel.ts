import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { InputLabelController } from '../../../ui/common/InputLabelController'
import { QVCheckBox } from '../../../ui/widgets/QVCheckBox'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const OPAQUE = 255
const MAX_TEXT_LENGTH = 100
const FONT_SIZE = 18
/** Index of the message type that is selected first. */
const DEFAULT_MESSAGE_TYPE = 2

/** Sends a message to the game masters. */
export class GmPanel extends QVPanel {
  /** One box for each type of message. */
  private readonly checkList = [1, 2, 3, 4].map(number => this.find(`checkBox_${number}`, QVCheckBox))
  /** Index of the selected type. */
  private currectIndex = DEFAULT_MESSAGE_TYPE
  private readonly input: InputLabelController
  private readonly hint = getText('common.inputDefalut')
  private content = ''

  constructor() {
    super('GMPanel.ExportJson', { mask: 100 })
    const layer = this.find('layer')
    const { width, height } = layer
    const place = { x: 0, y: height / 2 }
    this.input = this.own(
      new InputLabelController(place, { width, height }, layer, MAX_TEXT_LENGTH, FONT_SIZE, ''),
    )
    this.input.setOpacity(0)
    this.input.setCallBack(this.attachHandler, this.detachHandler, this)
    this.checkList.forEach((box, i) => {
      box.setStateCB(this, this.checkHandler)
      this.onPress({ [`typeLabel_${i + 1}`]: () => this.checkHandler(box) })
    })
    this.showType()
    this.showContent('')
    this.onPress({ closeBtn: this.dispose, sendBtn: this.send })
    this.follow(facade.dispatcher, EventNames.global_reconnect, this.dispose)
  }

  /** The input field is visible only while the keyboard is open. Otherwise a label shows its text. */
  attachHandler() {
    this.input.setOpacity(OPAQUE)
  }

  detachHandler() {
    this.input.setOpacity(0)
    this.showContent(this.input.getString())
  }

  checkHandler(box: QVCheckBox) {
    this.currectIndex = this.checkList.indexOf(box)
    this.showType()
  }

  /** The server sends no answer. Without a connection the text is kept for another try. */
  private send() {
    const { quickTip } = facade.tipsManager
    if (!this.content || this.content === this.hint) {
      quickTip.show('发送的内容不能为空')
      return
    }
    if (!facade.messageManager.isConnect()) return
    facade.accountMessageSender.sendGMBug(this.currectIndex + 1, this.content)
    quickTip.show('发送成功')
    this.showContent('')
  }

  private showType() {
    this.checkList.forEach((box, i) => {
      box.setSelected(i === this.currectIndex)
    })
  }

  private showContent(content: string) {
    this.content = content
    this.setTexts({ detailLabel: content || this.hint })
  }
}
