import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { advanceSkillsOf } from '../advance'
import { privilegeOf } from '../privileges'
import { findSkillRow } from '../rows'
import type { World } from '../World'
import { strike } from '../world/blows'
import { SWAY } from '../world/fighting'
import type { Pause } from '../world/Pauses'
import { distance } from '../world/space'

const { style_Pet, soType_pet } = CommonStaticType

/**
 * A pet strikes beside its master, with his strength and what his VIP level adds to it: its skill must be known, rested
 * and in reach.
 */
export default function addPetFighting({ zones, clock }: World) {
  zones.register(ProtocolCodes.PET_ATTACK, (hero, zone, input) => {
    const targetId = input.readNumber()
    const targetKind = input.readByte()
    const skillId = input.readInt()
    const aim = { x: input.readInt(), y: input.readInt() }
    const { role } = hero
    const row = findSkillRow(skillId)
    const known = advanceSkillsOf(role, style_Pet).find(({ id }) => id === skillId)
    const target = zone.findFighter(targetKind, targetId)
    if (!row?.isAFKUse || !known || !target || !zone.isFoe(hero, target)) return
    const bite: Pause = [skillId, row.cd]
    if (!hero.hasRested([bite]) || hero.isDead || distance(hero.pos, target.pos) > row.distance + SWAY) return
    hero.rest([bite])
    role.skillTimes.set(skillId, clock.now)
    const victims = target.isShielded ? [] : [target]
    const attack = hero.attack + privilegeOf(role, 'petAttack')
    strike({ attacker: hero, attack, kind: soType_pet, row, level: known.level, target, aim, victims })
  })
}
