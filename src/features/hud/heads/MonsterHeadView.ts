import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import type { Point } from '../../../engine/geometry'
import type { MonsterInfo } from '../../../scene/models/MonsterInfo'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { HeadOrder, HeadView, type HeadZone } from './HeadView'

const HEAD: Readonly<Point> = { x: 42, y: 45 }
const BAR: Readonly<Point> = { x: 113, y: 35 }
const BAR_LENGTH = 130

/** A boss: his life is split into bars that are lost one after the other. */
export class MonsterHeadView extends HeadView<MonsterInfo> {
  protected readonly zone: HeadZone = { slot: 2, x: 475, fromTop: 55, width: 276, height: 100 }
  private readonly lowerBar = this.addBar(HeadOrder.lowerBar)
  private readonly bar = this.addBar(HeadOrder.bar)
  private readonly levelLabel = this.addDigits({ x: 10, y: 12 })
  private readonly nameLabel = this.addName({ x: 112, y: 54 })
  private readonly numLabel = this.addDigits({ x: 245, y: 54 })

  constructor() {
    super()
    this.addPicture('sceneIcon/ui_hpBar.png', { x: 165, y: 45 }, HeadOrder.board)
    this.addPicture('cell/ui_cell5.png', HEAD, HeadOrder.frame)
    this.addPicture('sceneIcon/BossHeadIcon.png', HEAD, HeadOrder.icon)
    this.addPicture('sceneIcon/ui_levelBg.png', { x: 10, y: 12 }, HeadOrder.badge)
    this.nameLabel.setAnchorPoint(0, 0.5)
    this.numLabel.setAnchorPoint(1, 0.5)
  }

  protected updateView({ template }: MonsterInfo) {
    this.levelLabel.setNumber(template?.level ?? 1)
    this.nameLabel.text = template?.name ?? ''
  }

  protected showHp(hp: number, maxHp: number) {
    const { left, percent } = splitHp(hp, maxHp)
    const count = gameData.allTemplates.monsterTemplateList.getMonsterHpBarCount(maxHp)
    this.numLabel.setNumber(`X${left}`)
    this.bar.color = getColor(count - left)
    this.bar.setPercent(percent)
    this.lowerBar.color = getColor(count - left + 1)
    this.lowerBar.setPercent(left > 1 ? 100 : 0)
  }

  private addBar(order: number) {
    const bar = this.addOwn(new QVProgressBar(), order)
    bar.initUI('bar/ui_bar20.png', 0, BAR_LENGTH)
    bar.setPosition(BAR.x, BAR.y)
    return bar
  }
}

/** Those that are lost count from 0. */
function getColor(bar: number) {
  const { bossHpColorList } = ColorType
  return bossHpColorList[bar % bossHpColorList.length]!
}

/** How many bars are left, and how full the first of them is. Between two bars it is the lower one, and full. */
function splitHp(hp: number, maxHp: number) {
  const count = gameData.allTemplates.monsterTemplateList.getMonsterHpBarCount(maxHp)
  const bars = (hp * count) / maxHp
  const left = Math.min(Math.ceil(bars), count)
  return { left, percent: (bars - Math.max(0, left - 1)) * 100 }
}
