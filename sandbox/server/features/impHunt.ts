import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { AwardTemplateInfo } from '../../../src/data/templates/AwardTemplateList'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import {
  zhuoYaoAwardRequest,
  zhuoYaoMatchReply,
  zhuoYaoReply,
  zhuoYaoTimeReply,
} from '../../../src/features/events/eventMessages'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { skills } from '../../content/ids'
import { gainExperience } from '../growth'
import type { Playing } from '../Player'
import { findSkillRow, rowsOf } from '../rows'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import type { Monster } from '../world/Monster'
import { addEvent } from './events/addEvent'
import { EventPlace, type EventRules } from './events/EventPlace'

const rules: EventRules = {
  copyId: copies.ZUOYAO_COPYID,
  eventIds: [TimedEvent.impHunt],
  map: eventMaps.imps,
  size: 4,
  factor: 0.5,
}
const AWARD_TYPE = 7
/** What the client says is the most for each immortal rank. */
const MOST_EXPERIENCE = 900_000
/** For each level of who caught it. */
const EXPERIENCE = 40

const nets = [skills.catchNet, skills.catchChain, skills.catchAll].map(({ id }) => findSkillRow(id)!)

/** Imps are caught with nets; three boxes open with so many of each kind. */
export default function addImpHunt(world: World) {
  addEvent(world, {
    rules,
    make: hero => new ImpHunt(hero, rules),
    match: {
      start: ProtocolCodes.ZHUOYAO_MATCH,
      cancel: ProtocolCodes.ZHUOYAO_MATCH_EXIT,
      answer: zhuoYaoMatchReply,
    },
  })
  world.zones.answer(zhuoYaoAwardRequest, (hero, zone, { awardId }, player) => {
    if (zone instanceof ImpHunt) zone.openBox(hero, awardId, player)
  })
}

class ImpHunt extends EventPlace {
  private readonly caught = new Map<Hero, Map<number, number>>()
  private readonly opened = new Map<Hero, Set<number>>()
  private readonly experience = new Map<Hero, number>()

  override skillsOf(_hero: Hero): readonly SkillTemplateInfo[] {
    return nets
  }

  openBox(hero: Hero, awardId: number, player: Playing) {
    const row = rowsOf(AwardTemplateInfo).find(({ id, type }) => id === awardId && type === AWARD_TYPE)
    const opened = this.opened.get(hero) ?? new Set()
    if (!row || opened.has(awardId) || !this.isComplete(hero, row)) return
    this.opened.set(hero, opened.add(awardId))
    const [id, count] = row.awardList[Math.max(1, hero.role.self.xianwei) - 1] ?? row.awardList[0]!
    this.reward(hero, [[id!, count!]])
    player.send(ProtocolCodes.ZHUOYAO_AWARD)
    this.tellOwn(hero)
  }

  protected override slain(hero: Hero, { row }: Monster) {
    const caught = this.caught.get(hero) ?? new Map<number, number>()
    this.caught.set(hero, caught.set(row.id, (caught.get(row.id) ?? 0) + 1))
    this.score(hero, 1)
    const { player, role } = hero
    const most = MOST_EXPERIENCE * Math.max(1, role.self.xianwei)
    const before = this.experience.get(hero) ?? 0
    const gain = Math.min(most - before, EXPERIENCE * hero.level)
    this.experience.set(hero, before + gain)
    if (player && gain > 0) gainExperience(player, gain)
    this.tellOwn(hero)
  }

  protected override tellAll() {
    for (const hero of this.company) {
      hero.player?.post(zhuoYaoTimeReply, { monsterTime: this.endsAt })
      this.tellOwn(hero)
    }
  }

  /** The boxes are all that it gives. */
  protected override finish() {}

  private tellOwn(hero: Hero) {
    hero.player?.post(zhuoYaoReply, {
      exp: this.experience.get(hero) ?? 0,
      monsters: [...(this.caught.get(hero) ?? [])].map(([id, count]) => ({ id, count })),
      awardIds: [...(this.opened.get(hero) ?? [])],
    })
  }

  private isComplete(hero: Hero, { condition }: AwardTemplateInfo) {
    return condition.split('|').every(part => {
      const [id, count] = part.split(',').map(Number)
      return (this.caught.get(hero)?.get(id!) ?? 0) >= count!
    })
  }
}
