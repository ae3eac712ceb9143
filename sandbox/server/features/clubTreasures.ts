import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { FamilyTreasuresBoxTemplateInfo } from '../../../src/data/templates/FamilyTreasuresBoxTemplateList'
import { JoinTip } from '../../../src/features/club/clubMessages'
import {
  MemberBox,
  MemberBoxes,
  type OfferedBox,
  OwnBox,
  OwnBoxes,
  TreasureState,
} from '../../../src/features/club/FamilyTreasuresInfo'
import * as messages from '../../../src/features/club/treasureMessages'
import { getEarlyPrice, getRefreshPrice } from '../../../src/features/club/treasureRules'
import { filled } from '../../../src/net/wire'
import { areClubMates, type Club, clubOf, clubsOf } from '../clubs'
import { pay, trade } from '../goods'
import { sendLetter } from '../letters'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { type DugBox, huntOf, listGifts, timeLeft } from './clubs/TreasureHunt'
import { sendJoinTip } from './clubs/updates'
import { sumUp } from './copies/awards'

const HELP_WANTED_NOTICE = 103
const MONDAY = 1
/** Bots of the club want help with at least this many boxes whenever a member opens the window. */
const MIN_WANTED_BOXES = 2

/** The members of a club dig for treasure boxes from Monday to Sunday, and help each other. */
export default function addClubTreasures(world: World) {
  const { loginData } = world
  loginData.addDaily('FAMILY_TREASURES_BASE_INFO', sendTreasureState)
  loginData.addDaily('FAMILY_TREASURES_MY_TRE', sendOwnBoxes)
  loginData.addDaily('FAMILY_TREASURES_HELP_LIST', sendWantedBoxes)
  world.dayBegan.listen(() => {
    const isOver = world.calendar.weekDay() === MONDAY
    for (const role of world.roles.values()) {
      huntOf(role).beginDay()
      if (isOver) mailUnclaimed(role)
    }
  })
  world.veteransCreated.listen(crane => {
    const hunt = huntOf(crane)
    const [first, , last] = rowsOf(FamilyTreasuresBoxTemplateInfo)
    hunt.dig(first!, hunt.now - first!.need_time)
    hunt.dig(last!)
    hunt.cooldownTo = 0
  })
  clubsOf(world).left.listen((_role, club) => sendWantedBoxesToClub(club))

  world.register(ProtocolCodes.FAMILY_TREASURES_BASE_INFO, player => {
    if (!player.isPlaying()) return
    const club = clubOf(player.role)
    if (club) letBotsDig(club)
    sendTreasureState(player)
  })
  world.answer(messages.digRequest, digForBox)
  world.register(ProtocolCodes.FAMILY_TREASURES_FRESH, player => {
    if (player.isPlaying()) buyNewOffers(player)
  })
  world.answer(messages.askHelpRequest, (player, { id }) => {
    const box = findBox(player.role, id)
    const club = clubOf(player.role)
    if (!club) sendJoinTip(player, JoinTip.joinFirst)
    else if (box && !box.helper && timeLeft(box) > 0 && world.clock.seconds >= box.helpTime)
      askForHelp(box, club)
    sendOwnBoxes(player)
  })
  world.answer(messages.claimBoxRequest, (player, { id }) => {
    const { boxes } = huntOf(player.role)
    const box = findBox(player.role, id)
    if (box && timeLeft(box) === 0 && trade(player, {}, listGifts(box, true))) {
      boxes.splice(boxes.indexOf(box), 1)
      const club = clubOf(player.role)
      if (club) sendWantedBoxesToClub(club)
    }
    sendOwnBoxes(player)
  })
  world.answer(messages.helpRequest, (player, { userId, id }) => {
    const { role } = player
    const hunt = huntOf(role)
    const owner = world.roles.get(userId)
    const box = owner && owner !== role && areClubMates(role, owner) ? findBox(owner, id) : undefined
    if (box && isWanted(box) && !hunt.helped && hunt.helpsLeft > 0) helpWith(role, box)
    else sendWantedBoxes(player)
  })
  world.register(ProtocolCodes.FAMILY_TREASURES_GET_HELP_AWARD, player => {
    if (player.isPlaying()) claimHelperShare(player)
  })
}

// ---- what a player does

function digForBox(player: ActivePlayer, { position }: { position: number }) {
  const { role } = player
  const hunt = huntOf(role)
  const offer = hunt.offers.find(each => each.position === position)
  if (!clubOf(role)) sendJoinTip(player, JoinTip.joinFirst)
  else if (offer && hunt.digsLeft > 0) startDigging(player, offer)
  sendOwnBoxes(player)
  sendTreasureState(player)
}

function startDigging(player: ActivePlayer, offer: OfferedBox) {
  const { role } = player
  const hunt = huntOf(role)
  const row = rowsOf(FamilyTreasuresBoxTemplateInfo).find(({ id }) => id === offer.templateId)!
  const isFree = hunt.now >= hunt.cooldownTo
  if (!isFree && !pay(player, { anyDiamonds: row.wabao_cost })) return
  const box = hunt.dig(row)
  hunt.offers = hunt.offers.filter(each => each !== offer)
  if (hunt.offers.length === 0) renewOffers(role)
  sendWhenDue(role, timeLeft(box), sendOwnBoxes)
  if (isFree) sendWhenDue(role, hunt.cooldownTo - hunt.now, sendTreasureState)
}

function buyNewOffers(player: ActivePlayer) {
  const { role } = player
  const hunt = huntOf(role)
  if (!clubOf(role)) sendJoinTip(player, JoinTip.joinFirst)
  else if (pay(player, { anyDiamonds: getRefreshPrice(hunt.refreshCount) })) {
    hunt.refreshCount++
    renewOffers(role)
  }
  sendTreasureState(player)
}

/** A helper can claim his share early. The price depends on the ten-minute periods that are left. */
function claimHelperShare(player: ActivePlayer) {
  const hunt = huntOf(player.role)
  const { helped } = hunt
  if (helped) {
    const price = getEarlyPrice(timeLeft(helped), helped.row.cost_per_10)
    if (trade(player, { anyDiamonds: price }, listGifts(helped, false))) hunt.helped = null
  }
  sendWantedBoxes(player)
}

function helpWith(helper: Role, box: DugBox) {
  const hunt = huntOf(helper)
  box.helper = helper
  hunt.helped = box
  hunt.helpCount++
  sendWhenDue(helper, timeLeft(box), sendWantedBoxes)
  const { world } = helper
  const owner = world.findPlayer(box.owner.id)
  if (owner) sendOwnBoxes(owner)
  const player = world.findPlayer(helper.id)
  if (player) sendTreasureState(player)
  sendWantedBoxesToClub(clubOf(helper)!)
}

// ---- bots

/** Tells the club that the owner of the box wants help. A bot may come to help a player. */
function askForHelp(box: DugBox, club: Club) {
  const { world } = club
  box.isHelpWanted = true
  box.helpTime = world.clock.seconds + box.row.help_cd
  announce(club.players, HELP_WANTED_NOTICE, [box.row.id, box.owner.self.nick])
  sendWantedBoxesToClub(club)
  // From then on nobody can help any more.
  world.clock.countDown(timeLeft(box) * 1000, () => sendWantedBoxesToClub(club))
  if (!world.findPlayer(box.owner.id)) return
  const friend = world.bots.find(
    ({ role, acceptsInvitations }) =>
      acceptsInvitations && areClubMates(role, box.owner) && !huntOf(role).helped,
  )
  friend?.answerInvitation(() => {
    if (!box.helper && timeLeft(box) > 0 && areClubMates(friend.role, box.owner)) helpWith(friend.role, box)
  })
}

/** Lets bots dig and ask for help. Their finished boxes are removed, as if they had claimed them. */
function letBotsDig(club: Club) {
  const { bots } = club.world
  const members = bots.filter(({ role }) => role.self.clubId === club.id)
  for (const { role } of members) {
    const hunt = huntOf(role)
    const { boxes, helped } = hunt
    boxes.splice(0, boxes.length, ...boxes.filter(box => timeLeft(box) > 0))
    if (helped && timeLeft(helped) === 0) hunt.helped = null
  }
  const rows = rowsOf(FamilyTreasuresBoxTemplateInfo)
  let missing =
    MIN_WANTED_BOXES - members.filter(({ role }) => huntOf(role).boxes.some(({ helper }) => !helper)).length
  for (const { role, id } of members) {
    const hunt = huntOf(role)
    if (missing <= 0 || hunt.boxes.length > 0) continue
    missing--
    askForHelp(hunt.dig(rows[id % rows.length]!), club)
  }
}

// ---- what players are told

function sendTreasureState(player: ActivePlayer) {
  const { role } = player
  const hunt = huntOf(role)
  if (!clubOf(role) && !hunt.hasUnclaimedBox) return player.post(messages.treasuresReply, new TreasureState())
  if (hunt.now >= hunt.offersUntil) renewOffers(role)
  player.post(
    messages.treasuresReply,
    filled(TreasureState, {
      wabaoTimes: hunt.digCount,
      wabaoBeginTimes: hunt.cooldownFrom,
      wabaoNextTimes: hunt.cooldownTo,
      freshTimes: hunt.refreshCount,
      boxFreshTimes: hunt.offersUntil,
      helpTime: hunt.helpCount,
      boxIdList: [...hunt.offers],
    }),
  )
}

function sendOwnBoxes(player: ActivePlayer) {
  const boxes = huntOf(player.role).boxes.map(({ id, row, endTime, helpTime, helper }) =>
    filled(OwnBox, { id, templateId: row.id, endTime, helpTime, helperName: helper?.self.nick ?? '' }),
  )
  player.post(messages.ownBoxesReply, filled(OwnBoxes, { boxes }))
}

/**
 * The boxes that want help, and the one that the player himself helps with. With any other helper's box in the list the
 * client would take the player for busy.
 */
function sendWantedBoxes(player: ActivePlayer) {
  const { role } = player
  const { helped } = huntOf(role)
  const mates = (clubOf(role)?.members ?? []).flatMap(({ person }) => role.world.roles.get(person.id) ?? [])
  const wanted = mates
    .filter(mate => mate !== role)
    .flatMap(mate => huntOf(mate).boxes)
    .filter(isWanted)
  const boxes = (helped ? [helped, ...wanted] : wanted).map(({ id, row, owner, endTime, helper }) =>
    filled(MemberBox, {
      ownerId: owner.id,
      id,
      templateId: row.id,
      helperId: helper?.id ?? 0,
      endTime,
      ownerCareer: owner.self.career,
      ownerName: owner.self.nick,
    }),
  )
  player.post(messages.memberBoxesReply, filled(MemberBoxes, { boxes }))
}

function sendWantedBoxesToClub(club: Club) {
  for (const player of club.players) sendWantedBoxes(player)
}

/** Tells the player again when something falls due, since the client does not watch the clock. */
function sendWhenDue(role: Role, seconds: number, tell: (player: ActivePlayer) => void) {
  const { world } = role
  world.clock.countDown(seconds * 1000, () => {
    const player = world.findPlayer(role.id)
    if (player) tell(player)
  })
}

/** Mails everything that a role has not claimed by the end of the week. */
function mailUnclaimed(role: Role) {
  const hunt = huntOf(role)
  const gifts = [
    ...hunt.boxes.flatMap(box => listGifts(box, true)),
    ...(hunt.helped ? listGifts(hunt.helped, false) : []),
  ]
  hunt.boxes.length = 0
  hunt.helped = null
  if (gifts.length > 0) {
    sendLetter(role, {
      title: '家族宝藏',
      text: '本周寻宝已结束，尚未领取的宝藏随信附上。',
      gifts: sumUp(gifts),
    })
  }
}

function renewOffers(role: Role) {
  const hunt = huntOf(role)
  hunt.renewOffers()
  sendWhenDue(role, hunt.offersUntil - hunt.now, sendTreasureState)
}

function isWanted(box: DugBox) {
  return box.isHelpWanted && !box.helper && timeLeft(box) > 0
}

function findBox(role: Role, id: number) {
  return huntOf(role).boxes.find(box => box.id === id)
}
