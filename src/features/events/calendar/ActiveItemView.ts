import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import type { TimingActivityTemplateInfo } from '../../../data/templates/TimingActivityTemplateList'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import type { Text } from '../../../ui/widgets/QVNode'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { findHindrance } from './findHindrance'

/** A row of today's calendar, as its event stands when it is drawn. */
export class ActiveItemView extends QVNode {
  constructor(readonly info: TimingActivityTemplateInfo) {
    super('activityItem.ExportJson')
    const { serverTime } = gameData
    const write = (seconds: number) => serverTime.secondsToDateString3(seconds)
    this.find('imgIcon', QVSprite).setFrame(`activity/${info.path}.png`)
    this.setTexts({
      timeLabel: `时间：${write(info.startTime)}-${write(info.endTime)}`,
      stateLabel: describe(info),
      nameLabel: info.name,
    })
  }

  setSelect(isSelected: boolean) {
    this.find('bg', QVImageView).setFrame(`board/ui_board${isSelected ? 8 : 7}.png`)
  }
}

function describe(info: TimingActivityTemplateInfo): Text {
  const { kind, level } = findHindrance(info)
  if (kind === 'level') return [`${level}级可参与`, ColorType.red]
  if (kind === 'early') return ['未开启', ColorType.yellow]
  return kind === 'late' ? '已结束' : ['进行中', ColorType.lightGreen]
}
