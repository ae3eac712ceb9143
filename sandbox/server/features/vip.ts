import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { VipTemplateInfo } from '../../../src/data/templates/VipTemplateList'
import { vipAwardRequest } from '../../../src/login/AccountMessageSender'
import { claim } from '../claims'
import { addMoney } from '../money'
import type { ActivePlayer } from '../Player'
import { resetGiftLimits, sendPurchaseCounts } from '../payments'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { DAYS, noteRecharge } from './money'

const ALMOST_NEXT_LEVEL = 1950

/** VIP levels whose gift was claimed. */
const claimedGiftsOf = perOwner((_role: Role) => new Set<number>())

/** The gifts and bonuses of VIP levels. */
export default function addVip(world: World) {
  world.loginData.add('VIP_INFO', sendClaimedGifts)
  world.loginData.addDaily('ZHUANSHU_GIFT_INFO', sendPurchaseCounts)
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) resetGiftLimits(role)
  })
  world.strengthSources.push(({ self }) => findVipRow(self.vipLevel)?.propAdd ?? [])
  // With this reply the client redraws its VIP panel. It already knows the new amount of money and the VIP level.
  world.paid.listen(({ id }) => {
    const player = world.findPlayer(id)
    if (player) sendClaimedGifts(player)
  })
  world.veteransCreated.listen(crane => {
    // The smallest payment is enough for the next level. His former ones are older than all days that are noted.
    addMoney(crane, 'recharged', ALMOST_NEXT_LEVEL)
    for (let day = 0; day < DAYS; day++) noteRecharge(crane)
    for (let level = 1; level <= crane.self.vipLevel; level++) claimedGiftsOf(crane).add(level)
  })
  world.answer(vipAwardRequest, takeAward)
}

function takeAward(player: ActivePlayer, { level }: { level: number }) {
  const taken = claimedGiftsOf(player.role)
  const row = findVipRow(level)
  const isReached = row && level <= player.role.self.vipLevel
  claim(player, {
    refusal: (!isReached && 'VIP等级不足') || (taken.has(level) && '已领取'),
    gifts: (row?.awardList ?? []).map(([id = 0, count = 0]) => [id, count]),
    markClaimed: () => taken.add(level),
    sendState: sendClaimedGifts,
  })
}

function findVipRow(level: number) {
  return rowsOf(VipTemplateInfo).find(row => row.level === level)
}

function sendClaimedGifts(player: ActivePlayer) {
  const taken = claimedGiftsOf(player.role)
  player.send(ProtocolCodes.VIP_INFO, out => {
    out.writeByte(taken.size)
    for (const level of taken) out.writeShort(level)
  })
}
