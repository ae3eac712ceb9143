import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { pay } from '../goods'
import type { World } from '../World'
import { strike } from './blows'
import type { Fighter } from './Fighter'
import type { Hero } from './Hero'
import type { Pause } from './Pauses'
import { distance, isInSight } from './space'
import { stand } from './walking'
import type { Zone } from './Zone'

/** After most blows the others wait so long, in milliseconds. */
const COMMON_PAUSE = 800
/** Both may have moved since the client looked, in pixels: who runs comes so far in a second. */
export const SWAY = 240
/** Others are hit so near to the point where a skill lands. */
const BLAST = 170

const Relive = { safe: 1, inPlace: 2 }
const RELIVE_PRICE = 10

/** Blows, and life after death. */
export function addFighting(world: World) {
  const { zones } = world
  zones.register(ProtocolCodes.PLAYER_ATTACK, (hero, zone, input) => {
    const targetId = input.readNumber()
    const targetKind = input.readByte()
    const skillId = input.readInt()
    const aim = { x: input.readInt(), y: input.readInt() }
    const row = zone.skillsOf(hero).find(row => row.templateId === skillId)
    if (!row || !isReady(hero, row)) return
    if (zone.cast(hero, row)) {
      noteUse(hero, row)
      return
    }
    const target = zone.findFighter(targetKind, targetId)
    if (target && zone.isFoe(hero, target) && attack(hero, zone, row, target, aim)) return
    // What has fallen before his eyes lies there for a while, also when he strikes again before he hears of it.
    const isSeen = target !== undefined && isInSight(target.pos, hero.pos)
    if (!isSeen && targetKind === CommonStaticType.soType_monster) zone.takeMonster(targetId, hero)
  })
  zones.register(ProtocolCodes.PLAYER_RELIVE, (hero, zone, input, player) => {
    if (!hero.isDead || !zone.mayRelive(hero)) return
    const isInPlace = input.readByte() === Relive.inPlace
    if (isInPlace && !pay(player, { diamonds: RELIVE_PRICE })) return
    relive(hero, isInPlace ? hero.pos : zone.refugeOf(hero))
    if (isInPlace) for (const monster of zone.monsters.values()) monster.waitFor(hero)
  })
}

/** Whether it was in reach; the skill must be known and rested. Whoever strikes gets off his mount and stands. */
export function attack(
  hero: Hero,
  zone: Zone,
  row: SkillTemplateInfo,
  target: Fighter,
  aim: Readonly<Point>,
) {
  const reach = row.distance + SWAY
  if (distance(hero.pos, target.pos) > reach || distance(aim, target.pos) > reach) return false
  hero.mount(false)
  stand(hero)
  noteUse(hero, row)
  const others = zone.listFoes(hero).filter(foe => foe !== target && distance(foe.pos, aim) <= BLAST)
  const victims = [target, ...others].filter(foe => !foe.isShielded).slice(0, row.affectCount)
  strike({ attacker: hero, row, level: levelOf(hero, row), target, aim, victims })
  return true
}

export function isReady(hero: Hero, row: SkillTemplateInfo) {
  return hero.canStrike && levelOf(hero, row) > 0 && hero.hasRested(pausesOf(row))
}

function noteUse(hero: Hero, row: SkillTemplateInfo) {
  hero.rest(pausesOf(row))
  hero.role.skillTimes.set(row.templateId, hero.role.world.clock.now)
}

function pausesOf({ templateId, cd, commonCD }: SkillTemplateInfo): Pause[] {
  const own: Pause = [templateId, cd]
  return commonCD ? [own, ['blow', COMMON_PAUSE]] : [own]
}

/** Back to life, with all of it. */
export function relive(hero: Hero, place: Readonly<Point>) {
  hero.hp = hero.maxHp
  hero.place(place)
  hero.tell(ProtocolCodes.PLAYER_RELIVE, out => {
    out.writeNumber(hero.id)
    out.writeInt(Math.round(place.x))
    out.writeInt(Math.round(place.y))
    out.writeNumber(hero.hp)
  })
}

function levelOf({ level }: Hero, row: SkillTemplateInfo) {
  return row.needLevel.filter(need => need <= level).length
}
