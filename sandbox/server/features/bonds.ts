import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  BREAK_PRICE,
  BrotherRecord,
  brothersReply,
  marryAnswer,
  marryRequest,
  oathAnswer,
  oathRequest,
  raiseRingRequest,
  TokenUpgrade,
  tokenRequest,
} from '../../../src/features/social/bondMessages'
import { filled } from '../../../src/net/wire'
import { bondRules } from '../bondRules'
import { type BondKind, hasBond, makePledge, partnersOf, pledgesOf } from '../bonds'
import { clientTables } from '../clientTables'
import { pay } from '../goods'
import { notifyOfLoss } from '../mails'
import { countMoney } from '../money'
import type { ActivePlayer } from '../Player'
import { getShare, proposalsOf, sendBond } from '../proposals'
import type { Role } from '../Role'
import type { World } from '../World'

const BreakResult = { broken: 0, tooPoor: 1 }

const { marryOathTemplateList: grades, hunPoTemplateList: levels } = clientTables

/** Marriage and sworn brotherhood, and the ring and the token that the partners upgrade. */
export default function addBonds(world: World) {
  const proposals = proposalsOf(world)
  const findRoles = (...ids: readonly number[]) => ids.flatMap(id => world.roles.get(id) ?? [])
  world.strengthSources.push(role => [...listProperties(role, 'marriage'), ...listProperties(role, 'oath')])
  world.nameOrLevelChanged.listen(updatePartners)
  world.loginData.add('MARRY_INFOUPDATE', bondRules.marriage.sendState)
  world.loginData.add('OATH_INFO', bondRules.oath.sendState)

  world.answer(marryRequest, ({ role }, { userId, ringType, isAA }) => {
    proposals.propose({ kind: 'marriage', proposer: role, others: findRoles(userId), grade: ringType, isAA })
  })
  world.answer(marryAnswer, ({ role }, answer) => proposals.answer(role, { kind: 'marriage', ...answer }))
  world.answer(oathRequest, ({ role }, { secondId, thirdId, tokenType, isAA }) => {
    const others = findRoles(secondId, thirdId)
    proposals.propose({ kind: 'oath', proposer: role, others, grade: tokenType, isAA })
  })
  world.answer(oathAnswer, ({ role }, answer) => proposals.answer(role, { kind: 'oath', ...answer }))

  world.answerCode(ProtocolCodes.MARRY_DIVORCE, player => breakBond(player, 'marriage'))
  world.answerCode(ProtocolCodes.OATH_DEVOICE, player => breakBond(player, 'oath'))
  world.answerCode(ProtocolCodes.OATH_BROTHER_INFO, sendBrothers)

  world.answerCode(ProtocolCodes.MARRY_UP_LEVEL, player => raiseLevel(player, 'marriage'))
  world.answer(raiseRingRequest, (player, { ringType }) => raiseGrade(player, 'marriage', ringType))
  world.answer(tokenRequest, (player, { upgrade }) => {
    if (upgrade === TokenUpgrade.strengthen) raiseLevel(player, 'oath')
    else raiseGrade(player, 'oath', pledgesOf(player.role).oath.grade + 1)
  })
}

/** The properties that the ring or the token gives for its grade and for all its levels. */
function listProperties(role: Role, kind: BondKind) {
  const { grade, level } = pledgesOf(role)[kind]
  const { type } = bondRules[kind]
  const row = grades.getTemplate(type, grade)
  if (!row) return []
  const fromLevels = [...levels.getXinWuTotalProperty(type, level)].map(([id, value]) => ({ id, value }))
  return [...row.attList, ...fromLevels]
}

function breakBond(player: ActivePlayer, kind: BondKind) {
  const { role } = player
  const { breakReply, sendState, describeBreak } = bondRules[kind]
  if (!hasBond(role, kind)) return sendState(player)
  if (countMoney(role, 'copper') < BREAK_PRICE)
    return player.post(breakReply, { result: BreakResult.tooPoor })
  player.post(breakReply, { result: BreakResult.broken })
  pay(player, { copper: BREAK_PRICE })
  const { grade, level, members } = pledgesOf(role)[kind]
  for (const member of members) pledgesOf(member)[kind] = makePledge(grade, level)
  sendBond(members, kind)
  const notice = describeBreak(role.self.nick)
  for (const member of members) if (member !== role) notifyOfLoss(member, '情义通知', notice)
}

/** Updates a role's name in the windows of its spouse and its sworn brothers. */
function updatePartners(role: Role) {
  const { world } = role
  const findPlayers = (roles: readonly Role[]) => roles.flatMap(({ id }) => world.findPlayer(id) ?? [])
  for (const player of findPlayers(partnersOf(role, 'marriage'))) bondRules.marriage.sendState(player)
  for (const player of findPlayers(pledgesOf(role).oath.members)) sendBrothers(player)
}

function sendBrothers(player: ActivePlayer) {
  const { members } = pledgesOf(player.role).oath
  const brothers = members.map(({ id, self, world }, i) => {
    const online = Number(world.findHero(id) !== undefined)
    return filled(BrotherRecord, { userId: id, pos: i + 1, career: self.career, online, nick: self.nick })
  })
  player.post(brothersReply, { brothers })
}

/** Raises the level of the ring or token. After a refusal the unchanged state enables the player's button again. */
function raiseLevel(player: ActivePlayer, kind: BondKind) {
  const { type, sendState } = bondRules[kind]
  const pledge = pledgesOf(player.role)[kind]
  const next = pledge.level + 1
  const isAllowed = pledge.grade > 0 && next <= levels.getMaxLevel(type, pledge.grade)
  const row = levels.getInfoByLevel(type, next)
  if (!isAllowed || !row || !pay(player, { things: [row.needItem] })) return sendState(player)
  pledge.level = next
  sendBondToPartners(player, kind)
}

/**
 * Exchanges the ring or token for the next better one. The partners split the difference in price; each pays his part.
 */
function raiseGrade(player: ActivePlayer, kind: BondKind, grade: number) {
  const { type, size, sendState } = bondRules[kind]
  const pledge = pledgesOf(player.role)[kind]
  const present = grades.getTemplate(type, pledge.grade)
  const next = grades.getTemplate(type, grade)
  const isNext = present && next && grade === pledge.grade + 1
  if (!isNext || !pay(player, { diamonds: getShare(next.fee - present.fee, size) })) return sendState(player)
  pledge.grade = grade
  sendBondToPartners(player, kind)
}

function sendBondToPartners({ role }: ActivePlayer, kind: BondKind) {
  const { members } = pledgesOf(role)[kind]
  sendBond(members.length > 0 ? members : [role], kind)
}
