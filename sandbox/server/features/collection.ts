import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AwardTemplateInfo } from '../../../src/data/templates/AwardTemplateList'
import { CollectionAwards } from '../../../src/features/growth/FashionInfo'
import { collectionAwardRequest } from '../../../src/features/growth/FashionMessageSender'
import { countSetPieces, getAtlasStars } from '../../../src/features/player/gains'
import { filled } from '../../../src/net/wire'
import { claim } from '../claims'
import { clientTables } from '../clientTables'
import { keep } from '../keep'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { starOf } from '../wardrobe'

/** By the kind in the request: which awards they are, and how far somebody is. */
const KINDS: Readonly<Record<number, { awards: number; count: (role: Role) => number }>> = {
  1: { awards: 22, count: role => getAtlasStars(clientTables, starOf(role)) },
  2: { awards: 23, count: countCollected },
}

/** The conditions of the awards that he has had, by kind. */
const claimedOf = keep((_role: Role) => ({ 1: new Set<number>(), 2: new Set<number>() }) as Claimed)
type Claimed = Record<number, Set<number>>

/** The awards for stars of the atlas and for collected looks. */
export default function addCollection(world: World) {
  world.ownData.add('TU_JIAN_GET_AWARD', sendClaimed)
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
      take: () => claimed.add(condition),
      tell: sendClaimed,
    })
  })
}

/** A piece of two sets counts twice. */
function countCollected(role: Role) {
  const isMale = role.self.career === 1
  return clientTables.tuJianTemplateList.huanZhuangList.reduce(
    (sum, set) => sum + countSetPieces(set, isMale, starOf(role)),
    0,
  )
}

function sendClaimed(player: Playing) {
  const claimed = claimedOf(player.role)
  const record = filled(CollectionAwards, {
    tuJianAwardRecord: [...claimed[1]!],
    huanZhuangAwardRecord: [...claimed[2]!],
  })
  player.send(ProtocolCodes.TU_JIAN_GET_AWARD, out => record.writeTo(out))
}
