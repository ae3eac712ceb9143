import { TimeForm } from '../core/CountDownUtils'
import { gameData } from '../core/roots'
import { QVPanel } from '../ui/widgets/QVPanel'
import type { StartController } from './StartController'

/** In seconds, from one move of the queue to the next. */
const PACE = 2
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
  /** In seconds, and how many it was when the queue moved last. */
  private remainTime = Number.POSITIVE_INFINITY
  private movedAt = 0

  private readonly rangeA = 50
  private readonly rangeB = 30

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
    this.queuingNum = Math.ceil(gameData.totalRank * aboutOne()) + this.num
    this.showPlace()
    this.wait()
  }

  /**
   * By the clock, so that it moves on while he looks at something else. The first of all waits a second, too, and nobody
   * waits longer for having jumped ahead.
   */
  private wait() {
    this.movedAt = Math.max(1, Math.min(this.remainTime, Math.floor(this.num / this.lowNum)))
    const options = { form: TimeForm.seconds, onSecond: this.tick, onEnd: this.end }
    this.countDown('waitGroup/queuingTimeLabel', this.movedAt, options)
  }

  tick(secondsLeft: number) {
    this.remainTime = secondsLeft
    for (; this.movedAt - secondsLeft >= PACE; this.movedAt -= PACE) {
      this.num -= Math.ceil(this.lowNum * aboutOne())
      this.queuingNum += Math.ceil((this.lowNum / 3) * aboutOne())
    }
    if (this.num > 0) this.showPlace()
  }

  private jumpAhead() {
    this.num -= this.rangeB + Math.floor(Math.random() * (this.rangeA - this.rangeB + 1))
    this.wait()
    this.enable(false, 'OKBtn__1')
    this.countDown(null, REST, { onEnd: () => this.enable(true, 'OKBtn__1') })
  }

  private end() {
    this.controller.connectServer()
    this.controller.hideLoginQueuingPanel()
  }

  private showPlace() {
    this.setTexts({ 'waitGroup/numLabel': this.num, 'waitGroup/queuingNumLabel': this.queuingNum })
  }
}

/** Nobody believes a queue that moves like a clock. */
function aboutOne() {
  return 0.8 + Math.random() * 0.4
}
