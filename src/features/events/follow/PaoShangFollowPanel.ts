import { TimeForm } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { ScenePanelController } from '../../hud/ScenePanelController'

const DESCRIPTION = 10106
/** Where the goods are handed in, as soon as somebody comes so near. */
const GOAL = { x: 264, y: 3224 }
const REACH = 200
/** The last seconds of the event are counted. */
const LAST_SECONDS = 90
const FAREWELL = 5
/** From the right edge of the window, and from the middle of it. */
const BUTTON = { right: 350, top: 370 }
const TIME = { left: 150, top: 500 }

/** The merchants' way: leads to where the goods are handed in, and tells who robbed whom. */
export class PaoShangFollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.tgpsInfo
  private readonly exit = facade.copyTester.makeExit()
  private readonly endTime
  private goods = this.countGoods()
  private isCounting = false
  private isLeaving = false

  constructor(private readonly controller: ScenePanelController) {
    super('hdPaoShangFollowPanel.ExportJson')
    const { winWidth, winHeight, copyInfo } = gameData
    this.setTexts({ desLabel: facade.descriptTable.getDescript(DESCRIPTION) })
    this.find('skillLayer').setPosition(winWidth - BUTTON.right, BUTTON.top - winHeight)
    this.find('timeLayer').setPosition(winWidth / 2 - TIME.left, TIME.top - winHeight)
    this.reveal(false, 'timeLayer')
    this.endTime = facade.copyTester.getActivityInfo(copyInfo.currentId)?.endTime ?? 0
    this.onPress({ 'skillLayer/skillIcon': this.walk, 'skillLayer/skillBar': this.walk })
    this.follow(this.model, EventNames.war_tgps_info, this.updateGoods)
    this.follow(this.model, EventNames.war_tgps_award, this.leave)
    this.follow(controller.sceneInfo.scenePlayerList, EventNames.sceneInfo_selfInfo, this.followSelf)
    this.followSelf()
    this.eachFrame(this.tick)
  }

  private get self() {
    return this.controller.sceneInfo.scenePlayerList.selfPlayer
  }

  private get distance() {
    const { self } = this
    return self ? facade.stringUtils.getDistance(self.getPos(), GOAL) : Number.POSITIVE_INFINITY
  }

  private followSelf() {
    if (this.self) this.follow(this.self, EventNames.playerInfo_move, this.submit)
  }

  private tick() {
    const left = this.endTime - gameData.serverTime.getZeroPassTime()
    if (this.isCounting || this.isLeaving || left <= 0 || left > LAST_SECONDS) return
    this.isCounting = true
    this.reveal(true, 'timeLayer')
    this.countDown('timeLayer/timeLabel', left, { form: TimeForm.seconds, text: 'common.timeTips3' })
  }

  /** With the first step near the goal, once for each stay. Who is refused may try again. */
  private submit() {
    if (this.model.submitFlag || this.distance >= REACH) return
    sendOnce(this, {
      what: 'merchant goods',
      send: () => {
        this.model.setSubmitFlag(true)
        this.controller.warMessageSender.sendTGPSAward()
      },
      onEnd: () => this.model.setSubmitFlag(this.isLeaving),
    })
  }

  private walk() {
    const { self } = this
    if (!self || this.distance <= REACH) return
    const { x, y } = self.pathTarget
    if (x === GOAL.x && y === GOAL.y) return
    const { walkTester } = this.controller.sceneModule
    walkTester.walkToPoint(gameData.currentMapId, GOAL, 0, null, true)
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

  private leave() {
    this.isLeaving = true
    // The count-down to the exit stands there, too.
    this.reveal(false, 'timeLayer')
    this.controller.showOverCountDownView(FAREWELL, '货物提交，即将退出', this.exit, this)
    this.controller.sceneModule.attackTester.stopAFK()
  }
}
