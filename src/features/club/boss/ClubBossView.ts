import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ask } from '../../../ui/common/ask'
import { enterOnce } from '../../../ui/common/enterOnce'
import { lightButton } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { NO_COUNT, showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { ClubBossState, isOfficer } from '../clubRecords'
import { BOSS_PRICE } from '../clubRules'
import type { ClubController } from '../window/ClubController'
import { ClubBossItemView } from './ClubBossItemView'

const BOSS_COUNT = 3
/** Positions of the bosses in their row. */
const FIRST_BOSS_POSITION = { x: 2, y: 2 }
const BOSS_SPACING = 220
const REWARD_CELLS = { spacing: 88, max: 5, ...NO_COUNT }

/** Text keys for the button. */
const BUTTON_CAPTIONS: Readonly<Record<number, string>> = {
  [ClubBossState.none]: 'ClubBossView.text1',
  [ClubBossState.starting]: 'ClubBossView.text2',
  [ClubBossState.running]: 'ClubBossView.text2',
  [ClubBossState.over]: 'ClubBossView.text3',
}
const CLUB_TOO_POOR = 'ClubBossView.text7'
const ONLY_OFFICERS_SUMMON = 'ClubBossView.text9'

/** The boss page of the club (伏魔): an officer summons the bosses, then all members can fight them. */
export class ClubBossView extends QVNode {
  constructor(controller: ClubController) {
    super('clubBossView.ExportJson')
    this.setTexts({
      tipsLabel1: getText('ClubBossView.text4'),
      tipsLabel2: getText('ClubBossView.text5'),
      tipsLabel3: getText('ClubBossView.text6'),
      tipLabel: '排名奖励',
    })
    this.showBosses()
    this.onPress({ OKBtn__1: this.summonOrFight, tipBtn: () => controller.showClubBossRankView() })
    this.follow(gameData.clubInfo, EventNames.club_bossInfoUpdate, this.updateView)
    this.updateView()
  }

  /** Shows the bosses, and the rewards that each of them gives. */
  private showBosses() {
    const { copyTemplateList } = gameData.allTemplates
    const { missions = [] } = copyTemplateList.getCopy(copyTemplateList.CLUBBOSS_COPYID) ?? {}
    const { x, y } = FIRST_BOSS_POSITION
    missions.slice(0, BOSS_COUNT).forEach(({ bossId }, i) => {
      this.put('cellList', new ClubBossItemView(bossId)).setPosition(x + BOSS_SPACING * i, y)
    })
    showItems(this, 'cellLayer', missions[0]?.awards[0], REWARD_CELLS)
  }

  private updateView() {
    const { clubBossState, isBossFightOpen } = gameData.clubInfo
    const caption = BUTTON_CAPTIONS[clubBossState]
    if (!caption) return
    this.setTexts({ OKBtn__1: getText(caption) })
    this.enable(clubBossState !== ClubBossState.over, 'OKBtn__1')
    lightButton(this, 'OKBtn__1', isBossFightOpen)
  }

  private summonOrFight() {
    if (gameData.clubInfo.isBossFightOpen) this.enterBossCopy()
    else if (isOfficer(gameData.selfPlayerInfo!.clubJob))
      ask(this, { text: getText('ClubBossView.text8'), yes: this.summonBosses })
    else facade.tipsManager.quickTip.show(getText(ONLY_OFFICERS_SUMMON))
  }

  private enterBossCopy() {
    const { CLUBBOSS_COPYID } = gameData.allTemplates.copyTemplateList
    enterOnce(this, () => facade.copyMessageSender.sendEnterCopy(CLUBBOSS_COPYID), 'OKBtn__1')
  }

  private summonBosses() {
    if (gameData.clubInfo.wealth < BOSS_PRICE) {
      facade.tipsManager.quickTip.show(getText(CLUB_TOO_POOR))
      return
    }
    sendOnce(this, {
      requestId: 'club boss',
      send: () => facade.clubMessageSender.sendClubBossStartCopy(),
      button: 'OKBtn__1',
    })
  }
}
