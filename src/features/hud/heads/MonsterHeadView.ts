import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import type { Point } from '../../../engine/geometry'
import type { MonsterInfo } from '../../../scene/models/MonsterInfo'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { HeadView, HeadZOrder, type TouchZone } from './HeadView'

const HEAD_POSITION: Readonly<Point> = { x: 42, y: 45 }
const BAR_POSITION: Readonly<Point> = { x: 113, y: 35 }
const BAR_LENGTH = 130

/** The head of a boss. His hit points are split into several bars, which are emptied one after the other. */
export class MonsterHeadView extends HeadView<MonsterInfo> {
  protected readonly touchZone: TouchZone = { slot: 2, x: 475, fromTop: 55, width: 276, height: 100 }
  private readonly lowerBar = this.addBar(HeadZOrder.lowerBar)
  private readonly topBar = this.addBar(HeadZOrder.bar)
  private readonly levelLabel = this.addDigits({ x: 10, y: 12 })
  private readonly nameLabel = this.addName({ x: 112, y: 54 })
  private readonly numLabel = this.addDigits({ x: 245, y: 54 })

  constructor() {
    super()
    this.addPicture('sceneIcon/ui_hpBar.png', { x: 165, y: 45 }, HeadZOrder.board)
    this.addPicture('cell/ui_cell5.png', HEAD_POSITION, HeadZOrder.frame)
    this.addPicture('sceneIcon/BossHeadIcon.png', HEAD_POSITION, HeadZOrder.icon)
    this.addPicture('sceneIcon/ui_levelBg.png', { x: 10, y: 12 }, HeadZOrder.badge)
    this.nameLabel.setAnchorPoint(0, 0.5)
    this.numLabel.setAnchorPoint(1, 0.5)
  }

  protected updateView({ template }: MonsterInfo) {
    this.levelLabel.setNumber(template?.level ?? 1)
    this.nameLabel.text = template?.name ?? ''
  }

  protected showHp(hp: number, maxHp: number) {
    const { left, percent } = splitHp(hp, maxHp)
    const emptiedBars = gameData.allTemplates.monsterTemplateList.getMonsterHpBarCount(maxHp) - left
    this.numLabel.setNumber(`X${left}`)
    this.topBar.color = getBarColor(emptiedBars)
    this.topBar.setPercent(percent)
    this.lowerBar.color = getBarColor(emptiedBars + 1)
    this.lowerBar.setPercent(left > 1 ? 100 : 0)
  }

  private addBar(order: number) {
    const bar = this.addOwn(new QVProgressBar(), order)
    bar.initUI('bar/ui_bar20.png', 0, BAR_LENGTH)
    bar.setPosition(BAR_POSITION.x, BAR_POSITION.y)
    return bar
  }
}

function getBarColor(emptiedBars: number) {
  const { bossHpColorList } = ColorType
  return bossHpColorList[emptiedBars % bossHpColorList.length]!
}

/** The number of bars that are left, and how full the top one is. On the border between two bars the lower one is full. */
function splitHp(hp: number, maxHp: number) {
  const count = gameData.allTemplates.monsterTemplateList.getMonsterHpBarCount(maxHp)
  const bars = (hp * count) / maxHp
  const left = Math.min(Math.ceil(bars), count)
  return { left, percent: (bars - Math.max(0, left - 1)) * 100 }
}
