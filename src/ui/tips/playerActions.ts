import { facade, gameData } from '../../core/roots'
import { AlertKind } from '../../data/AlertKind'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { LevelType } from '../../data/LevelType'
import { PanelTabType } from '../../data/PanelTabType'
import { quoteName } from '../common/markup'

/** The other player for whom the menu was opened. */
export interface MenuTarget {
  readonly userId: number
  readonly serverId: number
  readonly level: number
  readonly vipLevel: number
  readonly nick?: string
  /** The job in the club: 0 member, 1 leader, 2 deputy. */
  readonly job?: number
}

/** Returns true to keep the menu open, for example while a question is open. */
export type PlayerAction = (target: MenuTarget) => unknown

const MEMBER = 0
const LEADER = 1
const DEPUTY = 2

const COMPARE_LOOK = 1

/**
 * Newcomers up to these levels cannot send friend requests to players with a higher VIP level. A message pretends
 * that the request was sent.
 */
const NEWCOMER_LIMITS = { vipLevel: 1, level: 55 }

export function look({ userId, serverId }: MenuTarget) {
  facade.accountMessageSender.sendLook(userId, serverId)
}

export function compare({ userId, serverId }: MenuTarget) {
  if (facade.accountMessageSender.sendLook(userId, serverId)) gameData.lookInfo.lookType = COMPARE_LOOK
}

export function chat({ userId }: MenuTarget) {
  if (!gameData.friendList.getFriend(userId)) {
    showTip('PlayerMenuItem.text1')
    return
  }
  facade.layerManager.uiPanelContainer?.initTabs(PanelTabType.sheJiaoGroup, PanelTabType.sheJiao_friend)
  const { dispatcher } = facade
  dispatcher.tell(EventNames.common_friendSelectItem, userId)
}

export function addFriend({ level, vipLevel, serverId, nick = '' }: MenuTarget) {
  const { vipLevel: ownVip = 0, level: ownLevel = 0 } = gameData.selfPlayerInfo ?? {}
  const isNewcomer = ownVip <= NEWCOMER_LIMITS.vipLevel && ownLevel <= NEWCOMER_LIMITS.level
  if (level < LevelType.shejiaoLevel) {
    showTip('PlayerMenuItem.text2', LevelType.shejiaoLevel)
  } else if (isNewcomer && vipLevel > NEWCOMER_LIMITS.vipLevel) {
    showTip('SelfDataMessageSender.text2')
  } else {
    facade.selfDataMessageSender.sendAddFriend(serverId, nick, 0)
  }
}

/** Asks for confirmation first. By then the menu may be closed, so the callback does not depend on it. */
export function deleteFriend({ userId, nick = '' }: MenuTarget) {
  if (gameData.marryOathInfo.marryId === userId) {
    showTip('PlayerMenuItem.text3')
    return false
  }
  const confirm = () => {
    facade.selfDataMessageSender.sendDeleteFriend(userId)
    facade.tipsManager.hide()
  }
  gameData
    .getAlert()
    .show(AlertKind.okOrCancel, getText('PlayerMenuItem.tips1', quoteName(nick)), null, 0, facade, confirm)
  return true
}

// ---- club actions, which check the player's current job again

export function promote({ userId, job }: MenuTarget) {
  const own = gameData.selfPlayerInfo?.clubJob
  if (own === LEADER && job === DEPUTY) facade.clubMessageSender.sendClubMasterChange(userId)
  else if (own === DEPUTY || (own === LEADER && job === MEMBER))
    facade.clubMessageSender.sendClubJobChange(userId, DEPUTY)
}

export function demote(target: MenuTarget) {
  if (outranks(target)) facade.clubMessageSender.sendClubJobChange(target.userId, MEMBER)
}

export function expel(target: MenuTarget) {
  if (outranks(target)) facade.clubMessageSender.sendClubMemberCick(target.userId)
}

function outranks({ job }: MenuTarget) {
  const own = gameData.selfPlayerInfo?.clubJob
  return own === LEADER || (own === DEPUTY && job === MEMBER)
}

function showTip(key: string, ...values: unknown[]) {
  facade.tipsManager.quickTip.show(getText(key, ...values))
}
