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
import { companionStyles } from './companions'

const CLOSE_DELAY = 5
const MASK_OPACITY = 200
const BUTTON = { width: 140, height: 55, y: -190 }
const NAME_Y = -120
const TEXT_SIZE = 24
const PET_SCALE = 1.5
const { style_Horse, style_Pet, style_Wind } = CommonStaticType
/** Other companions have no name to show. */
const NAMED_STYLES: readonly number[] = [style_Horse, style_Pet, style_Wind]

/** Shows the companion that a new player has won in a tutorial copy, with a button to leave. */
export class CopyNewlyComplatePanel extends QVPanel {
  private readonly exit = facade.copyTester.makeExitCallback()

  constructor(_controller: unknown, copyIndex: number) {
    super(undefined, { mask: MASK_OPACITY, closesWithMap: true })
    const style = companionStyles[copyIndex]!
    const { advanceTemplateList, effectTemplateList } = gameData.allTemplates
    showEffect(this, this, effectTemplateList.CHARACTER_BG_EFFECT)
    const figure = this.addOwn(new QVNode(), 1)
    if (style === style_Pet) figure.setScale(PET_SCALE)
    showCompanion(figure, style)

    const name = this.addText(NAME_Y)
    name.color = ColorType.yellow
    if (NAMED_STYLES.includes(style)) name.text = advanceTemplateList.getStageInfo(style, 1)?.name ?? ''

    const button = this.addOwn(makeBoard('btn/ui_btn1_2.png', BUTTON.width, BUTTON.height), 2)
    button.name = 'okBtn'
    button.setPosition(-BUTTON.width / 2, BUTTON.y - BUTTON.height / 2)
    onClick(button, this.leave, this)
    this.countDown(this.addText(BUTTON.y), CLOSE_DELAY, {
      format: TimeFormat.seconds,
      textKey: 'alert.btnTips7',
      onEnd: this.leave,
    })
  }

  private leave() {
    this.exit()
    this.dispose()
  }

  private addText(y: number) {
    const label = this.addOwn(facade.displayFactory.newQVLabel(TEXT_SIZE), 3)
    label.y = y
    return label
  }
}
