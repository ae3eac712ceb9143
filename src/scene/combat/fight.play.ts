import { expect, vi } from 'vitest'
import { attackPose } from '../../../sandbox/art/figures/pose'
import { copies } from '../../../sandbox/content/copies'
import { maps, monsters } from '../../../sandbox/content/ids'
import { valleyPlaces } from '../../../sandbox/content/places'
import { distance } from '../../../sandbox/server/world/space'
import { enterCopy, meetEntryConditions } from '../../../tests/support/copyAccess'
import { MenuDriver } from '../../../tests/support/MenuDriver'
import { play } from '../../../tests/support/play'
import { Traveller } from '../../../tests/support/Traveller'
import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import { Sprite } from '../../engine/Sprite'

const SECOND = 60

play('automatic fighting kills several foxes with one skill', async game => {
  const { hero } = await game.enter('云中鹤')
  const driver = new MenuDriver(game)
  await driver.flyTo(maps.valley.id)
  driver.scene.walkTester.walkToAFK(maps.valley.id, valleyPlaces.foxWood)
  const { self } = new Traveller(game)
  await game.until('a fight', () => self.stateInfo.getAFK(), 6000)
  const foxes = [...hero!.zone!.monsters.values()].filter(({ row }) => row.id === monsters.foxSpirit.id)
  let deadBefore = 0
  const killsSeveral = () => {
    const dead = foxes.filter(({ isDead }) => isDead).length
    const killed = dead - deadBefore
    deadBefore = dead
    return killed > 1
  }
  await game.until('the death of several foxes at once', killsSeveral, 20 * SECOND)
  await game.step(72)
  await game.photograph('fight')
})

/** One copy (dungeon) of each kind that has a boss. */
const bossCopies = [
  copies.clubExpeditionCopyList[0]!,
  copies.CLUBBOSS_COPYID,
  copies.WORLDBOSSPERSON_IDLIST[1]!,
  copies.WORLDBOSSGOD_IDLIST[2]!,
  copies.XUNBAO_COPYID,
  copies.QMZF_COPYID,
]

for (const copyId of bossCopies) {
  play(`in copy ${copyId} automatic fighting stops in front of the boss, not on top of it`, async game => {
    const { role } = await game.enter('云中鹤')
    meetEntryConditions(role!, copyId)
    await game.step(10)
    await enterCopy(game, copyId)
    const { hero } = game.world.activePlayers()[0]!
    // No debuff stops the player on his way.
    vi.spyOn(hero, 'addBuff').mockReturnValue()
    const findBoss = () =>
      [...hero.zone!.monsters.values()].find(({ row, hp, maxHp }) => row.isBoss && hp < maxHp)
    // Some bosses appear only when their guards are dead.
    const boss = await game.until('a wounded boss', findBoss, 25 * SECOND)
    await game.step(4 * SECOND)
    expect(distance(boss.pos, hero.pos)).toBeGreaterThan(40)
  })
}

play('a player who has killed a monster can mount again soon after the fight', async game => {
  await game.enter('云中鹤')
  await new MenuDriver(game).flyTo(maps.valley.id)
  const traveller = new Traveller(game)
  await traveller.walkTo(valleyPlaces.bambooGrove)
  await traveller.killMonster(await traveller.findMonster())
  await game.step(5 * SECOND)
  await traveller.mount()
})

play('each of many attacks in a row shows the full stroke of the weapon and its light trail', async game => {
  const { hero } = await game.enter('云中鹤')
  await new MenuDriver(game).flyTo(maps.valley.id)
  const traveller = new Traveller(game)
  await traveller.walkTo(valleyPlaces.bambooGrove)
  const { scene, self } = traveller
  const monster = await traveller.findMonster()
  // Neither the monster nor the player can die.
  Object.assign(hero!.zone!.monsters.get(monster.getObjId())!, { hp: 1e9, maxHp: 1e9 })
  vi.spyOn(hero!, 'hurt').mockReturnValue(hero!.hp)
  const doSkill = vi.spyOn(scene.attackTester, 'doSkill')
  const setFrame = vi.spyOn(scene.getView(self)!.character!, 'setFrame')
  scene.sceneInfo.targeting.attackObject(monster)
  const strokes: [isOut: boolean, hasLight: boolean][] = []
  while (strokes.length < 12) {
    await game.until('the next attack', () => doSkill.mock.calls.length > strokes.length)
    await game.step(31)
    const picture = Number(String(setFrame.mock.lastCall![0][0]).slice(1, 3))
    strokes.push([attackPose(picture).blade[2] > 0.8, hasLight(facade.layerManager.weaponContainer)])
  }
  expect(strokes).toEqual(strokes.map(() => [true, true]))
})

/** The first frame of the light trail is empty. */
function hasLight(node: Node): boolean {
  const picture = node instanceof Sprite ? node.getSpriteFrame()?.name : undefined
  return (picture !== undefined && !picture.endsWith('_1000.png')) || node.children.some(hasLight)
}
