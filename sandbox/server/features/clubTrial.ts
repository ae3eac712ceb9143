import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { RankAwardTemplateInfo } from '../../../src/data/templates/RankAwardTemplateList'
import { takeTrialAwardRequest } from '../../../src/features/copy/damageAwards'
import { TrialDamage, TrialState } from '../../../src/features/events/ClubBossInfo'
import { trialDamageReply, trialStateReply } from '../../../src/features/events/eventMessages'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventMaps, eventMonsters } from '../../content/eventWorld'
import { rowsOf } from '../rows'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { refuseCopy } from '../world/travel'
import { endWithHour, isOpen, PLAYED, refuseEvent } from './events/addEvent'
import { BossHunt } from './events/BossHunt'
import { type EventPlace, type EventRules, findSeat, hasPlayed } from './events/EventPlace'

const rules: EventRules = {
  copyId: copies.CLUBBOSS_SHILIANID,
  map: eventMaps.clubTrial,
  size: 4,
  boxType: 23,
}
const { trialBoss1, trialBoss2, trialBoss3 } = eventMonsters
const BOSSES = [trialBoss1, trialBoss2, trialBoss3]
/** Until the next one comes, in milliseconds. */
const PAUSE = 5000

/** A club fights three bosses, one after the other; the own damage opens boxes. */
export default function addClubTrial(world: World) {
  const { zones } = world
  world.whenEntering([rules.copyId], ({ hero, role }) => {
    const { player } = hero
    const { clubId } = role.self
    if (!player) return
    if (clubId <= 0) return refuseCopy(player, '您还未加入家族')
    if (!isOpen(world, rules.copyId)) return refuseEvent(player)
    if (hasPlayed(role, rules.copyId)) return refuseEvent(player, PLAYED)
    const isOfClub = (place: EventPlace) => place instanceof ClubTrial && place.clubId === clubId
    const place = findSeat(hero, rules.copyId, isOfClub) ?? new ClubTrial(hero, rules)
    place.join(hero)
  })
  endWithHour(world, rules.copyId)
  zones.register(ProtocolCodes.CLUB_BOSS_COPY_SHILIANINFO, (hero, zone) => {
    if (zone instanceof ClubTrial) zone.tellState(hero)
  })
  zones.register(ProtocolCodes.CLUB_BOSS_COPY_SELFINFO, (hero, zone) => {
    if (zone instanceof ClubTrial) zone.tellOwn(hero)
  })
  zones.answer(takeTrialAwardRequest, (hero, zone, { awardId }) => {
    if (!(zone instanceof ClubTrial)) return
    zone.openBox(hero, awardId)
    zone.tellOwn(hero)
  })
}

class ClubTrial extends BossHunt {
  readonly clubId: number
  private count = 0
  private isBossThere = true

  constructor(hero: Hero, trial: EventRules) {
    super(hero, trial)
    this.clubId = hero.role.self.clubId
  }

  /** There is room for the whole club, until little is left of the last boss. */
  override isOpenTo(hero: Hero) {
    return !this.isOver && (this.count < BOSSES.length - 1 || this.hasPartFor(hero))
  }

  tellState({ player }: Hero) {
    const state = filled(TrialState, {
      bossId: BOSSES[Math.min(this.count, BOSSES.length - 1)]!.id,
      bossState: this.isBossThere ? 1 : 0,
      currentBoss: this.count,
      totalBoss: BOSSES.length,
    })
    player?.post(trialStateReply, { state })
  }

  tellOwn(hero: Hero) {
    const { boxes, score } = this.recordOf(hero)
    const opened = rowsOf(RankAwardTemplateInfo).filter(({ id }) => boxes.has(id))
    const thresholds = opened.map(({ exCondition }) => exCondition[0]!)
    hero.player?.post(trialDamageReply, { damage: filled(TrialDamage, { selfHurt: score, thresholds }) })
  }

  protected override populate() {
    const boss = BOSSES[this.count]!
    this.isBossThere = true
    this.call(boss.id, boss.homes, 1)
  }

  protected override tellAll() {
    for (const hero of this.company) this.tellOwn(hero)
  }

  protected fallen() {
    this.count++
    this.isBossThere = false
    for (const hero of this.company) this.tellState(hero)
    if (this.count === BOSSES.length) {
      this.win()
      return
    }
    this.world.clock.after(PAUSE, () => {
      if (this.isOver) return
      this.populate()
      for (const hero of this.company) {
        this.tellState(hero)
        this.tellOwn(hero)
      }
    })
  }
}
