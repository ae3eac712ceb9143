import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AwardTemplateInfo, AwardType } from '../../../src/data/templates/AwardTemplateList'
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
import type { Gift } from '../Inventory'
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
  map: eventMaps.impHunt,
  size: 4,
  monsterStrength: 0.5,
}
/** Experience for a catch, times the player's level. */
const EXPERIENCE_PER_LEVEL = 40
/** Imps that must be caught in one run to earn a title. */
const CATCH_FOR_TITLE = 100

const netSkills = [skills.catchNet, skills.catchChain, skills.catchAll].map(({ id }) => findSkillRow(id)!)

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

/** The number of imps of each kind that were caught in this run, by monster id, and the experience gained. */
const catchOf = perOwner((_record: RunRecord) => ({ countById: new Map<number, number>(), experience: 0 }))

class ImpHunt extends EventInstance {
  override skillsOf(_hero: Hero): readonly SkillTemplateInfo[] {
    return netSkills
  }

  override openBox(hero: Hero, awardId: number) {
    const isOpened = super.openBox(hero, awardId)
    if (isOpened) hero.player?.send(ProtocolCodes.ZHUOYAO_AWARD)
    this.sendCatch(hero)
    return isOpened
  }

  /** Clients show no result window for this event. If no gains are left for it, the player gets a message instead. */
  protected override reward(hero: Hero, gifts: readonly Gift[]) {
    super.reward(hero, gifts)
    this.recordOf(hero).unreadGains = []
  }

  /** Boxes for which enough imps of each kind were caught. Their awards depend on the immortal rank. */
  protected override listBoxes(hero: Hero) {
    const { openedBoxes, immortalRank } = this.recordOf(hero)
    return rowsOf(AwardTemplateInfo)
      .filter(
        row => row.type === AwardType.impHunt && !openedBoxes.has(row.id) && this.hasCaughtEnough(hero, row),
      )
      .map(({ id, awardList }) => {
        const [item, count] = awardList[Math.max(1, immortalRank) - 1] ?? awardList[0]
        return { id, awards: [[item, count]] }
      })
  }

  /** The condition lists the monsters as `id,count|id,count`. */
  private hasCaughtEnough(hero: Hero, { condition }: AwardTemplateInfo) {
    const { countById } = catchOf(this.recordOf(hero))
    const needed = condition.split('|').map(part => part.split(',').map(Number))
    return needed.every(([id, count]) => (countById.get(id) ?? 0) >= count)
  }

  protected override handleKill(hero: Hero, { row }: Monster) {
    const { countById } = catchOf(this.recordOf(hero))
    countById.set(row.id, (countById.get(row.id) ?? 0) + 1)
    this.addScore(hero, 1)
    this.addExperience(hero)
    if (hero.player && this.scoreOf(hero) >= CATCH_FOR_TITLE) grantTitle(hero.role, titleId('demonSlayer'))
    this.sendCatch(hero)
  }

  /** The experience from a run is limited. */
  private addExperience(hero: Hero) {
    const prey = catchOf(this.recordOf(hero))
    const left = getMaxImpHuntExperience(hero.role.self.xianwei) - prey.experience
    const gain = Math.min(left, hero.withExperienceBonus(EXPERIENCE_PER_LEVEL * hero.level))
    prey.experience += gain
    if (hero.player && gain > 0) gainExperience(hero.player, gain)
  }

  protected override sendStateToAll() {
    for (const hero of this.participants) {
      hero.player?.post(impHuntTimeReply, { monsterTime: this.endsAt })
      this.sendCatch(hero)
    }
  }

  private sendCatch(hero: Hero) {
    const record = this.recordOf(hero)
    const { countById, experience } = catchOf(record)
    hero.player?.post(impHuntReply, {
      exp: experience,
      monsters: [...countById].map(([id, count]) => ({ id, count })),
      awardIds: [...record.openedBoxes],
    })
  }

  /** There is no award besides the boxes. */
  protected override rewardAtEnd() {}

  /** The player has gained experience, even if he has opened no box. */
  protected override getLeaveMessage(hero: Hero) {
    return `本次捉妖共获得${catchOf(this.recordOf(hero)).experience}经验`
  }
}
