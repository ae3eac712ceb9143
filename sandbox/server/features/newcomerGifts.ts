import { CategoryType } from '../../../src/data/CategoryType'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { AwardTemplateInfo } from '../../../src/data/templates/AwardTemplateList'
import { onlineAwardReply, onlineAwardRequest } from '../../../src/features/welfare/openMessages'
import { welcomeGifts } from '../../../src/features/welfare/welcomeGifts'
import * as messages from '../../../src/features/welfare/welfareMessages'
import { blessings } from '../../content/blessings'
import { items } from '../../content/ids'
import { claim } from '../claims'
import { sendItems } from '../goods'
import { sendStrength } from '../growth'
import type { Gift } from '../Inventory'
import { keep } from '../keep'
import { sendLetter } from '../letters'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { findItemRow, rowsOf } from '../rows'
import type { World } from '../World'

const WelcomeState = { taken: 1, waiting: 2 }
const PACK_GIFT = 24
const CLAIM = 2
const WELCOME_LETTER = {
  title: '初入仙途',
  text: '仙路漫漫，道友珍重。\n随信附上少许盘缠。结伴而行，方能走得更远。',
  gifts: [
    [items.copper, 10_000],
    [items.strengthStone, 5],
  ] as Gift[],
}

const habitsOf = keep((_world: World) => ({ greetsNobody: false }))
const giftsOf = keep(({ world }: Role) => ({
  isWelcomed: habitsOf(world).greetsNobody,
  hasPackGift: false,
}))

/** Gifts that come once, and those for the time that somebody spends here. */
export default function addNewcomerGifts(world: World) {
  world.entered.follow(sendWelcome)
  world.answer(messages.welcomeRequest, takeWelcome)

  world.ownData.add('KUOZHAN_AWARD', sendPackGift)
  world.answer(messages.packGiftRequest, (player, { state }) => {
    if (state === CLAIM) takePackGift(player)
    else sendPackGift(player)
  })

  world.entered.follow(({ role }) => startOnline(role))
  world.left.follow(({ role }) => {
    timesOf(role).spent = countOnline(role)
  })
  world.day.follow(() => {
    for (const role of world.roles.values()) {
      Object.assign(timesOf(role), { stage: 0, spent: 0, since: world.clock.seconds })
    }
  })
  world.ownData.addDaily('ONLINE_AWARD_INFO', sendOnline)
  world.answer(onlineAwardRequest, takeOnline)
}

// ---- the welcome

function takeWelcome(player: Playing) {
  const gifts = giftsOf(player.role)
  claim(player, {
    refusal: gifts.isWelcomed && '已领取',
    gifts: welcomeGifts[player.role.self.career] ?? [],
    take() {
      gifts.isWelcomed = true
      strengthenWorn(player)
      sendLetter(player.role, WELCOME_LETTER)
    },
    tell: sendWelcome,
  })
}

/** He has the same weapon in his hand, which is strengthened in place of the new one: nobody could put that on. */
function strengthenWorn(player: Playing) {
  const { inventory } = player.role
  const worn = inventory.findWorn(CategoryType.WEAPON)
  const given = inventory
    .listBag(CommonStaticType.bagType_bagEquip)
    .find(({ templateId, qhLevel }) => templateId === worn?.templateId && qhLevel > worn.qhLevel)
  if (!worn || !given) return
  const { qhLevel } = worn
  worn.qhLevel = given.qhLevel
  given.qhLevel = qhLevel
  for (const weapon of [worn, given]) inventory.note(weapon)
  sendItems(player)
  sendStrength(player)
}

/** The first map looks for it. */
function sendWelcome(player: Playing) {
  const { isWelcomed } = giftsOf(player.role)
  player.post(messages.welcomeReply, { state: isWelcomed ? WelcomeState.taken : WelcomeState.waiting })
}

/** For tests of anything else: nobody finds the gift that stands before a newcomer. */
export function skipWelcome(world: World) {
  habitsOf(world).greetsNobody = true
}

// ---- the extension packs

function takePackGift(player: Playing) {
  const gifts = giftsOf(player.role)
  claim(player, {
    refusal: gifts.hasPackGift && '已领取',
    gifts: rowsOf(AwardTemplateInfo).find(({ type }) => type === PACK_GIFT)?.awardList ?? [],
    take: () => (gifts.hasPackGift = true),
    tell: sendPackGift,
  })
}

function sendPackGift(player: Playing) {
  player.post(messages.packGiftReply, { state: Number(giftsOf(player.role).hasPackGift) })
}

// ---- time online

/** How long he has to be here for each stage of a day, in seconds, and what it brings. */
const stages = [60, 300, 900, 1800, 3600].map((seconds, i) => ({
  seconds,
  gifts: [
    [items.copper, 20000 * (i + 1)],
    [items.strengthStone, 5 * (i + 1)],
    [Object.values(blessings)[i % 4], 1],
    [items.boundDiamond, 10 * (i + 1)],
  ],
}))
const ALL_TAKEN = -1

/** Seconds that he has spent for his stage before the time since which he is here. */
const timesOf = keep((_role: Role) => ({ stage: 0, spent: 0, since: 0 }))

function startOnline(role: Role) {
  timesOf(role).since = role.world.clock.seconds
}

function countOnline(role: Role) {
  const { spent, since } = timesOf(role)
  return spent + role.world.clock.seconds - since
}

function takeOnline(player: Playing) {
  const { role } = player
  const times = timesOf(role)
  const stage = stages[times.stage]
  claim(player, {
    refusal: (!stage || countOnline(role) < stage.seconds) && '时间未到',
    gifts: stage?.gifts ?? [],
    take() {
      Object.assign(times, { stage: times.stage + 1, spent: 0 })
      startOnline(role)
    },
    tell: sendOnline,
  })
}

function sendOnline(player: Playing) {
  const { stage, spent, since } = timesOf(player.role)
  const { seconds = 0, gifts = [] } = stages[stage] ?? {}
  player.post(onlineAwardReply, {
    time: stages[stage] ? since + seconds - spent : ALL_TAKEN,
    items: gifts.map(([id = 0, count = 0]) => [id, count, 0, findItemRow(id)?.quality ?? 0]),
  })
}
