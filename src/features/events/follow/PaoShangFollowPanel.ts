import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { ScenePanelController } from '../../hud/ScenePanelController'

const DESCRIPTION_TEXT_ID = 10106
// The goods are delivered as soon as the player is this near to the point.
const DELIVERY_POINT = { x: 264, y: 3224 }
const DELIVERY_DISTANCE = 200
/** A countdown shows the last seconds of the event. */
const COUNT_DOWN_SECONDS = 90
const EXIT_DELAY = 5
// From the window's right edge, and from its middle
const BUTTON_OFFSET = { right: 350, top: 370 }
const TIMER_OFFSET = { left: 150, top: 500 }

/** Shown in the merchant run: a button leads to the delivery point, and tips tell of robberies. */
export class PaoShangFollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.tgpsInfo
  private readonly exit = facade.copyTester.makeExitCallback()
  private readonly endTime
  private goods = this.countGoods()
  private isCounting = false
  private isLeaving = false

  constructor(private readonly controller: ScenePanelController) {
    super('hdPaoShangFollowPanel.ExportJson')
    const { winWidth, winHeight, copyInfo } = gameData
    this.setTexts({ desLabel: facade.descriptTable.getDescript(DESCRIPTION_TEXT_ID) })
    this.find('skillLayer').setPosition(winWidth - BUTTON_OFFSET.right, BUTTON_OFFSET.top - winHeight)
    this.find('timeLayer').setPosition(winWidth / 2 - TIMER_OFFSET.left, TIMER_OFFSET.top - winHeight)
    this.reveal(false, 'timeLayer')
    this.endTime = facade.copyTester.getActivityInfo(copyInfo.currentId)?.endTime ?? 0
    this.onPress({ 'skillLayer/skillIcon': this.walk, 'skillLayer/skillBar': this.walk })
    this.follow(this.model, EventNames.war_tgps_info, this.updateGoods)
    this.follow(this.model, EventNames.war_tgps_award, this.exitAfterCountDown)
    this.follow(controller.sceneInfo.scenePlayerList, EventNames.sceneInfo_selfInfo, this.followSelf)
    this.followSelf()
    this.eachFrame(this.tick)
  }

  private get selfPlayer() {
    return this.controller.sceneInfo.scenePlayerList.selfPlayer
  }

  private get distance() {
    const { selfPlayer } = this
    return selfPlayer
      ? facade.stringUtils.getDistance(selfPlayer.getPos(), DELIVERY_POINT)
      : Number.POSITIVE_INFINITY
  }

  private followSelf() {
    if (this.selfPlayer) this.follow(this.selfPlayer, EventNames.playerInfo_move, this.submitGoods)
  }

  private tick() {
    const left = this.endTime - gameData.serverTime.getZeroPassTime()
    if (this.isCounting || this.isLeaving || left <= 0 || left > COUNT_DOWN_SECONDS) return
    this.isCounting = true
    this.reveal(true, 'timeLayer')
    this.countDown('timeLayer/timeLabel', left, { format: TimeFormat.seconds, textKey: 'common.timeTips3' })
  }

  /** Called with each step of the player. After a refusal the next step tries again. */
  private submitGoods() {
    if (this.model.submitFlag || this.distance >= DELIVERY_DISTANCE) return
    sendOnce(this, {
      requestId: 'merchant goods',
      send: () => {
        this.model.setSubmitFlag(true)
        this.controller.warMessageSender.sendTGPSAward()
      },
      onEnd: () => this.model.setSubmitFlag(this.isLeaving),
    })
  }

  private walk() {
    const { selfPlayer } = this
    if (!selfPlayer || this.distance <= DELIVERY_DISTANCE) return
    const { x, y } = selfPlayer.pathTarget
    if (x === DELIVERY_POINT.x && y === DELIVERY_POINT.y) return
    const { walkTester } = this.controller.sceneModule
    walkTester.walkToPoint(gameData.currentMapId, DELIVERY_POINT, 0, null, true)
  }

  private countGoods() {
    return this.model.infoList.get(gameData.selfPlayerInfo?.userId ?? 0) || -1
  }

  private updateGoods() {
    const goods = this.countGoods()
    if (goods < 0) return
    const gain = this.goods > 0 ? goods - this.goods : 0
    this.goods = goods
    if (gain > 0) facade.tipsManager.quickTip.show(`劫货成功，获得${gain}份货物`)
    if (gain < 0) facade.tipsManager.quickTip.show(`被人劫货，损失${-gain}份货物`)
  }

  private exitAfterCountDown() {
    this.isLeaving = true
    // The countdown to the exit appears in the same place.
    this.reveal(false, 'timeLayer')
    this.controller.showOverCountDownView(EXIT_DELAY, '货物提交，即将退出', this.exit, this)
    this.controller.sceneModule.attackTester.stopAFK()
  }
}
