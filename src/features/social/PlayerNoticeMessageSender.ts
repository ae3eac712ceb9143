import { facade } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'
import { nameStr } from '../../net/nameStr'
import { type Codec, i8, i16, i32, list, tuple } from '../../net/wire'
import type { PlayerNoticeManager } from './PlayerNoticeManager'

/** The kinds of announcements, by their number in the message. */
export const NoticeType = {
  companionUpgraded: 11,
  worldBossKilled: 42,
  worldBossSoon: 45,
  worldBossBack: 46,
  streakEnded: 49,
  killStreak: 50,
  largeChestOpened: 56,
  impBossKilled: 57,
  bannerCaptured: 61,
  clubEncouraged: 65,
  marriage: 67,
  oath: 80,
  luckyDraw: 94,
  luckyDrawReward: 95,
  playerRenamed: 96,
  clubCreated: 97,
  strongestPlayerOnline: 100,
  titleFound: 101,
  dailyPayment: 102,
  treasureHelpWanted: 103,
  kingsStreak: 104,
  clubBossKilled: 106,
  fashionActivated: 107,
  swordsDropped: 108,
  newSwords: 109,
  duelRankReached: 110,
} as const

interface Notice<Values extends unknown[]> {
  /** The fields of the message, in their order. */
  readonly fields: Codec<Values>
  /** Reads the fields and shows the announcement. */
  announce(manager: PlayerNoticeManager, bytes: ByteArray): void
}

function notice<Values extends unknown[]>(
  fields: Codec<Values>,
  show: (manager: PlayerNoticeManager, ...values: Values) => void,
): Notice<Values> {
  return { fields, announce: (manager, bytes) => show(manager, ...fields.read(bytes)) }
}

/** Item ids with their counts. */
const itemCounts = list(i8, tuple(i32, i32))
/** World bosses are announced this many minutes before they return. */
const BOSS_WARNING_MINUTES = 5

/** For each kind of announcement, the fields of its message, and the method that shows it. */
export const notices = {
  [NoticeType.companionUpgraded]: notice(tuple(i8, i16, nameStr), (to, type, stars, nick) =>
    to.advacneNotice(type, stars, nick),
  ),
  [NoticeType.worldBossKilled]: notice(
    tuple(i32, nameStr, list(i8, tuple(i32, i16, i16, i16))),
    (to, bossId, nick, awards) => to.worldBossBeSkill(nick, bossId, awards),
  ),
  [NoticeType.worldBossSoon]: notice(tuple(), to => to.worldBossNotice(BOSS_WARNING_MINUTES)),
  [NoticeType.worldBossBack]: notice(tuple(), to => to.worldBossNotice(0)),
  [NoticeType.streakEnded]: notice(tuple(nameStr, nameStr, i16), (to, fallen, killer, count) =>
    to.warShutdown(killer, fallen, count),
  ),
  [NoticeType.killStreak]: notice(tuple(nameStr, i16), (to, nick, count) => to.warKillCount(nick, count)),
  [NoticeType.largeChestOpened]: notice(tuple(nameStr), (to, nick) => to.tanbaoOpenBoxNotice(nick)),
  [NoticeType.impBossKilled]: notice(tuple(nameStr), (to, nick) => to.zhuoYaoKillBossNotice(nick)),
  [NoticeType.bannerCaptured]: notice(tuple(i8, nameStr, i32), (to, kind, club, monsterId) =>
    to.getZhanQiNotice(kind, club, monsterId),
  ),
  [NoticeType.clubEncouraged]: notice(tuple(nameStr, nameStr, i8, i8), (to, club, nick, propertyId, value) =>
    to.familyFightGuWuNotice(nick, club, propertyId, value),
  ),
  [NoticeType.marriage]: notice(tuple(nameStr, nameStr, i8), (to, first, second, ring) =>
    to.marryNotice(first, second, ring),
  ),
  [NoticeType.oath]: notice(tuple(nameStr, nameStr, nameStr, i8), (to, first, second, third, token) =>
    to.oathNotice(first, second, third, token),
  ),
  [NoticeType.luckyDraw]: notice(tuple(nameStr, itemCounts), (to, nick, items) =>
    to.luckyChouJiangNotice(nick, items),
  ),
  [NoticeType.luckyDrawReward]: notice(tuple(nameStr, itemCounts, i16), (to, nick, items, condition) =>
    to.luckyGetJiangNotice(nick, items, condition),
  ),
  [NoticeType.playerRenamed]: notice(tuple(nameStr, nameStr), (to, oldName, newName) =>
    to.playerRenameNotice(oldName, newName),
  ),
  [NoticeType.clubCreated]: notice(tuple(nameStr, nameStr), (to, nick, club) =>
    to.createClubNotice(nick, club),
  ),
  [NoticeType.strongestPlayerOnline]: notice(tuple(nameStr), (to, nick) => to.zhanShenLoginNotice(nick)),
  [NoticeType.titleFound]: notice(tuple(i32, nameStr), (to, titleId, nick) => to.titleNotice(titleId, nick)),
  [NoticeType.dailyPayment]: notice(tuple(nameStr, i16), (to, nick, condition) =>
    to.dailyFirstRechargeNotice(nick, condition),
  ),
  [NoticeType.treasureHelpWanted]: notice(tuple(i32, nameStr), (to, boxId, nick) =>
    to.familyTreasureNotice(nick, boxId),
  ),
  [NoticeType.kingsStreak]: notice(tuple(i16, nameStr), (to, count, nick) =>
    to.warOfKingsLianZhanNotice(nick, count),
  ),
  [NoticeType.clubBossKilled]: notice(tuple(nameStr), (to, name) => to.clubBossKilledMonsterNotice(name)),
  [NoticeType.fashionActivated]: notice(tuple(nameStr, nameStr, i8), (to, nick, fashion, type) =>
    to.fashionActiveNotice(nick, fashion, type),
  ),
  [NoticeType.swordsDropped]: notice(tuple(i8, nameStr), (to, layer, nick) =>
    to.wuShenPlayerQuite(nick, layer),
  ),
  [NoticeType.newSwords]: notice(tuple(), to => to.wuShenFlush()),
  [NoticeType.duelRankReached]: notice(tuple(nameStr, nameStr, i8), (to, first, second, rank) =>
    to.doushendianNotice(first, second, rank),
  ),
}

/** Receives the server's announcements about players and events. Unlike other message senders, it sends nothing. */
export class PlayerNoticeMessageSender {
  add() {
    facade.messageManager.addSocketHandler(ProtocolCodes.NOTICE_MESSAGE, this.PlayerNoticeReturn, this)
  }

  private PlayerNoticeReturn(bytes: ByteArray) {
    const type = bytes.readShort()
    const noticesByType: Readonly<Record<number, Pick<Notice<[]>, 'announce'>>> = notices
    const notice = noticesByType[type]
    if (notice) notice.announce(facade.playerNoticeManager, bytes)
    else console.log(`++++++++未处理公告类型：${type}+++++++++`)
  }
}
