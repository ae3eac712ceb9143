import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { message } from '../../../src/net/message'
import { i8, i32, num64 } from '../../../src/net/wire'
import { advanceSkillsOf } from '../advance'
import { privilegeOf } from '../privileges'
import { findSkillRow } from '../rows'
import type { World } from '../World'
import type { Cooldown } from '../world/Cooldowns'
import { resolveAttack } from '../world/damage'
import { LATENCY_DISTANCE } from '../world/fighting'
import { distance } from '../world/space'

const { style_Pet, soType_pet } = CommonStaticType

const petAttackRequest = message(ProtocolCodes.PET_ATTACK, {
  targetId: num64,
  targetKind: i8,
  skillId: i32,
  x: i32,
  y: i32,
})

/** A pet attacks beside its master, with his attack and his VIP bonus. */
export default function addPetFighting({ zones, clock }: World) {
  zones.answer(petAttackRequest, (hero, zone, { targetId, targetKind, skillId, x, y }) => {
    const { role } = hero
    const skill = findSkillRow(skillId)
    const learnedSkill = advanceSkillsOf(role, style_Pet).find(({ id }) => id === skillId)
    const target = zone.findFighter(targetKind, targetId)
    if (!skill?.isAFKUse || !learnedSkill || !target) return
    const isInReach = distance(hero.pos, target.pos) <= skill.distance + LATENCY_DISTANCE
    if (hero.isDead || !isInReach || !zone.isFoe(hero, target)) return
    const cooldowns: Cooldown[] = [[skillId, skill.cd]]
    if (!hero.areCooldownsOver(cooldowns)) return
    hero.startCooldowns(cooldowns)
    role.skillTimes.set(skillId, clock.now)
    resolveAttack({
      attacker: hero,
      attackerKind: soType_pet,
      attack: hero.attack + privilegeOf(role, 'petAttack'),
      skill,
      level: learnedSkill.level,
      target,
      aim: { x, y },
      victims: target.isShielded ? [] : [target],
    })
  })
}
