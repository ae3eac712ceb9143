import { items } from '../../content/ids'
import { bondRules, type Refusal } from '../bondRules'
import { type BondKind, isBound } from '../bonds'
import { whispersOf, whisperTo } from '../chat'
import { clientTables } from '../clientTables'
import { areFriends, befriend, friendsOf } from '../friends'
import type { Gift } from '../Inventory'
import { sendLetter } from '../letters'
import { getShare, proposalsOf, Result } from '../proposals'
import type { Role } from '../Role'
import type { World } from '../World'
import { Wayfarer } from '../world/Wayfarer'

const REPLIES = [
  '道友好！今日天气正好，可愿同游？',
  '#aa 道友客气了。',
  '修行路远，且行且珍惜。',
  '改日一同去打副本吧！',
]
/** Who writes them to a wayfarer is asked by him. */
const MARRY = '结缘'
const SWEAR = '结义'

const FRIENDS = ['一剑霜寒', '风住尘香', '倚天问月']

/** Wayfarers write back to their friends, and ask them for their hand or an oath when they hear of it. */
export default function addCompanions(world: World) {
  const mayJoin = (role: Role) => {
    const hero = world.findHero(role.id)
    const isOld = role.self.level >= bondRules.oath.level
    return hero instanceof Wayfarer && hero.isWilling && isOld && !isBound(role, 'oath')
  }
  const proposals = proposalsOf(world)
  whispersOf(world).follow((from, to, text) => {
    const wayfarer = world.findHero(to.id)
    if (!(wayfarer instanceof Wayfarer)) return
    wayfarer.decide(() => {
      const player = world.findPlayer(from.id)
      if (!player || !areFriends(from, to)) return
      const propose = (kind: BondKind, others: readonly Role[]) => {
        const { id: grade, fee } = cheapest(kind)
        const refusal = proposals.propose({ kind, suitor: to, others, grade, isAA: true })
        if (refusal !== null) whisperTo(player, to, explain(refusal, kind, fee))
      }
      if (text.includes(MARRY)) propose('marriage', [from])
      else if (text.includes(SWEAR)) {
        const third = [...friendsOf(from)].find(role => role !== to && mayJoin(role))
        if (third) befriend(to, third)
        propose('oath', third ? [from, third] : [from])
      } else {
        const reply = REPLIES[Math.floor(world.chance() * REPLIES.length)]!
        whisperTo(player, to, reply)
      }
    })
  })
  world.spoilt.follow(crane => {
    for (const { role } of world.wayfarers) if (FRIENDS.includes(role.self.nick)) befriend(crane, role)
    for (const [title, text, ...gifts] of LETTERS) sendLetter(crane, { title, text, gifts })
  })
}

function cheapest(kind: BondKind) {
  return clientTables.marryOathTemplateList.getTemplateList(bondRules[kind].type)!.at(-1)!
}

/** What is missing, in a friend's words. */
function explain(refusal: Refusal, kind: BondKind, fee: number) {
  const { level, size } = bondRules[kind]
  const words: Readonly<Record<number, string>> = {
    [Result.tooYoung]: `我还不到${level}级，道友另择良友吧。`,
    [Result.stranger]: '还缺一位能同来结义的好友，再结交一位吧。',
    [Result.otherTooYoung]: `道友要到${level}级才行，我等你。`,
    [Result.otherTooPoor]: `每人要出${getShare(fee, size)}钻石，绑钻不算，道友的还不够。`,
    [Result.bound]: '我已与他人有约了。',
    [Result.otherBound]: '道友已与他人有约了。',
  }
  return typeof refusal === 'string' ? `${refusal}。` : (words[refusal] ?? '现在不便，稍后再说吧。')
}

/** With all that it takes to marry, to swear, and to part again. */
const LETTERS: readonly (readonly [title: string, text: string, ...gifts: Gift[]])[] = [
  [
    '月老来信',
    '有缘千里来相会。\n随信附上同心结，愿道友早遇良缘。',
    [items.loveKnot, 60],
    [items.diamond, 2000],
  ],
  [
    '桃园之约',
    '义结金兰，同生共死。\n随信附上金兰谱，望道友珍重。',
    [items.brotherScroll, 60],
    [items.diamond, 2000],
  ],
  ['故人相赠', '山高水长，后会有期。', [items.copper, 10_000_000]],
  ['维护公告', '各位道友，本服已于昨夜子时维护完毕，祝仙途顺遂。'],
]
