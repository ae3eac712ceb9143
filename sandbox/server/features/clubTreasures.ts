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
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import { filled } from '../../../src/net/wire'
import { areClubMates, type Club, clubOf, clubsOf } from '../clubs'
import { give, pay, sumUp, trade } from '../goods'
import { sendMail } from '../mails'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import {
  type DugBox,
  isDugUp,
  listHelperGifts,
  listOwnerGifts,
  secondsLeft,
  treasureHuntOf,
} from './clubs/ClubTreasureHunt'
import { sendJoinTip } from './clubs/updates'

const MONDAY = 1
/** Whenever a member opens the window, bots of the club want help with at least this many boxes. */
const MIN_BOT_BOXES_TO_HELP = 2
/** Bots leave a box to the other players of the club for five minutes: they would help before a player has read of it. */
const PLAYER_HEAD_START_MS = 300_000

/** The members of a club dig for treasure boxes from Monday to Sunday, and help each other. */
export default function addClubTreasures(world: World) {
  const { loginData } = world
  loginData.addDaily('FAMILY_TREASURES_BASE_INFO', sendTreasureState)
  loginData.addDaily('FAMILY_TREASURES_MY_TRE', sendOwnBoxes)
  loginData.addDaily('FAMILY_TREASURES_HELP_LIST', sendHelpList)
  world.dayBegan.listen(() => {
    const isOver = world.calendar.weekDay() === MONDAY
    for (const role of world.roles.values()) {
      treasureHuntOf(role).beginDay()
      if (isOver) mailUnclaimedTreasures(role)
    }
  })
  world.veteransCreated.listen(veteran => {
    const hunt = treasureHuntOf(veteran)
    const rows = rowsOf(FamilyTreasuresBoxTemplateInfo)
    const [finished] = rows
    hunt.dig(finished, hunt.now - finished.need_time)
    hunt.dig(rows.at(-1)!)
    hunt.nextFreeDigAt = 0
  })
  clubsOf(world).memberLeft.listen((_role, club) => sendHelpListToClub(club))

  world.answerCode(ProtocolCodes.FAMILY_TREASURES_BASE_INFO, openTreasureWindow)
  world.answer(messages.digRequest, digForBox)
  world.answerCode(ProtocolCodes.FAMILY_TREASURES_FRESH, buyNewOffers)
  world.answer(messages.askHelpRequest, requestHelp)
  world.answer(messages.claimBoxRequest, claimBox)
  world.answer(messages.helpRequest, helpMember)
  world.answerCode(ProtocolCodes.FAMILY_TREASURES_GET_HELP_AWARD, claimHelperShare)
}

// ---- requests

function openTreasureWindow(player: ActivePlayer) {
  const club = clubOf(player.role)
  if (club) letBotsDig(club)
  sendTreasureState(player)
}

function digForBox(player: ActivePlayer, { position }: { position: number }) {
  const { role } = player
  const hunt = treasureHuntOf(role)
  const offer = hunt.offers.find(each => each.position === position)
  if (!clubOf(role)) sendJoinTip(player, JoinTip.joinFirst)
  else if (offer && hunt.digsLeft > 0) startDigging(player, offer)
  sendOwnBoxes(player)
  sendTreasureState(player)
}

function startDigging(player: ActivePlayer, offer: OfferedBox) {
  const { role } = player
  const hunt = treasureHuntOf(role)
  const row = rowsOf(FamilyTreasuresBoxTemplateInfo).find(({ id }) => id === offer.templateId)!
  const isFree = hunt.isNextDigFree
  if (!isFree && !pay(player, { anyDiamonds: row.wabao_cost })) return
  const box = hunt.dig(row)
  hunt.offers = hunt.offers.filter(each => each !== offer)
  if (hunt.offers.length === 0) renewOffers(role)
  sendWhenDue(role, secondsLeft(box), sendOwnBoxes)
  if (isFree) sendWhenDue(role, hunt.nextFreeDigAt - hunt.now, sendTreasureState)
}

function buyNewOffers(player: ActivePlayer) {
  const { role } = player
  const hunt = treasureHuntOf(role)
  if (!clubOf(role)) sendJoinTip(player, JoinTip.joinFirst)
  else if (pay(player, { anyDiamonds: getRefreshPrice(hunt.refreshCount) })) {
    hunt.refreshCount++
    renewOffers(role)
  }
  sendTreasureState(player)
}

function requestHelp(player: ActivePlayer, { id }: { id: number }) {
  const { role } = player
  const club = clubOf(role)
  const box = findBox(role, id)
  const mayAsk = box && !box.helper && !isDugUp(box) && role.world.clock.seconds >= box.helpTime
  if (!club) sendJoinTip(player, JoinTip.joinFirst)
  else if (mayAsk) askClubForHelp(box, club)
  sendOwnBoxes(player)
}

function claimBox(player: ActivePlayer, { id }: { id: number }) {
  const { role } = player
  const { boxes } = treasureHuntOf(role)
  const box = findBox(role, id)
  if (box && isDugUp(box) && give(player, listOwnerGifts(box))) {
    boxes.splice(boxes.indexOf(box), 1)
    const club = clubOf(role)
    if (club) sendHelpListToClub(club)
  }
  sendOwnBoxes(player)
}

function helpMember(player: ActivePlayer, { ownerId, id }: { ownerId: number; id: number }) {
  const { role } = player
  const hunt = treasureHuntOf(role)
  const owner = role.world.roles.get(ownerId)
  const isMate = owner !== undefined && owner !== role && areClubMates(role, owner)
  const box = isMate ? findBox(owner, id) : undefined
  if (box && wantsHelp(box) && !hunt.helped && hunt.helpsLeft > 0) startHelping(role, box)
  else sendHelpList(player)
}

/** A helper can claim his share early. The price depends on the ten-minute periods that are left. */
function claimHelperShare(player: ActivePlayer) {
  const hunt = treasureHuntOf(player.role)
  const { helped } = hunt
  if (helped) {
    const price = getEarlyPrice(secondsLeft(helped), helped.row.cost_per_10)
    if (trade(player, { anyDiamonds: price }, listHelperGifts(helped))) hunt.helped = null
  }
  sendHelpList(player)
}

// ---- help, also from bots

/** Tells the club that the owner of the box wants help. A bot may come to help a player. */
function askClubForHelp(box: DugBox, club: Club) {
  const { world } = club
  const { owner, row } = box
  box.isHelpWanted = true
  box.helpTime = world.clock.seconds + row.help_cd
  announce(club.players, NoticeType.treasureHelpWanted, [row.id, owner.self.nick])
  sendHelpListToClub(club)
  // A finished box disappears from the list of those that want help.
  world.clock.countDown(secondsLeft(box) * 1000, () => sendHelpListToClub(club))
  if (!world.findPlayer(owner.id)) return
  const hasOtherPlayers = club.players.length > 1
  if (hasOtherPlayers) world.clock.after(PLAYER_HEAD_START_MS, () => inviteBot(box))
  else inviteBot(box)
}

function inviteBot(box: DugBox) {
  const { owner } = box
  const bot = owner.world.bots.find(
    ({ role, acceptsInvitations }) =>
      acceptsInvitations && areClubMates(role, owner) && !treasureHuntOf(role).helped,
  )
  bot?.answerInvitation(() => {
    if (!box.helper && !isDugUp(box) && areClubMates(bot.role, owner)) startHelping(bot.role, box)
  })
}

function startHelping(helper: Role, box: DugBox) {
  const { world } = helper
  const hunt = treasureHuntOf(helper)
  box.helper = helper
  hunt.helped = box
  hunt.helpCount++
  sendWhenDue(helper, secondsLeft(box), sendHelpList)
  const owner = world.findPlayer(box.owner.id)
  if (owner) sendOwnBoxes(owner)
  const player = world.findPlayer(helper.id)
  if (player) sendTreasureState(player)
  sendHelpListToClub(clubOf(helper)!)
}

/** Lets idle bots of the club dig, so that enough of their boxes want help. A bot has one box at a time. */
function letBotsDig(club: Club) {
  const bots = club.world.bots.map(({ role }) => role).filter(({ self }) => self.clubId === club.id)
  bots.forEach(removeFinishedBoxes)
  const boxesToHelp = bots.flatMap(bot => treasureHuntOf(bot).boxes).filter(({ helper }) => !helper)
  const idleBots = bots.filter(bot => treasureHuntOf(bot).boxes.length === 0)
  const missingCount = Math.max(0, MIN_BOT_BOXES_TO_HELP - boxesToHelp.length)
  const rows = rowsOf(FamilyTreasuresBoxTemplateInfo)
  for (const bot of idleBots.slice(0, missingCount)) {
    const box = treasureHuntOf(bot).dig(rows[bot.id % rows.length])
    askClubForHelp(box, club)
  }
}

/** Removes a bot's finished boxes, as if it had claimed them. */
function removeFinishedBoxes(bot: Role) {
  const hunt = treasureHuntOf(bot)
  const { boxes, helped } = hunt
  boxes.splice(0, boxes.length, ...boxes.filter(box => !isDugUp(box)))
  if (helped && isDugUp(helped)) hunt.helped = null
}

// ---- updates

function sendTreasureState(player: ActivePlayer) {
  const { role } = player
  const hunt = treasureHuntOf(role)
  if (!clubOf(role) && !hunt.hasUnclaimedBox) return player.post(messages.treasuresReply, new TreasureState())
  if (hunt.now >= hunt.offersExpireAt) renewOffers(role)
  player.post(
    messages.treasuresReply,
    filled(TreasureState, {
      digCount: hunt.digCount,
      digCooldownStart: hunt.lastFreeDigAt,
      digCooldownEnd: hunt.nextFreeDigAt,
      offerRefreshCount: hunt.refreshCount,
      nextOffersTime: hunt.offersExpireAt,
      helpCount: hunt.helpCount,
      offers: [...hunt.offers],
    }),
  )
}

function sendOwnBoxes(player: ActivePlayer) {
  const boxes = treasureHuntOf(player.role).boxes.map(({ id, row, endTime, helpTime, helper }) =>
    filled(OwnBox, {
      id,
      templateId: row.id,
      endTime,
      nextHelpTime: helpTime,
      helperName: helper?.self.nick ?? '',
    }),
  )
  player.post(messages.ownBoxesReply, filled(OwnBoxes, { boxes }))
}

/**
 * Sends the boxes that want help, and the one that the player himself helps with. Boxes with other helpers are left
 * out: the client would believe that the player helps with them.
 */
function sendHelpList(player: ActivePlayer) {
  const { role } = player
  const { helped } = treasureHuntOf(role)
  const mates = (clubOf(role)?.members ?? []).flatMap(({ person }) => role.world.roles.get(person.id) ?? [])
  const boxesToHelp = mates
    .filter(mate => mate !== role)
    .flatMap(mate => treasureHuntOf(mate).boxes)
    .filter(wantsHelp)
  const listed = helped ? [helped, ...boxesToHelp] : boxesToHelp
  player.post(messages.memberBoxesReply, filled(MemberBoxes, { boxes: listed.map(describeMemberBox) }))
}

function describeMemberBox({ id, row, owner, endTime, helper }: DugBox) {
  return filled(MemberBox, {
    ownerId: owner.id,
    id,
    templateId: row.id,
    helperId: helper?.id ?? 0,
    endTime,
    ownerCareer: owner.self.career,
    ownerName: owner.self.nick,
  })
}

function sendHelpListToClub(club: Club) {
  for (const player of club.players) sendHelpList(player)
}

/**
 * Sends an update when this many seconds have passed, if the player is online then. The client asks for none when its
 * countdown ends.
 */
function sendWhenDue(role: Role, seconds: number, send: (player: ActivePlayer) => void) {
  const { world } = role
  world.clock.countDown(seconds * 1000, () => {
    const player = world.findPlayer(role.id)
    if (player) send(player)
  })
}

/** Mails everything that a role has not claimed by the end of the week. */
function mailUnclaimedTreasures(role: Role) {
  const hunt = treasureHuntOf(role)
  const ownGifts = hunt.boxes.flatMap(listOwnerGifts)
  const helperGifts = hunt.helped ? listHelperGifts(hunt.helped) : []
  const gifts = [...ownGifts, ...helperGifts]
  hunt.boxes.length = 0
  hunt.helped = null
  if (gifts.length > 0) {
    sendMail(role, {
      title: '家族宝藏',
      text: '本周寻宝已结束，尚未领取的宝藏随信附上。',
      gifts: sumUp(gifts),
    })
  }
}

function renewOffers(role: Role) {
  const hunt = treasureHuntOf(role)
  hunt.renewOffers()
  sendWhenDue(role, hunt.offersExpireAt - hunt.now, sendTreasureState)
}

function wantsHelp(box: DugBox) {
  return box.isHelpWanted && !box.helper && !isDugUp(box)
}

function findBox(role: Role, id: number) {
  return treasureHuntOf(role).boxes.find(box => box.id === id)
}
