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
import { tellLoss } from '../letters'
import { countMoney } from '../money'
import type { Player, Playing } from '../Player'
import { getShare, proposalsOf, tellBond } from '../proposals'
import type { Role } from '../Role'
import type { World } from '../World'

const Broken = { fine: 0, tooPoor: 1 }

const { marryOathTemplateList: grades, hunPoTemplateList: levels } = clientTables

/** Marriage and sworn brotherhood, with the ring and the token that grow with them. */
export default function addBonds(world: World) {
  const proposals = proposalsOf(world)
  const find = (...ids: readonly number[]) => ids.flatMap(id => world.roles.get(id) ?? [])
  const register = (code: number, answer: (player: Playing) => void) =>
    world.register(code, (player: Player) => {
      if (player.isPlaying()) answer(player)
    })
  world.strengths.push(role => (['marriage', 'oath'] as const).flatMap(kind => gainsOf(role, kind)))
  world.nameOrLevelChanged.follow(tellBound)
  world.ownData.add('MARRY_INFOUPDATE', bondRules.marriage.tell)
  world.ownData.add('OATH_INFO', bondRules.oath.tell)

  world.answer(marryRequest, ({ role }, { userId, ringType, isAA }) => {
    proposals.propose({ kind: 'marriage', suitor: role, others: find(userId), grade: ringType, isAA })
  })
  world.answer(proposalAnswer, ({ role }, answer) => proposals.answer(role, { kind: 'marriage', ...answer }))
  world.answer(oathRequest, ({ role }, { secondId, thirdId, tokenType, isAA }) => {
    proposals.propose({ kind: 'oath', suitor: role, others: find(secondId, thirdId), grade: tokenType, isAA })
  })
  world.answer(oathAnswer, ({ role }, answer) => proposals.answer(role, { kind: 'oath', ...answer }))

  register(ProtocolCodes.MARRY_DIVORCE, player => breakBond(player, 'marriage'))
  register(ProtocolCodes.OATH_DEVOICE, player => breakBond(player, 'oath'))
  register(ProtocolCodes.OATH_BROTHER_INFO, sendBrothers)

  register(ProtocolCodes.MARRY_UP_LEVEL, player => strengthen(player, 'marriage'))
  world.answer(raiseRingRequest, (player, { ringType }) => raise(player, 'marriage', ringType))
  world.answer(tokenRequest, (player, { work }) => {
    if (work === TokenWork.strengthen) strengthen(player, 'oath')
    else raise(player, 'oath', pledgesOf(player.role).oath.grade + 1)
  })
}

/** What its grade gives, and all its levels. */
function gainsOf(role: Role, kind: BondKind) {
  const { grade, level } = pledgesOf(role)[kind]
  const { type } = bondRules[kind]
  const row = grades.getTemplate(type, grade)
  if (!row) return []
  const grown = [...levels.getXinWuTotalProperty(type, level)].map(([id, value]) => ({ id, value }))
  return [...row.attList, ...grown]
}

function breakBond(player: Playing, kind: BondKind) {
  const { role } = player
  const { broken, tell, end } = bondRules[kind]
  if (!isBound(role, kind)) return tell(player)
  if (countMoney(role, 'copper') < BREAK_PRICE) return player.post(broken, { result: Broken.tooPoor })
  player.post(broken, { result: Broken.fine })
  pay(player, { copper: BREAK_PRICE })
  const { grade, level, members } = pledgesOf(role)[kind]
  for (const member of members) pledgesOf(member)[kind] = makePledge(grade, level)
  tellBond(members, kind)
  for (const member of members) if (member !== role) tellLoss(member, '情义通知', end)
}

/** Those who are bound to him read his name on their pages. */
function tellBound(role: Role) {
  const playing = (roles: readonly Role[]) => roles.flatMap(({ id, world }) => world.findPlayer(id) ?? [])
  playing(partnersOf(role, 'marriage')).forEach(bondRules.marriage.tell)
  playing(pledgesOf(role).oath.members).forEach(sendBrothers)
}

function sendBrothers(player: Playing) {
  const { members } = pledgesOf(player.role).oath
  const brothers = members.map(({ id, self, world }, i) => {
    const online = Number(world.findHero(id) !== undefined)
    return filled(BrotherRecord, { userId: id, pos: i + 1, career: self.career, online, nick: self.nick })
  })
  player.post(brothersReply, { brothers })
}

/** Who cannot hears how it stands, so that his button is free again. */
function strengthen(player: Playing, kind: BondKind) {
  const { type, tell } = bondRules[kind]
  const pledge = pledgesOf(player.role)[kind]
  const next = pledge.level + 1
  const [material, count] = levels.getInfoByLevel(type, next)?.needItem ?? []
  const isAllowed = pledge.grade > 0 && next <= levels.getMaxLevel(type, pledge.grade)
  if (!isAllowed || !material || !pay(player, { things: [[material, count ?? 1]] })) return tell(player)
  pledge.level = next
  tellSharers(player, kind)
}

function raise(player: Playing, kind: BondKind, grade: number) {
  const { type, size, tell } = bondRules[kind]
  const pledge = pledgesOf(player.role)[kind]
  const [present, next] = [pledge.grade, grade].map(id => grades.getTemplate(type, id))
  const isNext = present && next && grade === pledge.grade + 1
  if (!isNext || !pay(player, { diamonds: getShare(next.fee - present.fee, size) })) return tell(player)
  pledge.grade = grade
  tellSharers(player, kind)
}

function tellSharers({ role }: Playing, kind: BondKind) {
  const { members } = pledgesOf(role)[kind]
  tellBond(members.length > 0 ? members : [role], kind)
}
