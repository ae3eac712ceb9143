import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { LevelType } from '../../data/LevelType'
import { PanelTabType } from '../../data/PanelTabType'
import { ClubJob, outranks } from '../../features/club/clubRecords'
import { ask } from '../common/ask'
import { quoteName } from '../common/markup'

/** The other player for whom the menu was opened. */
export interface MenuTarget {
  readonly userId: number
  readonly serverId: number
  readonly level: number
  readonly vipLevel: number
  readonly nick?: string
  /** One of `ClubJob`. */
  readonly job?: number
}

/** The menu closes after the action, unless the action returns 'keepMenu'. */
export type PlayerAction = (target: MenuTarget) => unknown

/** Values of `lookInfo.lookType`: shows the other player alone, or beside the player's own character. */
export const LookType = { inspect: 0, compare: 1 } as const

/**
 * Newcomers up to both of these levels cannot send friend requests to players above this VIP level. A message pretends
 * that the request was sent.
 */
const NEWCOMER_LIMITS = { vipLevel: 1, level: 55 }

export function look({ userId, serverId }: MenuTarget) {
  facade.accountMessageSender.sendLook(userId, serverId)
}

export function compareWithSelf({ userId, serverId }: MenuTarget) {
  if (facade.accountMessageSender.sendLook(userId, serverId)) gameData.lookInfo.lookType = LookType.compare
}

export function chat({ userId }: MenuTarget) {
  if (!gameData.friendList.getFriend(userId)) {
    showTip('PlayerMenuItem.text1')
    return
  }
  facade.layerManager.uiPanelContainer?.initTabs(PanelTabType.sheJiaoGroup, PanelTabType.sheJiao_friend)
  facade.dispatcher.tell(EventNames.common_friendSelectItem, userId)
}

export function addFriend({ level, vipLevel, serverId, nick = '' }: MenuTarget) {
  const self = gameData.selfPlayerInfo
  const isNewcomer =
    (self?.vipLevel ?? 0) <= NEWCOMER_LIMITS.vipLevel && (self?.level ?? 0) <= NEWCOMER_LIMITS.level
  if (level < LevelType.shejiaoLevel) {
    showTip('PlayerMenuItem.text2', LevelType.shejiaoLevel)
  } else if (isNewcomer && vipLevel > NEWCOMER_LIMITS.vipLevel) {
    showTip('SelfDataMessageSender.text2')
  } else {
    facade.selfDataMessageSender.sendAddFriend(serverId, nick, 0)
  }
}

/** Asks for confirmation first. The menu may be closed when the player answers, so `yes` does not use it. */
export function deleteFriend({ userId, nick = '' }: MenuTarget) {
  if (gameData.marryOathInfo.marryId === userId) {
    showTip('PlayerMenuItem.text3')
    return 'closeMenu'
  }
  ask(null, {
    text: getText('PlayerMenuItem.tips1', quoteName(nick)),
    yes: () => {
      facade.selfDataMessageSender.sendDeleteFriend(userId)
      facade.tipsManager.hide()
    },
  })
  return 'keepMenu'
}

// ---- club actions, which check the player's current job again

export function promote({ userId, job }: MenuTarget) {
  const ownJob = gameData.selfPlayerInfo?.clubJob
  const { member, leader, deputy } = ClubJob
  // A promoted deputy becomes the leader, and the player is leader no longer.
  if (ownJob === leader && job === deputy) facade.clubMessageSender.sendClubMasterChange(userId)
  else if (ownJob === deputy || (ownJob === leader && job === member)) {
    facade.clubMessageSender.sendClubJobChange(userId, deputy)
  }
}

export function demote(target: MenuTarget) {
  if (isOfLowerRank(target)) facade.clubMessageSender.sendClubJobChange(target.userId, ClubJob.member)
}

export function expel(target: MenuTarget) {
  if (isOfLowerRank(target)) facade.clubMessageSender.sendClubMemberCick(target.userId)
}

function isOfLowerRank({ job = ClubJob.member }: MenuTarget) {
  return outranks(gameData.selfPlayerInfo?.clubJob ?? ClubJob.member, job)
}

function showTip(key: string, ...values: unknown[]) {
  facade.tipsManager.quickTip.show(getText(key, ...values))
}
