import { facade } from '../../../core/roots'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { BriefPlayerRecord } from '../../social/BriefPlayerRecord'
import { AnswerMode } from '../clubMessages'

/** A player's application in the list. */
export class ClubRequteInfoItem extends QVNode {
  private userId = 0

  constructor() {
    super('clubRequteInfoItem.ExportJson')
    this.setTexts({ jujueBtn__1: '拒绝', outBtn__1: '同意' })
    this.onPressInList({ jujueBtn__1: this.refuse, outBtn__1: () => this.answer(1) })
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

  private refuse() {
    this.answer(0)
    facade.tipsManager.quickTip.show('拒绝玩家加入家族')
  }

  private answer(decision: number) {
    facade.clubMessageSender.sendClubMemberDeal(decision, this.userId, AnswerMode.one)
  }
}
