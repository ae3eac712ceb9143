import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import { difficulties } from '../../../../src/features/club/difficulties'
import { copies } from '../../../content/copies'
import { cavePlaces } from '../../../content/places'
import type { Club } from '../../clubs'
import { deliver } from '../../goods'
import type { Gift } from '../../Inventory'
import { sendLetter } from '../../letters'
import { changeMoney } from '../../money'
import { announce } from '../../notices'
import type { Playing } from '../../Player'
import type { RunRecord } from '../../RunRecord'
import type { Hero } from '../../world/Hero'
import type { Monster } from '../../world/Monster'
import { measure } from '../../world/measure'
import { bookOf } from '../copies/CopyBook'
import { Trial } from '../copies/Trial'
import { tellEntries } from '../copies/tell'
import { ClubFoe } from './ClubFoe'
import { type March, marchOf, STAGES } from './March'

/** What a whole boss of the first expedition is worth to those who beat him. */
const CONTRIBUTION = 400
/** Where the entries of all five are counted. */
export const COUNTED = copies.clubExpeditionCopyList[0]!
/** In hundredths of a per cent. */
const WHOLE = 10_000
const SECOND = 1000

/** Where members of a club fight the boss to whom it has come. What they leave of him waits for the next ones. */
export class Expedition extends Trial {
  private readonly march: March
  private hasNews = false
  private readonly stopNews: () => void

  constructor(
    readonly club: Club,
    hero: Hero,
  ) {
    const march = marchOf(club)
    super([hero], march.copyId, march.missions[march.stage]!)
    this.march = march
    this.total = 1
    this.call(this.mission.bossId, [cavePlaces.golemBridge], 1)
    this.stopNews = this.world.clock.every(SECOND, () => this.tellClub())
    this.gone.follow(each => this.thank(each))
  }

  /** His boss has not fallen yet. */
  get isOpen() {
    return this.left > 0 && this.company.length > 0
  }

  override close() {
    this.stopNews()
    this.tellClub()
    super.close()
  }

  protected override makeMonster(row: MonsterTemplateInfo, home: Readonly<Point>, factor: number) {
    const { march } = this
    const strength = measure(row, this.rivals, factor)
    const before = march.lifeBefore(march.stage)
    const hp = march.lifeBefore(march.stage + 1) - before
    const place = this.ground.nearestOpen(home)
    const foe = new ClubFoe(this, row, place, { ...strength, hp }, (hero, damage) => this.count(hero, damage))
    foe.hp = Math.max(1, hp - (march.damage - before))
    return foe
  }

  protected getStage(hero: Hero) {
    const { award } = difficulties[this.march.difficulty]!
    return Math.floor((CONTRIBUTION * (award / 100) * this.getValue(hero)) / WHOLE)
  }

  protected override getValue(hero: Hero) {
    const [boss] = this.monsters.values()
    return Math.floor((this.recordOf(hero).score / boss!.maxHp) * WHOLE)
  }

  /** His part of the boss is worth something, whether he fell or not. */
  protected override hasWon(hero: Hero) {
    return this.getStage(hero) > 0
  }

  protected lose(boss: Monster) {
    const { club, march, mission } = this
    const strikers = [...march.strikers]
    march.win()
    this.tellClub(true)
    announce(club.players, 106, [boss.row.name])
    const gifts = toGifts(mission.firstAwards)
    for (const role of strikers) {
      const hero = this.company.find(each => each.role === role)
      if (hero) this.reward(hero, gifts)
      else deliver(role, gifts, { title: '降妖奖励', text: `${boss.row.name}已被击败，奖励随信附上。` })
    }
    if (march.stage === STAGES) sendPassAwards(march)
    this.tellMonsters()
    this.leadOut()
  }

  private count(hero: Hero, damage: number) {
    const { march } = this
    const record = this.recordOf(hero)
    if (hero.player && !record.fee) this.countEntry(hero.player, record)
    record.score += damage
    march.damage += damage
    march.strikers.add(hero.role)
    march.fighters.add(hero.role)
    this.hasNews = true
  }

  private tellClub(isUrgent = false) {
    if (!this.hasNews && !isUrgent) return
    this.hasNews = false
    for (const player of this.club.players) this.march.tell(player)
  }

  /** It counts with the first blow: who comes when the boss has fallen has lost nothing. */
  private countEntry(player: Playing, record: RunRecord) {
    const isCounted = bookOf(player.role).addEntry(COUNTED)
    record.fee = { copyId: COUNTED, isCounted, diamonds: 0, boundDiamonds: 0 }
    tellEntries(player, COUNTED)
  }

  /** For his part of the boss's life. Who comes back begins anew. */
  private thank(hero: Hero) {
    if (hero.player) changeMoney(hero.player, 'contribution', this.getStage(hero))
  }
}

function sendPassAwards({ fighters, missions }: March) {
  const gifts = toGifts(missions.at(-1)!.awards[0] ?? [])
  const letter = { title: '降妖通关奖励', text: '家族已降伏九关妖魔，通关奖励随信附上。', gifts }
  for (const role of fighters) sendLetter(role, letter)
}

const toGifts = (awards: readonly (readonly number[])[]): Gift[] => awards.map(([id, count]) => [id!, count!])
