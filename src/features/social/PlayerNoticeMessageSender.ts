import { facade } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'
import { nameText } from '../../net/nameText'
import { type Codec, i8, i16, i32, list, tuple } from '../../net/wire'
import type { PlayerNoticeManager } from './PlayerNoticeManager'

interface Notice<T extends unknown[]> {
  readonly fields: Codec<T>
  announce(notices: PlayerNoticeManager, bytes: ByteArray): void
}

/** Describes one kind of notice: its fields in the order of the packet, and the call that announces it. */
function notice<T extends unknown[]>(
  fields: Codec<T>,
  tell: (notices: PlayerNoticeManager, ...values: T) => void,
): Notice<T> {
  return { fields, announce: (notices, bytes) => tell(notices, ...fields.read(bytes)) }
}

const itemCounts = list(i8, tuple(i32, i32))

/** By the type number in the packet. */
export const notices = {
  11: notice(tuple(i8, i16, nameText), (to, type, stars, nick) => to.advacneNotice(type, stars, nick)),
  42: notice(tuple(i32, nameText, list(i8, tuple(i32, i16, i16, i16))), (to, bossId, nick, awards) =>
    to.worldBossBeSkill(nick, bossId, awards),
  ),
  45: notice(tuple(), to => to.worldBossNotice(5)),
  46: notice(tuple(), to => to.worldBossNotice(0)),
  49: notice(tuple(nameText, nameText, i16), (to, fallen, killer, count) =>
    to.warShutdown(killer, fallen, count),
  ),
  50: notice(tuple(nameText, i16), (to, nick, count) => to.warKillCount(nick, count)),
  56: notice(tuple(nameText), (to, nick) => to.tanbaoOpenBoxNotice(nick)),
  57: notice(tuple(nameText), (to, nick) => to.zhuoYaoKillBossNotice(nick)),
  61: notice(tuple(i8, nameText, i32), (to, kind, club, monsterId) =>
    to.getZhanQiNotice(kind, club, monsterId),
  ),
  65: notice(tuple(nameText, nameText, i8, i8), (to, club, nick, propertyId, value) =>
    to.familyFightGuWuNotice(nick, club, propertyId, value),
  ),
  67: notice(tuple(nameText, nameText, i8), (to, first, second, ring) => to.marryNotice(first, second, ring)),
  80: notice(tuple(nameText, nameText, nameText, i8), (to, first, second, third, token) =>
    to.oathNotice(first, second, third, token),
  ),
  94: notice(tuple(nameText, itemCounts), (to, nick, items) => to.luckyChouJiangNotice(nick, items)),
  95: notice(tuple(nameText, itemCounts, i16), (to, nick, items, condition) =>
    to.luckyGetJiangNotice(nick, items, condition),
  ),
  96: notice(tuple(nameText, nameText), (to, oldName, newName) => to.playerRenameNotice(oldName, newName)),
  97: notice(tuple(nameText, nameText), (to, nick, club) => to.createClubNotice(nick, club)),
  100: notice(tuple(nameText), (to, nick) => to.zhanShenLoginNotice(nick)),
  101: notice(tuple(i32, nameText), (to, titleId, nick) => to.titleNotice(titleId, nick)),
  102: notice(tuple(nameText, i16), (to, nick, condition) => to.dailyFirstRechargeNotice(nick, condition)),
  103: notice(tuple(i32, nameText), (to, boxId, nick) => to.familyTreasureNotice(nick, boxId)),
  104: notice(tuple(i16, nameText), (to, count, nick) => to.warOfKingsLianZhanNotice(nick, count)),
  106: notice(tuple(nameText), (to, name) => to.clubBossKilledMonsterNotice(name)),
  107: notice(tuple(nameText, nameText, i8), (to, nick, fashion, type) =>
    to.fashionActiveNotice(nick, fashion, type),
  ),
  108: notice(tuple(i8, nameText), (to, layer, nick) => to.wuShenPlayerQuite(nick, layer)),
  109: notice(tuple(), to => to.wuShenFlush()),
  110: notice(tuple(nameText, nameText, i8), (to, first, second, rank) =>
    to.doushendianNotice(first, second, rank),
  ),
}

/** Receives the server's announcements about other players and events. It sends nothing. */
export class PlayerNoticeMessageSender {
  add() {
    facade.messageManager.addSocketHandler(ProtocolCodes.NOTICE_MESSAGE, this.PlayerNoticeReturn, this)
  }

  private PlayerNoticeReturn(bytes: ByteArray) {
    const type = bytes.readShort()
    const known: Readonly<Record<number, Pick<Notice<[]>, 'announce'>>> = notices
    const notice = known[type]
    if (notice) notice.announce(facade.playerNoticeManager, bytes)
    else console.log(`++++++++未处理公告类型：${type}+++++++++`)
  }
}
