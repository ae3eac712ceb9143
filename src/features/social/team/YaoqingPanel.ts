import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { TeamKind } from '../../copy/teamMessages'
import { showHead } from '../showPlayer'

/** The recipients of an invitation. */
const Group = { one: 0, club: 1, friends: 2 }
/** Seconds between two invitations of a whole group. */
const COOLDOWN_SECONDS = 10

interface Candidate {
  userId: number
  nick: string
  level: number
  career: number
  isFriend: boolean
}

/** The list of friends and club members whom the leader can invite into his team. */
export class YaoqingPanel extends QVPanel {
  private readonly rows = new RowList(this, 'itemscrollView__1', {
    make: (player: Candidate) => this.makeRow(player),
    id: ({ userId }) => userId,
    fill: (row, player) => row.show(player),
    columns: 2,
    empty: 'tipsLabel',
  })

  constructor(
    _controller: unknown,
    private readonly kind: TeamKind,
  ) {
    super('invitationPanel.ExportJson', { mask: 100, closesWithMap: true })
    this.setTexts({ tipsLabel: '当前没有好友或家族成员在线！' })
    this.onPress({
      closeBtn: this.dispose,
      yaoqingBtn1: () => this.inviteAll(Group.club),
      yaoqingBtn2: () => this.inviteAll(Group.friends),
    })
    const { clubInfo, friendList, selfPlayerInfo } = gameData
    this.follow(clubInfo, EventNames.club_memberList_update, this.update)
    this.follow(clubInfo, EventNames.club_memberList_update_Kick, this.update)
    this.follow(friendList, EventNames.common_friendListUpdate, this.update)
    this.follow(friendList, EventNames.common_friendStateUpdate, this.update)
    this.follow(selfPlayerInfo!, EventNames.playerInfo_club, this.requestMembers)
    this.requestMembers()
    this.updateCooldown()
  }

  private requestMembers() {
    if (isMember()) facade.clubMessageSender.sendClubMember()
    this.update()
  }

  private update() {
    this.rows.show(listCandidates())
  }

  private makeRow({ userId }: Candidate) {
    const row = new InvitationItem()
    onClickInList(row, () => this.invite(userId, Group.one), this)
    return row
  }

  /** The server's reply tells the player how it went. */
  private invite(userId: number, group: number) {
    facade.copyMessageSender.sendTeamPlayer(this.kind, userId, group)
    this.dispose()
  }

  private inviteAll(group: number) {
    gameData.yaoqingTime = gameData.serverTime.getSystemTimeSec()
    this.invite(0, group)
  }

  private updateCooldown() {
    const passed = gameData.serverTime.getSystemTimeSec() - gameData.yaoqingTime
    const isResting = passed < COOLDOWN_SECONDS
    this.enable(!isResting, 'yaoqingBtn1', 'yaoqingBtn2')
    this.showSeconds(isResting ? COOLDOWN_SECONDS - passed : '')
    if (!isResting) return
    this.countDown(null, COOLDOWN_SECONDS - passed, {
      onSecond: this.showSeconds,
      onEnd: this.updateCooldown,
    })
  }

  private showSeconds(seconds: number | string) {
    this.setTexts({ yaoqingBtn1: `邀请族员${seconds}`, yaoqingBtn2: `邀请好友${seconds}` })
  }
}

const isMember = () => gameData.selfPlayerInfo!.clubId > 0

/** Online friends, and online club members who are not friends. */
function listCandidates(): Candidate[] {
  const friends = gameData.friendList.getOnlineList().map(({ info }) => {
    const { userId, nick, level, career } = info
    return { userId, nick, level, career, isFriend: true }
  })
  const known = [gameData.selfPlayerInfo?.userId, ...friends.map(({ userId }) => userId)]
  const members = (isMember() ? gameData.clubInfo.members : [])
    .filter(({ userId, onlineState }) => onlineState && !known.includes(userId))
    .map(({ userId, name, level }) => ({ userId, nick: name, level, career: 1, isFriend: false }))
  return [...friends, ...members]
}

class InvitationItem extends QVNode {
  constructor() {
    super('invitationItem.ExportJson')
  }

  show({ nick, level, career, isFriend }: Candidate) {
    this.setTexts({ nameLabel: nick, levelLabel: `Lv.${level}` })
    showHead(this, 'headIcon', career)
    this.find('flagImg', QVSprite).setFrame(`flag/ui_${isFriend ? 'friendFlag' : 'clubChatTip'}.png`)
  }
}
