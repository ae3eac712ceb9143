import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { items } from '../../content/ids'
import { isBound } from '../bonds'
import { whispersOf, whisperTo } from '../chat'
import { clientTables } from '../clientTables'
import { areFriends, befriend, friendsOf } from '../friends'
import type { Gift } from '../Inventory'
import { sendLetter } from '../letters'
import { proposalsOf } from '../proposals'
import type { Role } from '../Role'
import type { World } from '../World'
import { Wayfarer } from '../world/Wayfarer'

const { sheJiao_marry, sheJiao_oath } = CommonStaticType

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
    return hero instanceof Wayfarer && hero.isWilling && !isBound(role, 'oath')
  }
  const proposals = proposalsOf(world)
  whispersOf(world).follow((from, to, text) => {
    const wayfarer = world.findHero(to.id)
    if (!(wayfarer instanceof Wayfarer)) return
    wayfarer.decide(() => {
      const player = world.findPlayer(from.id)
      if (!player || !areFriends(from, to)) return
      if (text.includes(MARRY) && to.self.career !== from.self.career) {
        proposals.propose({
          kind: 'marriage',
          suitor: to,
          others: [from],
          grade: cheapest(sheJiao_marry),
          isAA: true,
        })
      } else if (text.includes(SWEAR)) {
        const third = [...friendsOf(from)].find(role => role !== to && mayJoin(role))
        if (third) befriend(to, third)
        const others = third ? [from, third] : [from]
        proposals.propose({ kind: 'oath', suitor: to, others, grade: cheapest(sheJiao_oath), isAA: true })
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

function cheapest(type: number) {
  return clientTables.marryOathTemplateList.getTemplateList(type)!.at(-1)!.id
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
