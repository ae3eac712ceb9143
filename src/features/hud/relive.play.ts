import { expect } from 'vitest'
import { copies } from '../../../sandbox/content/copies'
import { maps } from '../../../sandbox/content/ids'
import { cavePlaces } from '../../../sandbox/content/places'
import { properties } from '../../../sandbox/content/properties'
import { updateAndSendStrength } from '../../../sandbox/server/growth'
import { countMoney } from '../../../sandbox/server/money'
import { rowsOf } from '../../../sandbox/server/rows'
import type { Fighter } from '../../../sandbox/server/world/Fighter'
import type { Hero } from '../../../sandbox/server/world/Hero'
import { Finger } from '../../../tests/support/Finger'
import type { Game } from '../../../tests/support/Game'
import { holdAnswers } from '../../../tests/support/holdAnswers'
import { MenuDriver } from '../../../tests/support/MenuDriver'
import { play } from '../../../tests/support/play'
import { Traveller } from '../../../tests/support/Traveller'
import { facade, gameData } from '../../core/roots'
import { NewlyGuideTemplateInfo } from '../../data/templates/NewlyGuideTemplateList'
import type { Label } from '../../engine/Label'
import { ask } from '../../ui/common/ask'

const SECOND = 60
const STEP_ASIDE = 150
/** The `callbackType` of the step with which tutorials close all panels. */
const CLOSE_PANELS = 3
const CONGRATULATION = '恭喜你获得参与更高难度PVE挑战和PVP对抗活动资格'

play('pressing the paid revival again before the answer has arrived does not pay twice', async game => {
  const player = await game.enter('云中鹤')
  await new MenuDriver(game).flyTo(maps.valley.id)
  const { hero, role } = player
  const diamonds = () => countMoney(role, 'diamonds')
  const before = diamonds()
  fall(hero)
  await game.see('10 钻原地复活')
  const answer = holdAnswers(player)
  for (let press = 0; press < 5; press++) {
    await game.press('btn2')
    if (!hero.isDead) fall(hero)
  }
  expect(before - diamonds()).toBe(10)
  answer()
  await game.step(5)
  await game.see('10 钻原地复活')
  await game.press('btn2')
  await game.until('his next life', () => !hero.isDead)
  expect(before - diamonds()).toBe(20)
})

play('the revive panel is hidden while another question is open', async game => {
  const { hero } = await game.enter('云中鹤')
  await new MenuDriver(game).flyTo(maps.valley.id)
  fall(hero)
  await game.see('10 钻原地复活')
  ask(null, { text: '是否退出？', yes: () => {} })
  await game.step(10)
  expect(game.texts()).not.toContain('10 钻原地复活')
  await game.pressText('取消')
  await game.see('10 钻原地复活')
})

play('a congratulation waits until a dead player is revived, and is dropped at logout', async game => {
  const player = await game.enter('云中鹤')
  let attack = 0
  game.world.strengthSources.push(({ id }) => properties({ attack: id === player.role.id ? attack : 0 }))
  const fallAndRise = async () => {
    facade.copyMessageSender.sendEnterCopy(copies.WAIGUAN_COPYID)
    await game.until('the copy', () => gameData.copyInfo.currentId > 0)
    await game.arrive()
    const { hero } = game.world.activePlayers()[0]!
    fall(hero)
    await game.see('10 钻原地复活')
    attack += 50_000
    updateAndSendStrength(game.world.activePlayers()[0]!)
    await game.step(30)
    expect(game.texts()).not.toContain(CONGRATULATION)
  }
  await fallAndRise()
  facade.copyTester.exitCopy()
  await game.see(CONGRATULATION)
  await game.arrive()
  await game.press('OKBtn_Copy0')
  await fallAndRise()
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  await game.enter('听雪楼主')
  await game.step(30)
  expect(game.texts()).not.toContain(CONGRATULATION)
})

play('automatic fighting returns to the boss after the player has died and was revived', async game => {
  const { hero } = await game.enter('云中鹤')
  const boss = await meetBoss(game)
  fall(hero, boss)
  await game.until('his next life', () => !hero.isDead, 31 * SECOND)
  await game.until('the boss again', () => boss.hp < boss.maxHp)
})

play('a boss does not heal when the player dies and revives in place', async game => {
  const { hero } = await game.enter('云中鹤')
  const boss = await meetBoss(game)
  const before = boss.hp
  fall(hero, boss)
  await game.step(5 * SECOND)
  await game.photograph('relive')
  await game.press('btn2')
  await game.until('the next blow', () => boss.hp !== before)
  expect(boss.hp).toBeLessThan(before)
})

play('a player who dies on his way to a boss and revives in place does not run past the boss', async game => {
  const { hero } = await game.enter('云中鹤')
  const boss = await findBoss(game)
  const { self } = new Traveller(game)
  await game.until('his way to the boss', () => self.isWalking)
  fall(hero)
  await game.press('btn2')
  await game.until('the end of the boss', () => {
    expect(hero.pos.x).toBeLessThan(cavePlaces.golemBridge.x + STEP_ASIDE)
    return boss.isDead
  })
})

play('a player who taps the safe revival during its countdown is revived at its end', async game => {
  const { hero } = await game.enter('云中鹤')
  fall(hero)
  await game.see('安全复活 3')
  const finger = new Finger()
  for (let tap = 0; tap < 20 && hero.isDead; tap++) {
    finger.press(game.find('btn1')!)
    await game.step(12)
  }
  expect(hero.isDead).toBe(false)
})

for (const [socket, query] of [
  ['a web socket', ''],
  ["the application's socket", 'build=socket'],
]) {
  play(
    `with ${socket}, a player who dies while the page is in the background is revived 30 seconds later`,
    async game => {
      const { hero } = await game.enter('云中鹤')
      const { jsc } = game.scene
      /** Lets messages arrive while the game is paused. */
      const pass = async (seconds: number) => {
        await new Promise(setImmediate)
        game.clock.advance(seconds * 1000)
      }
      jsc.pause()
      await pass(60)
      fall(hero)
      await pass(5)
      jsc.resume()
      await game.step(5)
      expect(Number(game.find<Label>('timeLabel')?.text)).toBeGreaterThan(20)
      jsc.pause()
      await pass(30)
      jsc.resume()
      await game.step(5)
      expect(hero.isDead).toBe(false)
    },
    { query },
  )
}

play('the last step of the tutorial does not close the revive panel', async game => {
  const { hero } = await game.enter('云中鹤')
  const lastStep = rowsOf(NewlyGuideTemplateInfo).find(({ callbackType }) => callbackType === CLOSE_PANELS)
  facade.guideShow(lastStep!.id)
  fall(hero)
  await game.see('安全复活')
  await game.touch(300, 300)
  await game.until('his next life', () => !hero.isDead, 31 * SECOND)
  await game.step(5)
  expect(game.find('timeLabel')).toBeNull()
})

async function meetBoss(game: Game) {
  const boss = await findBoss(game)
  await game.until('the first blow', () => boss.hp < boss.maxHp)
  return boss
}

/** The boss appears once automatic fighting has killed his guards. */
async function findBoss(game: Game) {
  facade.copyTester.enterCopy(copies.WORLDBOSSPERSON_IDLIST[0]!, 0)
  await game.until('the copy', () => gameData.copyInfo.currentId > 0)
  await game.arrive()
  const { zone } = game.world.activePlayers()[0]!.hero
  return game.until('the boss', () => [...zone!.monsters.values()][3], 6000)
}

function fall(hero: Hero, by: Fighter = hero) {
  hero.hurt(hero.hp, by)
  hero.broadcastState()
}
