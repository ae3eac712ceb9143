import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { BriefPlayerRecord } from '../../social/BriefPlayerRecord'
import { AnswerMode, Decision } from '../clubMessages'
import { ClubRequteInfoItem } from './ClubRequteInfoItem'

/** When all applications are answered at once, one answer is sent in this many frames. */
const FRAMES_PER_ANSWER = 6
const REFUSED_TIP = '拒绝玩家加入家族'

/** The panel with the applications to the player's club. Officers answer them one by one, or all at once. */
export class ClubRequteInfoView extends QVPanel {
  private readonly rows = new RowList(this, 'listView', {
    id: (applicant: BriefPlayerRecord) => applicant.userId,
    make: () => new ClubRequteInfoItem(),
    fill: (row, applicant) => row.setData(applicant),
    gap: [0, 4],
  })
  private applicants: readonly BriefPlayerRecord[] = []
  // State while all applications are answered, from the last one in the list to the first
  private unansweredCount = 0
  private decisionForAll: number = Decision.refuse
  private framesSinceAnswer = 0

  constructor() {
    super('clubRequteInfoView.ExportJson', { mask: 150 })
    this.setTexts({
      titleLabel: getText('ClubRequteInfoView.text1'),
      jujueBtn__1: getText('ClubRequteInfoView.text2'),
      outBtn__1: getText('ClubRequteInfoView.text3'),
      cotent1: getText('ClubRequteInfoView.text4'),
      cotent2: getText('ClubRequteInfoView.text5'),
      cotent3: getText('ClubRequteInfoView.text6'),
      cotent4: getText('ClubRequteInfoView.text7'),
    })
    this.onPress({
      closeBtn: this.dispose,
      jujueBtn__1: () => this.answerAll(Decision.refuse, REFUSED_TIP),
      outBtn__1: () => this.answerAll(Decision.accept, getText('ClubInfo.text19')),
    })
    this.follow(gameData.clubInfo, EventNames.club_applyList_update, this.initView)
    this.initView()
  }

  private initView() {
    this.applicants = gameData.clubInfo.applys.toSorted(
      (one, other) => other.vipLevel - one.vipLevel || other.level - one.level,
    )
    this.unansweredCount = this.applicants.length
    this.rows.show(this.applicants)
  }

  private answerAll(decision: number, tip: string) {
    facade.tipsManager.quickTip.show(tip)
    this.decisionForAll = decision
    this.eachFrame(this.tick)
  }

  /** Answers one application every `FRAMES_PER_ANSWER`. */
  private tick() {
    this.framesSinceAnswer = (this.framesSinceAnswer + 1) % FRAMES_PER_ANSWER
    if (this.framesSinceAnswer === 0) this.answerNext()
  }

  /** Closes the panel after the last answer, or if the list was cleared because the player has left his club. */
  private answerNext() {
    this.unansweredCount--
    const applicant = this.applicants[this.unansweredCount]
    if (!applicant || gameData.clubInfo.applys.length === 0) this.dispose()
    else facade.clubMessageSender.sendClubMemberDeal(this.decisionForAll, applicant.userId, AnswerMode.all)
  }
}
