import { facade } from '../../../core/roots'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { BriefPlayerRecord } from '../../social/BriefPlayerRecord'
import { AnswerMode, Decision } from '../clubMessages'

/** A player's application, with the buttons to accept and to refuse it. */
export class ClubRequteInfoItem extends QVNode {
  private userId = 0

  constructor() {
    super('clubRequteInfoItem.ExportJson')
    this.setTexts({ jujueBtn__1: '拒绝', outBtn__1: '同意' })
    this.onPressInList({ jujueBtn__1: this.refuse, outBtn__1: this.accept })
  }

  setData({ userId, name, vipLevel, level, fight }: BriefPlayerRecord) {
    this.userId = userId
    this.setTexts({
      playerName: name,
      vipLevel: vipLevel > 0 ? `VIP${vipLevel}` : '',
      playerLevel: level,
      playerFight: fight,
    })
  }

  /** Accepts the applicant. The server's reply shows the tip. */
  private accept() {
    this.answer(Decision.accept)
  }

  private refuse() {
    this.answer(Decision.refuse)
    facade.tipsManager.quickTip.show('拒绝玩家加入家族')
  }

  private answer(decision: number) {
    facade.clubMessageSender.sendClubMemberDeal(decision, this.userId, AnswerMode.one)
  }
}
