import { expect } from 'vitest'
import { buffStates } from '../../../../sandbox/content/ids'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import type { QVLabel } from '../../../ui/widgets/QVLabel'
import type { QVSprite } from '../../../ui/widgets/QVSprite'

const CULTIVATION_COPY = 50201
const DEMON_TOWER = 10003
const GUARD = 51101
const MINUTE_FRAMES = 3600
/** In seconds, longer than any of the copies lasts. */
const SUSPENDED_SECONDS = 300

async function enter(game: Game, copyId: number, mission = 0) {
  facade.copyTester.enterCopy(copyId, mission)
  await game.until('the copy', () => gameData.copyInfo.currentId === copyId && game.find('infoLabel1'))
  await game.step(60)
}

play(
  'automatic fighting wins in the cultivation copy, and the result is shown after the copy',
  async game => {
    await game.enter('云中鹤')
    await enter(game, CULTIVATION_COPY)
    await game.photograph('follow-road')
    await game.until('the end of the copy', () => gameData.copyInfo.currentId <= 0, 9000)
    await game.see('挑战结果')
    await game.step(30)
    await game.photograph('road-won')
    expect(game.texts()).toContain('再打一次')
  },
)

play('in the demon tower a fast player jumps from the fifth level to the tenth', async game => {
  await game.enter('云中鹤')
  await enter(game, DEMON_TOWER)
  await game.photograph('follow-tower')
  await game.until('the fifth level', () => gameData.copyInfo.currentCopyInfo?.currentWave === 5, 20000)
  await game.see('1层10波')
  await game.photograph('follow-leap')
  await game.until(
    'the jump to the tenth level',
    () => (gameData.copyInfo.currentCopyInfo?.currentWave ?? 0) >= 10,
    9000,
  )
})

play('the panel of the guard copy shows the fairy, the wave and the team', async game => {
  await game.enter('云中鹤')
  await enter(game, GUARD)
  await game.step(600)
  await game.photograph('follow-guard')
  expect(game.texts()).toEqual(expect.arrayContaining(['瑶光仙子', '第1/10波', '云中鹤']))
})

play('a lone player with automatic fighting saves the fairy through all ten waves', async game => {
  // A player of the lowest level that may enter
  game.world.addRole('青云', 301, '青云', 2, 50)
  await game.enter('青云')
  await enter(game, GUARD)
  await game.until('the last wave', () => game.texts().includes('第10/10波'), 10 * MINUTE_FRAMES)
  await game.until('the end of the copy', () => gameData.copyInfo.currentId <= 0, MINUTE_FRAMES)
  await game.see('挑战结果')
  expect(game.texts().join()).not.toContain('未获得奖励')
})

for (const [name, copyId, label] of [
  ['cultivation copy', CULTIVATION_COPY, 'infoLabel3'],
  ['demon tower', DEMON_TOWER, 'infoLabel1'],
  ['guard copy', GUARD, 'infoLabel2'],
] as const) {
  play(`the time limit of the ${name} stands still while the computer is suspended`, async game => {
    const player = await game.enter('云中鹤')
    await enter(game, copyId)
    // A monster that hits the fairy would make the server send the time, which the client must keep by itself here.
    const { hero } = player
    for (const monster of copyId === GUARD ? hero.zone!.monsters.values() : [])
      monster.addBuff(buffStates.dazed, 2 * SUSPENDED_SECONDS, game.clock.now, hero)
    const readSeconds = () => {
      const [minutes, seconds] = game.find<QVLabel>(label)!.text.match(/\d+/g)!
      return 60 * Number(minutes) + Number(seconds)
    }
    const before = readSeconds()
    // The phone was suspended together with the server, and continues first.
    gameData.serverTime.syncTime(gameData.serverTime.getSystemTimeSec() + SUSPENDED_SECONDS)
    await game.step(2)
    game.world.passTime(SUSPENDED_SECONDS * 1000)
    await game.step(60)
    expect(before - readSeconds()).toBeLessThan(4)
    if (copyId === CULTIVATION_COPY)
      expect(game.find<QVSprite>('star3')!.getSpriteFrame()?.name).toContain('startIcon5')
  })
}
