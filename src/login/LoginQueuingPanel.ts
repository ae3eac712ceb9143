import { gameData } from '../core/roots'
import type { Disposable } from '../ui/widgets/Belongings'
import { QVPanel } from '../ui/widgets/QVPanel'
import type { StartController } from './StartController'

const SECOND = 60
const TWO_SECONDS = 120
/** From this place on nobody gets in today. */
const HOPELESS = 99999
/** How long the button rests after a jump ahead, in seconds. */
const REST = 5

const TEXTS = {
  titleName: '登录排队',
  btnLabel: '我要优先',
  overContent1: '本服务器已经爆满.........',
  overContent2: '请稍后再试，或重新选择其他服务器进行登录',
  'waitGroup/content1': '当前服务器用户过多，正在排队等候进入',
  'waitGroup/content2': '共',
  'waitGroup/content3': '位玩家等候中，您排在',
  'waitGroup/content4': '位',
  'waitGroup/content5': '预计排队时间',
  'waitGroup/content6': '秒... ...',
}

/** The queue in front of a full server. The server tells its length once; from then on it moves here. */
export class LoginQueuingPanel extends QVPanel {
  /** Players let in per second. A server that does not say so lets one in, or the queue would never end. */
  private readonly lowNum = Math.max(1, gameData.lowValue)
  /** The own place, and how many wait in all. */
  private num = 0
  private queuingNum = 0
  /** In seconds. */
  private remainTime = 0

  private readonly rangeA = 50
  private readonly rangeB = 30

  // Frames since the place and the time were last counted.
  private count = 0
  private count1 = 0
  private ticking: Disposable | null = null

  constructor(private readonly controller: StartController) {
    super('loginQueuingPanel.ExportJson', { mask: 100 })
    this.setTexts(TEXTS)
    this.initView()
    this.onPress({ OKBtn__1: this.jumpAhead, closeBtn: () => controller.hideLoginQueuingPanel() })
  }

  initView() {
    this.num = Math.ceil(gameData.selfRankPos * aboutOne())
    const isHopeless = this.num >= HOPELESS
    this.reveal(!isHopeless, 'waitGroup')
    this.reveal(isHopeless, 'overContent1', 'overContent2')
    this.remainTime = Math.floor(this.num / this.lowNum)
    this.queuingNum = Math.ceil(gameData.totalRank * aboutOne()) + this.num
    this.showPlace()
    this.showTime()
    this.ticking = this.eachFrame(this.tick)
  }

  tick() {
    this.count++
    this.count1++
    if (this.count1 === SECOND) {
      this.count1 = 0
      this.remainTime = Math.max(0, this.remainTime - 1)
      this.showTime()
      if (this.remainTime === 0) {
        this.end()
        return
      }
    }
    if (this.count === TWO_SECONDS) {
      this.count = 0
      this.num -= Math.ceil(this.lowNum * aboutOne())
      this.queuingNum += Math.ceil((this.lowNum / 3) * aboutOne())
      if (this.num > 0) this.showPlace()
    }
  }

  /** The labels follow with the next second. */
  private jumpAhead() {
    this.num -= this.rangeB + Math.floor(Math.random() * (this.rangeA - this.rangeB + 1))
    this.remainTime = Math.floor(this.num / this.lowNum)
    this.enable(false, 'OKBtn__1')
    this.afterFrames(REST * SECOND, () => this.enable(true, 'OKBtn__1'))
  }

  private end() {
    this.drop(this.ticking)
    this.controller.connectServer()
    this.controller.hideLoginQueuingPanel()
  }

  private showPlace() {
    this.setTexts({ 'waitGroup/numLabel': this.num, 'waitGroup/queuingNumLabel': this.queuingNum })
  }

  private showTime() {
    this.setTexts({ 'waitGroup/queuingTimeLabel': this.remainTime })
  }
}

/** Nobody believes a queue that moves like a clock. */
function aboutOne() {
  return 0.8 + Math.random() * 0.4
}
