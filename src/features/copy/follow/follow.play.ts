import { expect } from 'vitest'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { slay } from '../../../../tests/support/slay'
import { facade, gameData } from '../../../core/roots'
import type { QVLabel } from '../../../ui/widgets/QVLabel'
import type { QVSprite } from '../../../ui/widgets/QVSprite'

const ROAD = 50201
const DEMON_TOWER = 10003
const GUARD = 51101
/** In frames. */
const MINUTE = 3600
/** In seconds: longer than either lasts. */
const NAP = 300

async function enter(game: Game, copyId: number, mission = 0) {
  facade.copyTester.enterCopy(copyId, mission)
  await game.until('the copy', () => gameData.copyInfo.currentId === copyId && game.find('infoLabel1'))
  await game.step(60)
}

play('a mission of the road is won by automatic fight, and told outside', async game => {
  await game.enter('云中鹤')
  await enter(game, ROAD)
  await game.photograph('follow-road')
  await game.until('the end', () => gameData.copyInfo.currentId <= 0, 9000)
  await game.see('挑战结果')
  await game.step(30)
  await game.photograph('road-won')
  expect(game.texts()).toContain('再打一次')
})

play('the demon tower leads up, level by level, with a leap at the fifth', async game => {
  await game.enter('云中鹤')
  await enter(game, DEMON_TOWER)
  await game.photograph('follow-tower')
  await game.until('the fifth level', () => gameData.copyInfo.currentCopyInfo?.currentWave === 5, 20000)
  await game.see('1层10波')
  await game.photograph('follow-leap')
  await game.until('the leap', () => (gameData.copyInfo.currentCopyInfo?.currentWave ?? 0) >= 10, 9000)
})

play('the fairy is seen with her life, and who protects her', async game => {
  await game.enter('云中鹤')
  await enter(game, GUARD)
  await game.step(600)
  await game.photograph('follow-guard')
  expect(game.texts()).toEqual(expect.arrayContaining(['瑶光仙子', '第1/10波', '云中鹤']))
})

play('who fights by himself keeps the fairy alive through all ten waves', async game => {
  // The weakest who may come.
  game.world.addRole('青云', 301, '青云', 2, 50)
  await game.enter('青云')
  await enter(game, GUARD)
  await game.until('the last wave', () => game.texts().includes('第10/10波'), 10 * MINUTE)
  await game.until('the end', () => gameData.copyInfo.currentId <= 0, MINUTE)
  await game.see('挑战结果')
  expect(game.texts().join()).not.toContain('未获得奖励')
})

for (const [name, copyId, label] of [
  ['road', ROAD, 'infoLabel3'],
  ['demon tower', DEMON_TOWER, 'infoLabel1'],
  ['copy of the fairy', GUARD, 'infoLabel2'],
] as const) {
  play(`a nap of the machine takes no time from who fights in the ${name}`, async game => {
    const player = await game.enter('云中鹤')
    await enter(game, copyId)
    // Else the next blow that she takes would tell the time.
    if (copyId === GUARD) slay(player)
    const readSeconds = () => {
      const [minutes, seconds] = game.find<QVLabel>(label)!.text.match(/\d+/g)!
      return 60 * Number(minutes) + Number(seconds)
    }
    const before = readSeconds()
    // His phone has napped, too, and is the first to notice.
    gameData.serverTime.syncTime(gameData.serverTime.getSystemTimeSec() + NAP)
    await game.step(2)
    game.world.pass(NAP * 1000)
    await game.step(60)
    expect(before - readSeconds()).toBeLessThan(4)
    if (copyId === ROAD) expect(game.find<QVSprite>('star3')!.getSpriteFrame()?.name).toContain('startIcon5')
  })
}
