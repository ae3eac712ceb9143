import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { ScenePanelController } from '../../hud/ScenePanelController'

const DESCRIPTION_TEXT_ID = 10106
const DELIVERY_POINT = { x: 264, y: 3224 }
/** The goods are delivered as soon as the player is this near to the point. */
const DELIVERY_DISTANCE = 200
/** A countdown shows the last seconds of the event. */
const COUNT_DOWN_SECONDS = 90
/** Seconds until the player is led out. */
const EXIT_DELAY = 5
/** `right` is the distance from the right edge of the window. */
const BUTTON_POSITION = { right: 350, y: 370 }
/** `left` is how far the timer is to the left of the window's middle. */
const TIMER_POSITION = { left: 150, y: 500 }

/** Shown in the merchant run (跑商): a button leads to the delivery point, and tips tell of robberies. */
export class PaoShangFollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.tgpsInfo
  private readonly exit = facade.copyTester.makeExitCallback()
  /** When the event ends, in seconds after midnight. */
  private readonly endTime
  private ownGoodsCount = this.countGoods()
  /** `ending`: the last seconds of the event. `leaving`: the goods are delivered, and the player will be led out. */
  private phase: 'running' | 'ending' | 'leaving' = 'running'

  constructor(private readonly controller: ScenePanelController) {
    super('hdPaoShangFollowPanel.ExportJson')
    const { winWidth, winHeight, copyInfo } = gameData
    this.setTexts({ desLabel: facade.descriptTable.getDescript(DESCRIPTION_TEXT_ID) })
    // The panel is at the upper edge of the window, but its button and its timer belong in the lower half.
    this.find('skillLayer').setPosition(winWidth - BUTTON_POSITION.right, BUTTON_POSITION.y - winHeight)
    this.find('timeLayer').setPosition(winWidth / 2 - TIMER_POSITION.left, TIMER_POSITION.y - winHeight)
    this.reveal(false, 'timeLayer')
    this.endTime = facade.copyTester.getActivityInfo(copyInfo.currentId)?.endTime ?? 0
    this.onPress({ 'skillLayer/skillIcon': this.walkToGoal, 'skillLayer/skillBar': this.walkToGoal })
    this.follow(this.model, EventNames.war_tgps_info, this.updateGoods)
    this.follow(this.model, EventNames.war_tgps_award, this.exitAfterCountDown)
    this.follow(controller.sceneInfo.scenePlayerList, EventNames.sceneInfo_selfInfo, this.followPlayerSteps)
    this.followPlayerSteps()
    this.eachFrame(this.showLastSeconds)
  }

  private get selfPlayer() {
    return this.controller.sceneInfo.scenePlayerList.selfPlayer
  }

  /** Listens to the player's steps. Called again when the server has put him on the map anew. */
  private followPlayerSteps() {
    if (this.selfPlayer) this.follow(this.selfPlayer, EventNames.playerInfo_move, this.submitGoods)
  }

  // ---- the way to the delivery point

  private get distanceToGoal() {
    const { selfPlayer } = this
    return selfPlayer
      ? facade.stringUtils.getDistance(selfPlayer.getPos(), DELIVERY_POINT)
      : Number.POSITIVE_INFINITY
  }

  private walkToGoal() {
    const { selfPlayer } = this
    if (!selfPlayer || this.distanceToGoal <= DELIVERY_DISTANCE) return
    const isOnTheWay = facade.stringUtils.pointsEqual(selfPlayer.pathTarget, DELIVERY_POINT)
    if (isOnTheWay) return
    const { walkTester } = this.controller.sceneModule
    walkTester.walkToPoint(gameData.currentMapId, DELIVERY_POINT, 0, null, true)
  }

  /** Delivers the goods near the delivery point. Called at each step, so a refused delivery is tried again. */
  private submitGoods() {
    if (this.model.submitFlag || this.distanceToGoal >= DELIVERY_DISTANCE) return
    sendOnce(this, {
      requestId: 'merchant goods',
      send: () => {
        this.model.setSubmitFlag(true)
        this.controller.warMessageSender.sendTGPSAward()
      },
      onEnd: () => {
        const isAccepted = this.phase === 'leaving'
        this.model.setSubmitFlag(isAccepted)
      },
    })
  }

  // ---- robberies

  /** 0 if the player has no goods, or the server has not sent them yet. */
  private countGoods() {
    return this.model.infoList.get(gameData.selfPlayerInfo?.userId ?? 0) ?? 0
  }

  private updateGoods() {
    const formerGoods = this.ownGoodsCount
    const goods = this.countGoods()
    if (goods === 0) return
    this.ownGoodsCount = goods
    // The goods that the player has at the start do not come from a robbery.
    if (formerGoods > 0) this.showRobberyTip(goods - formerGoods)
  }

  private showRobberyTip(gain: number) {
    if (gain > 0) facade.tipsManager.quickTip.show(`劫货成功，获得${gain}份货物`)
    if (gain < 0) facade.tipsManager.quickTip.show(`被人劫货，损失${-gain}份货物`)
  }

  // ---- the end

  private showLastSeconds() {
    if (this.phase !== 'running') return
    const secondsLeft = this.endTime - gameData.serverTime.getZeroPassTime()
    if (secondsLeft <= 0 || secondsLeft > COUNT_DOWN_SECONDS) return
    this.phase = 'ending'
    this.reveal(true, 'timeLayer')
    this.countDown('timeLayer/timeLabel', secondsLeft, {
      format: TimeFormat.seconds,
      textKey: 'common.timeTips3',
    })
  }

  /** Called when the server has accepted the goods. */
  private exitAfterCountDown() {
    this.phase = 'leaving'
    // The time left in the event would be behind the countdown to the exit.
    this.reveal(false, 'timeLayer')
    this.controller.showOverCountDownView(EXIT_DELAY, '货物提交，即将退出', this.exit, this)
    this.controller.sceneModule.attackTester.stopAFK()
  }
}
