import { RankAwardTemplateInfo } from '../../../../src/data/templates/RankAwardTemplateList'
import { clubBossRankingReply, clubBossReply } from '../../../../src/features/club/clubMessages'
import { ClubBossRecord, ClubBossState } from '../../../../src/features/club/clubRecords'
import { ClubBossDamage, ClubBossState as Ranking } from '../../../../src/features/copy/ClubBossCopyInfo'
import { filled } from '../../../../src/net/wire'
import { copies } from '../../../content/copies'
import type { Club } from '../../clubs'
import type { Gift } from '../../Inventory'
import { keep } from '../../keep'
import { sendLetter } from '../../letters'
import { announce } from '../../notices'
import type { Playing } from '../../Player'
import { rowsOf } from '../../rows'
import type { Hero } from '../../world/Hero'
import { findCopy } from '../copies/CopyBook'
import { BossPlace } from './BossPlace'
import type { ClubFoe } from './ClubFoe'

const { CLUBBOSS_COPYID: COPY } = copies
const SECOND = 1000
const NOTICE = 60 * SECOND
const FIGHT = 15 * 60 * SECOND
/** Until the next boss comes. */
const PAUSE = 10 * SECOND
/** Of the awards by damage. */
const RANKING = 17

/** The three bosses whom a club can call each day. */
export class BossFight {
  /** One of `ClubBossState`, and when it began, in seconds without those that were skipped. */
  state: number = ClubBossState.none
  private since = 0
  private day = 0
  /** The present boss, or the one who fell last, also while nobody is with him. */
  private foe: ClubFoe | null = null
  private beaten = 0
  private nextAt = 0
  /** What each did to him, by role. */
  private readonly damage = new Map<number, number>()
  private place: BossPlace | null = null
  private cancelEnd = () => {}

  constructor(readonly club: Club) {}

  get isOpen() {
    return this.state === ClubBossState.starting || this.state === ClubBossState.running
  }

  tell(player: Playing) {
    const { state: clubBossState, since } = this
    const { clock } = this.club.world
    const clubBossTime = since && clock.seconds - (clock.played - since)
    player.post(clubBossReply, filled(ClubBossRecord, { clubBossState, clubBossTime }))
  }

  begin() {
    const { clock, calendar } = this.club.world
    this.day = calendar.midnight()
    this.foe = null
    this.beaten = 0
    this.damage.clear()
    this.turn(ClubBossState.starting)
    clock.after(NOTICE, () => {
      this.turn(ClubBossState.running)
      this.summon()
    })
    this.cancelEnd = clock.after(NOTICE + FIGHT, () => {
      this.end()
      this.place?.close()
    })
  }

  /** One that runs at midnight still belongs to the old day. */
  beginDay() {
    if (!this.isOpen) this.state = this.since = 0
  }

  join(hero: Hero) {
    if (!this.place?.isOpen) this.place = new BossPlace(this)
    this.place.admit(hero)
    this.summon()
  }

  count({ id }: Hero, damage: number) {
    this.damage.set(id, (this.damage.get(id) ?? 0) + damage)
  }

  tellRanking({ player }: Hero) {
    const { world } = this.club
    const { foe } = this
    const damageRankList = this.rank().flatMap(([userId, damage], i) => {
      const nick = world.roles.get(userId)?.self.nick
      return nick ? filled(ClubBossDamage, { rank: i + 1, userId, nick, damage }) : []
    })
    const ranking = filled(Ranking, {
      remainTime: Math.max(0, this.since + FIGHT / SECOND - world.clock.played),
      monsterId: foe?.row.id ?? 0,
      monsterMaxHp: foe?.maxHp ?? 0,
      monsterCurHp: foe?.hp ?? 0,
      damageRankList,
    })
    player?.post(clubBossRankingReply, ranking)
  }

  lose(boss: ClubFoe) {
    const { clock } = this.club.world
    this.beaten++
    this.sendAwards(boss)
    announce(this.club.players, 106, [boss.row.name])
    if (this.beaten < this.missions.length) {
      this.nextAt = clock.now + PAUSE
      clock.after(PAUSE, () => this.summon())
      return
    }
    this.end()
    this.place?.finish()
  }

  /** Who hurts the present boss, the most first. */
  private rank() {
    return [...this.damage].sort(([, one], [, other]) => other - one)
  }

  private get missions() {
    return findCopy(COPY).missions
  }

  private end() {
    this.cancelEnd()
    const isToday = this.day === this.club.world.calendar.midnight()
    this.turn(isToday ? ClubBossState.over : ClubBossState.none)
  }

  private turn(state: number) {
    this.state = state
    this.since = state === ClubBossState.none ? 0 : this.club.world.clock.played
    for (const player of this.club.players) this.tell(player)
  }

  /**
   * The next one comes when his time is there and somebody waits for him. Who was left alone has lost as much of his
   * life as before, and befits whoever comes now.
   */
  private summon() {
    const { place, foe } = this
    const isDue = this.state === ClubBossState.running && this.club.world.clock.now >= this.nextAt
    if (!isDue || !place?.isOpen || (foe && !foe.isDead && foe.zone === place)) return
    if (foe && !foe.isDead) {
      this.foe = place.call(foe.row.id)
      this.foe.takeOver(foe)
    } else {
      this.damage.clear()
      this.foe = place.call(this.missions[this.beaten]!.bossId)
    }
    place.showMonster(this.foe)
  }

  /** To whoever struck him: his part of the boss, and what his place is worth. */
  private sendAwards({ row: { name } }: ClubFoe) {
    const { awards } = this.missions[this.beaten - 1]!
    this.rank().forEach(([id], i) => {
      const role = this.club.world.roles.get(id)
      const place = i + 1
      const rankRow = rowsOf(RankAwardTemplateInfo).find(
        ({ type, minLevel, maxLevel }) => type === RANKING && place >= minLevel && place <= maxLevel,
      )
      const gifts = [...(awards[0] ?? []), ...(rankRow?.awardList ?? [])].map(
        ([item, count]): Gift => [item!, count!],
      )
      const text = `你与家族成员一起击败了${name}，伤害排名第${place}名，奖励随信附上。`
      if (role) sendLetter(role, { title: '家族伏魔奖励', text, gifts })
    })
  }
}

export const bossFightOf = keep((club: Club) => new BossFight(club))
