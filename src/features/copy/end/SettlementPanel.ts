import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { ByteArray } from '../../../net/ByteArray'
import { showItems } from '../../../ui/common/showItem'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import type { Text } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { CopySweepInfo } from '../CopySweepInfo'
import { CopyResult, WarOfKingsResult } from '../copyResults'
import type { DuelResult } from '../events'
import { showRatingStars } from '../ratingStars'
import { getEntryPrice } from '../window/missions'
import { getCultivationCopyInfo } from '../XiuxianCopyInfo'
import { describeResult, describeWarOfGodsRank } from './describeResult'
import { DUEL_ID, reopenOriginTab } from './reopenOriginTab'
import { sumGains } from './sumGains'

/** Seconds until the window closes by itself. */
const CLOSE_DELAY = 10
/** Seconds until it closes after a duel or a match in the war of kings. */
const SHORT_CLOSE_DELAY = 5
const STAR_NAMES = ['starIcon1', 'starIcon2', 'starIcon3']
/** The space between the summary and the note to its right. */
const NOTE_GAP = 40
/** The note stays at least this far from the right edge. */
const RIGHT_MARGIN = 24
const RANK_RAISES_REWARDS_NOTE: Text = ['（仙位越高奖励越好）', ColorType.green]
const ONLY_POINTS_NOTE: Text = ['（30场后仅能获得积分奖励）', ColorType.green]

const CULTIVATION_SWEPT_TEXT = 'SettlementPanel.text1'
const DEMON_TOWER_SWEPT_TEXT = 'SettlementPanel.text3'

interface CloseCountDown {
  seconds: number
  /** The layout name of the label that shows the time. */
  label: string
  /** The text with a placeholder for the time. */
  textKey: string
  onEnd: () => void
}

/** The result window of a copy, a sweep or a duel. Closing it reopens the tab that the player came from. */
export class SettlementPanel extends QVPanel {
  /** The id of the copy, or `DUEL_ID` for a duel. Not used for a sweep. */
  private copyId = 0
  private missionIndex = 0
  private sweep: CopySweepInfo | null = null

  /** The result of a sweep needs no controller. */
  constructor(private readonly controller?: ScenePanelController) {
    super('settlementPanel.ExportJson')
    this.reveal(false, ...STAR_NAMES)
    this.setTexts({ titleLabel1: getText('alert.btnTips3'), titleLabel2: getText('SettlementPanel.text9') })
    this.onPress({
      closeBtn: this.closeAndReturn,
      outBtn: this.closeAndReturn,
      againBtn: this.closeAndRepeatCopy,
    })
    this.follow(facade.dispatcher, EventNames.common_closeOtherPanel, this.closeWhenInCopy)
  }

  /** Shows the result of a copy. The war of gods and the war of kings have methods of their own. */
  initData(copyId: number, bytes: ByteArray) {
    const result = new CopyResult().readFrom(bytes)
    const { XIUXIAN_COPYID, WAIGUAN_COPYID } = gameData.allTemplates.copyTemplateList
    this.copyId = copyId
    this.missionIndex = result.stage - 1
    this.showRewards(result)
    if (copyId === XIUXIAN_COPYID) this.showStars(getCultivationCopyInfo().currentStar)
    const isRepeatable = this.isRepeatable()
    // Only the equipment copy starts again when the countdown ends. Other copies wait for the button.
    const repeatsByItself = isRepeatable && copyId === WAIGUAN_COPYID
    if (!isRepeatable) this.setNoAgain()
    if (repeatsByItself) this.repeatCopyAfter(CLOSE_DELAY)
    else this.returnAfter(CLOSE_DELAY)
  }

  /** Shows the player's place in the war of gods (武神争霸). */
  initWuShen(bytes: ByteArray) {
    const result = new CopyResult().readFrom(bytes)
    this.copyId = gameData.allTemplates.copyTemplateList.WUSHEN_COPYID
    this.showSummary(describeWarOfGodsRank(result))
    this.reveal(false, 'moneyLabel', 'moneyValue', 'expLabel', 'expValue')
    showItems(this, 'cell', result.gains.filter(isKnownItem))
    this.setNoAgain()
    this.returnAfter(CLOSE_DELAY)
  }

  /** Shows the result of a duel (斗神). */
  initDouShen([isWon, rank, exp, honour, items]: DuelResult) {
    this.copyId = DUEL_ID
    const outcome = isWon ? '挑战胜利新排名' : '挑战失败保持排名'
    this.showOutcomeFlag(isWon)
    this.showSummary(`${outcome}：第${rank}名`, RANK_RAISES_REWARDS_NOTE)
    this.setTexts({ expValue: exp, moneyLabel: '荣誉：', moneyValue: honour })
    showItems(this, 'cell', items)
    this.setNoAgain()
    this.returnAfter(SHORT_CLOSE_DELAY)
  }

  initWarOfKings(bytes: ByteArray) {
    const { isWon, score, gains } = new WarOfKingsResult().readFrom(bytes)
    this.copyId = gameData.allTemplates.copyTemplateList.WANGZHE_COPYID
    this.showOutcomeFlag(isWon)
    this.showSummary(isWon ? '战斗胜利！获得100%奖励' : '战斗失利！仅获得50%奖励！', RANK_RAISES_REWARDS_NOTE)
    this.setTexts({
      expLabel: '积分：',
      expValue: score,
      moneyLabel: gains.length > 0 ? '' : ONLY_POINTS_NOTE,
      moneyValue: '',
    })
    showItems(this, 'cell', gains)
    this.setNoAgain()
    this.returnAfter(SHORT_CLOSE_DELAY)
  }

  /** Shows the rewards of a sweep (扫荡) in the cultivation copy or in the demon tower. */
  initSweep(sweep: CopySweepInfo) {
    const isCultivationCopy = sweep.copyId === gameData.allTemplates.copyTemplateList.XIUXIAN_COPYID
    const { copper, exp, goods } = sumGains(sweep.itemList)
    this.sweep = sweep
    this.showSummary(getText(isCultivationCopy ? CULTIVATION_SWEPT_TEXT : DEMON_TOWER_SWEPT_TEXT))
    this.setTexts({ expValue: exp, moneyValue: copper, titleLabel2: getText('SettlementPanel.text2') })
    showItems(this, 'cell', goods)
    // A mission can only be swept if the player has won all of its stars.
    if (isCultivationCopy) this.showStars(STAR_NAMES.length)
    const isRepeatable = isCultivationCopy && countEntriesLeft(sweep.copyId) > 0
    if (!isRepeatable) this.setNoAgain()
    this.returnAfter(CLOSE_DELAY)
  }

  /** Hides the button for another run, and moves the exit button to the middle. */
  setNoAgain() {
    this.reveal(false, 'againBtn', 'titleLabel2')
    for (const name of ['outBtn', 'titleLabel1']) this.find(name).x = this.width / 2
  }

  // ---- closing

  private returnAfter(seconds: number) {
    this.startCountDown({
      seconds,
      label: 'titleLabel1',
      textKey: 'alert.btnTips6',
      onEnd: this.closeAndReturn,
    })
  }

  private repeatCopyAfter(seconds: number) {
    this.startCountDown({
      seconds,
      label: 'titleLabel2',
      textKey: 'alert.btnTips10',
      onEnd: this.closeAndRepeatCopy,
    })
  }

  /**
   * Starts the countdown after which the window closes by itself, or the copy starts again. If another window covers
   * this one by then, nothing happens: the countdown starts again when that window closes.
   */
  private startCountDown(options: CloseCountDown) {
    this.runCountDown(options)
    this.follow(facade.dispatcher, EventNames.global_panelClose, () => {
      if (this.isOnTop()) this.runCountDown(options)
    })
  }

  private runCountDown({ seconds, label, textKey, onEnd }: CloseCountDown) {
    this.countDown(label, seconds, {
      format: TimeFormat.seconds,
      textKey,
      onEnd: () => {
        if (this.isOnTop()) onEnd.call(this)
      },
    })
  }

  private isOnTop() {
    return facade.layerManager.isOnTop(this)
  }

  /** The result is outdated once the player is in the next copy. */
  private closeWhenInCopy() {
    if (gameData.copyInfo.currentId > 0) this.dispose()
  }

  /** Called for a press on the exit button, and when the countdown ends, but not at a logout. */
  private closeAndReturn() {
    const { copyId, missionIndex, sweep, controller } = this
    this.dispose()
    if (!sweep) reopenOriginTab(copyId, missionIndex, controller)
  }

  private closeAndRepeatCopy() {
    const { copyId, missionIndex, sweep } = this
    this.dispose()
    if (sweep) repeatSweep(sweep)
    else facade.copyTester.enterCopy(copyId, missionIndex)
  }

  /** Some copies can be entered again from here while a free entry is left. */
  private isRepeatable() {
    const { copyId } = this
    const { CAILIAO_COPYID, CAILIAO_COSTLIST, XIUXIAN_COPYID, WAIGUAN_COPYID } =
      gameData.allTemplates.copyTemplateList
    if (copyId === CAILIAO_COPYID) return getEntryPrice(copyId, CAILIAO_COSTLIST) === 0
    const isAlwaysFree = copyId === XIUXIAN_COPYID || copyId === WAIGUAN_COPYID
    return isAlwaysFree && countEntriesLeft(copyId) > 0
  }

  // ---- content

  private showRewards(result: CopyResult) {
    const { text, note, copper = 0, contribution } = describeResult(this.copyId, result)
    // The contribution stands where other copies show the copper, so the copper is among the items.
    const showsContribution = contribution !== undefined
    const gains = sumGains(result.gains, { listsCopper: showsContribution })
    this.showSummary(text, note)
    const exp = result.exp + gains.exp
    const money = contribution ?? copper + gains.copper
    this.setTexts({ expValue: exp, moneyValue: money })
    // Some bosses pay in items alone. Two zeros would look as if nothing had been won.
    const paysOnlyItems = exp === 0 && money === 0 && gains.goods.length > 0
    if (paysOnlyItems) this.reveal(false, 'moneyLabel', 'moneyValue', 'expLabel', 'expValue')
    if (showsContribution) this.setTexts({ moneyLabel: '贡献：' })
    showItems(this, 'cell', gains.goods)
  }

  private showSummary(text: Text, note: Text = '') {
    this.setTexts({ descLabel: text, desLabel: note })
    const textLabel = this.find('descLabel', QVLabel)
    const noteLabel = this.find('desLabel', QVLabel)
    const besideText = textLabel.x + textLabel.width + NOTE_GAP
    const furthestRight = this.width - RIGHT_MARGIN - noteLabel.width
    noteLabel.x = Math.min(besideText, furthestRight)
  }

  private showOutcomeFlag(isWon: boolean) {
    this.find('flagIcon', QVSprite).setFrame(isWon ? 'flag/ui_copyWinFlag.png' : 'flag/ui_copyFailFlag.png')
  }

  private showStars(count: number) {
    this.reveal(true, ...STAR_NAMES)
    showRatingStars(this, STAR_NAMES, count)
  }
}

function repeatSweep({ copyId, missionId }: CopySweepInfo) {
  const copy = gameData.allTemplates.copyTemplateList.getCopy(copyId)
  const missionIndex = copy?.missionIds.indexOf(missionId) ?? -1
  if (missionIndex >= 0) facade.copyTester.sweepCopy(copyId, missionIndex)
}

const countEntriesLeft = (copyId: number) => gameData.statInfo.countEntriesLeft(copyId)

function isKnownItem({ templateId }: { templateId: number }) {
  return Boolean(gameData.allTemplates.itemTemplateList.getItem(templateId))
}
