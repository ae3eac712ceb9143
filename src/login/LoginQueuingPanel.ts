import { facade, gameData } from '../core/roots'
import { onClick } from '../ui/common/onClick'
import { QVImageView } from '../ui/widgets/QVImageView'
import { QVLabel } from '../ui/widgets/QVLabel'
import { QVPanel } from '../ui/widgets/QVPanel'
import { QVSprite } from '../ui/widgets/QVSprite'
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
}
const WAITING_TEXTS = {
  content1: '当前服务器用户过多，正在排队等候进入',
  content2: '共',
  content3: '位玩家等候中，您排在',
  content4: '位',
  content5: '预计排队时间',
  content6: '秒... ...',
}

/** The queue in front of a full server. The server tells its length once; from then on it moves here. */
export class LoginQueuingPanel extends QVPanel {
  override modeValue = 100
  private readonly waitGroup = this.find('waitGroup')
  private readonly numLabel = this.find('numLabel', QVLabel, this.waitGroup)
  private readonly queuingNumLabel = this.find('queuingNumLabel', QVLabel, this.waitGroup)
  private readonly queuingTimeLabel = this.find('queuingTimeLabel', QVLabel, this.waitGroup)
  private readonly priorityBtn = this.find('OKBtn__1', QVImageView)

  /** Players let in per second. A server that does not say so lets one in, or the queue would never end. */
  private readonly lowNum = Math.max(1, gameData.lowValue)
  /** The own place, and how many wait in all. */
  private num = 0
  private queuingNum = 0
  /** In seconds. */
  private remainTime = 0

  private readonly rangeA = 50
  private readonly rangeB = 30

  // Frames since the place and the time were last counted, and since the button last counted a second.
  private count = 0
  private count1 = 0
  private btnCount = 0
  private btnTime = REST

  constructor(private readonly controller: StartController) {
    super('loginQueuingPanel.ExportJson')
    for (const [name, text] of Object.entries(TEXTS)) this.find(name, QVLabel).text = text
    for (const [name, text] of Object.entries(WAITING_TEXTS)) {
      this.find(name, QVLabel, this.waitGroup).text = text
    }
    this.initView()
    onClick(this.priorityBtn, this.jumpAhead, this)
    onClick(this.find('closeBtn', QVSprite), () => controller.hideLoginQueuingPanel(), this)
  }

  initView() {
    this.num = Math.ceil(gameData.selfRankPos * aboutOne())
    const isHopeless = this.num >= HOPELESS
    this.waitGroup.visible = !isHopeless
    this.find('overContent1').visible = this.find('overContent2').visible = isHopeless
    this.remainTime = Math.floor(this.num / this.lowNum)
    this.queuingNum = Math.ceil(gameData.totalRank * aboutOne()) + this.num
    this.showPlace()
    this.showTime()
    facade.ticker.addTick(this.tick, this)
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

  btnTick() {
    if (++this.btnCount < SECOND) return
    this.btnCount = 0
    if (--this.btnTime > 0) return
    this.btnTime = REST
    facade.ticker.removeTick(this.btnTick, this)
    facade.stringUtils.setQVBtnEnabled(this.priorityBtn, true, 1)
  }

  override dispose() {
    facade.ticker.removeTick(this.tick, this)
    facade.ticker.removeTick(this.btnTick, this)
    super.dispose()
  }

  /** The labels follow with the next second. */
  private jumpAhead() {
    this.num -= this.rangeB + Math.floor(Math.random() * (this.rangeA - this.rangeB + 1))
    this.remainTime = Math.floor(this.num / this.lowNum)
    facade.stringUtils.setQVBtnEnabled(this.priorityBtn, false, 0)
    facade.ticker.addTick(this.btnTick, this)
  }

  private end() {
    facade.ticker.removeTick(this.tick, this)
    this.controller.connectServer()
    this.controller.hideLoginQueuingPanel()
  }

  private showPlace() {
    this.numLabel.text = String(this.num)
    this.queuingNumLabel.text = String(this.queuingNum)
  }

  private showTime() {
    this.queuingTimeLabel.text = String(this.remainTime)
  }
}

/** Nobody believes a queue that moves like a clock. */
function aboutOne() {
  return 0.8 + Math.random() * 0.4
}
