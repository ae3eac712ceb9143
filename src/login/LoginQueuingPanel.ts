import { TimeFormat } from '../core/CountDownUtils'
import { gameData } from '../core/roots'
import { QVPanel } from '../ui/widgets/QVPanel'
import type { StartController } from './StartController'

const QUEUE_MOVE_INTERVAL_SECONDS = 2
/** How many players join the queue for each one who leaves it. */
const NEW_PLAYERS_SHARE = 1 / 3
/** From this place on, the panel says that the server is full instead of showing the queue. */
const SERVER_FULL_FROM_PLACE = 99999
/** The button for jumping ahead is disabled for this long after a jump. */
const JUMP_COOLDOWN_SECONDS = 5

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

/** The login queue of a full server. The server reports its length only once, so the panel simulates how it moves. */
export class LoginQueuingPanel extends QVPanel {
  /** Players who leave the queue per second. At least one, or the queue would never end. */
  private readonly lowNum = Math.max(1, gameData.lowValue)
  /** The player's place in the queue. */
  private num = 0
  /** The number of waiting players that the panel shows. */
  private queuingNum = 0
  /** Seconds until the player is connected. */
  private remainTime = Number.POSITIVE_INFINITY
  /** The value of `remainTime` when the simulated queue last moved. */
  private remainTimeAtLastMove = 0

  /** The most places that the player can skip with one jump ahead. */
  private readonly rangeA = 50
  /** The fewest places that he skips. */
  private readonly rangeB = 30

  constructor(private readonly controller: StartController) {
    super('loginQueuingPanel.ExportJson', { mask: 100 })
    this.setTexts(TEXTS)
    this.initView()
    this.onPress({ OKBtn__1: this.jumpAheadInQueue, closeBtn: () => controller.hideLoginQueuingPanel() })
  }

  initView() {
    // The reported numbers are varied, so that a player who opens the panel again sees a queue that has changed.
    this.num = Math.ceil(gameData.selfRankPos * randomFactor())
    const isServerFull = this.num >= SERVER_FULL_FROM_PLACE
    this.reveal(!isServerFull, 'waitGroup')
    this.reveal(isServerFull, 'overContent1', 'overContent2')
    this.queuingNum = Math.ceil(gameData.totalRank * randomFactor()) + this.num
    this.showPlaceInQueue()
    this.startCountDown()
  }

  /** Counts down to the connection, for at least one second. A jump ahead never makes the time longer. */
  private startCountDown() {
    const secondsInQueue = Math.floor(this.num / this.lowNum)
    this.remainTimeAtLastMove = Math.max(1, Math.min(this.remainTime, secondsInQueue))
    this.countDown('waitGroup/queuingTimeLabel', this.remainTimeAtLastMove, {
      format: TimeFormat.seconds,
      onSecond: this.tick,
      onEnd: this.connect,
    })
  }

  tick(secondsLeft: number) {
    this.remainTime = secondsLeft
    // Several moves are due at once if the page was hidden.
    while (this.remainTimeAtLastMove - secondsLeft >= QUEUE_MOVE_INTERVAL_SECONDS) {
      this.remainTimeAtLastMove -= QUEUE_MOVE_INTERVAL_SECONDS
      this.moveQueue()
    }
    if (this.num > 0) this.showPlaceInQueue()
  }

  /** The player moves ahead, while the number of waiting players grows. */
  private moveQueue() {
    this.num -= Math.ceil(this.lowNum * randomFactor())
    this.queuingNum += Math.ceil(this.lowNum * NEW_PLAYERS_SHARE * randomFactor())
  }

  private jumpAheadInQueue() {
    const possibleJumps = this.rangeA - this.rangeB + 1
    this.num -= this.rangeB + Math.floor(Math.random() * possibleJumps)
    this.startCountDown()
    this.enable(false, 'OKBtn__1')
    this.countDown(null, JUMP_COOLDOWN_SECONDS, { onEnd: () => this.enable(true, 'OKBtn__1') })
  }

  private connect() {
    this.controller.connectServer()
    this.controller.hideLoginQueuingPanel()
  }

  private showPlaceInQueue() {
    this.setTexts({ 'waitGroup/numLabel': this.num, 'waitGroup/queuingNumLabel': this.queuingNum })
  }
}

/** Between 0.8 and 1.2. Makes the simulated queue irregular, like a real one. */
function randomFactor() {
  return 0.8 + Math.random() * 0.4
}
