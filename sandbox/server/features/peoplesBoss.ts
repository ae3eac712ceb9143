import { qmzfOwnReply, qmzfRankReply } from '../../../src/features/events/eventMessages'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import type { World } from '../World'
import { addEvent } from './events/addEvent'
import { BossHunt } from './events/BossHunt'
import type { EventRules } from './events/EventPlace'

const rules: EventRules = {
  copyId: copies.QMZF_COPYID,
  map: eventMaps.peoplesBoss,
  size: 6,
  awardType: 32,
}
/** Time to see him fall, in milliseconds. */
const FAREWELL = 5000

/** All the people fight one boss, and those who hurt him most win most. */
export default function addPeoplesBoss(world: World) {
  addEvent(world, { rules, make: hero => new PeoplesBoss(hero, rules) })
}

class PeoplesBoss extends BossHunt {
  /** The own damage comes last: the client works out his place by then. */
  protected override tellAll() {
    const fighters = this.ranking.map(hero => ({
      userId: hero.id,
      nick: hero.role.self.nick,
      damage: this.scoreOf(hero),
    }))
    for (const hero of this.company) {
      const { player, id, role } = hero
      player?.post(qmzfRankReply, { fighters })
      player?.post(qmzfOwnReply, { userId: id, damage: this.scoreOf(hero), nick: role.self.nick })
    }
  }

  protected fallen() {
    this.win()
    this.world.clock.after(FAREWELL, () => this.close())
  }
}
