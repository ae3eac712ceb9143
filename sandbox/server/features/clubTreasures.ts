import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { FamilyTreasuresBoxTemplateInfo } from '../../../src/data/templates/FamilyTreasuresBoxTemplateList'
import { JoinTip } from '../../../src/features/club/clubMessages'
import {
  MemberBox,
  MemberBoxes,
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
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { type DugBox, huntOf, listGifts, timeLeft } from './clubs/TreasureHunt'
import { joinTip } from './clubs/tell'
import { sumUp } from './copies/awards'

const MONDAY = 1
/** So many boxes of members without a player want help whenever somebody looks. */
const WANTED = 2

/** The members of a club dig for boxes from Monday to Sunday, and help each other. */
export default function addClubTreasures(world: World) {
  const { ownData } = world
  ownData.addDaily('FAMILY_TREASURES_BASE_INFO', tellState)
  ownData.addDaily('FAMILY_TREASURES_MY_TRE', tellOwn)
  ownData.addDaily('FAMILY_TREASURES_HELP_LIST', tellWanted)
  world.day.follow(() => {
    const isOver = world.calendar.weekDay() === MONDAY
    for (const role of world.roles.values()) {
      huntOf(role).beginDay()
      if (isOver) sendRest(role)
    }
  })
  world.spoilt.follow(crane => {
    const hunt = huntOf(crane)
    const [first, , last] = rowsOf(FamilyTreasuresBoxTemplateInfo)
    hunt.dig(first!, hunt.now - first!.need_time)
    hunt.dig(last!)
    hunt.waitTo = 0
  })
  clubsOf(world).left.follow((_role, club) => tellClub(club))

  world.register(ProtocolCodes.FAMILY_TREASURES_BASE_INFO, player => {
    if (!player.isPlaying()) return
    const club = clubOf(player.role)
    if (club) stir(club)
    tellState(player)
  })
  world.answer(messages.digRequest, dig)
  world.register(ProtocolCodes.FAMILY_TREASURES_FRESH, player => {
    if (player.isPlaying()) refresh(player)
  })
  world.answer(messages.askHelpRequest, (player, { id }) => {
    const box = findBox(player.role, id)
    const club = clubOf(player.role)
    if (!club) joinTip(player, JoinTip.joinFirst)
    else if (box && !box.helper && timeLeft(box) > 0 && world.clock.seconds >= box.helpTime)
      callFor(box, club)
    tellOwn(player)
  })
  world.answer(messages.claimBoxRequest, (player, { id }) => {
    const { boxes } = huntOf(player.role)
    const box = findBox(player.role, id)
    if (box && timeLeft(box) === 0 && trade(player, {}, listGifts(box, true))) {
      boxes.splice(boxes.indexOf(box), 1)
      const club = clubOf(player.role)
      if (club) tellClub(club)
    }
    tellOwn(player)
  })
  world.answer(messages.helpRequest, (player, { userId, id }) => {
    const { role } = player
    const hunt = huntOf(role)
    const owner = world.roles.get(userId)
    const box = owner && owner !== role && areClubMates(role, owner) ? findBox(owner, id) : undefined
    if (box && isWanted(box) && !hunt.helped && hunt.helpsLeft > 0) help(role, box)
    else tellWanted(player)
  })
  world.register(ProtocolCodes.FAMILY_TREASURES_GET_HELP_AWARD, player => {
    if (player.isPlaying()) claimPart(player)
  })
}

// ---- what a player does

function dig(player: Playing, { position }: { position: number }) {
  const { role } = player
  const hunt = huntOf(role)
  const offer = hunt.offers.find(each => each.position === position)
  const row = rowsOf(FamilyTreasuresBoxTemplateInfo).find(({ id }) => id === offer?.templateId)
  if (!clubOf(role)) joinTip(player, JoinTip.joinFirst)
  else if (row && hunt.digsLeft > 0) {
    const isFree = hunt.now >= hunt.waitTo
    if (isFree || pay(player, { anyDiamonds: row.wabao_cost })) {
      const box = hunt.dig(row)
      hunt.offers = hunt.offers.filter(each => each !== offer)
      if (hunt.offers.length === 0) renewOffers(role)
      whenDue(role, timeLeft(box), tellOwn)
      if (isFree) whenDue(role, hunt.waitTo - hunt.now, tellState)
    }
  }
  tellOwn(player)
  tellState(player)
}

function refresh(player: Playing) {
  const { role } = player
  const hunt = huntOf(role)
  if (!clubOf(role)) joinTip(player, JoinTip.joinFirst)
  else if (pay(player, { anyDiamonds: getRefreshPrice(hunt.refreshes) })) {
    hunt.refreshes++
    renewOffers(role)
  }
  tellState(player)
}

/** Earlier for diamonds, by the ten minutes that are left. */
function claimPart(player: Playing) {
  const hunt = huntOf(player.role)
  const { helped } = hunt
  if (helped) {
    const price = getEarlyPrice(timeLeft(helped), helped.row.cost_per_10)
    if (trade(player, { anyDiamonds: price }, listGifts(helped, false))) hunt.helped = null
  }
  tellWanted(player)
}

function help(helper: Role, box: DugBox) {
  const hunt = huntOf(helper)
  box.helper = helper
  hunt.helped = box
  hunt.helps++
  whenDue(helper, timeLeft(box), tellWanted)
  const { world } = helper
  const owner = world.findPlayer(box.owner.id)
  if (owner) tellOwn(owner)
  const player = world.findPlayer(helper.id)
  if (player) tellState(player)
  tellClub(clubOf(helper)!)
}

// ---- members without a player

/** The club reads that somebody wants help; one of those who are always there may come. */
function callFor(box: DugBox, club: Club) {
  const { world } = club
  box.isHelpWanted = true
  box.helpTime = world.clock.seconds + box.row.help_cd
  announce(club.players, 103, [box.row.id, box.owner.self.nick])
  tellClub(club)
  // Nobody can help any more.
  world.clock.countDown(timeLeft(box) * 1000, () => tellClub(club))
  if (!world.findPlayer(box.owner.id)) return
  const friend = world.wayfarers.find(
    ({ role, isWilling }) => isWilling && areClubMates(role, box.owner) && !huntOf(role).helped,
  )
  friend?.decide(() => {
    if (!box.helper && timeLeft(box) > 0 && areClubMates(friend.role, box.owner)) help(friend.role, box)
  })
}

/** They dig, too, and like to be helped. What they have dug out is gone by then. */
function stir(club: Club) {
  const { wayfarers } = club.world
  const members = wayfarers.filter(({ role }) => role.self.clubId === club.id)
  for (const { role } of members) {
    const hunt = huntOf(role)
    const { boxes, helped } = hunt
    boxes.splice(0, boxes.length, ...boxes.filter(box => timeLeft(box) > 0))
    if (helped && timeLeft(helped) === 0) hunt.helped = null
  }
  const rows = rowsOf(FamilyTreasuresBoxTemplateInfo)
  let missing = WANTED - members.filter(({ role }) => huntOf(role).boxes.some(({ helper }) => !helper)).length
  for (const { role, id } of members) {
    const hunt = huntOf(role)
    if (missing <= 0 || hunt.boxes.length > 0) continue
    missing--
    callFor(hunt.dig(rows[id % rows.length]!), club)
  }
}

// ---- what players are told

function tellState(player: Playing) {
  const { role } = player
  const hunt = huntOf(role)
  if (!clubOf(role) && !hunt.hasTask) return player.post(messages.treasuresReply, new TreasureState())
  if (hunt.now >= hunt.offersUntil) renewOffers(role)
  player.post(
    messages.treasuresReply,
    filled(TreasureState, {
      wabaoTimes: hunt.digs,
      wabaoBeginTimes: hunt.waitFrom,
      wabaoNextTimes: hunt.waitTo,
      freshTimes: hunt.refreshes,
      boxFreshTimes: hunt.offersUntil,
      helpTime: hunt.helps,
      boxIdList: [...hunt.offers],
    }),
  )
}

function tellOwn(player: Playing) {
  const boxes = huntOf(player.role).boxes.map(({ id, row, endTime, helpTime, helper }) =>
    filled(OwnBox, { id, templateId: row.id, endTime, helpTime, helperName: helper?.self.nick ?? '' }),
  )
  player.post(messages.ownBoxesReply, filled(OwnBoxes, { boxes }))
}

/** Those that want help, and the one with which he helps: any other helper would tell him that he is busy. */
function tellWanted(player: Playing) {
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

function tellClub(club: Club) {
  for (const player of club.players) tellWanted(player)
}

/** The client does not watch the clock: what falls due is told again. */
function whenDue(role: Role, seconds: number, tell: (player: Playing) => void) {
  const { world } = role
  world.clock.countDown(seconds * 1000, () => {
    const player = world.findPlayer(role.id)
    if (player) tell(player)
  })
}

/** Whatever somebody has left at the end of the week. */
function sendRest(role: Role) {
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
  whenDue(role, hunt.offersUntil - hunt.now, tellState)
}

function isWanted(box: DugBox) {
  return box.isHelpWanted && !box.helper && timeLeft(box) > 0
}

function findBox(role: Role, id: number) {
  return huntOf(role).boxes.find(box => box.id === id)
}
