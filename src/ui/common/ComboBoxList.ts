import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { QVImageView } from '../widgets/QVImageView'
import { QVPanel } from '../widgets/QVPanel'
import { makeBoard } from './board'
import { onClick } from './onClick'

const ROW_DISTANCE = 30
const NO_CHOICE = 0

/**
 * A drop-down list. It sends the choice with the event `global_comboBox`: 1 for the first text, which is at the bottom,
 * and 0 for a touch outside of the list. The list does not close itself.
 */
export class ComboBoxList extends QVPanel {
  /** The point is the lower left corner of the list, measured from the centre of the window. */
  constructor(dataList: readonly string[], rowWidth: number, { x, y }: Readonly<Point>) {
    super()
    this.addBackdrop()
    const count = dataList.length
    const height = Math.max(count * 40 - 20, count * ROW_DISTANCE + 10)
    this.addOwn(makeBoard('board/ui_board9.png', rowWidth + 20, height)).setPosition(x, y)
    dataList.forEach((text, i) => {
      this.addRow(text, i + 1, rowWidth, { x: x + 15, y: y + ROW_DISTANCE * i + 7 })
    })
    facade.layerManager.showPanel(this)
  }

  private addBackdrop() {
    const { winWidth, winHeight } = gameData
    const backdrop = this.addOwn(makeBoard('board/ui_blackBoard.png', winWidth, winHeight))
    backdrop.setPosition(-winWidth / 2, -winHeight / 2)
    backdrop.opacity = 0
    this.addChoice(backdrop, NO_CHOICE)
  }

  private addRow(text: string, choice: number, width: number, { x, y }: Readonly<Point>) {
    const label = this.addOwn(facade.displayFactory.newQVLabel())
    label.text = text
    label.setAnchorPoint(0, 0)
    label.setPosition(x, y)
    const area = this.addOwn(makeBoard('board/ui_board3.png', width, 35))
    area.setPosition(x, y)
    area.opacity = 0
    this.addChoice(area, choice)
  }

  private addChoice(area: QVImageView, choice: number) {
    onClick(area, () => facade.dispatcher.tell(EventNames.global_comboBox, choice), this)
  }
}
