import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { CopyMissionTemplateInfo, CopyTemplateInfo } from '../../../src/data/templates/CopyTemplateList'
import { MonsterTemplateInfo } from '../../../src/data/templates/MonsterTemplateList'
import { maps, monsters } from '../../content/ids'
import { cavePlaces } from '../../content/places'
import { give } from '../goods'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { bring } from './bring'
import type { Hero } from './Hero'
import { Monster } from './Monster'
import { Zone } from './Zone'
import { findMapRow } from './Zones'

/** Time to pick up what lies there, in milliseconds. */
const AFTERGLOW = 12000

/** The cave, for one player alone. Everybody in it is as strong as befits him, and comes back only with the next visit. */
export class CopyZone extends Zone {
  private readonly cancelEnd: () => void
  private cancelExit = () => {}
  private isCleared = false

  constructor(
    world: World,
    private readonly copy: CopyTemplateInfo,
    private readonly mission: CopyMissionTemplateInfo,
    private readonly hero: Hero,
  ) {
    super(world, findMapRow(maps.cave.id)!, cavePlaces.entrance)
    const guards: number[] = [monsters.caveGhost.id, monsters.caveGolem.id]
    for (const row of rowsOf(MonsterTemplateInfo)) {
      if (!guards.includes(row.id)) continue
      for (const home of row.birthPoints) this.addMonster(new Monster(this, row, home, hero.level))
    }
    const boss = rowsOf(MonsterTemplateInfo).find(({ id }) => id === mission.bossId)
    if (boss) this.addMonster(new Monster(this, boss, cavePlaces.throne, hero.level))
    this.cancelEnd = world.clock.after(mission.copyTime * 1000, () => this.sendHome(hero))
  }

  /** Comes before the map. */
  tellEntry({ player }: Hero) {
    player?.send(ProtocolCodes.COPY_ENTER, out => {
      out.writeInt(this.copy.id)
      out.writeByte(0)
      out.writeInt(this.mission.id)
    })
  }

  tellExit({ player }: Hero) {
    player?.send(ProtocolCodes.COPY_EXIT, out => out.writeInt(this.copy.id))
  }

  /** To where he was before. */
  sendHome(hero: Hero) {
    this.tellExit(hero)
    const { mapId, place } = hero.role
    const outside = this.world.zones.get(mapId)
    bring(hero, outside, place ?? outside.arrival)
  }

  override leave(hero: Hero) {
    super.leave(hero)
    this.cancelEnd()
    this.cancelExit()
  }

  /** Where he was before is where he comes back to. */
  protected override keepPlace() {}

  protected override afterDeath() {
    if (this.isCleared || [...this.monsters.values()].some(monster => !monster.isDead)) return
    this.isCleared = true
    const { player } = this.hero
    if (!player) return
    give(player, this.mission.awards[0] ?? [])
    player.tip(`${this.copy.name}已通关，即将离开`)
    this.cancelExit = this.world.clock.after(AFTERGLOW, () => this.sendHome(this.hero))
  }
}
