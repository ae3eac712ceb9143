import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { DailyActivityTemplateInfo } from '../../../data/templates/DailyActivityTemplateList'
import { lightButton } from '../../../ui/common/light'
import { RowList } from '../../../ui/common/RowList'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { LlItem2View } from './LlItem2View'
import { LlItemView } from './LlItemView'

/** The corners of the hexagon with their properties. Each level raises the property of the next corner. */
const CORNERS = [
  { property: PropertyType.PU_GONG, x: 221, y: 524 },
  { property: PropertyType.PU_FANG, x: 319, y: 445 },
  { property: PropertyType.BAO_JI, x: 359, y: 348 },
  { property: PropertyType.JIAN_REN, x: 221, y: 301 },
  { property: PropertyType.MING_ZHONG, x: 89, y: 348 },
  { property: PropertyType.SHAN_BI, x: 127, y: 445 },
] as const

/** Frames that the marker takes from one corner to the next. */
const FRAMES_PER_MARKER_STEP = 19
/** The marker grows and shrinks between these sizes, by `step` in each frame. In percent. */
const PULSE = { min: 80, max: 120, step: 2 }
const ROW_GAP = 7
const TOO_FEW_POINTS_TEXT = 'LilianPanel.text1'
const HIGHEST_LEVEL_TEXT = 'LilianPanel.text2'

/**
 * The page of the daily activities: they earn points, which open boxes and buy activity levels (历练). A marker on a
 * hexagon shows which property the next level raises.
 */
export class LilianPanel extends QVPanel {
  private readonly model = gameData.activityInfo
  private readonly levelTable = gameData.allTemplates.lilianTemplateList
  /** The activity level that the page shows. After a purchase it rises to the player's level one by one. */
  private shownLevel = this.model.lilianLevel
  private markerStepTimer: Disposable | null = null
  /** The size of the marker, in percent. */
  private markerSize = PULSE.min
  private markerGrowthPerFrame = PULSE.step

  constructor() {
    super('activityCommonPanel.ExportJson')
    this.showPicture('bg', 'outPic/ui_lilianBg.png')
    this.put('listView_2', new LlItem2View())
    this.showActivities()
    this.onPress({ sendBtn: this.buyLevels })
    this.eachFrame(this.pulseMarker)
    this.follow(this.model, EventNames.activity_totalActivityUpdate, this.startLevelAnimation)
    this.follow(this.model, EventNames.activity_awardUpdate, this.showPoints)
    this.showPoints()
    this.showLevel()
    this.showPrice()
  }

  private showActivities() {
    const { dailyActivityTemplateList: activities } = gameData.allTemplates
    activities.sortFunc()
    const rows = new RowList(this, 'listView__1', {
      make: (info: DailyActivityTemplateInfo) => new LlItemView(info),
      id: ({ templateId }) => templateId,
      gap: ROW_GAP,
    })
    rows.show(activities._typeList)
  }

  private showPoints() {
    this.setTexts({ currentNum: this.model.activity })
  }

  // ---- the level on display

  /** The table row of the next activity level; undefined at the highest one. */
  private get nextLevelRow() {
    return this.levelTable.getInfoByLevel(this.shownLevel)
  }

  private showLevel() {
    const nextCorner = this.shownLevel % CORNERS.length
    const { x, y } = CORNERS[nextCorner]!
    this.find('point_Icon').setPosition(x, y)
    this.setTexts({ money2Label: this.model.totalActivity })
    this.showProperties(nextCorner)
  }

  /** Shows all six properties, what the next level adds to one of them, and the combat power of all together. */
  private showProperties(nextCorner: number) {
    const amounts = this.levelTable.getTotalPropertyByLevel(this.shownLevel)
    const nextBonus = this.levelTable.getAddPropertyByLevel(this.shownLevel + 1) ?? 0
    const hasNextLevel = this.nextLevelRow !== undefined
    CORNERS.forEach(({ property }, i) => {
      const number = i + 1
      this.setTexts({
        [`atrrName${number}`]: `${PropertyType.getNameByType(property)} :`,
        [`atrrValue${number}`]: amounts[i] ?? 0,
        [`plusValue${number}`]: `+${nextBonus}`,
      })
      this.reveal(hasNextLevel && i === nextCorner, `plusValue${number}`)
    })
    this.countUp('fightValue', sumCombatPower(amounts))
  }

  // ---- buying levels

  /** How many levels one press buys: as many as the points allow, until each property was raised equally often. */
  private get affordableLevels() {
    const price = this.nextLevelRow?.needLilian ?? 0
    if (price === 0) return 0
    const { levelPerRound } = this.levelTable
    const levelsLeftInRound = levelPerRound - (this.shownLevel % levelPerRound)
    return Math.min(levelsLeftInRound, Math.floor(this.model.totalActivity / price))
  }

  private showPrice() {
    const { nextLevelRow, affordableLevels } = this
    const count = affordableLevels > 0 ? ` x${affordableLevels}次` : ''
    this.reveal(nextLevelRow !== undefined, 'numLabel')
    if (nextLevelRow) this.setTexts({ numLabel: `${nextLevelRow.needLilian}${count}` })
    lightButton(this, 'sendBtn', affordableLevels > 0)
  }

  private buyLevels() {
    const { affordableLevels, nextLevelRow } = this
    if (affordableLevels === 0) {
      const refusal = nextLevelRow ? TOO_FEW_POINTS_TEXT : HIGHEST_LEVEL_TEXT
      facade.tipsManager.quickTip.show(getText(refusal))
      return
    }
    sendOnce(this, {
      requestId: 'activity levels',
      send: () => facade.accountMessageSender.sendActivityUpgrade(affordableLevels),
      button: 'sendBtn',
    })
  }

  // ---- the marker

  /** The button is disabled until the marker has reached the new level. */
  private startLevelAnimation() {
    this.showLevel()
    lightButton(this, 'sendBtn', false)
    this.enable(false, 'sendBtn')
    this.drop(this.markerStepTimer)
    this.markerStepTimer = this.afterFrames(FRAMES_PER_MARKER_STEP, this.showNextLevel)
  }

  private showNextLevel() {
    if (this.shownLevel >= this.model.lilianLevel) {
      this.endLevelAnimation()
      return
    }
    this.shownLevel++
    this.showLevel()
    this.markerStepTimer = this.afterFrames(FRAMES_PER_MARKER_STEP, this.showNextLevel)
  }

  private endLevelAnimation() {
    this.shownLevel = this.model.lilianLevel
    this.showLevel()
    this.enable(true, 'sendBtn')
    this.showPrice()
  }

  private pulseMarker() {
    if (this.markerSize <= PULSE.min) this.markerGrowthPerFrame = PULSE.step
    if (this.markerSize >= PULSE.max) this.markerGrowthPerFrame = -PULSE.step
    this.markerSize += this.markerGrowthPerFrame
    this.find('point_Icon').setScale(this.markerSize / 100)
  }
}

/** The combat power of all six properties together. `amounts` are in the order of `CORNERS`. */
function sumCombatPower(amounts: readonly number[]) {
  return CORNERS.reduce((sum, { property }, i) => sum + PropertyType.getFight(property, amounts[i] ?? 0), 0)
}
