import { expect } from 'vitest'
import { buffStates, maps } from '../../../sandbox/content/ids'
import { attack } from '../../../sandbox/server/world/fighting'
import type { Hero } from '../../../sandbox/server/world/Hero'
import { distance } from '../../../sandbox/server/world/space'
import { tellWay } from '../../../sandbox/server/world/walking'
import { holdAnswers } from '../../../tests/support/holdAnswers'
import { play } from '../../../tests/support/play'
import { Traveller } from '../../../tests/support/Traveller'
import { gameData } from '../../core/roots'

const WAY = 600
/** Somebody walks so far between two steps that he tells. */
const STEP = 40

const daze = (hero: Hero) => hero.suffer(buffStates.dazed, 2, hero.role.world.clock.now, hero)

function slay(hero: Hero) {
  hero.hurt(hero.hp, hero)
  hero.tellState()
}

/** A foe who has come up to him. */
function strike(hero: Hero) {
  const zone = hero.zone!
  const foe = zone.listFoes(hero)[0]!
  foe.pos = { ...hero.pos }
  attack(hero, zone, zone.skillsOf(hero)[0]!, foe, foe.pos)
}

for (const [what, befall] of Object.entries({ dazed: daze, slain: slay })) {
  play(`who is ${what} on his way walks until he hears of it, and is not put back`, async game => {
    const player = await game.enter()
    const { hero } = player
    const { self, scene } = new Traveller(game)
    const { x, y } = self.getPos()
    scene.walkTester.walkToPoint(gameData.currentMapId, { x: x + WAY, y })
    await game.step(60)
    const hear = holdAnswers(player)
    befall(hero)
    const way: number[] = []
    await game.until('his halt', () => {
      if (way.push(self.getPos().x) === 20) hear()
      return !self.isWalking
    })
    await game.step(20)
    way.push(self.getPos().x)
    expect(way).toEqual(way.toSorted((one, other) => one - other))
    expect(distance(self.getPos(), hero.pos)).toBeLessThan(STEP)
  })
}

for (const [what, befall] of Object.entries({ strikes: strike, 'is dazed': daze, 'is slain': slay })) {
  play(`another one who ${what} on his way stays there`, async game => {
    game.world.addRole('青云', 301, '青云', 1, 30).mapId = maps.valley.id
    const player = await game.enter('青云')
    const { hero } = game.addGuest('甲', { level: 30, mapId: maps.valley.id }).player
    const { x, y } = player.hero.pos
    hero.place({ x, y })
    const { sceneInfo } = new Traveller(game).scene
    const figure = await game.until('him', () => sceneInfo.scenePlayerList.getPlayer(hero.id))
    tellWay(hero, [
      { x, y },
      { x: x + WAY, y },
    ])
    await game.step(30)
    // His steps are told later than he is seen to walk.
    hero.stepTo({ x: x + STEP, y }, game.clock.now)
    befall(hero)
    await game.step(60)
    expect(figure.isWalking).toBe(false)
    expect(distance(figure.getPos(), hero.pos)).toBeLessThan(befall === strike ? STEP / 4 : WAY / 2)
  })
}
