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
  { property: 1, x: 221, y: 524 },
  { property: 2, x: 319, y: 445 },
  { property: 9, x: 359, y: 348 },
  { property: 10, x: 221, y: 301 },
  { property: 11, x: 89, y: 348 },
  { property: 12, x: 127, y: 445 },
] as const

/** Frames that the marker takes from one corner to the next. */
const STEP_FRAMES = 19
const PULSE = { least: 80, most: 120, step: 2 }
const ROW_GAP = 7

/** The page of the daily activities: they earn points, which open boxes and buy levels of lilian (历练). */
export class LilianPanel extends QVPanel {
  private readonly model = gameData.activityInfo
  private readonly lilianTable = gameData.allTemplates.lilianTemplateList
  /** The level on display. It rises to the player's level one by one. */
  private shownLevel = this.model.lilianLevel
  private stepTimer: Disposable | null = null
  private pulseScale = PULSE.least
  private pulseStep = PULSE.step

  constructor() {
    super('activityCommonPanel.ExportJson')
    this.showPicture('bg', 'outPic/ui_lilianBg.png')
    this.put('listView_2', new LlItem2View())
    const { dailyActivityTemplateList: deeds } = gameData.allTemplates
    deeds.sortFunc()
    const rows = new RowList(this, 'listView__1', {
      make: (info: DailyActivityTemplateInfo) => new LlItemView(info),
      id: ({ templateId }) => templateId,
      gap: ROW_GAP,
    })
    rows.show(deeds._typeList)
    this.onPress({ sendBtn: this.buyLevels })
    this.eachFrame(this.pulseMarker)
    this.follow(this.model, EventNames.activity_totalActivityUpdate, this.startLevelAnimation)
    this.follow(this.model, EventNames.activity_awardUpdate, this.showPoints)
    this.showPoints()
    this.showLevel()
    this.showPrice()
  }

  private get nextLevelRow() {
    return this.lilianTable.getInfoByLevel(this.shownLevel)
  }

  /** How many levels can be bought at once: never past the end of a round. */
  private get affordableLevels() {
    const { levelPerRound } = this.lilianTable
    const price = this.nextLevelRow?.needLilian ?? 0
    const left = levelPerRound - (this.shownLevel % levelPerRound)
    return price > 0 ? Math.min(left, Math.floor(this.model.totalActivity / price)) : 0
  }

  private showPoints() {
    this.setTexts({ currentNum: this.model.activity })
  }

  private showLevel() {
    const level = this.shownLevel
    const totals = this.lilianTable.getTotalPropertyByLevel(level)
    const next = level % CORNERS.length
    const { x, y } = CORNERS[next]!
    this.find('point_Icon').setPosition(x, y)
    this.setTexts({ money2Label: this.model.totalActivity })
    let fight = 0
    CORNERS.forEach(({ property }, i) => {
      const total = totals[i] ?? 0
      fight += PropertyType.getFight(property, total)
      this.setTexts({
        [`atrrName${i + 1}`]: `${PropertyType.getNameByType(property)} :`,
        [`atrrValue${i + 1}`]: total,
        [`plusValue${i + 1}`]: `+${this.lilianTable.getAddPropertyByLevel(level + 1) ?? 0}`,
      })
      this.reveal(i === next && this.nextLevelRow !== undefined, `plusValue${i + 1}`)
    })
    this.countUp('fightValue', fight)
  }

  private showPrice() {
    const { nextLevelRow, affordableLevels } = this
    this.reveal(nextLevelRow !== undefined, 'numLabel')
    if (nextLevelRow) {
      this.setTexts({
        numLabel: `${nextLevelRow.needLilian}${affordableLevels > 0 ? ` x${affordableLevels}次` : ''}`,
      })
    }
    lightButton(this, 'sendBtn', affordableLevels > 0)
  }

  private buyLevels() {
    const { quickTip } = facade.tipsManager
    if (!this.nextLevelRow) quickTip.show(getText('LilianPanel.text2'))
    else if (this.affordableLevels === 0) quickTip.show(getText('LilianPanel.text1'))
    else {
      const levels = this.affordableLevels
      const send = () => facade.accountMessageSender.sendActivityUpgrade(levels)
      sendOnce(this, { requestId: 'experience', send, button: 'sendBtn' })
    }
  }

  /** The button is disabled until the marker has reached the new level. */
  private startLevelAnimation() {
    this.showLevel()
    lightButton(this, 'sendBtn', false)
    this.enable(false, 'sendBtn')
    this.drop(this.stepTimer)
    this.stepTimer = this.afterFrames(STEP_FRAMES, this.showNextLevel)
  }

  private showNextLevel() {
    if (this.shownLevel >= this.model.lilianLevel) {
      this.shownLevel = this.model.lilianLevel
      this.showLevel()
      this.enable(true, 'sendBtn')
      this.showPrice()
      return
    }
    this.shownLevel++
    this.showLevel()
    this.stepTimer = this.afterFrames(STEP_FRAMES, this.showNextLevel)
  }

  private pulseMarker() {
    if (this.pulseScale <= PULSE.least) this.pulseStep = PULSE.step
    if (this.pulseScale >= PULSE.most) this.pulseStep = -PULSE.step
    this.pulseScale += this.pulseStep
    this.find('point_Icon').setScale(this.pulseScale / 100)
  }
}
