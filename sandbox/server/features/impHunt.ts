import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AwardTemplateInfo } from '../../../src/data/templates/AwardTemplateList'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import {
  impHuntAwardRequest,
  impHuntMatchReply,
  impHuntReply,
  impHuntTimeReply,
} from '../../../src/features/events/eventMessages'
import { getMaxImpHuntExperience } from '../../../src/features/events/eventRules'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { skills, titleId } from '../../content/ids'
import { gainExperience } from '../growth'
import { perOwner } from '../perOwner'
import type { RunRecord } from '../RunRecord'
import { findSkillRow, rowsOf } from '../rows'
import { grantTitle } from '../titles'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import type { Monster } from '../world/Monster'
import { addEvent } from './events/addEvent'
import { EventInstance, type EventRules } from './events/EventInstance'

const rules: EventRules = {
  copyId: copies.ZUOYAO_COPYID,
  map: eventMaps.imps,
  size: 4,
  monsterStrength: 0.5,
}
const AWARD_TYPE = 7
/** Experience for a catch, times the player's level. */
const EXPERIENCE_PER_LEVEL = 40
/** Imps that must be caught in one hunt to earn a title. */
const FAMOUS_CATCH = 100

const nets = [skills.catchNet, skills.catchChain, skills.catchAll].map(({ id }) => findSkillRow(id)!)

/** A timed event: players catch imps with nets. Three boxes need a certain number of each kind. */
export default function addImpHunt(world: World) {
  addEvent(world, {
    rules,
    make: hero => new ImpHunt(hero, rules),
    match: {
      start: ProtocolCodes.ZHUOYAO_MATCH,
      cancel: ProtocolCodes.ZHUOYAO_MATCH_EXIT,
      answer: impHuntMatchReply,
    },
  })
  world.zones.answer(impHuntAwardRequest, (hero, zone, { awardId }) => {
    if (zone instanceof ImpHunt) zone.openBox(hero, awardId)
  })
}

/** The number of imps of each kind that were caught in this run, and the experience gained. */
const catchOf = perOwner((_record: RunRecord) => ({ caught: new Map<number, number>(), experience: 0 }))

class ImpHunt extends EventInstance {
  override skillsOf(_hero: Hero): readonly SkillTemplateInfo[] {
    return nets
  }

  override openBox(hero: Hero, awardId: number) {
    const isOpened = super.openBox(hero, awardId)
    if (isOpened) hero.player?.send(ProtocolCodes.ZHUOYAO_AWARD)
    this.tellCatch(hero)
    return isOpened
  }

  /** Boxes for which enough imps of each kind were caught. Their awards depend on the immortal rank. */
  protected override listBoxes(hero: Hero) {
    const { openedBoxes, boxRank } = this.recordOf(hero)
    return rowsOf(AwardTemplateInfo)
      .filter(row => row.type === AWARD_TYPE && !openedBoxes.has(row.id) && this.isComplete(hero, row))
      .map(({ id, awardList }) => {
        const [item, count] = awardList[Math.max(1, boxRank) - 1] ?? awardList[0]
        return { id, awards: [[item, count]] as const }
      })
  }

  protected override handleKill(hero: Hero, { row }: Monster) {
    const prey = catchOf(this.recordOf(hero))
    prey.caught.set(row.id, (prey.caught.get(row.id) ?? 0) + 1)
    this.addScore(hero, 1)
    const { player, role } = hero
    const most = getMaxImpHuntExperience(role.self.xianwei)
    const gain = Math.min(most - prey.experience, hero.withExperienceBonus(EXPERIENCE_PER_LEVEL * hero.level))
    prey.experience += gain
    if (player && gain > 0) gainExperience(player, gain)
    if (player && this.recordOf(hero).score >= FAMOUS_CATCH) grantTitle(role, titleId('demonSlayer'))
    this.tellCatch(hero)
  }

  protected override sendStateToAll() {
    for (const hero of this.participants) {
      hero.player?.post(impHuntTimeReply, { monsterTime: this.endsAt })
      this.tellCatch(hero)
    }
  }

  /** There is no award besides the boxes. */
  protected override rewardAtEnd() {}

  /** The player has gained experience, even if he has opened no box. */
  protected override farewellTo(hero: Hero) {
    return `本次捉妖共获得${catchOf(this.recordOf(hero)).experience}经验`
  }

  private tellCatch(hero: Hero) {
    const record = this.recordOf(hero)
    const { caught, experience } = catchOf(record)
    hero.player?.post(impHuntReply, {
      exp: experience,
      monsters: [...caught].map(([id, count]) => ({ id, count })),
      awardIds: [...record.openedBoxes],
    })
  }

  private isComplete(hero: Hero, { condition }: AwardTemplateInfo) {
    const { caught } = catchOf(this.recordOf(hero))
    return condition.split('|').every(part => {
      const [id, count] = part.split(',').map(Number)
      return (caught.get(id) ?? 0) >= count
    })
  }
}
