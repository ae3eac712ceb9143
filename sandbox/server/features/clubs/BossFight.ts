import { RankAwardTemplateInfo, RankAwardType } from '../../../../src/data/templates/RankAwardTemplateList'
import { clubBossRankingReply, clubBossReply } from '../../../../src/features/club/clubMessages'
import { ClubBossRecord, ClubBossState } from '../../../../src/features/club/clubRecords'
import { ClubBossDamage, ClubBossRanking } from '../../../../src/features/copy/ClubBossCopyInfo'
import { NoticeType } from '../../../../src/features/social/PlayerNoticeMessageSender'
import { filled } from '../../../../src/net/wire'
import { copies } from '../../../content/copies'
import type { Club } from '../../clubs'
import type { Gift } from '../../Inventory'
import { sendMail } from '../../mails'
import { announce } from '../../notices'
import type { ActivePlayer } from '../../Player'
import { perOwner } from '../../perOwner'
import { rowsOf } from '../../rows'
import type { Hero } from '../../world/Hero'
import { findCopy } from '../copies/CopyBook'
import type { ClubBoss } from './ClubBoss'
import { ClubBossCopy } from './ClubBossCopy'

const { CLUBBOSS_COPYID: COPY } = copies
/** Time between the officer's call and the first boss. */
const NOTICE_MS = 60_000
const FIGHT_MS = 15 * 60_000
const PAUSE_BETWEEN_BOSSES_MS = 10_000

/** The three bosses that a club can fight each day. */
export class BossFight {
  /** One of `ClubBossState`. */
  state: number = ClubBossState.none
  /** When the state began, by `clock.secondsWithoutSkips`. 0 if there was no fight today. */
  private stateSince = 0
  /** In seconds. */
  private midnightBeforeFight = 0
  /** The present boss, or the last one that fell. It stays the same while no member fights it. */
  private boss: ClubBoss | null = null
  private beatenCount = 0
  private nextBossAt = 0
  /** Damage to the present boss, by role id. */
  private readonly damageByRole = new Map<number, number>()
  private copy: ClubBossCopy | null = null
  private cancelEnd = () => {}

  constructor(readonly club: Club) {}

  get isOpen() {
    return this.state === ClubBossState.starting || this.state === ClubBossState.running
  }

  sendState(player: ActivePlayer) {
    const { state, stateSince } = this
    const { clock } = this.club.world
    const elapsed = clock.secondsWithoutSkips - stateSince
    const clubBossTime = state === ClubBossState.none ? 0 : clock.seconds - elapsed
    player.post(clubBossReply, filled(ClubBossRecord, { clubBossState: state, clubBossTime }))
  }

  startFight() {
    const { clock, calendar } = this.club.world
    this.midnightBeforeFight = calendar.midnight()
    this.boss = null
    this.beatenCount = 0
    this.damageByRole.clear()
    this.setState(ClubBossState.starting)
    clock.after(NOTICE_MS, () => {
      this.setState(ClubBossState.running)
      this.summonNextBoss()
    })
    this.cancelEnd = clock.after(NOTICE_MS + FIGHT_MS, () => {
      this.endFight()
      this.copy?.close()
    })
  }

  /** A fight that runs at midnight still belongs to the old day. */
  beginDay() {
    if (this.isOpen) return
    this.state = ClubBossState.none
    this.stateSince = 0
  }

  join(hero: Hero) {
    if (!this.copy?.isOpen) this.copy = new ClubBossCopy(this)
    this.copy.admit(hero)
    this.summonNextBoss()
  }

  countDamage({ id }: Hero, damage: number) {
    this.damageByRole.set(id, (this.damageByRole.get(id) ?? 0) + damage)
  }

  sendDamageRanking({ player }: Hero) {
    const { world } = this.club
    const { boss } = this
    const damageRankList = this.rankByDamage().flatMap(([userId, damage], i) => {
      const nick = world.roles.get(userId)?.self.nick
      return nick ? filled(ClubBossDamage, { rank: i + 1, userId, nick, damage }) : []
    })
    const ranking = filled(ClubBossRanking, {
      remainTime: Math.max(0, this.stateSince + FIGHT_MS / 1000 - world.clock.secondsWithoutSkips),
      monsterId: boss?.row.id ?? 0,
      monsterMaxHp: boss?.maxHp ?? 0,
      monsterCurHp: boss?.hp ?? 0,
      damageRankList,
    })
    player?.post(clubBossRankingReply, ranking)
  }

  handleBossDeath(boss: ClubBoss) {
    const { clock } = this.club.world
    this.beatenCount++
    this.sendAwards(boss)
    announce(this.club.players, NoticeType.clubBossKilled, [boss.row.name])
    if (this.beatenCount < this.missions.length) {
      this.nextBossAt = clock.now + PAUSE_BETWEEN_BOSSES_MS
      clock.after(PAUSE_BETWEEN_BOSSES_MS, () => this.summonNextBoss())
      return
    }
    this.endFight()
    this.copy?.endAfterVictory()
  }

  /** Role ids with their damage, the highest first. */
  private rankByDamage() {
    return [...this.damageByRole].sort(([, one], [, other]) => other - one)
  }

  private get missions() {
    return findCopy(COPY).missions
  }

  private endFight() {
    this.cancelEnd()
    const isToday = this.midnightBeforeFight === this.club.world.calendar.midnight()
    this.setState(isToday ? ClubBossState.over : ClubBossState.none)
  }

  private setState(state: number) {
    this.state = state
    this.stateSince = state === ClubBossState.none ? 0 : this.club.world.clock.secondsWithoutSkips
    for (const player of this.club.players) this.sendState(player)
  }

  /**
   * Summons the next boss once it is due and a member is there. A living boss whose fighters have all left keeps its
   * wounds, but its strength is measured against the players who come now.
   */
  private summonNextBoss() {
    const { copy } = this
    const isDue = this.state === ClubBossState.running && this.club.world.clock.now >= this.nextBossAt
    if (!isDue || !copy?.isOpen) return
    const livingBoss = this.boss?.isDead ? null : this.boss
    const isAlreadyHere = livingBoss?.zone === copy
    if (isAlreadyHere) return
    if (livingBoss) {
      this.boss = copy.spawnBoss(livingBoss.row.id)
      this.boss.copyWoundsFrom(livingBoss)
    } else {
      this.damageByRole.clear()
      this.boss = copy.spawnBoss(this.missions[this.beatenCount].bossId)
    }
    copy.showMonster(this.boss)
  }

  /** Mails the boss's award to everybody who hurt it, with another one for his rank by damage. */
  private sendAwards({ row: { name } }: ClubBoss) {
    const [bossAward = []] = this.missions[this.beatenCount - 1].awards
    this.rankByDamage().forEach(([id], i) => {
      const role = this.club.world.roles.get(id)
      const rank = i + 1
      const gifts = [...bossAward, ...findRankAward(rank)].map(([item, count]): Gift => [item, count])
      const text = `你与家族成员一起击败了${name}，伤害排名第${rank}名，奖励随信附上。`
      if (role) sendMail(role, { title: '家族伏魔奖励', text, gifts })
    })
  }
}

function findRankAward(rank: number) {
  const row = rowsOf(RankAwardTemplateInfo).find(
    ({ type, minLevel, maxLevel }) => type === RankAwardType.clubBoss && rank >= minLevel && rank <= maxLevel,
  )
  return row?.awardList ?? []
}

export const bossFightOf = perOwner((club: Club) => new BossFight(club))
