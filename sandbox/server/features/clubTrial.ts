import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { RankAwardTemplateInfo, RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
import { takeClubTrialAwardRequest } from '../../../src/features/copy/damageAwards'
import { TrialDamage, TrialState } from '../../../src/features/events/ClubBossInfo'
import { clubTrialDamageReply, clubTrialReply } from '../../../src/features/events/eventMessages'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventMaps, eventMonsters } from '../../content/eventWorld'
import { areClubMates } from '../clubs'
import type { ActivePlayer } from '../Player'
import { rowsOf } from '../rows'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { refuseEntry } from '../world/travel'
import { closeAtEnd, EventRefusal, refuseEventEntry } from './events/addEvent'
import { BossHunt } from './events/BossHunt'
import { type EventInstance, type EventRules, findJoinableInstance } from './events/EventInstance'
import { hasPlayed, isEventOpen } from './events/openRun'

const rules: EventRules = {
  copyId: copies.CLUBBOSS_SHILIANID,
  map: eventMaps.clubTrial,
  size: 4,
  boxType: RankAwardType.clubTrial,
}
const { trialBoss1, trialBoss2, trialBoss3 } = eventMonsters
const BOSSES = [trialBoss1, trialBoss2, trialBoss3]
const PAUSE_BETWEEN_BOSSES_MS = 5000

/** A timed event: a club fights three bosses, one after the other. Each player's damage opens boxes for him. */
export default function addClubTrial(world: World) {
  const { zones } = world
  world.whenEntering([rules.copyId], enterTrial)
  closeAtEnd(world, rules.copyId)
  zones.register(ProtocolCodes.CLUB_BOSS_COPY_SHILIANINFO, (hero, zone) => {
    if (zone instanceof ClubTrial) zone.sendState(hero)
  })
  zones.register(ProtocolCodes.CLUB_BOSS_COPY_SELFINFO, (hero, zone) => {
    if (zone instanceof ClubTrial) zone.sendOwnDamage(hero)
  })
  zones.answer(takeClubTrialAwardRequest, (hero, zone, { awardId }) => {
    if (!(zone instanceof ClubTrial)) return
    zone.openBox(hero, awardId)
    zone.sendOwnDamage(hero)
  })
}

function enterTrial(player: ActivePlayer) {
  const { hero, role } = player
  const { clubId } = role.self
  if (clubId <= 0) return refuseEntry(player, '您还未加入家族')
  if (!isEventOpen(role.world, rules.copyId)) return refuseEventEntry(player, EventRefusal.notOpen)
  if (hasPlayed(role, rules.copyId)) return refuseEventEntry(player, EventRefusal.alreadyPlayed)
  const isOfClub = (trial: EventInstance) => trial instanceof ClubTrial && trial.clubId === clubId
  const trial = findJoinableInstance(hero, rules.copyId, isOfClub) ?? new ClubTrial(hero, rules)
  trial.join(hero)
}

class ClubTrial extends BossHunt {
  readonly clubId: number
  private beatenCount = 0
  private isBossThere = true

  constructor(hero: Hero, eventRules: EventRules) {
    super(hero, eventRules)
    this.clubId = hero.role.self.clubId
  }

  /** The whole club can join, until too little is left of the last boss. */
  override isOpenTo(hero: Hero) {
    return !this.isOver && (this.beatenCount < BOSSES.length - 1 || this.isWorthJoining(hero))
  }

  /** Bots of other clubs only help a club that has too few of its own. */
  protected override chooseBots(hero: Hero) {
    const isMate = ({ role }: Hero) => areClubMates(role, hero.role)
    const bots = super.chooseBots(hero)
    return [...bots.filter(isMate), ...bots.filter(bot => !isMate(bot))]
  }

  sendState({ player }: Hero) {
    const state = filled(TrialState, {
      bossId: BOSSES[Math.min(this.beatenCount, BOSSES.length - 1)]!.id,
      bossState: this.isBossThere ? 1 : 0,
      currentBoss: this.beatenCount,
      totalBoss: BOSSES.length,
    })
    player?.post(clubTrialReply, { state })
  }

  sendOwnDamage(hero: Hero) {
    const { openedBoxes, score } = this.recordOf(hero)
    const opened = rowsOf(RankAwardTemplateInfo).filter(({ id }) => openedBoxes.has(id))
    const thresholds = opened.map(({ exCondition }) => exCondition[0]!)
    hero.player?.post(clubTrialDamageReply, { damage: filled(TrialDamage, { selfHurt: score, thresholds }) })
  }

  protected override spawnEventMonsters() {
    const boss = BOSSES[this.beatenCount]!
    this.isBossThere = true
    this.spawnMonsters(boss.id, boss.spawnPoints, 1)
  }

  protected override sendStateToAll() {
    for (const hero of this.participants) this.sendOwnDamage(hero)
  }

  protected handleBossDeath() {
    this.beatenCount++
    this.isBossThere = false
    for (const hero of this.participants) this.sendState(hero)
    if (this.beatenCount === BOSSES.length) {
      this.win()
      return
    }
    this.world.clock.after(PAUSE_BETWEEN_BOSSES_MS, () => {
      if (this.isOver) return
      this.spawnEventMonsters()
      for (const hero of this.participants) {
        this.sendState(hero)
        this.sendOwnDamage(hero)
      }
    })
  }
}
