import { expect, vi } from 'vitest'
import { copies } from '../../../sandbox/content/copies'
import { maps, monsters } from '../../../sandbox/content/ids'
import { valleyPlaces } from '../../../sandbox/content/places'
import { distance } from '../../../sandbox/server/world/space'
import { enterCopy, openCopy } from '../../../tests/support/copyDoors'
import { MenuHand } from '../../../tests/support/MenuHand'
import { play } from '../../../tests/support/play'
import { Traveller } from '../../../tests/support/Traveller'

const SECOND = 60

play('who fights by himself fells several foxes with one skill', async game => {
  const { hero } = await game.enter('云中鹤')
  const hand = new MenuHand(game)
  await hand.flyTo(maps.valley.id)
  hand.scene.walkTester.walkToAFK(maps.valley.id, valleyPlaces.foxWood)
  const { self } = new Traveller(game)
  await game.until('a fight', () => self.stateInfo.getAFK(), 6000)
  await game.step(44)
  await game.photograph('fight')
  const foxes = [...hero!.zone!.monsters.values()].filter(({ row }) => row.id === monsters.foxSpirit.id)
  expect(foxes.filter(({ isDead }) => isDead).length).toBeGreaterThan(3)
})

/** One of each kind. */
const bossCopies = [
  copies.clubExpeditionCopyList[0]!,
  copies.CLUBBOSS_COPYID,
  copies.WORLDBOSSPERSON_IDLIST[1]!,
  copies.WORLDBOSSGOD_IDLIST[2]!,
  copies.XUNBAO_COPYID,
  copies.QMZF_COPYID,
]

for (const copyId of bossCopies) {
  play(`who fights by himself stands before the boss of ${copyId}, and not in him`, async game => {
    const { role } = await game.enter('云中鹤')
    openCopy(role!, copyId)
    await game.step(10)
    await enterCopy(game, copyId)
    const { hero } = game.world.playing()[0]!
    // Nothing halts him on his way.
    vi.spyOn(hero, 'suffer').mockReturnValue()
    const findBoss = () =>
      [...hero.zone!.monsters.values()].find(({ row, hp, maxHp }) => row.isBoss && hp < maxHp)
    // Some come when their guards have fallen.
    const boss = await game.until('a wounded boss', findBoss, 25 * SECOND)
    await game.step(4 * SECOND)
    expect(distance(boss.pos, hero.pos)).toBeGreaterThan(40)
  })
}

play('who has slain somebody rides on as soon as the fight is over', async game => {
  await game.enter('云中鹤')
  await new MenuHand(game).flyTo(maps.valley.id)
  const traveller = new Traveller(game)
  await traveller.walkTo(valleyPlaces.bambooGrove)
  await traveller.slay(await traveller.findMonster())
  await game.step(5 * SECOND)
  await traveller.mount()
})
