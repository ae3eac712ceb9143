import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { AlertKind } from '../../../data/AlertKind'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { ask } from '../../../ui/common/ask'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { showItem } from '../../../ui/common/showItem'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { getOwnRank } from '../../player/getOwnRank'
import { getMaxImpHuntExperience } from '../eventRules'
import type { ZhuoYaoItemInfo } from '../ZhuoYaoInfo'

const BOX_COUNT = 3
const IMP_KINDS_PER_BOX = 3
/** In seconds. Longer times are invalid, and the countdown shows 0. */
const MAX_COUNT_DOWN_SECONDS = 1_000_000
/** `left` is how far the timer is to the left of the window's middle. */
const TIMER_POSITION = { left: 150, y: -160 }
/** Seconds until the player is led out. */
const EXIT_DELAY = 5

/** Shown in the imp hunt: three boxes, each for a number of imps of three kinds. Full boxes are claimed at once. */
export class ZhuoyaoFollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.zhuoyaoInfo
  private readonly exit = facade.copyTester.makeExitCallback()
  private hasAnnouncedExit = false

  constructor(private readonly controller: ScenePanelController) {
    super('hdZhuoYaoFollowPanel.ExportJson')
    this.setTexts({ desLabel: '获得经验:' })
    this.find('timeLayer').setPosition(gameData.winWidth / 2 - TIMER_POSITION.left, TIMER_POSITION.y)
    this.boxes.forEach(({ template }, i) => {
      // Each box has one reward for each immortal rank.
      const [id, count = 1] = template.awardList[getOwnRank() - 1] ?? []
      if (id) showItem(this, `box${i + 1}`, [id, count])
    })
    this.follow(this.model, EventNames.war_zhuoyao_info, this.updateBoxes)
    this.follow(this.model, EventNames.war_zhuoyao_monsterTime, this.updateTime)
    this.updateTime()
    this.updateBoxes()
  }

  private updateTime() {
    const left = this.model.monsterTime - gameData.serverTime.getSystemTimeSec()
    const seconds = left > 0 && left < MAX_COUNT_DOWN_SECONDS ? left : 0
    this.countDown('timeLayer/timeLabel', seconds, {
      format: TimeFormat.seconds,
      textKey: 'common.timeTips3',
    })
  }

  private get boxes() {
    return this.model.items.slice(0, BOX_COUNT)
  }

  /** Called when the player has caught imps or claimed a box. */
  private updateBoxes() {
    const { boxes } = this
    this.showExperience()
    boxes.forEach((box, i) => {
      this.showBox(box, i)
      this.claimIfFull(box)
    })
    const areAllClaimed = boxes.length === BOX_COUNT && boxes.every(isClaimed)
    if (areAllClaimed && !this.hasAnnouncedExit) this.announceExit()
  }

  private showExperience() {
    const { getWanCount } = facade.stringUtils
    const exp = getWanCount(this.model.exp)
    const maxExp = getWanCount(getMaxImpHuntExperience(getOwnRank()))
    this.setTexts({ expLabel: `${exp}/${maxExp}` })
  }

  private showBox(box: ZhuoYaoItemInfo, index: number) {
    const firstLabel = index * IMP_KINDS_PER_BOX + 1
    box.monsters.forEach(({ hasCount, needCount }, kind) => {
      const color = hasCount >= needCount ? ColorType.lightGreen : ColorType.red
      this.setTexts({ [`label${firstLabel + kind}`]: [`${hasCount}/${needCount}`, color] })
    })
    this.reveal(isClaimed(box), `hasGotFlag${index + 1}`)
  }

  private claimIfFull(box: ZhuoYaoItemInfo) {
    if (!box.isComplete() || box.hasGet || box.hasSend) return
    box.hasSend = true
    this.controller.warMessageSender.sendZhuoYaoGetAward(box.id)
  }

  private announceExit() {
    this.hasAnnouncedExit = true
    const text = '恭喜你获得了所有捉妖奖励啦，即将自动退出活动地图！'
    ask(this, { kind: AlertKind.ok, text, yes: this.exit, seconds: EXIT_DELAY })
  }
}

const isClaimed = (box: ZhuoYaoItemInfo) => box.isComplete() && box.hasGet
