import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { VipTemplateInfo } from '../../../src/data/templates/VipTemplateList'
import { vipAwardRequest } from '../../../src/login/AccountMessageSender'
import { claim } from '../claims'
import { keep } from '../keep'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'

/** Whose gifts somebody has taken. */
const takenOf = keep((_role: Role) => new Set<number>())

/** Each VIP level has a gift. */
export default function addVip(world: World) {
  world.ownData.add('VIP_INFO', sendTaken)
  world.spoilt.follow(crane => {
    for (let level = 1; level <= crane.self.vipLevel; level++) takenOf(crane).add(level)
  })
  world.answer(vipAwardRequest, takeAward)
}

function takeAward(player: Playing, { level }: { level: number }) {
  const taken = takenOf(player.role)
  const row = rowsOf(VipTemplateInfo).find(row => row.level === level)
  const isReached = row && level <= player.role.self.vipLevel
  claim(player, {
    refusal: (!isReached && 'VIP等级不足') || (taken.has(level) && '已领取'),
    gifts: (row?.awardList ?? []).map(([id = 0, count = 0]) => [id, count]),
    take: () => taken.add(level),
    tell: sendTaken,
  })
}

function sendTaken(player: Playing) {
  const taken = takenOf(player.role)
  player.send(ProtocolCodes.VIP_INFO, out => {
    out.writeByte(taken.size)
    for (const level of taken) out.writeShort(level)
  })
}
