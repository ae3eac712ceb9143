import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import type { Point } from '../../../engine/geometry'
import { PlayerMenuType } from '../../../ui/tips/PlayerMenuTip'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { TouchPhase } from '../../../ui/widgets/TouchPhase'
import { ClubJob, type ClubMemberInfo } from '../clubRecords'

/** `panelType` of a player view that was opened from this list, and returns to it when it closes. */
const FROM_MEMBERS = 13
const DAY = 86400
/** Longer absences are shown as this many days. */
const MAX_DAYS = 6

/** A row of the member list. */
export class ClubMemberItemView extends QVNode {
  private member: ClubMemberInfo | null = null

  constructor() {
    super('clubMemberItemView.ExportJson')
    this.find('handleBtn', QVSprite).addListenerInList(this, this.openMenuOrPlayer)
  }

  setData(member: ClubMemberInfo) {
    const { userId, name, vipLevel, level, gongxian, fight, onlineState, job } = member
    this.member = member
    const color = onlineState ? ColorType.getColorByQuality(0) : ColorType.gray
    this.setTexts({
      playerName: [name, color],
      vipLevel: [vipLevel > 0 ? `VIP${vipLevel}` : '', onlineState ? ColorType.orange : color],
      playerLevel: [level, color],
      playerDevote: [gongxian, color],
      playerFight: [fight, color],
      playerState: [describeState(member), color],
    })
    this.reveal(userId !== gameData.selfPlayerInfo!.userId, 'handleBtn')
    this.reveal(job > ClubJob.member, 'numIcon')
    if (job > ClubJob.member) this.find('numIcon', QVSprite).setFrame(`icon/ui_leagueJob${job}.png`)
  }

  /** Opens the officer's menu for members of a lower rank, and the player view for all others. */
  private openMenuOrPlayer(_button: QVSprite, _phase: TouchPhase, point: Readonly<Point>) {
    const { member } = this
    if (!member) return
    facade.soundManager.playSound(facade.soundManager.BTN)
    const { clubJob } = gameData.selfPlayerInfo!
    const isAbove =
      clubJob === ClubJob.leader || (clubJob === ClubJob.deputy && member.job === ClubJob.member)
    if (isAbove) facade.tipsManager.showPlayerMenuTip(PlayerMenuType.clubMember, member, point)
    else if (facade.accountMessageSender.sendLook(member.userId, member.serverId))
      gameData.lookInfo.panelType = FROM_MEMBERS
  }
}

function describeState({ onlineState, lastOnlineTime }: ClubMemberInfo) {
  if (onlineState) return getText('ClubMemberView.text6')
  const days = Math.floor((gameData.serverTime.getSystemTimeSec() - lastOnlineTime) / DAY)
  if (days < 1) return getText('ClubMemberView.text8')
  return getText('ClubMemberView.text7', Math.min(MAX_DAYS, days))
}
