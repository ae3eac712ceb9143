import { expect, vi } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { give } from '../../../../sandbox/server/goods'
import { countMoney } from '../../../../sandbox/server/money'
import type { Player } from '../../../../sandbox/server/Player'
import type { Hero } from '../../../../sandbox/server/world/Hero'
import type { Game } from '../../../../tests/support/Game'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { Newcomer } from '../../../../tests/support/Newcomer'
import { play } from '../../../../tests/support/play'
import { reconnectPlayer } from '../../../../tests/support/reconnectPlayer'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import { TimedEvent } from '../../../data/TimedEvent'
import type { Label } from '../../../engine/Label'
import { illusionDrawReply } from '../eventMessages'

async function enterPalace(game: Game) {
  const player = await game.enter('云中鹤')
  game.world.calendar.skipToEvent(TimedEvent.illusion)
  await game.step(10)
  facade.dispatcher.tell(EventNames.war_showTGHJMatchPanel)
  await arriveOnFloor(game, 1)
  return player as typeof player & { role: object; hero: Hero }
}

async function arriveOnFloor(game: Game, floor: number) {
  await game.until(
    `floor ${floor}`,
    () => gameData.warDatas.tghjInfo.floor === floor && game.find('layerLabel'),
  )
  await game.arrive()
  await game.step(20)
}

/** Kills as many phantoms as the floor requires, and waits for the next floor. */
async function climbToNextFloor(game: Game) {
  const { hero } = game.world.activePlayers()[0]!
  const [phantom] = hero.zone!.monsters.values()
  const { nextScore, floor } = gameData.warDatas.tghjInfo
  for (let score = 0; score < nextScore; score += 10) {
    await game.until('the phantom to respawn', () => !phantom!.isDead)
    phantom!.hurt(phantom!.hp, hero)
    phantom!.respawn()
  }
  await game.see('将自动进入下一层')
  await arriveOnFloor(game, floor + 1)
}

const countDrawn = () =>
  gameData.warDatas.tghjInfo.boxItems.get(1)?.filter(({ state }) => state === 1).length ?? 0

/** The number of rewards on the screen that are marked as drawn. */
const countMarks = (game: Game) =>
  game.find('openBtn')!.parent!.children.filter(({ name, visible }) => name.startsWith('mark') && visible)
    .length

play(
  'in the palace of illusions a box costs keys or diamonds for each draw, and can be refilled',
  async game => {
    const { role, hero } = await enterPalace(game)
    await game.photograph('floor-1')
    await climbToNextFloor(game)
    // Without monsters, automatic fighting does not disturb the draws.
    hero!.zone!.monsters.clear()
    // Until the player has picked up the loot of the last ones, which can be a key.
    await game.step(200)
    // Rewards are drawn in a fixed order. A random one could be diamonds, and hide how many diamonds the draw costs.
    vi.spyOn(game.world, 'random').mockReturnValue(0)
    const keys = role!.inventory.count(items.palaceKey)
    give(game.world.activePlayers()[0]!, [[items.palaceKey, 3]])
    await game.step(10)
    await game.press('boxIcon1')
    await game.until('the rewards of the box', () => gameData.warDatas.tghjInfo.boxItems.has(1))
    await game.step(30)
    await game.photograph('box')
    const fly = vi.spyOn(facade.commonTick, 'addGetItemEffect')
    await game.press('openBtn')
    await game.press('openBtn')
    await game.step(60)
    await game.photograph('box-running')
    // If the box is closed during a draw, the reward is marked when it is open again.
    await game.press('closeBtn')
    expect(gameData.isShowGetTip).toBe(true)
    await game.press('boxIcon1')
    await game.step(10)
    expect([countDrawn(), countMarks(game)]).toEqual([1, 1])
    expect(role!.inventory.count(items.palaceKey)).toBe(keys + 2)
    // From here on, missing keys are paid with diamonds.
    for (let draw = 2; draw <= 5; draw++) {
      const isShort = role!.inventory.count(items.palaceKey) < draw
      const [price, before] = [game.find<Label>('countLabel')!.text, countMoney(role!, 'anyDiamonds')]
      await game.press('openBtn')
      if (isShort) await game.pressText('确定')
      await game.until('the drawn reward', () => countDrawn() === draw)
      if (isShort) expect(price).toBe(`x${before - countMoney(role!, 'anyDiamonds')}`)
      await game.step(400)
    }
    // No items fly into the bag, since the highlight has already shown the rewards.
    expect(fly).not.toHaveBeenCalled()
    const left = role!.inventory.count(items.palaceKey)
    const diamonds = countMoney(role!, 'anyDiamonds')
    give(game.world.activePlayers()[0]!, [[items.palaceKey, 1]])
    await game.step(10)
    await game.press('refreshBtn')
    await game.until('the refilled box', () => countDrawn() === 0)
    await game.photograph('box-new')
    expect([role!.inventory.count(items.palaceKey), countMoney(role!, 'anyDiamonds')]).toEqual([
      left,
      diamonds,
    ])
    // A refused draw marks nothing, and the player can try again.
    const answers: Map<number, (player: Player) => void> = Reflect.get(game.world, 'answers')
    let draws = 0
    answers.set(ProtocolCodes.TGHJ_TRANS, player => {
      draws++
      player.post(illusionDrawReply, { type: 1, place: 0 })
    })
    give(game.world.activePlayers()[0]!, [[items.palaceKey, 2]])
    await game.step(10)
    for (const draw of [1, 2]) {
      await game.press('openBtn')
      await game.step(200)
      expect([draws, countMarks(game)]).toEqual([draw, 0])
    }
  },
)

play(
  'on a slow connection a draw during the refill of a box is ignored, and works afterwards',
  async game => {
    const player = await enterPalace(game)
    await climbToNextFloor(game)
    player.hero.zone!.monsters.clear()
    give(player, [[items.palaceKey, 30]])
    await game.press('boxIcon1')
    await game.until('the rewards of the box', () => gameData.warDatas.tghjInfo.boxItems.has(1))
    for (let draw = 1; draw <= 5; draw++) {
      await game.press('openBtn')
      await game.until('the drawn reward', () => countDrawn() === draw)
      await game.step(400)
    }
    const answer = holdAnswers(player)
    await game.press('refreshBtn')
    await game.press('openBtn')
    answer()
    await game.until('the refilled box', () => countDrawn() === 0)
    await game.press('openBtn')
    await game.until('the drawn reward', () => countDrawn() === 1)
  },
)

play('in the palace of illusions automatic fighting always finds enemies, and survives them', async game => {
  const player = await enterPalace(game)
  const end = game.clock.time + 300_000
  let checks = 0
  let checksWithoutEnemies = 0
  await new Newcomer(game, player).playUntil(() => {
    const monsters = [...(player.hero.zone?.monsters.values() ?? [])]
    checks++
    if (monsters.every(({ isDead }) => isDead)) checksWithoutEnemies++
    return game.clock.time >= end
  })
  expect(checksWithoutEnemies / checks).toBeLessThan(0.05)
})

play(
  'after a lost connection the player returns to the same floor of the palace of illusions',
  async game => {
    await enterPalace(game)
    await climbToNextFloor(game)
    await game.press('boxIcon1')
    await game.press('openBtn')
    await reconnectPlayer(game)
    await game.step(30)
    expect([game.find('layerLabel'), game.find('selectIcon'), gameData.isShowGetTip]).toEqual([
      null,
      null,
      true,
    ])
    facade.dispatcher.tell(EventNames.war_showTGHJMatchPanel)
    await arriveOnFloor(game, 2)
    expect(gameData.warDatas.tghjInfo.boxItems.size).toBe(0)
  },
)

play('the countdown to the next floor ends when the player leaves the palace of illusions', async game => {
  const { hero } = await enterPalace(game)
  const [phantom] = hero.zone!.monsters.values()
  for (let score = 0; score < gameData.warDatas.tghjInfo.nextScore; score += 10) {
    phantom!.hurt(phantom!.hp, hero)
    phantom!.respawn()
  }
  await game.see('将自动进入下一层')
  facade.copyTester.exitCopy()
  await game.until('the city', () => gameData.copyInfo.currentId <= 0)
  await game.step()
  expect(game.texts().join()).not.toContain('将自动进入下一层')
})
