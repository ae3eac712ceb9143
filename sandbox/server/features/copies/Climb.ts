import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import type { CopyMissionTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import { bestMissionReply, timeReply, wavesReply } from '../../../../src/features/copy/copyMessages'
import { copies } from '../../../content/copies'
import { around, cavePlaces } from '../../../content/places'
import type { Playing } from '../../Player'
import { isOfToday } from '../../RunRecord'
import { findMonsterRow } from '../../rows'
import type { Hero } from '../../world/Hero'
import { awardsFor } from './awards'
import { bookOf, findCopy } from './CopyBook'
import { Trial } from './Trial'

/** A boss comes alone. */
const FOES = 3
/** Every fifth level leads farther for who was higher up before. */
const STEP = 5
/** From the foot to the top of a tower. */
const EASIEST = 0.25
const HARDEST = 3

/** As hard as planned, until he has more strength than the mission asks for: then his growth helps him. */
export function easeFor({ role }: Hero, { recommendCombat }: CopyMissionTemplateInfo, factor: number) {
  return Math.min(factor, recommendCombat / role.self.combat)
}

/** A tower: a few foes a level, and the next one follows at once, as high as time and rank let him come. */
export class Climb extends Trial {
  private readonly copy = findCopy(this.copyId)
  private level: number
  private startedAt = 0
  private cancelLevel = () => {}

  constructor(
    private readonly hero: Hero,
    copyId: number,
  ) {
    const level = bookOf(hero.role).countDone(copyId, 'todayMaxMission')
    super([hero], copyId, findCopy(copyId).missions[level]!, { seconds: 0 })
    this.level = level
    this.begin()
  }

  protected getStage() {
    return this.level
  }

  protected lose() {
    this.tellMonsters()
    if (this.left > 0) return
    const { copyId, copy, hero, level } = this
    const book = bookOf(hero.role)
    const record = this.recordOf(hero)
    const next = this.isLeap(book.countDone(copyId, 'maxMission')) ? level + STEP : level + 1
    // Who leaps has won what lies between.
    for (const mission of copy.missions.slice(level, next))
      this.reward(hero, awardsFor(hero.role, copyId, mission, record.day))
    book.setDone(copyId, next, isOfToday(hero.role, record))
    this.level = next
    this.tellDone()
    this.cancelLevel()
    const { needXianwei } = copy.missions[next] ?? {}
    if (needXianwei === undefined || needXianwei > hero.role.self.xianwei) {
      hero.player?.send(ProtocolCodes.COPY_FINISH)
      return
    }
    // There is no pause to rest in: he would fall of what all levels together did to him.
    if (!hero.isDead) hero.heal(hero.maxHp)
    this.begin()
  }

  override tellTime(player: Playing) {
    const total = this.copy.missions[this.level]?.copyTime ?? 0
    player.post(timeReply, { left: this.leftTime, total })
  }

  override tellWaves() {
    const { copyId, copy, level, leftTime, left, total } = this
    this.hero.player?.post(wavesReply, {
      copyId,
      wave: level + 1,
      totalWaves: copy.missions.length,
      monsters: left,
      totalMonsters: total,
      leftTime,
      exp: 0,
      copper: 0,
    })
  }

  override leave(hero: Hero) {
    this.cancelLevel()
    super.leave(hero)
  }

  private get leftTime() {
    const { copyTime = 0 } = this.copy.missions[this.level] ?? {}
    return Math.max(0, this.startedAt + copyTime - this.world.clock.played)
  }

  private begin() {
    const { copy, level, world } = this
    const mission = copy.missions[level]!
    const { bossId, copyTime } = mission
    const height = level / copy.missions.length
    this.monsters.clear()
    this.total = findMonsterRow(bossId)!.isBoss ? 1 : FOES
    this.startedAt = world.clock.played
    const factor = EASIEST + (HARDEST - EASIEST) * height ** 2
    const homes = around(cavePlaces.ghostHall, this.total, 110)
    this.call(bossId, homes, easeFor(this.hero, mission, factor))
    this.cancelLevel = world.clock.after(copyTime * 1000, () => this.close())
    this.tellWaves()
  }

  /** The tip that offers it stands for a part of the level's time. */
  private isLeap(best: number) {
    const { copy, copyId, level, startedAt, world } = this
    const number = level + 1
    if (number % STEP !== 0 || number >= copy.missions.length || best < number + STEP) return false
    const part = copyId === copies.TONGTIAN_COPYID ? 2 : 4
    return world.clock.played - startedAt <= Math.ceil(copy.missions[level]!.copyTime / part - 0.5)
  }

  private tellDone() {
    const { maxMission, todayMaxMission } = bookOf(this.hero.role).get(this.copyId)
    const values = { copyId: this.copyId, best: maxMission, bestToday: todayMaxMission }
    this.hero.player?.post(bestMissionReply, values)
  }
}
