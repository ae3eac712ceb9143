import { expect, vi } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { mailsOf } from '../../../../sandbox/server/mails'
import { Finger } from '../../../../tests/support/Finger'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { blessingReply, openEnvelopeReply, openEnvelopeRequest } from '../eventMessages'
import { CifuItem } from './CifuItem'

const getEnvelopes = () => facade.layerManager.topLayer.children.filter(node => node instanceof CifuItem)

/** Opens one of the player's lucky bags. */
function openBag() {
  facade.itemTester.useItem(gameData.itemInfoList.getItemInfoByTempId(items.luckyBag)!)
}

play('a lucky bag gives three envelopes to every player, who can open each of them once', async game => {
  await game.enter('云中鹤')
  const guest = game.addGuest('甲')
  const countDiamonds = () => gameData.selfPlayerInfo!.moneyInfo.getMoneyCountByType(2)
  const before = countDiamonds()!
  openBag()
  await game.until('the envelopes', () => getEnvelopes().length === 3)
  await game.step(100)
  await game.photograph('blessing')
  for (const left of [2, 1, 0]) {
    new Finger().press(getEnvelopes().at(-1)!.icon)
    await game.step(2)
    expect(getEnvelopes().length).toBe(left)
  }
  await game.photograph('blessing-opened')
  await game.step(120)
  expect(countDiamonds()).toBe(before + 15)
  expect(facade.layerManager.topLayer.children).toEqual([])
  // The server refuses a fourth envelope.
  for (let i = 0; i < 4; i++) guest.post(openEnvelopeRequest, { kind: 6 })
  expect(guest.hear(openEnvelopeReply).map(({ result }) => result)).toEqual([1, 1, 1, 0])
  // The next bag brings new envelopes. Unopened ones disappear after a minute, or at a logout.
  openBag()
  await game.until('the next envelopes', () => getEnvelopes().length === 3)
  await game.step(61 * 60)
  expect(guest.hear(blessingReply).map(({ kind }) => kind)).toEqual([6, 3, 0])
  expect(getEnvelopes()).toEqual([])
  openBag()
  await game.until('the last envelopes', () => getEnvelopes().length === 3)
  // After a lost connection the player still has his envelopes. If his inventory is full, the reward comes by mail.
  guest.leave()
  const back = game.addGuest('甲')
  vi.spyOn(back.role.inventory, 'findFullBag').mockReturnValue(CommonStaticType.bagType_common)
  back.post(openEnvelopeRequest, { kind: 1 })
  expect(back.hear(openEnvelopeReply)).toEqual([{ result: 1 }])
  expect(mailsOf(back.role).at(-1)?.gifts).toEqual([[items.strengthStone, 2]])
  facade.sdk.logout()
  await game.until('the login', () => game.find('accountField'))
  expect(getEnvelopes()).toEqual([])
})
