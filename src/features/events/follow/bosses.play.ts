import { expect } from 'vitest'
import { mailsOf } from '../../../../sandbox/server/mails'
import { countMoney } from '../../../../sandbox/server/money'
import type { Monster } from '../../../../sandbox/server/world/Monster'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { TimedEvent } from '../../../data/TimedEvent'
import type { Node } from '../../../engine/Node'

async function enterEvent(game: Game, event: number, enter: () => unknown) {
  const player = await game.enter('云中鹤')
  game.world.calendar.skipToEvent(event)
  await game.step(10)
  enter()
  await game.until('the event', () => gameData.copyInfo.currentId > 0 && game.find('board'))
  await game.step(30)
  return player.hero!
}

/** Takes this share of the current boss's remaining health. */
async function hitBoss(game: Game, share: number) {
  const { hero } = game.world.activePlayers()[0]!
  const boss = await game.until('a living boss', () =>
    [...hero.zone!.monsters.values()].find((monster: Monster) => !monster.isDead),
  )
  boss.hurt(Math.ceil(boss.hp * share), hero)
  const drops = hero.zone!.drops.size
  await game.step(90)
  return drops
}

function findFirst(node: Node, name: string): Node | undefined {
  if (node.name === name) return node
  for (const child of node.children) {
    const found = findFirst(child, name)
    if (found) return found
  }
}

play(
  "the beast of the treasure hunt drops loot when it is hit, and the player's damage unlocks boxes",
  async game => {
    const { role } = await enterEvent(game, TimedEvent.treasureHunt, () =>
      facade.dispatcher.tell(EventNames.war_showXunBaoMatchPanel),
    )
    expect(await hitBoss(game, 0.5)).toBeGreaterThanOrEqual(8)
    await game.photograph('treasure')
    await game.press(findFirst(game.find('listView')!, 'boxIcon')!)
    await game.pressText('领取')
    await game.until('the claimed box', () => gameData.warDatas.xunbaoInfo.hasAwardList.length === 1)
    const copper = countMoney(role, 'copper')
    await hitBoss(game, 1)
    await game.see('你已战胜BOSS')
    // Includes the copper that the player has picked up: the beast drops 50,000.
    expect(countMoney(role, 'copper') - copper).toBeGreaterThanOrEqual(100_000)
    await game.photograph('treasure-won')
    await game.pressText('确定')
    await game.see('获得挑战奖励')
  },
)

play("the people's boss has a damage ranking, and its best fighters are rewarded by mail", async game => {
  const hero = await enterEvent(game, TimedEvent.peoplesBoss, () => facade.copyTester.enterCopy(31301, 0))
  expect(game.texts()).toContain('征讨BOSS')
  await hitBoss(game, 0.6)
  expect(game.texts()).toEqual(expect.arrayContaining(['1', '云中鹤']))
  await game.photograph('people')
  await hitBoss(game, 1)
  await game.until('the city', () => gameData.copyInfo.currentId <= 0)
  await game.see('获得挑战奖励')
  expect(mailsOf(hero.role).at(-1)?.title).toBe('全民征伐排名奖励')
  expect(hero.zone?.copyId ?? 0).toBe(0)
})

play('the ranking on the screen and the mail give a player without damage the same place', async game => {
  const hero = await enterEvent(game, TimedEvent.eveningBoss, () => facade.copyTester.enterCopy(31301, 0))
  const [companion] = [...hero.zone!.heroes].filter(other => !other.player)
  const [boss] = hero.zone!.monsters.values()
  boss!.hurt(boss!.hp, companion!)
  await game.step(60)
  const place = gameData.warDatas.qmzfInfo.damageRankList.findIndex(({ userId }) => userId === hero.id) + 1
  expect(place).toBeGreaterThan(1)
  expect(game.texts()).not.toContain('10+')
  expect(mailsOf(hero.role).at(-1)?.text).toContain(`你在黄昏征伐中获得第${place}名`)
})

play('the club trial has three bosses, one after the other, and then leads out', async game => {
  const hero = await enterEvent(game, TimedEvent.clubTrial, () => {
    const [role] = game.world.activePlayers().map(player => player.role)
    role!.self.clubId = 7
    facade.copyTester.enterCopy(16710, 0)
  })
  await hitBoss(game, 1)
  await game.photograph('club-trial')
  expect(game.texts()).toEqual(expect.arrayContaining(['2/3', '5秒后刷新下一只BOSS']))
  await hitBoss(game, 1)
  await hitBoss(game, 1)
  await game.until('the city', () => gameData.copyInfo.currentId <= 0, 900)
  expect(hero.zone?.copyId ?? 0).toBe(0)
})
