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
import { RECORDED_DAYS, recordTotalPayments } from './money'

/** After payments of this total, even the smallest payment is enough for the next VIP level. */
const ALMOST_NEXT_LEVEL = 1950

/** The VIP levels whose gift was claimed. */
const claimedGiftsOf = perOwner((_role: Role) => new Set<number>())

/** The gifts and bonuses of VIP levels. */
export default function addVip(world: World) {
  world.strengthSources.push(({ self }) => findVipRow(self.vipLevel)?.propAdd ?? [])
  world.loginData.add('VIP_INFO', sendClaimedGifts)
  world.loginData.addDaily('ZHUANSHU_GIFT_INFO', sendPurchaseCounts)
  world.answer(vipAwardRequest, claimVipGift)
  // The client redraws its VIP panel when it receives this reply. It already knows the new amount of money and the VIP
  // level.
  world.paid.listen(({ id }) => {
    const player = world.findPlayer(id)
    if (player) sendClaimedGifts(player)
  })
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) resetGiftLimits(role)
  })
  world.veteransCreated.listen(veteran => {
    addMoney(veteran, 'recharged', ALMOST_NEXT_LEVEL)
    // Records the same total for each day, as if the veteran had paid everything before the first of them.
    for (let day = 0; day < RECORDED_DAYS; day++) recordTotalPayments(veteran)
    for (let level = 1; level <= veteran.self.vipLevel; level++) claimedGiftsOf(veteran).add(level)
  })
}

function claimVipGift(player: ActivePlayer, { level }: { level: number }) {
  const claimedLevels = claimedGiftsOf(player.role)
  const row = findVipRow(level)
  const isReached = row && level <= player.role.self.vipLevel
  claim(player, {
    refusal: (!isReached && 'VIP等级不足') || (claimedLevels.has(level) && '已领取'),
    gifts: (row?.awardList ?? []).map(([id, count]) => [id, count]),
    markClaimed: () => claimedLevels.add(level),
    sendState: sendClaimedGifts,
  })
}

function findVipRow(level: number) {
  return rowsOf(VipTemplateInfo).find(row => row.level === level)
}

function sendClaimedGifts(player: ActivePlayer) {
  const claimedLevels = claimedGiftsOf(player.role)
  player.send(ProtocolCodes.VIP_INFO, out => {
    out.writeByte(claimedLevels.size)
    for (const level of claimedLevels) out.writeShort(level)
  })
}
