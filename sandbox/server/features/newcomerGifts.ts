import { CategoryType } from '../../../src/data/CategoryType'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { LevelType } from '../../../src/data/LevelType'
import { AwardTemplateInfo, AwardType } from '../../../src/data/templates/AwardTemplateList'
import { onlineAwardReply, onlineAwardRequest } from '../../../src/features/welfare/openMessages'
import { welcomeGifts } from '../../../src/features/welfare/welcomeGifts'
import * as messages from '../../../src/features/welfare/welfareMessages'
import { blessings } from '../../content/blessings'
import { items } from '../../content/ids'
import { claim, mailUnclaimed } from '../claims'
import { sendItems } from '../goods'
import { updateAndSendStrength } from '../growth'
import { sendMail } from '../mails'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { findItemRow, rowsOf } from '../rows'
import type { World } from '../World'

const WelcomeState = { claimed: 1, waiting: 2 }

const WELCOME_MAIL = {
  title: '初入仙途',
  text: '仙路漫漫，道友珍重。\n随信附上少许盘缠。结伴而行，方能走得更远。',
  gifts: [
    [items.copper, 10_000],
    [items.strengthStone, 5],
  ],
}

const settingsOf = perOwner((_world: World) => ({ skipsWelcome: false }))
const claimedGiftsOf = perOwner(({ world }: Role) => ({
  welcome: settingsOf(world).skipsWelcome,
  pack: false,
}))

/** Gifts that come once, and gifts for the time that a player spends online. */
export default function addNewcomerGifts(world: World) {
  world.playerEntered.listen(sendWelcomeState)
  world.answer(messages.welcomeGiftRequest, claimWelcome)

  world.loginData.add('KUOZHAN_AWARD', sendExtensionPackGiftState)
  world.answer(messages.packGiftRequest, (player, { state }) => {
    if (state === messages.PackGiftRequest.claim) claimExtensionPackGift(player)
    else sendExtensionPackGiftState(player)
  })

  world.playerEntered.listen(({ role }) => {
    onlineTimeOf(role).countedSince = world.clock.seconds
  })
  world.playerLeft.listen(({ role }) => {
    Object.assign(onlineTimeOf(role), { secondsBefore: countSecondsOnline(role), countedSince: null })
  })
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) {
      mailUnclaimedOnlineGift(role)
      beginOnlineStage(role, 0)
    }
  })
  world.loginData.addDaily('ONLINE_AWARD_INFO', sendOnlineAward)
  world.answer(onlineAwardRequest, claimOnlineAward)
}

// ---- the welcome

function claimWelcome(player: ActivePlayer) {
  const claimed = claimedGiftsOf(player.role)
  claim(player, {
    refusal: claimed.welcome && '已领取',
    gifts: welcomeGifts[player.role.self.career] ?? [],
    markClaimed() {
      claimed.welcome = true
      strengthenWornWeapon(player)
      sendMail(player.role, WELCOME_MAIL)
    },
    sendState: sendWelcomeState,
  })
}

/**
 * The welcome gift contains the newcomer's weapon with a higher strengthening level, but he could not put it on. So his
 * worn weapon gets this level, and the new one gets the former level.
 */
function strengthenWornWeapon(player: ActivePlayer) {
  const { inventory } = player.role
  const worn = inventory.findWorn(CategoryType.WEAPON)
  const better = inventory
    .listBag(CommonStaticType.bagType_bagEquip)
    .find(({ templateId, qhLevel }) => templateId === worn?.templateId && qhLevel > worn.qhLevel)
  if (!worn || !better) return
  const { qhLevel: formerLevel } = worn
  worn.qhLevel = better.qhLevel
  better.qhLevel = formerLevel
  for (const weapon of [worn, better]) inventory.markChanged(weapon)
  sendItems(player)
  updateAndSendStrength(player)
}

/** Tells the client whether the welcome gift was claimed. It shows the gift on its first map. */
function sendWelcomeState(player: ActivePlayer) {
  const { welcome: isClaimed } = claimedGiftsOf(player.role)
  player.post(messages.welcomeGiftReply, { state: isClaimed ? WelcomeState.claimed : WelcomeState.waiting })
}

/** For tests of other features: newcomers do not find the welcome gift. */
export function skipWelcome(world: World) {
  settingsOf(world).skipsWelcome = true
}

// ---- the extension pack

function claimExtensionPackGift(player: ActivePlayer) {
  const claimed = claimedGiftsOf(player.role)
  claim(player, {
    refusal: claimed.pack && '已领取',
    gifts: rowsOf(AwardTemplateInfo).find(({ type }) => type === AwardType.extensionPack)?.awardList ?? [],
    markClaimed: () => (claimed.pack = true),
    sendState: sendExtensionPackGiftState,
  })
}

function sendExtensionPackGiftState(player: ActivePlayer) {
  player.post(messages.packGiftReply, { state: Number(claimedGiftsOf(player.role).pack) })
}

// ---- time online

/** The online gifts of a day. Each needs this many seconds online after the previous one was claimed. */
const onlineStages = [60, 300, 900, 1800, 3600].map((neededSeconds, i) => ({
  neededSeconds,
  gifts: [
    [items.copper, 20000 * (i + 1)],
    [items.strengthStone, 5 * (i + 1)],
    [Object.values(blessings)[i % 4], 1],
    [items.boundDiamond, 10 * (i + 1)],
  ],
}))
/** The `time` by which the client knows that no online gift is left today. */
const ALL_ONLINE_GIFTS_CLAIMED = -1

const onlineTimeOf = perOwner((_role: Role) => ({
  /** The next online gift, as its index in `onlineStages`. */
  stage: 0,
  /** The seconds online that count for the next gift and were spent before `countedSince`. */
  secondsBefore: 0,
  /**
   * When the server began to count these seconds: at the last login, claimed gift or midnight. `null` while the role is
   * offline.
   */
  countedSince: null as number | null,
}))

function beginOnlineStage(role: Role, stage: number) {
  const time = onlineTimeOf(role)
  Object.assign(time, { stage, secondsBefore: 0 })
  if (time.countedSince !== null) time.countedSince = role.world.clock.seconds
}

function countSecondsOnline(role: Role) {
  const now = role.world.clock.seconds
  const { secondsBefore, countedSince } = onlineTimeOf(role)
  return secondsBefore + now - (countedSince ?? now)
}

/** The online gift that the role can claim now, if any. */
function findReachedOnlineGift(role: Role) {
  const next = onlineStages[onlineTimeOf(role).stage]
  return next && countSecondsOnline(role) >= next.neededSeconds ? next : undefined
}

function claimOnlineAward(player: ActivePlayer) {
  const { role } = player
  const reached = findReachedOnlineGift(role)
  claim(player, {
    refusal: !reached && '时间未到',
    gifts: reached?.gifts ?? [],
    markClaimed: () => beginOnlineStage(role, onlineTimeOf(role).stage + 1),
    sendState: sendOnlineAward,
  })
}

/** Mails the gift that the role has reached today and not claimed. Below a certain level the client offers none. */
function mailUnclaimedOnlineGift(role: Role) {
  const reached = findReachedOnlineGift(role)
  if (!reached || role.self.level < LevelType.onlineLevel) return
  mailUnclaimed(role, { title: '在线奖励', rewards: '在线奖励', gifts: reached.gifts })
}

function sendOnlineAward(player: ActivePlayer) {
  const { role } = player
  const next = onlineStages[onlineTimeOf(role).stage]
  if (!next) return player.post(onlineAwardReply, { time: ALL_ONLINE_GIFTS_CLAIMED, items: [] })
  const claimableAt = role.world.clock.seconds + next.neededSeconds - countSecondsOnline(role)
  const strengtheningLevel = 0
  player.post(onlineAwardReply, {
    time: claimableAt,
    items: next.gifts.map(([id, count]) => [id, count, strengtheningLevel, findItemRow(id)?.quality ?? 0]),
  })
}
