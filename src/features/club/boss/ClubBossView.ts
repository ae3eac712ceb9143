import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ask } from '../../../ui/common/ask'
import { enterOnce } from '../../../ui/common/enterOnce'
import { lightButton } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { ClubBossState, ClubJob } from '../clubRecords'
import { BOSS_PRICE } from '../clubRules'
import type { ClubController } from '../window/ClubController'
import { ClubBossItemView } from './ClubBossItemView'

const BOSSES = 3
const CARD_PITCH = 220
const CELLS = { spacing: 88, max: 5, count: -1 }

const CAPTIONS: Readonly<Record<number, string>> = {
  [ClubBossState.none]: 'ClubBossView.text1',
  [ClubBossState.starting]: 'ClubBossView.text2',
  [ClubBossState.running]: 'ClubBossView.text2',
  [ClubBossState.over]: 'ClubBossView.text3',
}

/** The boss page of the club: an officer summons the bosses, then all members can enter the fight. */
export class ClubBossView extends QVNode {
  constructor(controller: ClubController) {
    super('clubBossView.ExportJson')
    this.setTexts({
      tipsLabel1: getText('ClubBossView.text4'),
      tipsLabel2: getText('ClubBossView.text5'),
      tipsLabel3: getText('ClubBossView.text6'),
      tipLabel: '排名奖励',
    })
    const { copyTemplateList } = gameData.allTemplates
    const { missions = [] } = copyTemplateList.getCopy(copyTemplateList.CLUBBOSS_COPYID) ?? {}
    showItems(this, 'cellLayer', missions[0]?.awards[0], CELLS)
    missions.slice(0, BOSSES).forEach(({ bossId }, i) => {
      this.put('cellList', new ClubBossItemView(bossId)).setPosition(2 + CARD_PITCH * i, 2)
    })
    this.onPress({ OKBtn__1: this.pressButton, tipBtn: () => controller.showClubBossRankView() })
    this.follow(gameData.clubInfo, EventNames.club_bossInfoUpdate, this.updateView)
    this.updateView()
  }

  private updateView() {
    const { clubBossState, isBossNear } = gameData.clubInfo
    const caption = CAPTIONS[clubBossState]
    if (!caption) return
    this.setTexts({ OKBtn__1: getText(caption) })
    this.enable(clubBossState !== ClubBossState.over, 'OKBtn__1')
    lightButton(this, 'OKBtn__1', isBossNear)
  }

  private pressButton() {
    const { isBossNear } = gameData.clubInfo
    if (isBossNear) this.enter()
    else if (gameData.selfPlayerInfo!.clubJob === ClubJob.member)
      facade.tipsManager.quickTip.show(getText('ClubBossView.text9'))
    else ask(this, { text: getText('ClubBossView.text8'), yes: this.summon })
  }

  private enter() {
    const { CLUBBOSS_COPYID } = gameData.allTemplates.copyTemplateList
    const enter = () => facade.copyMessageSender.sendEnterCopy(CLUBBOSS_COPYID)
    enterOnce(this, enter, 'OKBtn__1')
  }

  private summon() {
    const call = () => facade.clubMessageSender.sendClubBossStartCopy()
    if (gameData.clubInfo.wealth < BOSS_PRICE) facade.tipsManager.quickTip.show(getText('ClubBossView.text7'))
    else sendOnce(this, { requestId: 'club boss', send: call, button: 'OKBtn__1' })
  }
}
