import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AwardTemplateInfo } from '../../../src/data/templates/AwardTemplateList'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import {
  zhuoYaoAwardRequest,
  zhuoYaoMatchReply,
  zhuoYaoReply,
  zhuoYaoTimeReply,
} from '../../../src/features/events/eventMessages'
import { mostFromImps } from '../../../src/features/events/eventRules'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { skills, titleId } from '../../content/ids'
import { gainExperience } from '../growth'
import { keep } from '../keep'
import type { RunRecord } from '../RunRecord'
import { findSkillRow, rowsOf } from '../rows'
import { grantTitle } from '../titles'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import type { Monster } from '../world/Monster'
import { addEvent } from './events/addEvent'
import { EventPlace, type EventRules } from './events/EventPlace'

const rules: EventRules = {
  copyId: copies.ZUOYAO_COPYID,
  map: eventMaps.imps,
  size: 4,
  factor: 0.5,
}
const AWARD_TYPE = 7
/** For each level of who caught it. */
const EXPERIENCE = 40
/** Makes a name for who catches so many in one hunt. */
const FAMOUS_CATCH = 100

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
  world.zones.answer(zhuoYaoAwardRequest, (hero, zone, { awardId }) => {
    if (zone instanceof ImpHunt) zone.openBox(hero, awardId)
  })
}

/** How many of each kind somebody has caught in this run, and what he learned from it. */
const preyOf = keep((_record: RunRecord) => ({ caught: new Map<number, number>(), experience: 0 }))

class ImpHunt extends EventPlace {
  override skillsOf(_hero: Hero): readonly SkillTemplateInfo[] {
    return nets
  }

  override openBox(hero: Hero, awardId: number) {
    const isOpened = super.openBox(hero, awardId)
    if (isOpened) hero.player?.send(ProtocolCodes.ZHUOYAO_AWARD)
    this.tellOwn(hero)
    return isOpened
  }

  /** For so many of each kind; everybody's immortal rank has its own award. */
  protected override listBoxes(hero: Hero) {
    const { boxes, rank } = this.recordOf(hero)
    return rowsOf(AwardTemplateInfo)
      .filter(row => row.type === AWARD_TYPE && !boxes.has(row.id) && this.isComplete(hero, row))
      .map(({ id, awardList }) => {
        const [item, count] = awardList[Math.max(1, rank) - 1] ?? awardList[0]!
        return { id, awards: [[item!, count!]] as const }
      })
  }

  protected override slain(hero: Hero, { row }: Monster) {
    const prey = preyOf(this.recordOf(hero))
    prey.caught.set(row.id, (prey.caught.get(row.id) ?? 0) + 1)
    this.score(hero, 1)
    const { player, role } = hero
    const most = mostFromImps(role.self.xianwei)
    const gain = Math.min(most - prey.experience, hero.learnFrom(EXPERIENCE * hero.level))
    prey.experience += gain
    if (player && gain > 0) gainExperience(player, gain)
    if (player && this.recordOf(hero).score >= FAMOUS_CATCH) grantTitle(role, titleId('demonSlayer'))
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

  /** Who has opened none has learned something all the same. */
  protected override farewellTo(hero: Hero) {
    return `本次捉妖共获得${preyOf(this.recordOf(hero)).experience}经验`
  }

  private tellOwn(hero: Hero) {
    const record = this.recordOf(hero)
    const { caught, experience } = preyOf(record)
    hero.player?.post(zhuoYaoReply, {
      exp: experience,
      monsters: [...caught].map(([id, count]) => ({ id, count })),
      awardIds: [...record.boxes],
    })
  }

  private isComplete(hero: Hero, { condition }: AwardTemplateInfo) {
    const { caught } = preyOf(this.recordOf(hero))
    return condition.split('|').every(part => {
      const [id, count] = part.split(',').map(Number)
      return (caught.get(id!) ?? 0) >= count!
    })
  }
}
