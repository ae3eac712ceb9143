import { expect } from 'vitest'
import { equipId, items } from '../../../../sandbox/content/ids'
import { give, sendItems } from '../../../../sandbox/server/goods'
import type { Gift } from '../../../../sandbox/server/Inventory'
import { type Mail, mailsOf, sendMail } from '../../../../sandbox/server/mails'
import type { ActivePlayer } from '../../../../sandbox/server/Player'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { filled } from '../../../net/wire'
import { MailRecord, mailsReply } from '../mailMessages'

/** New characters cannot wear these yet, so they stay in the bag. */
const SHOES = equipId(CategoryType.SHOES, 3)

async function openMails(game: Game) {
  new Traveller(game).scene.scenePanelController.showMailPanel()
  await game.see('邮件')
  await game.step(60)
}

const titles = (player: ActivePlayer) => mailsOf(player.role).map(({ title }) => title)

play('a mail is read, its attachments are claimed, and it is deleted', async game => {
  const player = await game.enter()
  const { inventory, self } = player.role
  const copper = self.money.amounts[2]!
  sendMail(player.role, {
    title: '新手礼包',
    text: '恭喜道友踏入仙途！\n随信附上薄礼一份，愿道友早日飞升。',
    gifts: [
      [items.strengthStone, 20],
      [items.diamond, 100],
      [items.copper, 5000],
    ],
  })
  sendMail(player.role, { title: '维护公告', text: '各位道友，本服已于昨夜子时维护完毕，祝仙途顺遂。' })
  await openMails(game)
  await game.photograph('mail')
  await game.pressText('新手礼包')
  await game.see('早日飞升')
  await game.step(30)
  await game.photograph('mail-full')
  // A double press claims the attachments, but does not delete the mail.
  await game.press('okBtn')
  new Finger().press(game.find('okBtn')!)
  await game.see('删  除')
  expect([inventory.count(items.strengthStone), self.money.amounts[2]! - copper]).toEqual([20, 5000])
  await game.step(60)
  await game.photograph('mail-taken')
  await game.press('okBtn')
  await game.until('the mail to be deleted', () => !game.texts().includes('新手礼包'))
  expect(titles(player)).toEqual(['维护公告'])
})

play('a mail names an amount of experience that is too great for the cell of an item', async game => {
  const player = await game.enter()
  sendMail(player.role, { title: '副本奖励', text: '奖励随信附上。', gifts: [[items.experience, 200_000]] })
  await openMails(game)
  await game.pressText('副本奖励')
  await game.see('经验×200000')
})

play('claiming all mails takes what fits into the bag, and leaves the rest', async game => {
  const player = await game.enter()
  const { inventory, self } = player.role
  await openMails(game)
  // Counted only now, because the character has put on equipment at the start, which made room in the bag.
  const free = self.baggageMaxCount - inventory.listBag(CommonStaticType.bagType_bagEquip).length
  give(player, [[SHOES, free - 2]])
  for (const title of ['甲', '乙', '丙']) sendMail(player.role, { title, text: '请收', gifts: [[SHOES, 1]] })
  // Wait until the tips about the received items are gone.
  await game.step(90)
  await game.pressText('一键领取')
  await game.see('背包空间不足')
  await game.step(30)
  await game.photograph('mail-no-room')
  const { mailList } = gameData.mailItemList
  expect(mailList.map(mail => [mail.title, mail.read, mail.hasItemReceive()])).toEqual([
    ['丙', false, true],
    ['乙', true, false],
    ['甲', true, false],
  ])
  expect(inventory.hasRoomFor([[SHOES, 1]])).toBe(false)
  await game.pressText('删除已读')
  await game.until('a list with one mail', () => mailList.length === 1)
  expect(titles(player)).toEqual(['丙'])
})

play('attachments that need no room can be claimed with full bags', async game => {
  const player = await game.enter()
  const { inventory } = player.role
  while (inventory.hasRoomFor([[SHOES, 1]])) inventory.add([[SHOES, 1]])
  sendItems(player)
  const gifts: Gift[] = [
    [items.contribution, 500],
    [items.honour, 100],
    [items.experience, 10],
  ]
  sendMail(player.role, { title: '甲', text: '请收', gifts })
  await openMails(game)
  await game.pressText('甲')
  await game.press('okBtn')
  await game.until('the contribution', () => gameData.selfPlayerInfo!.moneyInfo.banggong === 500)
})

play('an open mail closes when it is deleted, and shows its new text when it changes', async game => {
  const player = await game.enter()
  for (const title of ['甲', '乙']) sendMail(player.role, { title, text: '旧信' })
  await openMails(game)
  await game.pressText('甲')
  await game.see('删  除')
  const [{ id }] = mailsOf(player.role) as [Mail]
  const mail = filled(MailRecord, { title: '甲', content: '新信', validDate: 24 })
  player.post(mailsReply, { mails: [{ id, mail }] })
  await game.until('the new text', () => game.texts().filter(text => text === '新信').length === 2)
  player.post(mailsReply, { mails: [{ id, mail: null }] })
  await game.until('the mail to close', () => !game.find('okBtn'))
  expect(game.texts()).toContain('乙')
})

play('a mail that was open at the logout is not shown to the next role', async game => {
  const player = await game.enter()
  sendMail(player.role, { title: '甲', text: '请收', gifts: [[items.strengthStone, 3]] })
  await openMails(game)
  await game.pressText('甲')
  await game.press('okBtn')
  facade.sdk.logout()
  await game.until('the logout', () => game.world.players.size === 0)
  await game.enter('白云')
  await openMails(game)
  expect(game.texts()).toContain('暂时未获得任何邮件信息！')
  expect([gameData.mailItemList.mailList, game.find('okBtn')]).toEqual([[], null])
})
