import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import type { Point } from '../../../engine/geometry'
import { onClickInList } from '../../../ui/common/onClick'
import { PlayerMenuType } from '../../../ui/tips/PlayerMenuTip'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { TouchPhase } from '../../../ui/widgets/TouchPhase'
import { type ClubMemberInfo, isOfficer, outranks } from '../clubRecords'

/** When a player view with this `panelType` closes, the member list opens again. */
const MEMBER_LIST_PANEL_TYPE = 13
const SECONDS_PER_DAY = 86400
/** Members who were offline for longer are shown as offline for this many days. */
const MAX_SHOWN_DAYS_OFFLINE = 6

/** A member in the list of club members. */
export class ClubMemberItemView extends QVNode {
  private member: ClubMemberInfo | null = null

  constructor() {
    super('clubMemberItemView.ExportJson')
    onClickInList(this.find('handleBtn', QVSprite), this.openMenuOrPlayer, this)
  }

  setData(member: ClubMemberInfo) {
    const { userId, name, vipLevel, level, gongxian, fight, onlineState: isOnline, job } = member
    this.member = member
    const color = isOnline ? ColorType.getColorByQuality(0) : ColorType.gray
    const vipColor = isOnline ? ColorType.orange : color
    this.setTexts({
      playerName: [name, color],
      vipLevel: [vipLevel > 0 ? `VIP${vipLevel}` : '', vipColor],
      playerLevel: [level, color],
      playerDevote: [gongxian, color],
      playerFight: [fight, color],
      playerState: [describeState(member), color],
    })
    const isSelf = userId === gameData.selfPlayerInfo!.userId
    this.reveal(!isSelf, 'handleBtn')
    this.reveal(isOfficer(job), 'numIcon')
    if (isOfficer(job)) this.find('numIcon', QVSprite).setFrame(`icon/ui_leagueJob${job}.png`)
  }

  /** Opens the officer's menu if the player has a higher job than the member, otherwise the player view. */
  private openMenuOrPlayer(_button: QVSprite, _phase: TouchPhase, point: Readonly<Point>) {
    const { member } = this
    if (!member) return
    if (outranks(gameData.selfPlayerInfo!.clubJob, member.job)) {
      facade.tipsManager.showPlayerMenuTip(PlayerMenuType.clubMember, member, point)
      return
    }
    const wasRequested = facade.accountMessageSender.sendLook(member.userId, member.serverId)
    if (wasRequested) gameData.lookInfo.panelType = MEMBER_LIST_PANEL_TYPE
  }
}

/** Whether the member is online, or for how many days he has been offline. */
function describeState({ onlineState, lastOnlineTime }: ClubMemberInfo) {
  if (onlineState) return getText('ClubMemberView.text6')
  const secondsOffline = gameData.serverTime.getSystemTimeSec() - lastOnlineTime
  const days = Math.floor(secondsOffline / SECONDS_PER_DAY)
  if (days < 1) return getText('ClubMemberView.text8')
  return getText('ClubMemberView.text7', Math.min(MAX_SHOWN_DAYS_OFFLINE, days))
}
