import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import { difficulties } from '../../../../src/features/club/difficulties'
import { NoticeType } from '../../../../src/features/social/PlayerNoticeMessageSender'
import { copies } from '../../../content/copies'
import { cavePlaces } from '../../../content/places'
import type { Club } from '../../clubs'
import { deliver } from '../../goods'
import type { Gift } from '../../Inventory'
import { sendMail } from '../../mails'
import { changeMoney } from '../../money'
import { announce } from '../../notices'
import type { ActivePlayer } from '../../Player'
import type { RunRecord } from '../../RunRecord'
import type { Hero } from '../../world/Hero'
import type { Monster } from '../../world/Monster'
import { scaleMonster } from '../../world/monsterStats'
import { copyBookOf } from '../copies/CopyBook'
import { Trial } from '../copies/Trial'
import { sendEntries } from '../copies/updates'
import { ClubBoss } from './ClubBoss'
import { type ExpeditionProgress, expeditionProgressOf, STAGE_COUNT } from './ExpeditionProgress'

/** Club contribution for a whole boss of the first expedition. The fighters share it by damage. */
const BOSS_CONTRIBUTION = 400
/** The entries of all five expeditions are counted under the id of the first one. */
export const ENTRY_COPY_ID = copies.clubExpeditionCopyList[0]!
/** The client reads each fighter's share of a boss's hit points in hundredths of a percent. This is the whole boss. */
const WHOLE_BOSS = 10_000
const PROGRESS_UPDATE_INTERVAL_MS = 1000

/** Members of a club fight the present boss of their expedition here. Its wounds stay for the next members who come. */
export class Expedition extends Trial {
  private readonly progress: ExpeditionProgress
  /** Whether the boss was hit since the club was last sent its progress. */
  private hasUnsentProgress = false
  private readonly stopUpdates: () => void

  constructor(
    readonly club: Club,
    hero: Hero,
  ) {
    const progress = expeditionProgressOf(club)
    super([hero], progress.copyId, progress.missions[progress.stage]!)
    this.progress = progress
    this.monsterCount = 1
    this.spawnMonsters(this.mission.bossId, [cavePlaces.golemBridge], 1)
    this.stopUpdates = this.world.clock.every(PROGRESS_UPDATE_INTERVAL_MS, () => this.sendChangedProgress())
    this.departed.listen(each => this.payContribution(each))
  }

  /** Other members can join as long as the boss lives and at least one member fights it. */
  get isOpen() {
    return !this.isOver && this.participants.length > 0
  }

  override get isOver() {
    return this.monstersLeft === 0
  }

  override close() {
    this.stopUpdates()
    this.sendChangedProgress()
    super.close()
  }

  protected override makeMonster(row: MonsterTemplateInfo, home: Readonly<Point>, factor: number) {
    const { progress } = this
    const stats = scaleMonster(row, this.challengers, factor)
    const formerBossesHp = progress.hitPointsBefore(progress.stage)
    const hp = progress.hitPointsBefore(progress.stage + 1) - formerBossesHp
    const damageSoFar = progress.damage - formerBossesHp
    const pos = this.ground.nearestOpen(home)
    const boss = new ClubBoss(this, row, pos, { ...stats, hp }, (hero, damage) =>
      this.countDamage(hero, damage),
    )
    boss.hp = Math.max(1, hp - damageSoFar)
    return boss
  }

  /** The result shows the club contribution that the hero has earned. */
  protected getResultStage(hero: Hero) {
    return this.contributionOf(hero)
  }

  /** The contribution that the hero has earned with his damage to this boss. */
  private contributionOf(hero: Hero) {
    const { awardPercent } = difficulties[this.progress.difficulty]
    return Math.floor((BOSS_CONTRIBUTION * (awardPercent / 100) * this.getResultValue(hero)) / WHOLE_BOSS)
  }

  /** The damage that the hero has done, as a share of the boss's hit points. */
  protected override getResultValue(hero: Hero) {
    const [boss] = this.monsters.values()
    return Math.floor((this.recordOf(hero).score / boss.maxHp) * WHOLE_BOSS)
  }

  /** Damage earns contribution, even if the hero has died. */
  protected override hasWon(hero: Hero) {
    return this.contributionOf(hero) > 0
  }

  protected handleDeath(boss: Monster) {
    const { club, progress, mission } = this
    const fighters = [...progress.currentBossFighters]
    progress.finishStage()
    this.sendProgressToClub()
    announce(club.players, NoticeType.clubBossKilled, [boss.row.name])
    const gifts = toGifts(mission.firstAwards)
    for (const role of fighters) {
      const hero = this.participants.find(each => each.role === role)
      if (hero) this.reward(hero, gifts)
      else deliver(role, gifts, { title: '降妖奖励', text: `${boss.row.name}已被击败，奖励随信附上。` })
    }
    if (progress.stage === STAGE_COUNT) sendFinalAwards(progress)
    this.sendMonsterCounts()
    this.closeSoon()
  }

  private countDamage(hero: Hero, damage: number) {
    const { progress } = this
    const record = this.recordOf(hero)
    const isFirstHit = record.fee === null
    if (hero.player && isFirstHit) this.useEntry(hero.player, record)
    record.score += damage
    progress.damage += damage
    progress.currentBossFighters.add(hero.role)
    progress.allFighters.add(hero.role)
    this.hasUnsentProgress = true
  }

  /** Called once a second: sending the progress after each hit would be too much. */
  private sendChangedProgress() {
    if (this.hasUnsentProgress) this.sendProgressToClub()
  }

  private sendProgressToClub() {
    this.hasUnsentProgress = false
    for (const player of this.club.players) this.progress.send(player)
  }

  /** The first hit uses up an entry: a member who arrives after the boss's death loses none. */
  private useEntry(player: ActivePlayer, record: RunRecord) {
    const isCounted = copyBookOf(player.role).addEntry(ENTRY_COPY_ID)
    record.fee = { copyId: ENTRY_COPY_ID, isCounted, diamonds: 0, boundDiamonds: 0 }
    sendEntries(player, ENTRY_COPY_ID)
  }

  /** Pays contribution for the damage of this visit. The next visit has a new record. */
  private payContribution(hero: Hero) {
    if (hero.player) changeMoney(hero.player, 'contribution', this.contributionOf(hero))
  }
}

function sendFinalAwards({ allFighters, missions }: ExpeditionProgress) {
  const gifts = toGifts(missions.at(-1)!.awards[0] ?? [])
  const mail = { title: '降妖通关奖励', text: '家族已降伏九关妖魔，通关奖励随信附上。', gifts }
  for (const role of allFighters) sendMail(role, mail)
}

const toGifts = (awards: readonly (readonly number[])[]): Gift[] => awards.map(([id, count]) => [id, count])
