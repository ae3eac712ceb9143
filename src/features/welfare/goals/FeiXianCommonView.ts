import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { FeiXianTemplateInfo } from '../../../data/templates/FeiXianTemplateList'
import { RowList } from '../../../ui/common/RowList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showClaim } from '../../../ui/common/showClaim'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { ClaimOrder } from '../ClaimOrder'
import { GoalReward } from '../openMessages'
import { FeiXianCommonItem } from './FeiXianCommonItem'

const DAY_COUNT = 7
/** The index of the goal whose table row also contains the reward for the whole day. */
const DAY_REWARD_GOAL_INDEX = 3

/** The page of one day, with its goals and the reward for the whole day. */
export class FeiXianCommonView extends QVNode {
  private readonly goals: readonly FeiXianTemplateInfo[]
  private readonly rows = new RowList(this, 'listView', {
    make: () => new FeiXianCommonItem(),
    fill: (row, goal: FeiXianTemplateInfo) => row.setData(goal),
    id: goal => goal.type,
    gap: 5,
  })
  private readonly order = new ClaimOrder((goal: FeiXianTemplateInfo) =>
    gameData.feiXianInfo.getClaimState(goal),
  )

  constructor(private readonly day: number) {
    super('feiYuCommonView.ExportJson')
    this.goals = gameData.feiXianInfo.getGoals(day)
    this.showPicture('barBg_Copy0', 'outPic/commonBarBg.png')
    this.setTexts({
      content1: getText('OpenPanel.text1'),
      timeTips: getText('FeiXianPanel.text10', day),
      tipsLabel: getText('FeiXianPanel.text11', this.goals.length),
    })
    this.countDown('timeLabel', getTimeLeft())
    showItems(this, 'cell', this.goals[DAY_REWARD_GOAL_INDEX]?.awardList)
    this.onPress({ getBtn__1: this.claim })
    this.follow(gameData.feiXianInfo, EventNames.playerInfo_feiXianInfo_Update, this.updateView)
    this.updateView()
  }

  updateView() {
    const { feiXianInfo } = gameData
    this.rows.show(this.order.sort(this.goals))
    showClaim(this, feiXianInfo.getDayClaimState(this.day), { button: 'getBtn__1', stamp: 'hasGetFlag' })
  }

  private claim() {
    const send = () => facade.selfDataMessageSender.sendFeiXianGetAward(GoalReward.wholeDay, this.day)
    sendOnce(this, { requestId: `goals of day ${this.day}`, send, button: 'getBtn__1' })
  }
}

/** Seconds until the end of the role's first week, which begins at the midnight before it was created. */
function getTimeLeft() {
  const { serverTime, selfPlayerInfo } = gameData
  const createdAt = Math.floor((selfPlayerInfo?.createRoleTime ?? 0) / 1000)
  const start = createdAt - serverTime.getZeroPassTime(createdAt)
  return start + DAY_COUNT * serverTime.secondsOfDay - serverTime.getSystemTimeSec()
}
