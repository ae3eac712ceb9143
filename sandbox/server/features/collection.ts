import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AwardTemplateInfo, AwardType } from '../../../src/data/templates/AwardTemplateList'
import { CollectionAwards } from '../../../src/features/growth/FashionInfo'
import { CollectionKind, collectionAwardRequest } from '../../../src/features/growth/FashionMessageSender'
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

const { atlas: ATLAS, outfitSets: OUTFITS } = CollectionKind

/**
 * The collections, by the number that a request names: the type of their awards in the table, and a function that
 * counts the role's progress.
 */
const COLLECTIONS: Readonly<Record<number, { awardType: number; count: (role: Role) => number }>> = {
  [ATLAS]: { awardType: AwardType.atlas, count: role => getAtlasStars(clientTables, starLookupOf(role)) },
  [OUTFITS]: { awardType: AwardType.outfits, count: countOutfitPieces },
}

/** The awards that a role has claimed from each collection, as the numbers of stars or pieces that they need. */
const claimedOf = perOwner(
  (_role: Role): Record<number, Set<number>> => ({ [ATLAS]: new Set(), [OUTFITS]: new Set() }),
)

/** Awards for stars of the atlas and for collected outfits. */
export default function addCollection(world: World) {
  world.loginData.add('TU_JIAN_GET_AWARD', sendClaimed)
  world.answer(collectionAwardRequest, (player, { templateId, kind }) => {
    const { role } = player
    const row = rowsOf(AwardTemplateInfo).find(({ id }) => id === templateId)
    const collection = COLLECTIONS[kind]
    if (!collection || row?.type !== collection.awardType) return
    const claimed = claimedOf(role)[kind]
    const condition = Number(row.condition)
    claim(player, {
      refusal:
        (claimed.has(condition) && '已领取') || (collection.count(role) < condition && '未达到领取条件'),
      gifts: row.awardList,
      markClaimed: () => claimed.add(condition),
      sendState: sendClaimed,
    })
  })
}

/** A piece that belongs to two outfit sets counts twice. */
function countOutfitPieces(role: Role) {
  const isMale = role.self.career === 1
  return clientTables.tuJianTemplateList.huanZhuangList.reduce(
    (sum, set) => sum + countSetPieces(set, isMale, starLookupOf(role)),
    0,
  )
}

function sendClaimed(player: ActivePlayer) {
  const claimed = claimedOf(player.role)
  const record = filled(CollectionAwards, {
    tuJianAwardRecord: [...claimed[ATLAS]],
    huanZhuangAwardRecord: [...claimed[OUTFITS]],
  })
  player.send(ProtocolCodes.TU_JIAN_GET_AWARD, out => record.writeTo(out))
}
