import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { VipTemplateInfo } from '../../../src/data/templates/VipTemplateList'
import { vipAwardRequest } from '../../../src/login/AccountMessageSender'
import { claim } from '../claims'
import { keep } from '../keep'
import { addMoney } from '../money'
import type { Playing } from '../Player'
import { renewGifts, sendPaid } from '../payments'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { DAYS, noteRecharge } from './money'

const NEARLY = 1950

/** Whose gifts somebody has taken. */
const takenOf = keep((_role: Role) => new Set<number>())

/** Each VIP level has a gift. */
export default function addVip(world: World) {
  world.ownData.add('VIP_INFO', sendTaken)
  world.ownData.addDaily('ZHUANSHU_GIFT_INFO', sendPaid)
  world.day.follow(() => {
    for (const role of world.roles.values()) renewGifts(role)
  })
  world.strengths.push(({ self }) => findLevel(self.vipLevel)?.propAdd ?? [])
  // The client draws its VIP lines with it, so it comes last.
  world.paid.follow(({ id }) => {
    const player = world.findPlayer(id)
    if (player) sendTaken(player)
  })
  world.spoilt.follow(crane => {
    // The smallest pack is enough for the next level. He has paid before all days that are remembered.
    addMoney(crane, 'recharged', NEARLY)
    for (let day = 0; day < DAYS; day++) noteRecharge(crane)
    for (let level = 1; level <= crane.self.vipLevel; level++) takenOf(crane).add(level)
  })
  world.answer(vipAwardRequest, takeAward)
}

function takeAward(player: Playing, { level }: { level: number }) {
  const taken = takenOf(player.role)
  const row = findLevel(level)
  const isReached = row && level <= player.role.self.vipLevel
  claim(player, {
    refusal: (!isReached && 'VIP等级不足') || (taken.has(level) && '已领取'),
    gifts: (row?.awardList ?? []).map(([id = 0, count = 0]) => [id, count]),
    take: () => taken.add(level),
    tell: sendTaken,
  })
}

function findLevel(level: number) {
  return rowsOf(VipTemplateInfo).find(row => row.level === level)
}

function sendTaken(player: Playing) {
  const taken = takenOf(player.role)
  player.send(ProtocolCodes.VIP_INFO, out => {
    out.writeByte(taken.size)
    for (const level of taken) out.writeShort(level)
  })
}
