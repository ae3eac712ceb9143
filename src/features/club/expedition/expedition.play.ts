import { expect } from 'vitest'
import { clubOf } from '../../../../sandbox/server/clubs'
import { expeditionProgressOf } from '../../../../sandbox/server/features/clubs/ExpeditionProgress'
import type { ActivePlayer } from '../../../../sandbox/server/Player'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'

const PAGE = 4

const findFoe = ({ hero }: ActivePlayer) => [...(hero.zone?.monsters.values() ?? [])].find(foe => !foe.isDead)

play('after the last boss of an expedition a deputy can start a harder expedition', async game => {
  const player = await game.enter('云中鹤')
  const club = clubOf(player.role)!
  for (const left of [3, 2]) {
    await game.openTab(PanelTabType.sheJiao_club, PAGE)
    await game.see(`挑战次数 : ${left}`)
    await game.step(30)
    await game.photograph(`expedition-${left}`)
    await game.press('OKBtn__1')
    const foe = await game.until('the boss', () => findFoe(player))
    await game.step(300)
    await game.photograph(`expedition-fight-${left}`)
    foe.hurt(foe.hp, player.hero)
    await game.see('%伤害')
    await game.until('the map to load', () => facade.panelQuote.getLoadingPercent() === 0)
    await game.step(30)
    await game.photograph(`expedition-won-${left}`)
    await game.press('outBtn')
  }
  await game.see('降妖·普通')
  await game.step(30)
  await game.photograph('expedition-cleared')
  await game.press('resetBtn__1')
  await game.step(30)
  await game.photograph('expedition-reset')
  const { wealth } = club
  await game.press('listView', 1)
  await game.pressText('重 置')
  await game.pressText('确定')
  await game.see('重置成功!')
  expect(expeditionProgressOf(club).stage).toBe(0)
  expect(club.wealth).toBeLessThan(wealth)
  expect(gameData.clubInfo.bossExpeditionRestNum).toBe(1)
  await game.until('the button for the first boss', () => game.find('OKBtn__1')?.visible)
})

play('damage by another member lowers the life bar of the boss', async game => {
  const player = await game.enter('云中鹤')
  await game.openTab(PanelTabType.sheJiao_club, PAGE)
  await game.see('70%')
  const march = expeditionProgressOf(clubOf(player.role)!)
  march.damage += 1_000_000
  march.send(player)
  await game.see('20%')
})
