import { items } from '../../content/ids'
import { bondRules, type Refusal } from '../bondRules'
import { type BondKind, hasBond } from '../bonds'
import { whispersOf, whisperTo } from '../chat'
import { clientTables } from '../clientTables'
import { areFriends, befriend, friendsOf } from '../friends'
import type { Gift } from '../Inventory'
import { sendMail } from '../mails'
import type { ActivePlayer } from '../Player'
import { getShare, proposalsOf, Result } from '../proposals'
import type { Role } from '../Role'
import type { World } from '../World'
import { Bot } from '../world/Bot'

const REPLIES = [
  '道友好！今日天气正好，可愿同游？',
  '#aa 道友客气了。',
  '修行路远，且行且珍惜。',
  '改日一同去打副本吧！',
]
/** A bot that is sent one of these words by a friend proposes marriage or an oath. */
const MARRIAGE_WORD = '结缘'
const OATH_WORD = '结义'

/** Bots that are friends of 云中鹤. */
const FRIEND_NICKS = ['一剑霜寒', '风住尘香', '倚天问月']

/** Bots answer their friends, and propose marriage or an oath if a friend mentions it. */
export default function addBotFriends(world: World) {
  whispersOf(world).listen((from, to, text) => {
    const bot = world.findHero(to.id)
    if (!(bot instanceof Bot)) return
    bot.answerInvitation(() => {
      const player = world.findPlayer(from.id)
      if (player && areFriends(from, to)) answerFriend(player, to, text)
    })
  })
  world.veteransCreated.listen(veteran => {
    for (const { role } of world.bots) if (FRIEND_NICKS.includes(role.self.nick)) befriend(veteran, role)
    for (const mail of MAILS) sendMail(veteran, mail)
  })
}

function answerFriend(player: ActivePlayer, bot: Role, text: string) {
  if (text.includes(MARRIAGE_WORD)) propose(player, bot, 'marriage', [player.role])
  else if (text.includes(OATH_WORD)) proposeOath(player, bot)
  else whisperTo(player, bot, REPLIES[Math.floor(bot.world.random() * REPLIES.length)])
}

/** An oath needs three members. The bot asks another bot that is the player's friend, and becomes its friend, too. */
function proposeOath(player: ActivePlayer, bot: Role) {
  const { role } = player
  const third = [...friendsOf(role)].find(friend => friend !== bot && canSwear(friend))
  if (third) befriend(bot, third)
  // Without a third member the proposal is refused, and the bot tells the player why.
  propose(player, bot, 'oath', third ? [role, third] : [role])
}

/** Whether this friend is a bot that can take part in an oath. */
function canSwear(friend: Role) {
  const hero = friend.world.findHero(friend.id)
  const isFreeBot = hero instanceof Bot && hero.acceptsInvitations
  return isFreeBot && friend.self.level >= bondRules.oath.level && !hasBond(friend, 'oath')
}

function propose(player: ActivePlayer, bot: Role, kind: BondKind, others: readonly Role[]) {
  const { id: grade, fee } = findCheapestGrade(kind)
  const refusal = proposalsOf(bot.world).propose({ kind, proposer: bot, others, grade, isAA: true })
  if (refusal !== null) whisperTo(player, bot, explainRefusal(refusal, kind, fee))
}

function findCheapestGrade(kind: BondKind) {
  return clientTables.marryOathTemplateList.getTemplateList(bondRules[kind].type)!.at(-1)!
}

/** The reason for a refusal, as a friend would write it. */
function explainRefusal(refusal: Refusal, kind: BondKind, fee: number) {
  const { level, size } = bondRules[kind]
  const words: Readonly<Record<number, string>> = {
    [Result.levelTooLow]: `我还不到${level}级，道友另择良友吧。`,
    [Result.notFriends]: '还缺一位能同来结义的好友，再结交一位吧。',
    [Result.otherLevelTooLow]: `道友要到${level}级才行，我等你。`,
    [Result.otherTooPoor]: `每人要出${getShare(fee, size)}钻石，绑钻不算，道友的还不够。`,
    [Result.bound]: '我已与他人有约了。',
    [Result.otherBound]: '道友已与他人有约了。',
  }
  return typeof refusal === 'string' ? `${refusal}。` : (words[refusal] ?? '现在不便，稍后再说吧。')
}

/** Mails for 云中鹤, with everything that is needed to marry, to swear an oath, and to part again. */
const MAILS: readonly { title: string; text: string; gifts?: readonly Gift[] }[] = [
  {
    title: '月老来信',
    text: '有缘千里来相会。\n随信附上同心结，愿道友早遇良缘。',
    gifts: [
      [items.loveKnot, 60],
      [items.diamond, 2000],
    ],
  },
  {
    title: '桃园之约',
    text: '义结金兰，同生共死。\n随信附上金兰谱，望道友珍重。',
    gifts: [
      [items.brotherScroll, 60],
      [items.diamond, 2000],
    ],
  },
  { title: '故人相赠', text: '山高水长，后会有期。', gifts: [[items.copper, 10_000_000]] },
  { title: '维护公告', text: '各位道友，本服已于昨夜子时维护完毕，祝仙途顺遂。' },
]
