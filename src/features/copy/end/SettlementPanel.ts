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
import { XiuxianCopyInfo } from '../XiuxianCopyInfo'
import { describeResult, describeWarOfGodsRank } from './describeResult'
import { DUEL_ID, reopenOriginTab } from './openOrigin'
import { sumGains } from './sumGains'

/** Seconds until the window closes by itself. */
const CLOSE_DELAY = 10
const SHORT_CLOSE_DELAY = 5
const STARS = ['starIcon1', 'starIcon2', 'starIcon3']
/** Between the summary and the note to its right. */
const NOTE_GAP = 40
/** The note stays at least this far from the right edge. */
const RIGHT_MARGIN = 24
const RANK_NOTE: Text = ['（仙位越高奖励越好）', ColorType.green]

/** The result window of a copy, a sweep or a duel. Closing it reopens the tab that the player came from. */
export class SettlementPanel extends QVPanel {
  private copyId = 0
  private missionIndex = 0
  private sweep: CopySweepInfo | null = null

  /** The result of a sweep needs no controller. */
  constructor(private readonly controller?: ScenePanelController) {
    super('settlementPanel.ExportJson')
    this.reveal(false, ...STARS)
    this.setTexts({ titleLabel1: getText('alert.btnTips3'), titleLabel2: getText('SettlementPanel.text9') })
    this.onPress({
      closeBtn: this.closeAndReturn,
      outBtn: this.closeAndReturn,
      againBtn: this.closeAndRepeat,
    })
    this.follow(facade.dispatcher, EventNames.common_closeOtherPanel, this.closeWhenInCopy)
  }

  initData(copyId: number, bytes: ByteArray) {
    const result = new CopyResult().readFrom(bytes)
    const { XIUXIAN_COPYID, WAIGUAN_COPYID } = gameData.allTemplates.copyTemplateList
    const { text, note, copper = 0, contribution } = describeResult(copyId, result)
    const gains = sumGains(result.gains)
    this.copyId = copyId
    this.missionIndex = result.stage - 1
    this.showSummary(text, note)
    this.setTexts({ expValue: result.exp + gains.exp, moneyValue: contribution ?? copper + gains.copper })
    if (contribution !== undefined) this.setTexts({ moneyLabel: '贡献：' })
    showItems(this, 'cell', gains.goods)
    if (copyId === XIUXIAN_COPYID) this.showStars()
    const isRepeatable = this.isRepeatable()
    if (!isRepeatable) this.setNoAgain()
    if (isRepeatable && copyId === WAIGUAN_COPYID) {
      this.startCountDown(this.closeAndRepeat, CLOSE_DELAY, 'titleLabel2', 'alert.btnTips10')
    } else this.leaveAfter(CLOSE_DELAY)
  }

  initWuShen(bytes: ByteArray) {
    const result = new CopyResult().readFrom(bytes)
    this.copyId = gameData.allTemplates.copyTemplateList.WUSHEN_COPYID
    this.showSummary(describeWarOfGodsRank(result))
    this.reveal(false, 'moneyLabel', 'moneyValue', 'expLabel', 'expValue')
    showItems(this, 'cell', result.gains.filter(isKnownItem))
    this.setNoAgain()
    this.leaveAfter(CLOSE_DELAY)
  }

  initDouShen([isWon, rank, exp, honour, items]: DuelResult) {
    this.copyId = DUEL_ID
    this.showOutcomeFlag(isWon)
    this.showSummary(`${isWon ? '挑战胜利新排名' : '挑战失败保持排名'}：第${rank}名`, RANK_NOTE)
    this.setTexts({ expValue: exp, moneyLabel: '荣誉：', moneyValue: honour })
    showItems(this, 'cell', items)
    this.setNoAgain()
    this.leaveAfter(SHORT_CLOSE_DELAY)
  }

  initWarOfKings(bytes: ByteArray) {
    const { isWon, score, gains } = new WarOfKingsResult().readFrom(bytes)
    this.copyId = gameData.allTemplates.copyTemplateList.WANGZHE_COPYID
    this.showOutcomeFlag(isWon)
    this.showSummary(isWon ? '战斗胜利！获得100%奖励' : '战斗失利！仅获得50%奖励！', RANK_NOTE)
    this.setTexts({
      expLabel: '积分：',
      expValue: score,
      moneyLabel: gains.length > 0 ? '' : ['（30场后仅能获得积分奖励）', ColorType.green],
      moneyValue: '',
    })
    showItems(this, 'cell', gains)
    this.setNoAgain()
    this.leaveAfter(SHORT_CLOSE_DELAY)
  }

  initSweep(sweep: CopySweepInfo) {
    const isRoad = sweep.copyId === gameData.allTemplates.copyTemplateList.XIUXIAN_COPYID
    const { copper, exp, goods } = sumGains(sweep.itemList)
    this.sweep = sweep
    this.showSummary(getText(isRoad ? 'SettlementPanel.text1' : 'SettlementPanel.text3'))
    this.setTexts({ expValue: exp, moneyValue: copper, titleLabel2: getText('SettlementPanel.text2') })
    showItems(this, 'cell', goods)
    if (isRoad) this.showStars(STARS.length)
    if (!isRoad || countEntriesLeft(sweep.copyId) === 0) this.setNoAgain()
    this.leaveAfter(CLOSE_DELAY)
  }

  /** Hides the button for another run, and moves the exit button to the middle. */
  setNoAgain() {
    this.reveal(false, 'againBtn', 'titleLabel2')
    for (const name of ['outBtn', 'titleLabel1']) this.find(name).x = this.width / 2
  }

  // ---- closing

  private leaveAfter(seconds: number) {
    this.startCountDown(this.closeAndReturn, seconds, 'titleLabel1', 'alert.btnTips6')
  }

  /** Calls `end` after the countdown, unless another window covers this one. When that closes, it counts anew. */
  private startCountDown(end: () => void, seconds: number, label: string, text: string) {
    const isInView = () => facade.layerManager.isOnTop(this)
    const count = () =>
      this.countDown(label, seconds, {
        format: TimeFormat.seconds,
        textKey: text,
        onEnd: () => isInView() && end.call(this),
      })
    this.follow(facade.dispatcher, EventNames.global_panelClose, () => isInView() && count())
    count()
  }

  /** The result is outdated once the player is in the next copy. */
  private closeWhenInCopy() {
    if (gameData.copyInfo.currentId > 0) this.dispose()
  }

  /** Only this way leads the player back, not the disposal of the window at a logout. */
  private closeAndReturn() {
    const { copyId, missionIndex, sweep, controller } = this
    this.dispose()
    if (!sweep) reopenOriginTab(copyId, missionIndex, controller)
  }

  private closeAndRepeat() {
    const { copyId, missionIndex, sweep } = this
    this.dispose()
    if (!sweep) {
      facade.copyTester.enterCopy(copyId, missionIndex)
      return
    }
    const copy = gameData.allTemplates.copyTemplateList.getCopy(sweep.copyId)
    const index = copy?.missionIds.indexOf(sweep.missionId) ?? -1
    if (index >= 0) facade.copyTester.sweepCopy(sweep.copyId, index)
  }

  /** Some copies can be entered again from here while a free entry is left. */
  private isRepeatable() {
    const { copyId } = this
    const { CAILIAO_COPYID, CAILIAO_COSTLIST, XIUXIAN_COPYID, WAIGUAN_COPYID } =
      gameData.allTemplates.copyTemplateList
    const left = countEntriesLeft(copyId)
    if (copyId === CAILIAO_COPYID) return CAILIAO_COSTLIST[left] === 0
    return left > 0 && (copyId === XIUXIAN_COPYID || copyId === WAIGUAN_COPYID)
  }

  // ---- content

  private showSummary(text: Text, note: Text = '') {
    this.setTexts({ descLabel: text, desLabel: note })
    const label = this.find('descLabel', QVLabel)
    const desLabel = this.find('desLabel', QVLabel)
    const last = this.width - RIGHT_MARGIN - desLabel.width
    desLabel.x = Math.min(label.x + label.width + NOTE_GAP, last)
  }

  private showOutcomeFlag(isWon: boolean) {
    this.find('flagIcon', QVSprite).setFrame(isWon ? 'flag/ui_copyWinFlag.png' : 'flag/ui_copyFailFlag.png')
  }

  private showStars(count = this.countStars()) {
    this.reveal(true, ...STARS)
    for (const name of STARS.slice(0, count)) this.find(name, QVSprite).setFrame('icon/ui_startIcon5.png')
  }

  private countStars() {
    const run = gameData.copyInfo.getCopyInfo(this.copyId)
    return run instanceof XiuxianCopyInfo ? run.currentStar : 0
  }
}

const countEntriesLeft = (copyId: number) => gameData.statInfo.countEntriesLeft(copyId)

function isKnownItem({ templateId }: { templateId: number }) {
  return Boolean(gameData.allTemplates.itemTemplateList.getItem(templateId))
}
