import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AwardTemplateInfo } from '../../../src/data/templates/AwardTemplateList'
import { CollectionAwards } from '../../../src/features/growth/FashionInfo'
import { collectionAwardRequest } from '../../../src/features/growth/FashionMessageSender'
import { countSetPieces, getAtlasStars } from '../../../src/features/player/bonuses'
import { filled } from '../../../src/net/wire'
import { claim } from '../claims'
import { clientTables } from '../clientTables'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { starLookupOf } from '../wardrobe'

/** The award type and the progress of each kind, by the number in the request. */
const KINDS: Readonly<Record<number, { awards: number; count: (role: Role) => number }>> = {
  1: { awards: 22, count: role => getAtlasStars(clientTables, starLookupOf(role)) },
  2: { awards: 23, count: countCollected },
}

/** Conditions of the claimed awards, by kind. */
const claimedOf = perOwner((_role: Role) => ({ 1: new Set<number>(), 2: new Set<number>() }) as Claimed)
type Claimed = Record<number, Set<number>>

/** Awards for stars of the atlas and for collected outfits. */
export default function addCollection(world: World) {
  world.loginData.add('TU_JIAN_GET_AWARD', sendClaimed)
  world.answer(collectionAwardRequest, (player, { templateId, kind }) => {
    const { role } = player
    const row = rowsOf(AwardTemplateInfo).find(({ id }) => id === templateId)
    const claimed = claimedOf(role)[kind]
    if (!claimed || row?.type !== KINDS[kind]!.awards) return
    const condition = Number(row.condition)
    claim(player, {
      refusal:
        (claimed.has(condition) && '已领取') || (KINDS[kind]!.count(role) < condition && '未达到领取条件'),
      gifts: row.awardList,
      markClaimed: () => claimed.add(condition),
      sendState: sendClaimed,
    })
  })
}

/** A piece that belongs to two outfit sets counts twice. */
function countCollected(role: Role) {
  const isMale = role.self.career === 1
  return clientTables.tuJianTemplateList.huanZhuangList.reduce(
    (sum, set) => sum + countSetPieces(set, isMale, starLookupOf(role)),
    0,
  )
}

function sendClaimed(player: ActivePlayer) {
  const claimed = claimedOf(player.role)
  const record = filled(CollectionAwards, {
    tuJianAwardRecord: [...claimed[1]!],
    huanZhuangAwardRecord: [...claimed[2]!],
  })
  player.send(ProtocolCodes.TU_JIAN_GET_AWARD, out => record.writeTo(out))
}
