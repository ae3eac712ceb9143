import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { attempt } from './attempt'
import { sendSkills } from './growth'
import type { ActivePlayer } from './Player'
import type { World } from './World'

type MessageName = keyof typeof ProtocolCodes
type Send = (player: ActivePlayer) => void

/**
 * The messages that a client receives when it enters the game, in the order that it needs: items before equipment
 * upgrades, friends before their messages, tasks last, since they depend on everything else. Messages that are not
 * listed are sent right before the tasks.
 */
const messageOrder: readonly MessageName[] = [
  'MONEY_UPDATE',
  'SKILL_INIT',
  'ITEM_PLACE_UPDATE',
  'TITLE_LIST_UPDATE',
  'TITLE_CHOOSE',
  'WEAPON_GOD_INFO',
  'WEAPON_STONE_INFO',
  'WEAPON_SOUL_INFO',
  'WEAPON_POT_UPDATE',
  'ADVANCE_UPDATE',
  'PET_INFO_UPDATE',
  'ADVANCE_EQUIP_UPDATE',
  'ADVANCE_SOUL_UPDATE',
  'FASHION_INFO_LIST',
  'TU_JIAN_GET_AWARD',

  'MAIL_UPDATE',
  'FRIEND_LIST_UPDATE',
  'FRIEND_OFF_LINE_MESSAGE',
  'MARRY_INFOUPDATE',
  'OATH_INFO',
  'CHAT_FILT',
  'CLUB_INFO',
  'CLUB_MYDATA',
  'CLUB_APPLY_LIST',
  'CLUB_XINFA_INFO',
  'CLUB_BOSS_COPYINFO',
  'FAMILY_TREASURES_BASE_INFO',
  'FAMILY_TREASURES_MY_TRE',
  'FAMILY_TREASURES_HELP_LIST',
  'HOME_INFO',
  'HOME_PERSON_INFO',

  'COPY_INFO_UPDATE',
  'COPY_RESTINFO',
  'COPY_STARCOUNT',
  'BOSS_UPDATE',
  'COPY_PERSONBOSS_INFO',
  'XUANSHANG_INFO',
  'DOUSHEN_INFO',
  'CITYKING_MOBAI',
  'ACTIVITY_INFO',
  'ACTIVITY_AWARD',
  'ACTIVITY_TOTAL',

  'OPEN_SELFINFO_UPDATE',
  'RETURNGIFT_INFO',
  'DAILY_FIRST_RECHARGE_INFO',
  'MONTH_CARD_INFO',
  'LOGINGIFT_INFO_UPDATE',
  'HOLIDAY_SIGN_INFO',
  'RES_RECOVER_INFO',
  'FEIXIAN_INFO_UPDATE',
  'WAI_XING_CHONG_JIE_INFO',
  'LUKCY_TREASURE_INFO',
  'ONLINE_AWARD_INFO',
  'KUOZHAN_AWARD',

  'VIP_INFO',
  'SHOP_INFOS',
  'ZHUANSHU_GIFT_INFO',
]
const LAST_MESSAGE: MessageName = 'TASK_UPDATE'

/** The messages that a client receives when it enters the game. Each feature adds its own. */
export class LoginData {
  private readonly senderByMessage = new Map<MessageName, Send>()
  private readonly dailyMessages = new Set<MessageName>()

  constructor(world: World) {
    world.register(ProtocolCodes.SELF_DATA_REQUEST, player => {
      if (player.isPlaying()) this.send(player)
    })
    this.add('SKILL_INIT', sendSkills)
  }

  /** Adds the function that sends this message. */
  add(name: MessageName, send: Send) {
    if (this.senderByMessage.has(name)) throw new Error(`Two features send ${name}`)
    this.senderByMessage.set(name, send)
  }

  /** Like `add`, for a message that is also sent after each midnight, when all daily counters have been reset. */
  addDaily(name: MessageName, send: Send) {
    this.add(name, send)
    this.dailyMessages.add(name)
  }

  sendDaily(player: ActivePlayer) {
    this.send(player, this.dailyMessages)
  }

  /** Sends all messages, or only those with these names. */
  send(player: ActivePlayer, names: { has(name: MessageName): boolean } = this.senderByMessage) {
    const senders = [...this.senderByMessage]
      .filter(([name]) => names.has(name))
      .sort(([a], [b]) => orderOf(a) - orderOf(b))
    for (const [name, send] of senders) attempt(name, () => send(player))
  }
}

function orderOf(name: MessageName) {
  if (name === LAST_MESSAGE) return Number.POSITIVE_INFINITY
  const index = messageOrder.indexOf(name)
  return index < 0 ? messageOrder.length : index
}
