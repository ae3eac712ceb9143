import { TimedEvent } from '../../../src/data/TimedEvent'
import { LuanDou2RankInfo, luanDou2Reply } from '../../../src/features/events/eventMessages'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { arenaPlaces, around } from '../../content/places'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { addEvent } from './events/addEvent'
import { EventPlace, type EventRules, hasPlayed } from './events/EventPlace'

const rules: EventRules = {
  copyId: copies.LUANDOU2_COPYID,
  eventIds: [TimedEvent.melee],
  map: eventMaps.melee,
  size: 10,
  awardType: 30,
  strength: 0.4,
}
const LIVES = 3
const POINTS = 10
/** Why `COPY_ENTER` lets nobody in: he has none left. */
const NO_LIFE = 6
/** Time to see who fell, in milliseconds. */
const FAREWELL = 2500
const START_DISTANCE = 420

/** Everybody fights everybody, and has three lives. */
export default function addMelee(world: World) {
  addEvent(world, {
    rules,
    make: hero => new Melee(hero, rules),
    refuse: ({ role }) => (hasPlayed(role, rules) ? NO_LIFE : 0),
  })
}

class Melee extends EventPlace {
  private starts = 0

  protected override chooseStart() {
    const ring = around(arenaPlaces.middle, rules.size, START_DISTANCE)
    return ring[this.starts++ % ring.length]!
  }

  protected override defeated(fallen: Hero, by: Hero) {
    this.score(by, POINTS)
    this.recordOf(fallen).falls++
    this.tellAll()
    if (this.livesOf(fallen) > 0) return
    // What he has won is his at once.
    if (fallen.player) this.retire(fallen)
    const isDecided = this.company.filter(hero => this.livesOf(hero) > 0).length < 2
    this.world.clock.after(FAREWELL, () => {
      if (isDecided) this.close()
      else if (fallen.ownZone === this) fallen.comeHome()
    })
  }

  private livesOf(hero: Hero) {
    return LIVES - this.recordOf(hero).falls
  }

  protected override tellAll() {
    const { company } = this
    const rows = this.ranking.map((hero, i) =>
      filled(LuanDou2RankInfo, {
        userId: hero.id,
        online: company.includes(hero) ? 1 : 0,
        sign: this.livesOf(hero),
        rank: i + 1,
        score: this.scoreOf(hero),
        nick: hero.role.self.nick,
      }),
    )
    for (const { player, id } of company) {
      const self = rows.find(({ userId }) => userId === id)
      if (self) player?.post(luanDou2Reply, { players: rows, self })
    }
  }
}
