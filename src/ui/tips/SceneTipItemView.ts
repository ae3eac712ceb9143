import { facade, gameData } from '../../core/roots'
import { makeBoard } from '../common/board'
import { QVNode } from '../widgets/QVNode'

const HEIGHT = 56
/** The space beside the text, on both sides together. */
const BORDER = 200

/** A scene tip on its bar. Long texts are scaled down to the width of the window. */
export class SceneTipItemView extends QVNode {
  private readonly board = this.addOwn(makeBoard('bar/ui_bar22.png', 0, HEIGHT))
  private readonly label = this.addOwn(facade.displayFactory.newQVLabel(26))

  constructor() {
    super()
    this.board.setAnchorPoint(0.5, 0.5)
  }

  setString(content: string) {
    this.label.text = content
    const scale = Math.min(1, (gameData.winWidth - BORDER) / this.label.width)
    this.label.setScale(scale)
    this.board.setContentSize(this.label.width * scale + BORDER, HEIGHT)
  }
}
