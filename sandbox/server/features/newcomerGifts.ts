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
import { sendLetter } from '../letters'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { findItemRow, rowsOf } from '../rows'
import type { World } from '../World'

const WelcomeState = { taken: 1, waiting: 2 }
const PACK_AWARD_TYPE = 24
const CLAIM = 2
const WELCOME_LETTER = {
  title: '初入仙途',
  text: '仙路漫漫，道友珍重。\n随信附上少许盘缠。结伴而行，方能走得更远。',
  gifts: [
    [items.copper, 10_000],
    [items.strengthStone, 5],
  ] as Gift[],
}

const settingsOf = perOwner((_world: World) => ({ skipsWelcome: false }))
const giftsOf = perOwner(({ world }: Role) => ({
  isWelcomed: settingsOf(world).skipsWelcome,
  hasPackGift: false,
}))

/** Gifts that come once, and gifts for the time that a player spends online. */
export default function addNewcomerGifts(world: World) {
  world.entered.listen(sendWelcome)
  world.answer(messages.welcomeRequest, takeWelcome)

  world.loginData.add('KUOZHAN_AWARD', sendPackGift)
  world.answer(messages.packGiftRequest, (player, { state }) => {
    if (state === CLAIM) takePackGift(player)
    else sendPackGift(player)
  })

  world.entered.listen(({ role }) => startOnline(role))
  world.left.listen(({ role }) => {
    onlineTimeOf(role).spent = countOnline(role)
  })
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) {
      Object.assign(onlineTimeOf(role), { stage: 0, spent: 0, since: world.clock.seconds })
    }
  })
  world.loginData.addDaily('ONLINE_AWARD_INFO', sendOnline)
  world.answer(onlineAwardRequest, takeOnline)
}

// ---- the welcome

function takeWelcome(player: ActivePlayer) {
  const gifts = giftsOf(player.role)
  claim(player, {
    refusal: gifts.isWelcomed && '已领取',
    gifts: welcomeGifts[player.role.self.career] ?? [],
    markClaimed() {
      gifts.isWelcomed = true
      strengthenWorn(player)
      sendLetter(player.role, WELCOME_LETTER)
    },
    sendState: sendWelcome,
  })
}

/**
 * The gift contains a better copy of the weapon that the newcomer holds, but he could not put it on. So the two weapons
 * swap their levels.
 */
function strengthenWorn(player: ActivePlayer) {
  const { inventory } = player.role
  const worn = inventory.findWorn(CategoryType.WEAPON)
  const given = inventory
    .listBag(CommonStaticType.bagType_bagEquip)
    .find(({ templateId, qhLevel }) => templateId === worn?.templateId && qhLevel > worn.qhLevel)
  if (!worn || !given) return
  const { qhLevel } = worn
  worn.qhLevel = given.qhLevel
  given.qhLevel = qhLevel
  for (const weapon of [worn, given]) inventory.markChanged(weapon)
  sendItems(player)
  sendStrength(player)
}

/** The client looks for this state on its first map. */
function sendWelcome(player: ActivePlayer) {
  const { isWelcomed } = giftsOf(player.role)
  player.post(messages.welcomeReply, { state: isWelcomed ? WelcomeState.taken : WelcomeState.waiting })
}

/** For tests of other features: newcomers do not find the welcome gift. */
export function skipWelcome(world: World) {
  settingsOf(world).skipsWelcome = true
}

// ---- the extension packs

function takePackGift(player: ActivePlayer) {
  const gifts = giftsOf(player.role)
  claim(player, {
    refusal: gifts.hasPackGift && '已领取',
    gifts: rowsOf(AwardTemplateInfo).find(({ type }) => type === PACK_AWARD_TYPE)?.awardList ?? [],
    markClaimed: () => (gifts.hasPackGift = true),
    sendState: sendPackGift,
  })
}

function sendPackGift(player: ActivePlayer) {
  player.post(messages.packGiftReply, { state: Number(giftsOf(player.role).hasPackGift) })
}

// ---- time online

/** Seconds online that each stage of a day needs, and its gifts. */
const onlineStages = [60, 300, 900, 1800, 3600].map((seconds, i) => ({
  seconds,
  gifts: [
    [items.copper, 20000 * (i + 1)],
    [items.strengthStone, 5 * (i + 1)],
    [Object.values(blessings)[i % 4], 1],
    [items.boundDiamond, 10 * (i + 1)],
  ],
}))
const ALL_TAKEN = -1

/**
 * Seconds online for the present stage are counted in two parts: those `spent` before the last login, and those `since`
 * then.
 */
const onlineTimeOf = perOwner((_role: Role) => ({ stage: 0, spent: 0, since: 0 }))

function startOnline(role: Role) {
  onlineTimeOf(role).since = role.world.clock.seconds
}

function countOnline(role: Role) {
  const { spent, since } = onlineTimeOf(role)
  return spent + role.world.clock.seconds - since
}

function takeOnline(player: ActivePlayer) {
  const { role } = player
  const times = onlineTimeOf(role)
  const stage = onlineStages[times.stage]
  claim(player, {
    refusal: (!stage || countOnline(role) < stage.seconds) && '时间未到',
    gifts: stage?.gifts ?? [],
    markClaimed() {
      Object.assign(times, { stage: times.stage + 1, spent: 0 })
      startOnline(role)
    },
    sendState: sendOnline,
  })
}

function sendOnline(player: ActivePlayer) {
  const { stage, spent, since } = onlineTimeOf(player.role)
  const { seconds = 0, gifts = [] } = onlineStages[stage] ?? {}
  player.post(onlineAwardReply, {
    time: onlineStages[stage] ? since + seconds - spent : ALL_TAKEN,
    items: gifts.map(([id = 0, count = 0]) => [id, count, 0, findItemRow(id)?.quality ?? 0]),
  })
}
