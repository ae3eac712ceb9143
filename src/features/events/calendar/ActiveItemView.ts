import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import type { TimingActivityTemplateInfo } from '../../../data/templates/TimingActivityTemplateList'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import type { Text } from '../../../ui/widgets/QVNode'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { findHindrance } from './findHindrance'

/** A row of today's calendar. */
export class ActiveItemView extends QVNode {
  private readonly defaultColor = this.find('stateLabel', QVLabel).color

  constructor(readonly info: TimingActivityTemplateInfo) {
    super('activityItem.ExportJson')
    const { serverTime } = gameData
    const write = (seconds: number) => serverTime.secondsToDateString3(seconds)
    this.find('imgIcon', QVSprite).setFrame(`activity/${info.path}.png`)
    this.setTexts({
      timeLabel: `时间：${write(info.startTime)}-${write(info.endTime)}`,
      nameLabel: info.name,
    })
  }

  /** Shows whether the player can join the event now. */
  update() {
    this.setTexts({ stateLabel: this.describe() })
  }

  setSelect(isSelected: boolean) {
    this.find('bg', QVImageView).setFrame(`board/ui_board${isSelected ? 8 : 7}.png`)
  }

  private describe(): Text {
    const { kind, level } = findHindrance(this.info)
    if (kind === 'level') return [`${level}级可参与`, ColorType.red]
    if (kind === 'early') return ['未开启', ColorType.yellow]
    return kind === 'late' ? ['已结束', this.defaultColor] : ['进行中', ColorType.lightGreen]
  }
}
