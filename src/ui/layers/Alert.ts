import { facade, gameData } from '../../core/roots'
import { AlertKind } from '../../data/AlertKind'
import { getText } from '../../data/getText'
import { engine } from '../../engine/engine'
import type { Node } from '../../engine/Node'
import { onClick } from '../common/onClick'
import { QVCheckBox } from '../widgets/QVCheckBox'
import { QVImageView } from '../widgets/QVImageView'
import { QVLabel } from '../widgets/QVLabel'
import { QVPanel } from '../widgets/QVPanel'
import { QVSprite } from '../widgets/QVSprite'
import { TouchPhase } from '../widgets/TouchPhase'

type AnswerCallback = (() => unknown) | null

interface AlertLayout {
  /** Text keys of the one or two buttons. */
  captions: readonly string[]
  /** Adds a close button, with which the player gives no answer. */
  canClose?: boolean
}

const LAYOUTS: Readonly<Record<number, AlertLayout>> = {
  [AlertKind.ok]: { captions: ['alert.btnTips3'] },
  [AlertKind.okOrCancel]: { captions: ['alert.btnTips3', 'alert.btnTips4'] },
  [AlertKind.yesOrNo]: { captions: ['alert.btnTips1', 'alert.btnTips2'] },
  [AlertKind.teamOrAlone]: { captions: ['alert.btnTips9', 'alert.btnTips8'], canClose: true },
  [AlertKind.shopOrTraining]: { captions: ['alert.btnTips12', 'alert.btnTips11'], canClose: true },
  [AlertKind.goOrGiveUp]: { captions: ['alert.btnTips13', 'alert.btnTips14'] },
}

interface Choice {
  button: QVImageView
  label: QVLabel
  caption: string
  callback: AnswerCallback
}

const CENTRE_X = 226
const TEXT_LEFT = 26
const TEXT_WIDTH = 400
const TEXT_Y = 248
const TEXT_Z_ORDER = 9
/** The smaller dialog without the check box. */
const SHORT_BOARD = { y: 185, width: 452, height: 312, buttonY: 80 }

/** A modal dialog with a question. It closes after any answer. */
export class Alert extends QVPanel {
  override readonly isQuestion = true
  private readonly board = this.find('bg1__3', QVImageView)
  private readonly titleLabel = this.find('titleLabel', QVLabel)
  private readonly checkBox = this.find('checkBox', QVCheckBox)
  private readonly closeBtn = this.find('closeBtn', QVSprite)
  private readonly choices = [this.findChoice(1), this.findChoice(2)]

  /** The `this` of the callbacks. */
  private executor: unknown = null
  /** The key in `noAlertUtils` under which the player can switch the question off for today. */
  private showType: string | null = null
  /** The button that is pressed automatically when the countdown ends. */
  private countdownChoice: Choice | null = null
  /** The end of the countdown, in milliseconds. */
  private endTime = 0

  constructor() {
    super('alertPanel.ExportJson', { mask: 100, closesWithMap: true })
    this.checkBox.setString('今日不再提示')
    this.closeBtn.visible = false
    onClick(this.closeBtn, this.btnClickHandler, this)
    for (const { button } of this.choices) onClick(button, this.btnClickHandler, this)
  }

  /**
   * The content may contain markup. If the player has switched off questions with the key `showType`, `callback1` is
   * called at once. With a `count` the first button is pressed automatically after so many seconds; with a negative
   * `count` it is the second button.
   */
  show(
    type: number,
    content: string,
    showType?: string | null,
    count = 0,
    executor?: unknown,
    callback1?: AnswerCallback,
    callback2?: AnswerCallback,
    title?: string | null,
  ) {
    if (showType && !facade.noAlertUtils.getIsShow(showType)) {
      if (executor && facade.noAlertUtils.agree(showType)) callback1?.call(executor)
      this.dispose()
      return
    }
    this.showType = showType ?? null
    if (!showType) this.useShortBoard()
    if (title) this.titleLabel.text = title
    this.executor = executor
    this.choices[0]!.callback = callback1 ?? null
    this.choices[1]!.callback = callback2 ?? null
    this.addText(content)
    this.applyLayout(LAYOUTS[type])
    this.startCountdown(count)
    // The loading cover would block the touches on the dialog.
    facade.panelQuote.hideLoading()
    facade.layerManager.showPanel(this)
  }

  /** Counts down in real time, not in frames: other players may wait for the answer. */
  tick() {
    if (!this.countdownChoice) return
    const { label, caption, button } = this.countdownChoice
    const secondsLeft = Math.ceil((this.endTime - engine.now()) / 1000)
    if (secondsLeft > 0) label.text = `${caption} ${secondsLeft}`
    else this.btnClickHandler(button, TouchPhase.ended)
  }

  /** "Do not ask again today" is only remembered together with a yes. */
  btnClickHandler(sender: Node, eventType: TouchPhase) {
    if (eventType !== TouchPhase.ended) return
    const choice = this.choices.find(({ button }) => button === sender)
    const isYes = choice === this.choices[0]
    if (isYes && this.showType && this.checkBox.getSelected()) facade.noAlertUtils.setNotShow(this.showType)
    // The dialog closes even if the callback throws, since it blocks the whole screen.
    try {
      choice?.callback?.call(this.executor)
    } finally {
      this.dispose()
    }
  }

  override dispose() {
    super.dispose()
    gameData.isYaoqing = false
  }

  private findChoice(number: 1 | 2): Choice {
    const button = this.find(`btn${number}__1`, QVImageView)
    const label = this.find(`btnLabel${number}`, QVLabel)
    return { button, label, caption: label.text, callback: null }
  }

  /** Hides the check box and makes the dialog smaller. */
  private useShortBoard() {
    const { y, width, height, buttonY } = SHORT_BOARD
    this.board.setContentSize(width, height)
    this.board.setPosition(CENTRE_X, y)
    this.checkBox.visible = false
    for (const { button, label } of this.choices) button.y = label.y = buttonY
  }

  private addText(content: string) {
    const label = this.addOwn(facade.displayFactory.newRichLabel(TEXT_WIDTH, content), TEXT_Z_ORDER)
    label.setPosition(TEXT_LEFT + (TEXT_WIDTH - label.getTextWidth()) / 2, TEXT_Y)
  }

  /** Sets the buttons. For an unknown kind the layout stays unchanged. */
  private applyLayout(layout: AlertLayout | undefined) {
    if (!layout) return
    this.closeBtn.visible = layout.canClose ?? false
    this.choices.forEach((choice, i) => {
      const key = layout.captions[i]
      choice.button.visible = choice.label.visible = key !== undefined
      choice.label.text = choice.caption = getText(key)
    })
    const [first] = this.choices
    if (first && layout.captions.length === 1) first.button.x = first.label.x = CENTRE_X
  }

  private startCountdown(count: number) {
    if (count === 0) return
    this.countdownChoice = this.choices[count > 0 ? 0 : 1]!
    this.endTime = engine.now() + Math.abs(count) * 1000
    this.eachFrame(this.tick)
    this.tick()
  }
}
