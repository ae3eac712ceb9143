import { CAVE_COPY, maps } from '../../sandbox/content/ids'
import { cityPlaces, valleyPlaces } from '../../sandbox/content/places'
import { sendStrength } from '../../sandbox/server/growth'
import { unlockCompanion } from '../../sandbox/server/strength'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { endPacket, startPacket } from '../../src/net/packets'
import type { BrowserGame } from './BrowserGame'
import { BrowserTraveller } from './BrowserTraveller'

type Stage = [name: string, play: (game: BrowserGame, traveller: BrowserTraveller) => Promise<unknown>]

/** Milliseconds of game time until the screen shows what has happened. */
const SETTLING_TIME = 1500
/** Players may ride from this level on. */
const RIDER_LEVEL = 5

/** Waits until the player has arrived on a map and sees it. */
async function arrive(game: BrowserGame, traveller: BrowserTraveller, map: keyof typeof maps) {
  await game.until(maps[map].name, async () => {
    if (traveller.hero.zone?.map.mapId !== maps[map].id) return false
    return (await game.look()).every(({ name }) => name !== 'loadingBar')
  })
  await traveller.wait(SETTLING_TIME)
}

/** The first day of a new role, from the city to the cave and back. Each stage ends with something worth a picture. */
const stages: Stage[] = [
  ['city', (game, traveller) => arrive(game, traveller, 'city')],
  [
    'gate',
    async (game, traveller) => {
      await traveller.walkTo(cityPlaces.gateToValley)
      await arrive(game, traveller, 'valley')
    },
  ],
  [
    'fight',
    async (_, traveller) => {
      await traveller.walkTo(valleyPlaces.bambooGrove)
      await traveller.killNearestMonster()
    },
  ],
  [
    'spoils',
    async (_, traveller) => {
      const { wealth, hero } = traveller
      for (let kills = 0; kills < 3 || traveller.wealth === wealth; kills++) {
        await traveller.killNearestMonster()
        await traveller.wait(2000, () => hero.zone!.drops.size > 0)
      }
    },
  ],
  [
    'copy',
    async (game, traveller) => {
      enterCave(game, traveller)
      await arrive(game, traveller, 'cave')
      await game.until('a fight', () => traveller.hero.isFighting)
    },
  ],
  [
    'level',
    async (game, traveller) => {
      await arrive(game, traveller, 'valley')
      while (traveller.hero.level < RIDER_LEVEL) await traveller.killNearestMonster()
    },
  ],
  [
    'death',
    async (game, traveller) => {
      const { hero } = traveller
      const [foe] = hero.zone!.monsters.values()
      hero.hurt(hero.hp, foe!)
      hero.broadcastHp({ showsNumber: true })
      hero.broadcastState()
      await game.see('安全复活')
    },
  ],
  [
    'life',
    async (game, traveller) => {
      const { hero } = traveller
      // On a slow machine the countdown may end before the last picture is taken, and revives the player.
      await game.until('the way back', async () => !hero.isDead || (await game.texts()).includes('安全复活'))
      if (hero.isDead) await game.press('btn1')
      await game.until('the revival', () => !hero.isDead)
      await traveller.wait(SETTLING_TIME)
    },
  ],
  [
    'mount',
    async (game, traveller) => {
      // Players win their mount in a copy, which the tour leaves out.
      unlockCompanion(traveller.hero.role, CommonStaticType.style_Horse)
      sendStrength(traveller.hero.player!)
      await traveller.mount()
      await game.until('the mount', () => traveller.hero.isRiding)
      await traveller.wait(SETTLING_TIME)
    },
  ],
  [
    'home',
    async (game, traveller) => {
      await traveller.walkTo(valleyPlaces.gateToCity)
      await arrive(game, traveller, 'city')
      await game.until('his mount', () => traveller.hero.isRiding)
    },
  ],
]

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
  const traveller = new BrowserTraveller(game, player)
  for (const [name, play] of stages) {
    await play(game, traveller)
    await watch?.(name)
  }
}

/** Enters the cave with the same request as the window of the copies. */
function enterCave({ sandbox }: BrowserGame, { player }: BrowserTraveller) {
  const message = startPacket(ProtocolCodes.COPY_ENTER)
  message.writeInt(CAVE_COPY)
  message.writeShort(1)
  sandbox.world.receive(player, endPacket(message))
}
