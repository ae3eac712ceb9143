import { RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
import { peoplesBossOwnReply, peoplesBossRankReply } from '../../../src/features/events/eventMessages'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import type { World } from '../World'
import { addEvent } from './events/addEvent'
import { BossHunt } from './events/BossHunt'
import type { EventRules } from './events/EventInstance'

const rules: EventRules = {
  copyId: copies.QMZF_COPYID,
  map: eventMaps.peoplesBoss,
  size: 6,
  awardType: RankAwardType.peoplesBoss,
}
/** The players stay for a moment to see the boss fall. */
const END_DELAY_MS = 5000

/** A timed event: all players fight one boss, and those who hurt it most win most. */
export default function addPeoplesBoss(world: World) {
  addEvent(world, { rules, make: hero => new PeoplesBoss(hero, rules) })
}

class PeoplesBoss extends BossHunt {
  /** Each player's own damage is sent after the list, since the client then looks up his rank in it. */
  protected override sendStateToAll() {
    const fighters = this.ranking.map(hero => ({
      userId: hero.id,
      nick: hero.role.self.nick,
      damage: this.scoreOf(hero),
    }))
    for (const hero of this.participants) {
      const { player, id, role } = hero
      player?.post(peoplesBossRankReply, { fighters })
      player?.post(peoplesBossOwnReply, { userId: id, damage: this.scoreOf(hero), nick: role.self.nick })
    }
  }

  protected handleBossDeath() {
    this.win()
    this.world.clock.after(END_DELAY_MS, () => this.close())
  }
}
