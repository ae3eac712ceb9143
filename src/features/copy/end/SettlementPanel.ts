import { TimeForm } from '../../../core/CountDownUtils'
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
import { describeGodRank, describeResult } from './describeResult'
import { DUEL, openOrigin } from './openOrigin'
import { sumGains } from './sumGains'

/** In seconds, until the window closes by itself. */
const WAIT = 10
const SHORT_WAIT = 5
const STARS = ['starIcon1', 'starIcon2', 'starIcon3']
/** Between what happened and the note behind it. */
const NOTE_GAP = 40
/** Of the board with what was won; a note reaches no farther. */
const MARGIN = 24
const RANK_NOTE: Text = ['（仙位越高奖励越好）', ColorType.green]

/** What a copy, a sweep or a duel has brought, and the way back to where the player entered. */
export class SettlementPanel extends QVPanel {
  private copyId = 0
  private missionIndex = 0
  private sweep: CopySweepInfo | null = null

  /** A sweep needs no switchboard. */
  constructor(private readonly controller?: ScenePanelController) {
    super('settlementPanel.ExportJson')
    this.reveal(false, ...STARS)
    this.setTexts({ titleLabel1: getText('alert.btnTips3'), titleLabel2: getText('SettlementPanel.text9') })
    this.onPress({ closeBtn: this.leave, outBtn: this.leave, againBtn: this.repeat })
    this.follow(facade.dispatcher, EventNames.common_closeOtherPanel, this.closeInCopy)
  }

  initData(copyId: number, bytes: ByteArray) {
    const result = new CopyResult().readFrom(bytes)
    const { XIUXIAN_COPYID, WAIGUAN_COPYID } = gameData.allTemplates.copyTemplateList
    const { text, note, copper = 0, contribution } = describeResult(copyId, result)
    const gains = sumGains(result.gains)
    this.copyId = copyId
    this.missionIndex = result.stage - 1
    this.describe(text, note)
    this.setTexts({ expValue: result.exp + gains.exp, moneyValue: contribution ?? copper + gains.copper })
    if (contribution !== undefined) this.setTexts({ moneyLabel: '贡献：' })
    showItems(this, 'cell', gains.goods)
    if (copyId === XIUXIAN_COPYID) this.showStars()
    const isRepeatable = this.isRepeatable()
    if (!isRepeatable) this.setNoAgain()
    if (isRepeatable && copyId === WAIGUAN_COPYID) {
      this.countTo(this.repeat, WAIT, 'titleLabel2', 'alert.btnTips10')
    } else this.waitToLeave(WAIT)
  }

  initWuShen(bytes: ByteArray) {
    const result = new CopyResult().readFrom(bytes)
    this.copyId = gameData.allTemplates.copyTemplateList.WUSHEN_COPYID
    this.describe(describeGodRank(result))
    this.reveal(false, 'moneyLabel', 'moneyValue', 'expLabel', 'expValue')
    showItems(this, 'cell', result.gains.filter(isKnown))
    this.setNoAgain()
    this.waitToLeave(WAIT)
  }

  initDouShen([isWon, rank, exp, honour, items]: DuelResult) {
    this.copyId = DUEL
    this.showFlag(isWon)
    this.describe(`${isWon ? '挑战胜利新排名' : '挑战失败保持排名'}：第${rank}名`, RANK_NOTE)
    this.setTexts({ expValue: exp, moneyLabel: '荣誉：', moneyValue: honour })
    showItems(this, 'cell', items)
    this.setNoAgain()
    this.waitToLeave(SHORT_WAIT)
  }

  initWarOfKings(bytes: ByteArray) {
    const { isWon, score, gains } = new WarOfKingsResult().readFrom(bytes)
    this.copyId = gameData.allTemplates.copyTemplateList.WANGZHE_COPYID
    this.showFlag(isWon)
    this.describe(isWon ? '战斗胜利！获得100%奖励' : '战斗失利！仅获得50%奖励！', RANK_NOTE)
    this.setTexts({
      expLabel: '积分：',
      expValue: score,
      moneyLabel: gains.length > 0 ? '' : ['（30场后仅能获得积分奖励）', ColorType.green],
      moneyValue: '',
    })
    showItems(this, 'cell', gains)
    this.setNoAgain()
    this.waitToLeave(SHORT_WAIT)
  }

  initSweep(sweep: CopySweepInfo) {
    const isRoad = sweep.copyId === gameData.allTemplates.copyTemplateList.XIUXIAN_COPYID
    const { copper, exp, goods } = sumGains(sweep.itemList)
    this.sweep = sweep
    this.describe(getText(isRoad ? 'SettlementPanel.text1' : 'SettlementPanel.text3'))
    this.setTexts({ expValue: exp, moneyValue: copper, titleLabel2: getText('SettlementPanel.text2') })
    showItems(this, 'cell', goods)
    if (isRoad) this.showStars(STARS.length)
    if (!isRoad || countEntriesLeft(sweep.copyId) === 0) this.setNoAgain()
    this.waitToLeave(WAIT)
  }

  /** There is no second try: the other button stands in the middle. */
  setNoAgain() {
    this.reveal(false, 'againBtn', 'titleLabel2')
    for (const name of ['outBtn', 'titleLabel1']) this.find(name).x = this.width / 2
  }

  // ---- its end

  private waitToLeave(seconds: number) {
    this.countTo(this.leave, seconds, 'titleLabel1', 'alert.btnTips6')
  }

  /** Nothing begins by itself behind another window: it counts anew when that has closed. */
  private countTo(end: () => void, seconds: number, label: string, text: string) {
    const isInView = () => facade.layerManager.isOnTop(this)
    const count = () =>
      this.countDown(label, seconds, {
        form: TimeForm.seconds,
        text,
        onEnd: () => isInView() && end.call(this),
      })
    this.follow(facade.dispatcher, EventNames.global_panelClose, () => isInView() && count())
    count()
  }

  /** What he did before is of no interest in the next copy. */
  private closeInCopy() {
    if (gameData.copyInfo.currentId > 0) this.dispose()
  }

  /** Nobody is led anywhere when the window ends otherwise, as with a logout. */
  private leave() {
    const { copyId, missionIndex, sweep, controller } = this
    this.dispose()
    if (!sweep) openOrigin(copyId, missionIndex, controller)
  }

  private repeat() {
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

  /** Some copies can be entered again from here, as long as an entry is left and costs nothing. */
  private isRepeatable() {
    const { copyId } = this
    const { CAILIAO_COPYID, CAILIAO_COSTLIST, XIUXIAN_COPYID, WAIGUAN_COPYID } =
      gameData.allTemplates.copyTemplateList
    const left = countEntriesLeft(copyId)
    if (copyId === CAILIAO_COPYID) return CAILIAO_COSTLIST[left] === 0
    return left > 0 && (copyId === XIUXIAN_COPYID || copyId === WAIGUAN_COPYID)
  }

  // ---- what it shows

  private describe(text: Text, note: Text = '') {
    this.setTexts({ descLabel: text, desLabel: note })
    const label = this.find('descLabel', QVLabel)
    const desLabel = this.find('desLabel', QVLabel)
    const last = this.width - MARGIN - desLabel.width
    desLabel.x = Math.min(label.x + label.width + NOTE_GAP, last)
  }

  private showFlag(isWon: boolean) {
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

function isKnown({ templateId }: { templateId: number }) {
  return Boolean(gameData.allTemplates.itemTemplateList.getItem(templateId))
}
