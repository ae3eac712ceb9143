import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  BREAK_PRICE,
  BrotherRecord,
  brothersReply,
  marryRequest,
  oathAnswer,
  oathRequest,
  proposalAnswer,
  raiseRingRequest,
  TokenWork,
  tokenRequest,
} from '../../../src/features/social/bondMessages'
import { filled } from '../../../src/net/wire'
import { bondRules } from '../bondRules'
import { type BondKind, isBound, makePledge, partnersOf, pledgesOf } from '../bonds'
import { clientTables } from '../clientTables'
import { pay } from '../goods'
import { notifyOfLoss } from '../letters'
import { countMoney } from '../money'
import type { ActivePlayer, Player } from '../Player'
import { getShare, proposalsOf, sendBond } from '../proposals'
import type { Role } from '../Role'
import type { World } from '../World'

const BreakResult = { fine: 0, tooPoor: 1 }

const { marryOathTemplateList: grades, hunPoTemplateList: levels } = clientTables

/** Marriage and sworn brotherhood, with the ring and the token that grow with them. */
export default function addBonds(world: World) {
  const proposals = proposalsOf(world)
  const find = (...ids: readonly number[]) => ids.flatMap(id => world.roles.get(id) ?? [])
  const register = (code: number, answer: (player: ActivePlayer) => void) =>
    world.register(code, (player: Player) => {
      if (player.isPlaying()) answer(player)
    })
  world.strengthSources.push(role => (['marriage', 'oath'] as const).flatMap(kind => gainsOf(role, kind)))
  world.nameOrLevelChanged.listen(updatePartners)
  world.loginData.add('MARRY_INFOUPDATE', bondRules.marriage.sendState)
  world.loginData.add('OATH_INFO', bondRules.oath.sendState)

  world.answer(marryRequest, ({ role }, { userId, ringType, isAA }) => {
    proposals.propose({ kind: 'marriage', proposer: role, others: find(userId), grade: ringType, isAA })
  })
  world.answer(proposalAnswer, ({ role }, answer) => proposals.answer(role, { kind: 'marriage', ...answer }))
  world.answer(oathRequest, ({ role }, { secondId, thirdId, tokenType, isAA }) => {
    proposals.propose({
      kind: 'oath',
      proposer: role,
      others: find(secondId, thirdId),
      grade: tokenType,
      isAA,
    })
  })
  world.answer(oathAnswer, ({ role }, answer) => proposals.answer(role, { kind: 'oath', ...answer }))

  register(ProtocolCodes.MARRY_DIVORCE, player => breakBond(player, 'marriage'))
  register(ProtocolCodes.OATH_DEVOICE, player => breakBond(player, 'oath'))
  register(ProtocolCodes.OATH_BROTHER_INFO, sendBrothers)

  register(ProtocolCodes.MARRY_UP_LEVEL, player => raiseLevel(player, 'marriage'))
  world.answer(raiseRingRequest, (player, { ringType }) => raiseGrade(player, 'marriage', ringType))
  world.answer(tokenRequest, (player, { work }) => {
    if (work === TokenWork.strengthen) raiseLevel(player, 'oath')
    else raiseGrade(player, 'oath', pledgesOf(player.role).oath.grade + 1)
  })
}

/** What the ring or the token gives for its grade and for all its levels. */
function gainsOf(role: Role, kind: BondKind) {
  const { grade, level } = pledgesOf(role)[kind]
  const { type } = bondRules[kind]
  const row = grades.getTemplate(type, grade)
  if (!row) return []
  const grown = [...levels.getXinWuTotalProperty(type, level)].map(([id, value]) => ({ id, value }))
  return [...row.attList, ...grown]
}

function breakBond(player: ActivePlayer, kind: BondKind) {
  const { role } = player
  const { breakReply, sendState, breakNotice } = bondRules[kind]
  if (!isBound(role, kind)) return sendState(player)
  if (countMoney(role, 'copper') < BREAK_PRICE)
    return player.post(breakReply, { result: BreakResult.tooPoor })
  player.post(breakReply, { result: BreakResult.fine })
  pay(player, { copper: BREAK_PRICE })
  const { grade, level, members } = pledgesOf(role)[kind]
  for (const member of members) pledgesOf(member)[kind] = makePledge(grade, level)
  sendBond(members, kind)
  for (const member of members) if (member !== role) notifyOfLoss(member, '情义通知', breakNotice)
}

/** Updates his name on the pages of those who are married or sworn to him. */
function updatePartners(role: Role) {
  const playing = (roles: readonly Role[]) => roles.flatMap(({ id, world }) => world.findPlayer(id) ?? [])
  playing(partnersOf(role, 'marriage')).forEach(bondRules.marriage.sendState)
  playing(pledgesOf(role).oath.members).forEach(sendBrothers)
}

function sendBrothers(player: ActivePlayer) {
  const { members } = pledgesOf(player.role).oath
  const brothers = members.map(({ id, self, world }, i) => {
    const online = Number(world.findHero(id) !== undefined)
    return filled(BrotherRecord, { userId: id, pos: i + 1, career: self.career, online, nick: self.nick })
  })
  player.post(brothersReply, { brothers })
}

/** A player who is refused gets the unchanged state, which enables his button again. */
function raiseLevel(player: ActivePlayer, kind: BondKind) {
  const { type, sendState } = bondRules[kind]
  const pledge = pledgesOf(player.role)[kind]
  const next = pledge.level + 1
  const [material, count] = levels.getInfoByLevel(type, next)?.needItem ?? []
  const isAllowed = pledge.grade > 0 && next <= levels.getMaxLevel(type, pledge.grade)
  if (!isAllowed || !material || !pay(player, { things: [[material, count ?? 1]] })) return sendState(player)
  pledge.level = next
  sendBondToPartners(player, kind)
}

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
