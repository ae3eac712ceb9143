import { type CopyMissionTemplateInfo, CopyTemplateInfo } from '../../../src/data/templates/CopyTemplateList'
import { MonsterTemplateInfo } from '../../../src/data/templates/MonsterTemplateList'
import { CAVE_COPY, monsters } from '../../content/ids'
import { cavePlaces } from '../../content/places'
import { deliver } from '../goods'
import type { ActivePlayer } from '../Player'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { CopyInstance } from '../world/CopyInstance'
import { dropLoot } from '../world/drops'
import { Monster } from '../world/Monster'
import { scaleMonster, weakenAttack } from '../world/monsterStats'

const GUARD_IDS: readonly number[] = [monsters.caveGhost.id, monsters.caveGolem.id]
/** The player meets nine monsters at once, so their attack is reduced to this share. */
const ATTACK_SHARE = 0.15
/** Time to pick up the loot at the end. */
const LOOT_TIME_MS = 12000

/** A copy for one player that is always open. */
export default function addCave(world: World) {
  const [mission] = rowsOf(CopyTemplateInfo).find(({ id }) => id === CAVE_COPY)!.missions
  world.whenEntering([CAVE_COPY], player => new Cave(player, mission).admit(player.hero))
}

/** A cave whose monsters are as strong as the player. */
class Cave extends CopyInstance {
  private isWon = false

  constructor(
    private readonly player: ActivePlayer,
    private readonly mission: CopyMissionTemplateInfo,
  ) {
    super(player.role.world, { copyId: CAVE_COPY, missionId: mission.id, seconds: mission.copyTime })
    for (const row of rowsOf(MonsterTemplateInfo)) {
      const strength = weakenAttack(scaleMonster(row, [player.hero]), ATTACK_SHARE)
      for (const home of listSpawnPoints(row, mission.bossId)) {
        this.addMonster(new Monster(this, row, home, strength))
      }
    }
  }

  override get isOver() {
    return this.isWon
  }

  protected override removeCorpse(monster: Monster) {
    dropLoot(this, monster)
    const isEmpty = [...this.monsters.values()].every(({ isDead }) => isDead)
    if (isEmpty && !this.isWon && this.participants.length > 0) this.win()
  }

  private win() {
    const { player, mission, world } = this
    this.isWon = true
    deliver(player.role, mission.awards[0] ?? [], {
      title: '通关奖励',
      text: '背包已满，通关奖励随信附上。',
    })
    player.tip(`${mission.name}已通关，即将离开`)
    world.actionDone.emit(player, 'copy', this.copyId, 1)
    world.clock.after(LOOT_TIME_MS, () => this.close())
  }
}

/** Where monsters of this row stand in the cave. Most rows belong to other maps. */
function listSpawnPoints({ id, birthPoints }: MonsterTemplateInfo, bossId: number) {
  if (id === bossId) return [cavePlaces.throne]
  return GUARD_IDS.includes(id) ? birthPoints : []
}
