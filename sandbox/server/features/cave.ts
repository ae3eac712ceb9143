import { type CopyMissionTemplateInfo, CopyTemplateInfo } from '../../../src/data/templates/CopyTemplateList'
import { MonsterTemplateInfo } from '../../../src/data/templates/MonsterTemplateList'
import { CAVE_COPY, monsters } from '../../content/ids'
import { cavePlaces } from '../../content/places'
import { deliver } from '../goods'
import type { Playing } from '../Player'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { leaveLoot } from '../world/drops'
import { Monster } from '../world/Monster'
import { measure, soften } from '../world/measure'
import { Place } from '../world/Place'

const GUARDS: readonly number[] = [monsters.caveGhost.id, monsters.caveGolem.id]
/** How hard they strike, compared with one who is met alone: there are nine of them. */
const EASE = 0.15
/** Time to pick up what lies there, in milliseconds. */
const AFTERGLOW = 12000

/** The cave is open to everybody, for one player alone. */
export default function addCave(world: World) {
  const cave = rowsOf(CopyTemplateInfo).find(({ id }) => id === CAVE_COPY)!
  const [mission] = cave.missions
  world.whenEntering([CAVE_COPY], player => new Cave(player, mission!).admit(player.hero))
}

/** All in it are as strong as befits whoever enters. */
class Cave extends Place {
  private isWon = false

  constructor(
    private readonly player: Playing,
    private readonly mission: CopyMissionTemplateInfo,
  ) {
    super(player.role.world, { copyId: CAVE_COPY, missionId: mission.id, seconds: mission.copyTime })
    for (const row of rowsOf(MonsterTemplateInfo)) {
      const isBoss = row.id === mission.bossId
      const homes = isBoss ? [cavePlaces.throne] : GUARDS.includes(row.id) ? row.birthPoints : []
      const strength = soften(measure(row, [player.hero]), EASE)
      for (const home of homes) this.addMonster(new Monster(this, row, home, strength))
    }
  }

  protected override bury(monster: Monster) {
    leaveLoot(this, monster)
    const isEmpty = [...this.monsters.values()].every(({ isDead }) => isDead)
    if (!isEmpty || this.isWon || this.company.length === 0) return
    this.isWon = true
    const { player, world } = this
    deliver(player.role, this.mission.awards[0] ?? [], {
      title: '通关奖励',
      text: '背包已满，通关奖励随信附上。',
    })
    player.tip(`${this.mission.name}已通关，即将离开`)
    world.done.tell(player, 'copy', this.copyId, 1)
    world.clock.after(AFTERGLOW, () => this.close())
  }
}
