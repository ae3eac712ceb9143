import { CAVE_COPY, maps } from '../../sandbox/content/ids'
import { cityPlaces, valleyPlaces } from '../../sandbox/content/places'
import { updateAndSendStrength } from '../../sandbox/server/growth'
import { unlockCompanion } from '../../sandbox/server/strength'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { enterCopyRequest } from '../../src/features/copy/copyMessages'
import { endPacket, startPacket } from '../../src/net/packets'
import type { BrowserGame } from './BrowserGame'
import { BrowserTraveller } from './BrowserTraveller'

/** The game time until the screen shows what has happened. */
const SETTLING_MS = 1500
const LOOT_TIMEOUT_MS = 2000
/** Players may ride from this level on. */
const RIDER_LEVEL = 5

/**
 * Plays the first day of a new role, from the city to the cave and back. Each method is a stage, which ends with
 * something worth a picture.
 */
class FirstDay {
  constructor(
    private readonly game: BrowserGame,
    private readonly traveller: BrowserTraveller,
  ) {}

  seeCity() {
    return this.arrive('city')
  }

  async passGate() {
    await this.traveller.walkTo(cityPlaces.gateToValley)
    await this.arrive('valley')
  }

  async fight() {
    await this.traveller.walkTo(valleyPlaces.bambooGrove)
    await this.traveller.killNearestMonster()
  }

  /** Kills three monsters, or more if the player has found no loot by then. */
  async collectLoot() {
    const { traveller } = this
    const { wealth: wealthBefore, hero } = traveller
    const hasFoundLoot = () => traveller.wealth !== wealthBefore
    for (let kills = 0; kills < 3 || !hasFoundLoot(); kills++) {
      await traveller.killNearestMonster()
      await traveller.wait(LOOT_TIMEOUT_MS, () => hero.zone!.drops.size > 0)
    }
  }

  /** Enters the cave with the same request as the window of the copies. */
  async enterCave() {
    const { player } = this.traveller
    const message = startPacket(enterCopyRequest.code)
    enterCopyRequest.write(message, { copyId: CAVE_COPY, mission: 1 })
    this.game.sandbox.world.receive(player, endPacket(message))
    await this.arrive('cave')
    await this.game.until('a fight', () => this.traveller.hero.isFighting)
  }

  async reachRiderLevel() {
    await this.arrive('valley')
    while (this.traveller.hero.level < RIDER_LEVEL) await this.traveller.killNearestMonster()
  }

  async die() {
    const { hero } = this.traveller
    const [monster] = hero.zone!.monsters.values()
    hero.hurt(hero.hp, monster!)
    hero.broadcastHp({ showsNumber: true })
    hero.broadcastState()
    await this.game.see('安全复活')
  }

  async revive() {
    const { game, traveller } = this
    const { hero } = traveller
    // On a slow machine the countdown may end before the last picture is taken, and revives the player.
    await game.until('the way back', async () => !hero.isDead || (await game.texts()).includes('安全复活'))
    if (hero.isDead) await game.press('btn1')
    await game.until('the revival', () => !hero.isDead)
    await traveller.wait(SETTLING_MS)
  }

  async mount() {
    const { hero } = this.traveller
    // Players win their mount in a copy, which the tour leaves out.
    unlockCompanion(hero.role, CommonStaticType.style_Horse)
    updateAndSendStrength(hero.player!)
    await this.traveller.mount()
    await this.game.until('the mount', () => hero.isRiding)
    await this.traveller.wait(SETTLING_MS)
  }

  async rideHome() {
    await this.traveller.walkTo(valleyPlaces.gateToCity)
    await this.arrive('city')
    await this.game.until('his mount', () => this.traveller.hero.isRiding)
  }

  /** Waits until the player has arrived on a map and sees it. */
  private async arrive(map: keyof typeof maps) {
    await this.game.until(maps[map].name, async () => {
      if (this.traveller.hero.zone?.map.mapId !== maps[map].id) return false
      return (await this.game.look()).every(({ name }) => name !== 'loadingBar')
    })
    await this.traveller.wait(SETTLING_MS)
  }
}

/** The stages in their order, by the names of their pictures. */
const stages = {
  city: 'seeCity',
  gate: 'passGate',
  fight: 'fight',
  spoils: 'collectLoot',
  copy: 'enterCave',
  level: 'reachRiderLevel',
  death: 'die',
  life: 'revive',
  mount: 'mount',
  home: 'rideHome',
} as const satisfies Record<string, keyof FirstDay>

/** Logs in with a new account and plays all stages. `watch` is called after each of them. */
export async function tourWorld(game: BrowserGame, watch?: (stage: string) => Promise<unknown>) {
  await game.see('青竹1服')
  await game.press('accountField')
  await game.write('青云')
  await game.press('enterBtn')
  await game.see('创建角色')
  await game.press('enterBtn')
  const player = await game.until('the world', () =>
    game.sandbox.world.activePlayers().find(({ hero }) => hero?.zone),
  )
  const day = new FirstDay(game, new BrowserTraveller(game, player))
  for (const [name, stage] of Object.entries(stages)) {
    await day[stage]()
    await watch?.(name)
  }
}
