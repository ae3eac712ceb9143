import { expect, vi } from 'vitest'
import { buffStates, collectPoints, maps, monsters } from '../../../sandbox/content/ids'
import { CELL_SIZE } from '../../../sandbox/content/maps/grid'
import { cityPlaces, valleyPlaces } from '../../../sandbox/content/places'
import type { ActivePlayer } from '../../../sandbox/server/Player'
import { findMonsterRow } from '../../../sandbox/server/rows'
import { tryAttack } from '../../../sandbox/server/world/fighting'
import type { Hero } from '../../../sandbox/server/world/Hero'
import { Monster } from '../../../sandbox/server/world/Monster'
import { distance } from '../../../sandbox/server/world/space'
import { broadcastPath, stopWalking } from '../../../sandbox/server/world/walking'
import type { Game } from '../../../tests/support/Game'
import { holdAnswers } from '../../../tests/support/holdAnswers'
import { MenuDriver } from '../../../tests/support/MenuDriver'
import { play } from '../../../tests/support/play'
import { Traveller } from '../../../tests/support/Traveller'
import { facade, gameData } from '../../core/roots'
import { DirType, NO_DIRECTION } from '../../data/DirType'
import { EventNames } from '../../data/EventNames'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i16, list, num64 } from '../../net/wire'
import { PlayerMoveRecord, point } from '../messages/sceneRecords'

const WALK_DISTANCE = 600
/** The player reports his position after so many pixels. */
const STEP = 40

const daze = (hero: Hero) => hero.addBuff(buffStates.dazed, 2, hero.role.world.clock.now, hero)

function kill(hero: Hero) {
  hero.hurt(hero.hp, hero)
  hero.broadcastState()
}

/** The hero attacks an enemy right beside him. */
function attackNearby(hero: Hero) {
  const zone = hero.zone!
  const enemy = zone.listFoes(hero)[0]!
  enemy.pos = { ...hero.pos }
  tryAttack(hero, zone, zone.skillsOf(hero)[0]!, enemy, enemy.pos)
}

for (const [what, interrupt] of Object.entries({ dazed: daze, killed: kill })) {
  play(
    `a player who is ${what} while walking stops when the message arrives, and is not moved back`,
    async game => {
      const player = await game.enter()
      const { hero } = player
      const { self, scene } = new Traveller(game)
      const { x, y } = self.getPos()
      scene.walkTester.walkToPoint(gameData.currentMapId, { x: x + WALK_DISTANCE, y })
      await game.step(60)
      const release = holdAnswers(player)
      interrupt(hero)
      const positions: number[] = []
      await game.until('the end of his walk', () => {
        if (positions.push(self.getPos().x) === 20) release()
        return !self.isWalking
      })
      await game.step(20)
      positions.push(self.getPos().x)
      expect(positions).toEqual(positions.toSorted((one, other) => one - other))
      expect(distance(self.getPos(), hero.pos)).toBeLessThan(STEP)
    },
  )
}

for (const [what, interrupt] of Object.entries({
  attacks: attackNearby,
  'is dazed': daze,
  'is killed': kill,
})) {
  play(`another player who ${what} while walking also stops on the screen`, async game => {
    game.world.addRole('青云', 301, '青云', 1, 30).mapId = maps.valley.id
    const player = await game.enter('青云')
    const { hero } = game.addGuest('甲', { level: 30, mapId: maps.valley.id }).player
    const { x, y } = player.hero.pos
    hero.teleport({ x, y })
    const { sceneInfo } = new Traveller(game).scene
    const figure = await game.until('the other player', () => sceneInfo.scenePlayerList.getPlayer(hero.id))
    broadcastPath(hero, [
      { x, y },
      { x: x + WALK_DISTANCE, y },
    ])
    await game.step(30)
    // The path is sent to others before the first report of a position.
    hero.tryStepTo({ x: x + STEP, y }, game.clock.now)
    interrupt(hero)
    await game.step(60)
    expect(figure.isWalking).toBe(false)
    expect(distance(figure.getPos(), hero.pos)).toBeLessThan(
      interrupt === attackNearby ? STEP / 4 : WALK_DISTANCE / 2,
    )
    await game.step(240)
    expect(distance(figure.getPos(), hero.pos)).toBeLessThan(2)
  })
}

for (const [what, interrupt] of Object.entries({ dazed: daze, killed: kill })) {
  play(`another player who is ${what} right after a walk is shown in the right place`, async game => {
    await game.enter()
    const { hero } = game.addGuest('甲').player
    const { sceneInfo } = new Traveller(game).scene
    const figure = await game.until('the other player', () => sceneInfo.scenePlayerList.getPlayer(hero.id))
    hero.tryStepTo({ x: hero.pos.x + 4 * STEP, y: hero.pos.y }, game.clock.now)
    stopWalking(hero)
    await game.until('his walk', () => figure.isWalking)
    interrupt(hero)
    await game.step(5)
    expect(figure.isWalking).toBe(false)
    await game.step(300)
    expect(distance(figure.getPos(), hero.pos)).toBeLessThan(2)
  })
}

/** What may end a walk early, or delay it. */
const pauses: Readonly<Record<string, (game: Game) => void>> = {
  'ended his walk early': game => new Traveller(game).scene.walkTester.walkStop(),
  'walked on after his phone was asleep': game => game.clock.advance(5000),
}

for (const [what, pause] of Object.entries(pauses)) {
  play(`a player who has ${what} is seen at the right place by others`, async game => {
    const { hero } = await game.enter()
    const guest = game.addGuest('甲')
    const { self, scene } = new Traveller(game)
    const { x, y } = self.getPos()
    scene.walkTester.walkToPoint(gameData.currentMapId, { x: x + WALK_DISTANCE, y })
    await game.step(60)
    pause(game)
    await game.step(240)
    const moves = guest
      .hear(ProtocolCodes.PLAYER_MOVE)
      .map(payload => new PlayerMoveRecord().readFrom(payload))
    const end = moves.findLast(({ userId }) => userId === hero.id)?.path.at(-1)
    expect(distance(end!, self.getPos())).toBeLessThan(2)
  })
}

play('a player who has arrived is not shown to take another step', async game => {
  const { hero } = await game.enter()
  const guest = game.addGuest('甲')
  const { self, scene } = new Traveller(game)
  const { x, y } = self.getPos()
  scene.walkTester.walkToPoint(gameData.currentMapId, { x: x + STEP + 0.5, y: y + 0.5 })
  await game.step(300)
  const [end, ...laterEnds] = guest
    .hear(ProtocolCodes.PLAYER_MOVE)
    .map(payload => new PlayerMoveRecord().readFrom(payload))
    .flatMap(({ userId, path }) => (userId === hero.id ? path.slice(-1) : []))
  expect(laterEnds).toEqual(laterEnds.map(() => end))
})

play('a player whom the server moves back a long way still sees everything around him', async game => {
  const role = game.world.addRole('青云', 301, '青云', 1, 30)
  const { x, y } = valleyPlaces.herbBank
  Object.assign(role, { mapId: maps.valley.id, pos: { x, y } })
  const player = (await game.enter('青云')) as ActivePlayer
  const { hero } = player
  const { sceneCollectList } = new Traveller(game).scene.sceneInfo
  const countPlants = () => sceneCollectList.collectList.size
  await game.until('the herbs', countPlants)
  const before = countPlants()
  // The news that he is dazed is late, so the player walks on until he is out of sight of the herbs.
  const release = holdAnswers(player)
  hero.addBuff(buffStates.dazed, 10, game.clock.now, hero)
  new Traveller(game).scene.walkTester.walkToPoint(maps.valley.id, valleyPlaces.wolfDen)
  await game.until('a meadow without herbs', () => countPlants() === 0)
  release()
  await game.step(10)
  expect(distance(new Traveller(game).self.getPos(), hero.pos)).toBeLessThan(2)
  expect(countPlants()).toBe(before)
})

play('a step of less than a cell by another player is shown', async game => {
  const { hero } = await game.enter()
  const guest = game.addGuest('甲')
  const { sceneInfo } = new Traveller(game).scene
  const figure = await game.until('the other player', () =>
    sceneInfo.scenePlayerList.getPlayer(guest.player.hero.id),
  )
  const { x, y } = hero.pos
  const goal = { x: x + (x % CELL_SIZE < CELL_SIZE / 2 ? 15 : -15), y }
  // What the other player's client sends
  const path = facade.stringUtils.astar.findPath({ x, y }, goal)!
  guest.post(message(ProtocolCodes.PLAYER_MOVE, { userId: num64, path: list(i16, point) }), {
    userId: guest.player.role.id,
    path,
  })
  await game.step(60)
  expect(figure.getPos()).toEqual(goal)
})

/** What may happen to a monster on its way to the player. */
const delays: Readonly<Record<string, (enemy: Monster, player: ActivePlayer) => (() => void) | undefined>> = {
  'while no messages arrive': (_monster, player) => holdAnswers(player),
  'and is dazed on its way'(enemy) {
    const { clock } = enemy.zone.world
    clock.after(1000, () => enemy.addBuff(buffStates.dazed, 1, clock.now, enemy))
    return undefined
  },
}

for (const [how, delay] of Object.entries(delays)) {
  play(`a monster that approaches ${how} is shown attacking from the right place`, async game => {
    const [x, y] = [valleyPlaces.herbBank.x + WALK_DISTANCE / 3, 460]
    const role = game.world.addRole('青云', 301, '青云', 1, 30)
    Object.assign(role, { mapId: maps.valley.id, pos: { x, y } })
    const player = await game.enter('青云')
    const { hero } = player
    const zone = hero.zone!
    const row = findMonsterRow(monsters.greyWolf.id)!
    const strength = { level: 30, hp: 1e6, attack: 1, attackFactor: 0 }
    const wolf = new Monster(zone, row, { x: x - 380, y }, strength)
    zone.addMonster(wolf)
    zone.showMonster(wolf)
    const { self, scene } = new Traveller(game)
    const figure = await game.until('a wolf', () => scene.sceneInfo.sceneMonsterList.getMonster(wolf.id))
    const release = delay(wolf, player)
    wolf.hurt(1, hero)
    await game.until('its attack', () => hero.isFighting)
    release?.()
    await game.step(5)
    await game.until('the end of its walk', () => !figure.isWalking)
    expect(distance(figure.getPos(), wolf.pos)).toBeLessThan(2)
    expect(figure.getDir()).toBe(DirType.getDir(figure.getPos(), self.getPos()))
  })
}

play('a monster that is hit on its way home is shown to turn round at once', async game => {
  const [x, y] = [valleyPlaces.herbBank.x + WALK_DISTANCE / 3, 460]
  Object.assign(game.world.addRole('青云', 301, '青云', 1, 30), { mapId: maps.valley.id, pos: { x, y } })
  const { hero } = await game.enter('青云')
  const zone = hero.zone!
  // This kind of monster does not attack by itself. It spawns where the player stands.
  const row = findMonsterRow(monsters.bambooSprite.id)!
  const sprite = new Monster(zone, row, { x, y }, { level: 1, hp: 1e6, attack: 1, attackFactor: 0 })
  sprite.pos = { x: x - 380, y }
  zone.addMonster(sprite)
  zone.showMonster(sprite)
  const { sceneMonsterList } = new Traveller(game).scene.sceneInfo
  const figure = await game.until('a sprite', () => sceneMonsterList.getMonster(sprite.id))
  await game.until('its way home', () => sprite.isWalking, 1800)
  sprite.hurt(1, hero)
  const gaps: number[] = []
  await game.until('its attack', () => {
    gaps.push(distance(figure.getPos(), sprite.pos))
    return hero.isFighting
  })
  expect(Math.max(...gaps)).toBeLessThan(STEP)
})

play('a monster that took a walk while no messages arrived is then shown to follow', async game => {
  const [x, y] = [valleyPlaces.herbBank.x + WALK_DISTANCE / 3, 460]
  Object.assign(game.world.addRole('青云', 301, '青云', 1, 30), { mapId: maps.valley.id, pos: { x, y } })
  const player = (await game.enter('青云')) as ActivePlayer
  const { hero } = player
  const zone = hero.zone!
  const sprite = new Monster(zone, findMonsterRow(monsters.bambooSprite.id)!, { x, y })
  // It will return to its home, where the player stands.
  sprite.pos = { x: x - 380, y }
  zone.addMonster(sprite)
  zone.showMonster(sprite)
  const { sceneMonsterList } = new Traveller(game).scene.sceneInfo
  const figure = await game.until('a sprite', () => sceneMonsterList.getMonster(sprite.id))
  const release = holdAnswers(player)
  await game.until('its way home', () => sprite.isWalking, 1800)
  await game.until('its arrival', () => !sprite.isWalking, 1800)
  // The client asks for its surroundings when the connection has been silent.
  zone.sendSurroundings(hero)
  release()
  await game.step()
  expect(distance(figure.pathTarget, sprite.pos)).toBeLessThan(2)
})

const newOrders = {
  async 'pushes the pad'(game: Game) {
    gameData.touchWalkValue = Math.PI
    await game.step(20)
    gameData.touchWalkValue = NO_DIRECTION
  },
  async 'queues for a match'() {
    facade.dispatcher.tell(EventNames.trigger_walkStop)
  },
}

for (const [what, change] of Object.entries(newOrders)) {
  play(`a dazed player who ${what} does not continue his walk afterwards`, async game => {
    const { hero } = await game.enter()
    const { self, scene } = new Traveller(game)
    const { x, y } = self.getPos()
    const arrive = vi.fn()
    scene.walkTester.walkToPoint(gameData.currentMapId, { x: x + WALK_DISTANCE, y }, 0, arrive)
    await game.step(30)
    daze(hero)
    await game.until('the end of his walk', () => !self.isWalking)
    await change(game)
    await game.until('the end of the effect', () => !hero.isDazed)
    await game.step(10)
    expect(self.isWalking).toBe(false)
    expect(arrive).not.toHaveBeenCalled()
  })
}

play('automatic fighting that was switched off does not start again when the player is dazed', async game => {
  const { hero } = await game.enter('云中鹤')
  await new MenuDriver(game).flyTo(maps.valley.id)
  const { self, scene } = new Traveller(game)
  scene.walkTester.walkToAFK(maps.valley.id, valleyPlaces.foxWood)
  await game.until('a step towards a fox', () => self.stateInfo.getAFK() && self.isWalking, 6000)
  facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, false)
  daze(hero)
  await game.until('the end of the effect', () => !hero.isDazed)
  await game.step(120)
  expect([self.stateInfo.getAFK(), self.isWalking]).toEqual([false, false])
})

play('a dazed player who is sent to a place on another map goes there when the effect ends', async game => {
  const { hero } = await game.enter('云中鹤')
  await new MenuDriver(game).flyTo(maps.valley.id)
  daze(hero)
  await game.step(5)
  const { x, y } = cityPlaces.envoy
  facade.dispatcher.tell(EventNames.trigger_walkToPoint, [maps.city.id, x, y])
  await game.until(
    'the envoy',
    () => hero.zone?.map.mapId === maps.city.id && distance(hero.pos, { x, y }) < STEP,
  )
})

play('a player who is dazed while gathering and then sent to hunt goes hunting', async game => {
  const { hero } = await game.enter('云中鹤')
  await new MenuDriver(game).flyTo(maps.valley.id)
  facade.dispatcher.tell(EventNames.trigger_walkToCollect, collectPoints.herb)
  const { self } = new Traveller(game)
  await game.until('gathering', () => hero.gathering, 6000)
  daze(hero)
  await game.step(5)
  facade.dispatcher.tell(EventNames.trigger_walkToMonster, monsters.greyWolf.id)
  await game.until('automatic fighting', () => self.stateInfo.getAFK())
})

play('the run animation of a rider does not freeze during short steps with the pad', async game => {
  const role = game.world.addRole('青云', 301, '青云', 1, 60)
  Object.assign(role, { mapId: maps.valley.id, pos: { x: 2300, y: 1500 } })
  await game.enter('青云')
  const traveller = new Traveller(game)
  await traveller.mount()
  const [body] = Reflect.get(traveller.scene.getView(traveller.self)!.character!, 'sprites')
  gameData.touchWalkValue = 30
  const pictures: string[] = []
  for (let frame = 0; frame < 60; frame++) {
    await game.step()
    pictures.push(body.getSpriteFrame().name)
  }
  expect(new Set(pictures).size).toBeGreaterThan(5)
})
