import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import type { TimingActivityTemplateInfo } from '../../../data/templates/TimingActivityTemplateList'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import type { Text } from '../../../ui/widgets/QVNode'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { getEventState } from './getEventState'

const BOARD = 'board/ui_board7.png'
const SELECTED_BOARD = 'board/ui_board8.png'

/** A row of today's calendar. */
export class ActiveItemView extends QVNode {
  private readonly defaultColor = this.find('stateLabel', QVLabel).color

  constructor(readonly info: TimingActivityTemplateInfo) {
    super('activityItem.ExportJson')
    const { serverTime } = gameData
    const start = serverTime.secondsToDateString3(info.startTime)
    const end = serverTime.secondsToDateString3(info.endTime)
    this.find('imgIcon', QVSprite).setFrame(`activity/${info.path}.png`)
    this.setTexts({ timeLabel: `时间：${start}-${end}`, nameLabel: info.name })
  }

  /** Shows whether the player can join the event now. */
  update() {
    this.setTexts({ stateLabel: this.describeState() })
  }

  setSelect(isSelected: boolean) {
    this.find('bg', QVImageView).setFrame(isSelected ? SELECTED_BOARD : BOARD)
  }

  private describeState(): Text {
    switch (getEventState(this.info)) {
      case 'levelTooLow':
        return [`${this.info.level}级可参与`, ColorType.red]
      case 'notYetOpen':
        return ['未开启', ColorType.yellow]
      case 'open':
        return ['进行中', ColorType.lightGreen]
      case 'over':
        return ['已结束', this.defaultColor]
    }
  }
}
