import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { makeBoard } from '../../../ui/common/board'
import { onClick } from '../../../ui/common/onClick'
import { showCompanion } from '../../../ui/common/showCompanion'
import { showEffect } from '../../../ui/common/showEffect'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { tutorialCompanions } from './companions'

/** Seconds until the player is led out of the copy. */
const CLOSE_DELAY = 5
const MASK_OPACITY = 200
const BUTTON = { width: 140, height: 55, y: -190 }
const NAME_Y = -120
const TEXT_SIZE = 24
const PET_SCALE = 1.5
/** The z-orders, from back to front. */
const ZOrder = { figure: 1, button: 2, text: 3 }
const { style_Horse, style_Pet, style_Wind } = CommonStaticType
/** The mount, the pet and the wings. Other companions have no name to show. */
const NAMED_COMPANIONS: readonly number[] = [style_Horse, style_Pet, style_Wind]

/** Shows the companion that a new player has won in a tutorial copy, with a button to leave. */
export class CopyNewlyComplatePanel extends QVPanel {
  private readonly exit = facade.copyTester.makeExitCallback()

  constructor(_controller: unknown, copyIndex: number) {
    super(undefined, { mask: MASK_OPACITY, closesWithMap: true })
    showEffect(this, this, gameData.allTemplates.effectTemplateList.CHARACTER_BG_EFFECT)
    const style = tutorialCompanions[copyIndex]!
    this.addFigure(style)
    if (NAMED_COMPANIONS.includes(style)) this.addName(style)
    this.addButton()
  }

  private addFigure(style: number) {
    const figure = this.addOwn(new QVNode(), ZOrder.figure)
    if (style === style_Pet) figure.setScale(PET_SCALE)
    showCompanion(figure, style)
  }

  private addName(style: number) {
    const firstStage = gameData.allTemplates.advanceTemplateList.getStageInfo(style, 1)
    const label = this.addLabel(NAME_Y)
    label.color = ColorType.yellow
    label.text = firstStage?.name ?? ''
  }

  /** Adds the exit button. Its caption counts down, and at the end the button presses itself. */
  private addButton() {
    const button = this.addOwn(makeBoard('btn/ui_btn1_2.png', BUTTON.width, BUTTON.height), ZOrder.button)
    button.name = 'okBtn'
    button.setPosition(-BUTTON.width / 2, BUTTON.y - BUTTON.height / 2)
    onClick(button, this.leaveCopy, this)
    this.countDown(this.addLabel(BUTTON.y), CLOSE_DELAY, {
      format: TimeFormat.seconds,
      textKey: 'alert.btnTips7',
      onEnd: this.leaveCopy,
    })
  }

  private leaveCopy() {
    this.exit()
    this.dispose()
  }

  private addLabel(y: number) {
    const label = this.addOwn(facade.displayFactory.newQVLabel(TEXT_SIZE), ZOrder.text)
    label.y = y
    return label
  }
}
