import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { companionEquipment, companionList, soulLevels } from '../../../src/features/growth/advanceMessages'
import {
  getAtlasCombatPower,
  getFashionCombatPower,
  getOutfitSetBonuses,
  sumCombatPower,
} from '../../../src/features/player/bonuses'
import { fashionsByType } from '../../../src/features/player/LookInfo'
import { lookCompareReply, lookReply, lookRequest } from '../../../src/features/player/lookMessages'
import { DetailPlayerRecord } from '../../../src/features/player/PlayerRecords'
import type { ByteArray } from '../../../src/net/ByteArray'
import { filled } from '../../../src/net/wire'
import { describeAdvance, listAdvanceTypes, listPieces, listSoulLevels } from '../advance'
import { partnersOf } from '../bonds'
import { clientTables } from '../clientTables'
import { equipmentOf } from '../equipment'
import { learnedSkills } from '../growth'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { findTitleRow } from '../rows'
import type { World } from '../World'
import { listFashions, starLookupOf } from '../wardrobe'
import { findCityKing } from './cityKing'
import { describeClubSkills } from './clubSkills'
import { dailyActivityOf } from './dailyActivity'
import { godWeaponsOf } from './godWeapons'
import { describeGems, listGemBonuses } from './strengthening'

const { bagType_equip: WORN, style_tuJianYaoJing: FAIRIES, style_Pet: PET } = CommonStaticType

/**
 * Players can look at others who are online, at bots, and at the king whose statue stands in the city. The client needs
 * three messages for it.
 */
export default function addLooks(world: World) {
  world.answer(lookRequest, (player, { userId }) => {
    const king = findCityKing(world)
    const role = king.id === userId ? king : world.findHero(userId)?.role
    if (!role) return player.send(ProtocolCodes.LOOK_PLAYER_ERROR)
    sendCharacterDetails(player, role)
    sendLooks(player, role)
    sendComparison(player, role)
  })
}

function sendCharacterDetails(player: ActivePlayer, role: Role) {
  const { self, inventory } = role
  player.post(lookReply, {
    userId: role.id,
    player: filled(DetailPlayerRecord, self),
    equipment: inventory.listBag(WORN),
    skills: learnedSkills(role),
    stones: describeGems(role),
    godWeapons: godWeaponsOf(role),
    marryName: partnersOf(role, 'marriage')[0]?.self.nick ?? '',
    brothers: partnersOf(role, 'oath').map((brother, i) => ({ place: i, nick: brother.self.nick })),
  })
}

function sendLooks(player: ActivePlayer, role: Role) {
  player.send(ProtocolCodes.LOOK_PLAYER_FASHION, out => {
    writeCompanions(role, out)
    const hasAppearanceEquipment = true
    out.writeBoolean(hasAppearanceEquipment)
    companionEquipment.write(out, listPieces(role))
    // The client reads two lists of souls. The first has all of them.
    soulLevels.write(out, listSoulLevels(role))
    soulLevels.write(out, [])
    fashionsByType.write(out, listFashions(role))
  })
}

/** Writes the role's companions. The pet follows after the others, if there is one. */
function writeCompanions(role: Role, out: ByteArray) {
  const types = listAdvanceTypes(role)
  const companions = types
    .filter(type => type !== PET)
    .map(type => ({ type, item: describeAdvance(role, type) }))
  companionList.write(out, companions)
  const hasPet = types.includes(PET)
  out.writeBoolean(hasPet)
  if (hasPet) describeAdvance(role, PET).writeTo(out)
}

/** Sends the values of another role that the client compares with those of its own player. */
function sendComparison(player: ActivePlayer, role: Role) {
  const { soulLevel, furnaceLevel } = equipmentOf(role)
  const stars = starLookupOf(role)
  const titleFights = [...role.titles.keys()].map(id => findTitleRow(id)?.fight ?? 0)
  player.post(lookCompareReply, {
    baoShiFight: sumCombatPower(listGemBonuses(role)),
    wuHunLevel: soulLevel,
    rongLuLevel: furnaceLevel,
    huanZhuangFight: sumCombatPower(getOutfitSetBonuses(clientTables, role.self.career === 1, stars)),
    tujianFight: getAtlasCombatPower(clientTables, stars),
    liLianLevel: dailyActivityOf(role).level,
    xinFa: describeClubSkills(role),
    tuJianYaoJingFight: getFashionCombatPower(clientTables, FAIRIES, stars),
    titleFight: titleFights.reduce((sum, fight) => sum + fight, 0),
  })
}
