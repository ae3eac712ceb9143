import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { advanceSkillsOf } from '../advance'
import { privilegeOf } from '../privileges'
import { findSkillRow } from '../rows'
import type { World } from '../World'
import type { Cooldown } from '../world/Cooldowns'
import { resolveAttack } from '../world/damage'
import { LATENCY_DISTANCE } from '../world/fighting'
import { distance } from '../world/space'

const { style_Pet, soType_pet } = CommonStaticType

/**
 * A pet attacks beside its master, with his attack and his VIP bonus. Its skill must be known, off cooldown and in
 * reach.
 */
export default function addPetFighting({ zones, clock }: World) {
  zones.register(ProtocolCodes.PET_ATTACK, (hero, zone, input) => {
    const targetId = input.readNumber()
    const targetKind = input.readByte()
    const skillId = input.readInt()
    const aim = { x: input.readInt(), y: input.readInt() }
    const { role } = hero
    const skill = findSkillRow(skillId)
    const known = advanceSkillsOf(role, style_Pet).find(({ id }) => id === skillId)
    const target = zone.findFighter(targetKind, targetId)
    if (!skill?.isAFKUse || !known || !target || !zone.isFoe(hero, target)) return
    const bite: Cooldown = [skillId, skill.cd]
    if (
      !hero.areCooldownsOver([bite]) ||
      hero.isDead ||
      distance(hero.pos, target.pos) > skill.distance + LATENCY_DISTANCE
    )
      return
    hero.startCooldowns([bite])
    role.skillTimes.set(skillId, clock.now)
    const victims = target.isShielded ? [] : [target]
    const attack = hero.attack + privilegeOf(role, 'petAttack')
    resolveAttack({
      attacker: hero,
      attack,
      attackerKind: soType_pet,
      skill,
      level: known.level,
      target,
      aim,
      victims,
    })
  })
}
