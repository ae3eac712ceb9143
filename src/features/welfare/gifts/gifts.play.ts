import { expect } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { Finger } from '../../../../tests/support/Finger'
import { play } from '../../../../tests/support/play'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade, gameData } from '../../../core/roots'

const swords = (player: {
  role: { inventory: { listAll(): readonly { templateId: number; qhLevel: number }[] } }
}) =>
  player.role.inventory
    .listAll()
    .filter(({ templateId }) => templateId === items.ironSword)
    .map(({ qhLevel }) => qhLevel)
    .sort()

play(
  'the welcome gift is offered at each login until it is claimed',
  async game => {
    const first = await game.enter('新人')
    await game.see('收下礼物')
    await game.step(60)
    await game.photograph('welcome')
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await game.step(30)
    expect(game.texts().some(text => text.includes('收下礼物'))).toBe(false)
    expect(swords(first)).toEqual([0])
    const player = await game.enter('新人')
    await game.see('收下礼物')
    await game.press('OKBtn')
    await game.step(30)
    expect(swords(player)).toEqual([0, 3])
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await game.enter('新人')
    await game.step(60)
    expect(game.texts().some(text => text.includes('收下礼物'))).toBe(false)
  },
  { hasWelcome: true },
)

play(
  'the welcome gift is claimed by itself after the countdown',
  async game => {
    const player = await game.enter('新人')
    await game.see('收下礼物')
    await game.step(15 * 59 + 10)
    await game.step(5)
    expect(swords(player)).toEqual([0, 3])
    expect(game.find('OKBtn')).toBeNull()
  },
  { hasWelcome: true },
)

play(
  'a player who has all resource packs can claim a gift once',
  async game => {
    const player = await game.enter('云中鹤')
    const open = () => new Traveller(game).scene.scenePanelController.showKuozhanGiftPanel()
    const boxes = player.role.inventory.count(items.goldenBox)
    open()
    await game.step(30)
    await game.photograph('packs')
    gameData.kuozhanIsComplate = false
    await game.press('btn1')
    await game.until('all packs', () => gameData.kuozhanIsComplate)
    open()
    await game.see('领取奖励')
    const claim = game.find('btn1')!
    await game.press(claim)
    new Finger().press(claim)
    await game.step(20)
    open()
    await game.press('btn1')
    await game.step(20)
    expect(player.role.inventory.count(items.goldenBox) - boxes).toBe(1)
  },
  { query: 'build=packs' },
)
