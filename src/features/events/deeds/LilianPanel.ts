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

/** The corners of the hexagon, each with its property. A level raises one after the other. */
const CORNERS = [
  { property: 1, x: 221, y: 524 },
  { property: 2, x: 319, y: 445 },
  { property: 9, x: 359, y: 348 },
  { property: 10, x: 221, y: 301 },
  { property: 11, x: 89, y: 348 },
  { property: 12, x: 127, y: 445 },
] as const

/** In frames, from one corner to the next. */
const STRIDE = 19
const PULSE = { least: 80, most: 120, step: 2 }
const GAP = 7

/** What earns points today, the boxes that open with them, and the levels that they buy. */
export class LilianPanel extends QVPanel {
  private readonly model = gameData.activityInfo
  private readonly table = gameData.allTemplates.lilianTemplateList
  /** Follows the player's level corner by corner. */
  private shownLevel = this.model.lilianLevel
  private climb: Disposable | null = null
  private pulse = PULSE.least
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
      gap: GAP,
    })
    rows.show(deeds._typeList)
    this.onPress({ sendBtn: this.rise })
    this.eachFrame(this.beat)
    this.follow(this.model, EventNames.activity_totalActivityUpdate, this.followLevel)
    this.follow(this.model, EventNames.activity_awardUpdate, this.showPoints)
    this.showPoints()
    this.showLevel()
    this.showPrice()
  }

  private get nextRow() {
    return this.table.getInfoByLevel(this.shownLevel)
  }

  /** How many levels can be bought at once: never past the end of a round. */
  private get affordable() {
    const { levelPerRound } = this.table
    const price = this.nextRow?.needLilian ?? 0
    const left = levelPerRound - (this.shownLevel % levelPerRound)
    return price > 0 ? Math.min(left, Math.floor(this.model.totalActivity / price)) : 0
  }

  private showPoints() {
    this.setTexts({ currentNum: this.model.activity })
  }

  private showLevel() {
    const level = this.shownLevel
    const totals = this.table.getTotalPropertyByLevel(level)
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
        [`plusValue${i + 1}`]: `+${this.table.getAddPropertyByLevel(level + 1) ?? 0}`,
      })
      this.reveal(i === next && this.nextRow !== undefined, `plusValue${i + 1}`)
    })
    this.roll('fightValue', fight)
  }

  private showPrice() {
    const { nextRow, affordable } = this
    this.reveal(nextRow !== undefined, 'numLabel')
    if (nextRow) {
      this.setTexts({ numLabel: `${nextRow.needLilian}${affordable > 0 ? ` x${affordable}次` : ''}` })
    }
    lightButton(this, 'sendBtn', affordable > 0)
  }

  private rise() {
    const { quickTip } = facade.tipsManager
    if (!this.nextRow) quickTip.show(getText('LilianPanel.text2'))
    else if (this.affordable === 0) quickTip.show(getText('LilianPanel.text1'))
    else {
      const levels = this.affordable
      const send = () => facade.accountMessageSender.sendActivityUpgrade(levels)
      sendOnce(this, { what: 'experience', send, button: 'sendBtn' })
    }
  }

  /** The button rests until the marker has come to the new level. */
  private followLevel() {
    this.showLevel()
    lightButton(this, 'sendBtn', false)
    this.enable(false, 'sendBtn')
    this.drop(this.climb)
    this.climb = this.afterFrames(STRIDE, this.stride)
  }

  private stride() {
    if (this.shownLevel >= this.model.lilianLevel) {
      this.shownLevel = this.model.lilianLevel
      this.showLevel()
      this.enable(true, 'sendBtn')
      this.showPrice()
      return
    }
    this.shownLevel++
    this.showLevel()
    this.climb = this.afterFrames(STRIDE, this.stride)
  }

  private beat() {
    if (this.pulse <= PULSE.least) this.pulseStep = PULSE.step
    if (this.pulse >= PULSE.most) this.pulseStep = -PULSE.step
    this.pulse += this.pulseStep
    this.find('point_Icon').setScale(this.pulse / 100)
  }
}
