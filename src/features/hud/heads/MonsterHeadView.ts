import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import type { Point } from '../../../engine/geometry'
import type { MonsterInfo } from '../../../scene/models/MonsterInfo'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { HeadView, HeadZOrder, type TouchZone } from './HeadView'

const FACE_POSITION: Readonly<Point> = { x: 42, y: 45 }
const LEVEL_POSITION: Readonly<Point> = { x: 10, y: 12 }
const BAR_POSITION: Readonly<Point> = { x: 113, y: 35 }
const BAR_LENGTH = 130

/** The portrait of a boss. His hit points are split into several bars, which are emptied one after the other. */
export class MonsterHeadView extends HeadView<MonsterInfo> {
  protected readonly touchZone: TouchZone = { slot: 2, x: 475, fromTop: 55, width: 276, height: 100 }
  private readonly lowerBar = this.addBar(HeadZOrder.lowerBar)
  private readonly topBar = this.addBar(HeadZOrder.bar)
  private readonly levelLabel = this.addDigits(LEVEL_POSITION)
  private readonly nameLabel = this.addName({ x: 112, y: 54 })
  private readonly barCountLabel = this.addDigits({ x: 245, y: 54 })

  constructor() {
    super()
    this.addPicture('sceneIcon/ui_hpBar.png', { x: 165, y: 45 }, HeadZOrder.board)
    this.addPicture('cell/ui_cell5.png', FACE_POSITION, HeadZOrder.frame)
    this.addPicture('sceneIcon/BossHeadIcon.png', FACE_POSITION, HeadZOrder.icon)
    this.addPicture('sceneIcon/ui_levelBg.png', LEVEL_POSITION, HeadZOrder.badge)
    this.nameLabel.setAnchorPoint(0, 0.5)
    this.barCountLabel.setAnchorPoint(1, 0.5)
  }

  protected updateView({ template }: MonsterInfo) {
    this.levelLabel.setNumber(template?.level ?? 1)
    this.nameLabel.text = template?.name ?? ''
  }

  protected showHp(hp: number, maxHp: number) {
    const barCount = gameData.allTemplates.monsterTemplateList.getMonsterHpBarCount(maxHp)
    const hpInBars = (hp * barCount) / maxHp
    const barsLeft = Math.min(Math.ceil(hpInBars), barCount)
    const emptiedBars = barCount - barsLeft
    const barsBelowTop = Math.max(0, barsLeft - 1)
    this.barCountLabel.setNumber(`X${barsLeft}`)
    this.topBar.color = getBarColor(emptiedBars)
    this.topBar.setPercent((hpInBars - barsBelowTop) * 100)
    this.lowerBar.color = getBarColor(emptiedBars + 1)
    this.lowerBar.setPercent(barsBelowTop > 0 ? 100 : 0)
  }

  private addBar(order: number) {
    const bar = this.addOwn(new QVProgressBar(), order)
    bar.initUI('bar/ui_bar20.png', 0, BAR_LENGTH)
    bar.setPosition(BAR_POSITION.x, BAR_POSITION.y)
    return bar
  }
}

/** The colors repeat if there are more bars than colors. */
function getBarColor(emptiedBars: number) {
  const { bossHpColorList } = ColorType
  return bossHpColorList[emptiedBars % bossHpColorList.length]!
}
