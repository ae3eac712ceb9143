import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { PropertyType } from '../../../src/data/PropertyType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { filled } from '../../../src/net/wire'
import { AttackRecord, HitRecord, VictimRecord } from '../../../src/scene/messages/sceneRecords'
import { buffStates, skills, strikes } from '../../content/ids'
import type { Fighter } from './Fighter'

const {
  soType_player: PLAYER,
  attackResult_common: COMMON,
  attackResult_miss: MISS,
  attackResult_powerHit: CRITICAL,
} = CommonStaticType

const { MING_ZHONG, SHAN_BI, BAO_JI, JIAN_REN, PVP_HURT, PVE_HURT, HURT_PER2 } = PropertyType

const MISS_CHANCE = 0.05
const CRITICAL_CHANCE = 0.12
const MOST_CHANCE = 0.5
/** So much more of a property doubles the chance of who has none. */
const DOUBLING = 300
const CRITICAL_FACTOR = 1.6
/** Players bear much less than the monsters that befit them, so armour counts more among them. */
const PLAYERS_ARMOUR = 8
/** Luck aside, no player takes more of another one's life at once. */
const LARGEST_SHARE = 1 / 5
/** Skills that hit a crowd come down in several blows. */
const CROWD = 4
const BLOWS_ON_CROWD = 3

interface Effect {
  state: number
  seconds: number
  onSelf?: boolean
  chance?: number
}

/** What certain skills leave behind, besides wounds. */
const effects: Readonly<Record<number, Effect>> = {
  [skills.swordWave.id]: { state: buffStates.bleeding, seconds: 4 },
  [skills.petalWave.id]: { state: buffStates.bleeding, seconds: 4 },
  [skills.swordPillar.id]: { state: buffStates.dazed, seconds: 2 },
  [skills.petalSea.id]: { state: buffStates.dazed, seconds: 2 },
  [skills.swordHeart.id]: { state: buffStates.shielded, seconds: 4, onSelf: true },
  [skills.petalHeart.id]: { state: buffStates.shielded, seconds: 4, onSelf: true },
  [strikes.bossSmash]: { state: buffStates.dazed, seconds: 1, chance: 0.25 },
}

export interface Blow {
  attacker: Fighter
  /** Who is seen to strike for him, such as his pet, and how hard. */
  kind?: number
  attack?: number
  row: SkillTemplateInfo
  level: number
  target: Fighter
  aim: Readonly<Point>
  victims: readonly Fighter[]
}

/** Everybody who sees one of them is told of the blow, with what it did; what it leaves comes after it. */
export function strike({ row, level, target, aim, victims, ...who }: Blow) {
  const { attacker, kind = attacker.kind } = who
  const { zone } = attacker
  if (!zone) return
  const { now } = zone.world.clock
  for (const fighter of [attacker, ...victims]) fighter.joinFight(now)
  const wounds = victims.map(victim => {
    const attack = who.attack ?? attacker.attackOn(victim)
    const damage = damageOf(attacker, victim, attack, powerOf({ attack }, row, level))
    const hits = hit(attacker, victim, damage, row.affectCount >= CROWD ? BLOWS_ON_CROWD : 1)
    return filled(VictimRecord, { id: victim.id, type: victim.kind, hits, serverState: victim.stateWord })
  })
  const record = filled(AttackRecord, {
    attackType: kind,
    attackId: attacker.id,
    skillId: row.templateId,
    skillLevel: level,
    targetId: target.id,
    targetType: target.kind,
    skillX: Math.round(aim.x),
    skillY: Math.round(aim.y),
    attackState: attacker.stateWord,
    victims: wounds,
  })
  zone.tell([attacker, ...victims], ProtocolCodes.TARGET_ATTACK, out => record.writeTo(out))
  const effect = effects[row.templateId]
  if (!effect || zone.world.chance() > (effect.chance ?? 1)) return
  const sufferers = effect.onSelf ? [attacker] : victims
  for (const fighter of sufferers) fighter.suffer(effect.state, effect.seconds, now, attacker)
}

/** The description of a skill's level names its share of the attack in percent, and what it adds. */
export function powerOf({ attack }: Pick<Fighter, 'attack'>, { levels }: SkillTemplateInfo, level: number) {
  const [percent = 100, more = 0] = (levels[level - 1]?.descriptText || '100,0').split(',').map(Number)
  return (attack * percent) / 100 + more
}

/** Without luck. Monsters are measured against their enemies' life and blows; among players both grow apart. */
function damageOf(attacker: Fighter, victim: Fighter, attack: number, power: number) {
  const safety = 1 - victim.shareOf(HURT_PER2, attacker)
  if (attacker.kind !== PLAYER || victim.kind !== PLAYER)
    return ((power * 100) / (100 + victim.defence)) * (1 + attacker.shareOf(PVE_HURT)) * safety
  const { maxHp, defence } = victim.bodyFor(attacker)
  const armoured = power / (1 + (PLAYERS_ARMOUR * defence) / attack)
  const wound = armoured * (1 + attacker.shareOf(PVP_HURT, victim)) * safety
  return victim.maxHp * Math.min(wound / maxHp, LARGEST_SHARE)
}

const chanceOf = (usual: number, own: number, against: number) =>
  Math.min(MOST_CHANCE, (usual * (DOUBLING + own)) / (DOUBLING + against))

function hit(attacker: Fighter, victim: Fighter, damage: number, blows: number) {
  const { chance } = attacker.zone!.world
  const missing = chanceOf(
    MISS_CHANCE,
    victim.traitOf(SHAN_BI, attacker),
    attacker.traitOf(MING_ZHONG, victim),
  )
  const critical = chanceOf(
    CRITICAL_CHANCE,
    attacker.traitOf(BAO_JI, victim),
    victim.traitOf(JIAN_REN, attacker),
  )
  const hits: HitRecord[] = []
  for (let i = 0; i < blows && !victim.isDead; i++) {
    const luck = chance()
    const result = luck < missing ? MISS : luck > 1 - critical ? CRITICAL : COMMON
    const factor = result === MISS ? 0 : result === CRITICAL ? CRITICAL_FACTOR : 1
    const wound = Math.ceil((damage * factor * (0.9 + 0.2 * chance())) / blows)
    hits.push(filled(HitRecord, { hp: victim.hurt(wound, attacker), result }))
  }
  return hits
}
