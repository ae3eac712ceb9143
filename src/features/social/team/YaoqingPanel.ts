import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ClubMemberInfo } from '../../club/clubRecords'
import type { TeamKind } from '../../copy/teamMessages'
import { Career } from '../Career'
import { showHead } from '../showPlayer'

/** The recipients of an invitation: one player, or all online members of the club, or all online friends. */
const Recipients = { one: 0, club: 1, friends: 2 }
/** Time between two invitations to the whole club or to all friends. */
const COOLDOWN_SECONDS = 10
/** The user id in an invitation to many players. */
const NOBODY = 0

const FRIEND_FLAG = 'flag/ui_friendFlag.png'
const CLUB_FLAG = 'flag/ui_clubChatTip.png'

/** A player who can be invited. */
interface Candidate {
  userId: number
  nick: string
  level: number
  career: number
  isFriend: boolean
}

/** The panel in which the leader of a team invites (邀请) friends and club members. */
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
      yaoqingBtn1: () => this.inviteAll(Recipients.club),
      yaoqingBtn2: () => this.inviteAll(Recipients.friends),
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
    if (isInClub()) facade.clubMessageSender.sendClubMember()
    this.update()
  }

  private update() {
    this.rows.show(listCandidates())
  }

  private makeRow({ userId }: Candidate) {
    const row = new InvitationItem()
    onClickInList(row, () => this.invite(userId), this)
    return row
  }

  /** Sends the invitation and closes the panel. The server's reply shows a tip with the result. */
  private invite(userId: number, recipients = Recipients.one) {
    facade.copyMessageSender.sendTeamPlayer(this.kind, userId, recipients)
    this.dispose()
  }

  private inviteAll(recipients: number) {
    gameData.yaoqingTime = gameData.serverTime.getSystemTimeSec()
    this.invite(NOBODY, recipients)
  }

  /** During the cooldown the two buttons are disabled and show the seconds that are left. */
  private updateCooldown() {
    const passedSeconds = gameData.serverTime.getSystemTimeSec() - gameData.yaoqingTime
    const secondsLeft = COOLDOWN_SECONDS - passedSeconds
    this.enable(secondsLeft <= 0, 'yaoqingBtn1', 'yaoqingBtn2')
    if (secondsLeft <= 0) {
      this.showSecondsLeft('')
      return
    }
    this.showSecondsLeft(secondsLeft)
    this.countDown(null, secondsLeft, { onSecond: this.showSecondsLeft, onEnd: this.updateCooldown })
  }

  private showSecondsLeft(seconds: number | '') {
    this.setTexts({ yaoqingBtn1: `邀请族员${seconds}`, yaoqingBtn2: `邀请好友${seconds}` })
  }
}

function isInClub() {
  return gameData.selfPlayerInfo!.clubId > 0
}

/** Online friends, then online club members who are not friends. */
function listCandidates(): Candidate[] {
  const friends = gameData.friendList.getOnlineList().map(({ info }) => {
    const { userId, nick, level, career } = info
    return { userId, nick, level, career, isFriend: true }
  })
  const listedIds = [gameData.selfPlayerInfo?.userId, ...friends.map(({ userId }) => userId)]
  const clubMembers = isInClub() ? gameData.clubInfo.members : []
  const otherMembers = clubMembers.filter(
    ({ userId, onlineState }) => onlineState && !listedIds.includes(userId),
  )
  return [...friends, ...otherMembers.map(toCandidate)]
}

/** The list of club members does not contain their careers, so they all have the same portrait. */
function toCandidate({ userId, name, level }: ClubMemberInfo): Candidate {
  return { userId, nick: name, level, career: Career.male, isFriend: false }
}

class InvitationItem extends QVNode {
  constructor() {
    super('invitationItem.ExportJson')
  }

  show({ nick, level, career, isFriend }: Candidate) {
    this.setTexts({ nameLabel: nick, levelLabel: `Lv.${level}` })
    showHead(this, 'headIcon', career)
    this.find('flagImg', QVSprite).setFrame(isFriend ? FRIEND_FLAG : CLUB_FLAG)
  }
}
