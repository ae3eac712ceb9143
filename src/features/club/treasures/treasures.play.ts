import { expect, vi } from 'vitest'
import { clubOf } from '../../../../sandbox/server/clubs'
import { treasureHuntOf } from '../../../../sandbox/server/features/clubs/ClubTreasureHunt'
import { addMoney, countMoney } from '../../../../sandbox/server/money'
import { rowsOf } from '../../../../sandbox/server/rows'
import { delayMessages } from '../../../../tests/support/connectionDelay'
import { Finger } from '../../../../tests/support/Finger'
import { findCell } from '../../../../tests/support/findNode'
import type { Game } from '../../../../tests/support/Game'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { TimedEvent } from '../../../data/TimedEvent'
import { FamilyTreasuresBaseTemplateInfo } from '../../../data/templates/FamilyTreasuresBaseTemplateList'
import * as clubMessages from '../clubMessages'
import { FamilyTreasuresPanel } from './FamilyTreasuresPanel'

const open = async (game: Game) => {
  new MenuDriver(game).scene.scenePanelController.showFamilyTreasuresPanel()
  await game.step(40)
}
const isOpen = (game: Game) => game.find('tips_image')?.parent instanceof FamilyTreasuresPanel

play('the player digs for boxes, gets help with one, and helps another member', async game => {
  const player = await game.enter('云中鹤')
  const hunt = treasureHuntOf(player.role)
  await open(game)
  await game.see('家族宝藏')
  await game.photograph('treasures')
  const button = await game.until('the button of an offer', () => game.find('messagebtn'))
  await game.press(button)
  new Finger().press(button)
  await game.see('挖宝成功！')
  expect(hunt.boxes).toHaveLength(3)
  // The next dig costs diamonds.
  const diamonds = countMoney(player.role, 'anyDiamonds')
  await game.press('messagebtn')
  await game.see('钻石挖宝？')
  await game.photograph('treasures-price')
  // The question about the price stays open when the server sends new offers that still contain the box.
  facade.familyTreasuresMessageSender.getBaseInfo()
  await game.step(20)
  await game.pressText('确定')
  await game.until('a fourth box', () => hunt.boxes.length === 4)
  expect(countMoney(player.role, 'anyDiamonds')).toBeLessThan(diamonds)

  await game.pressText('我的宝藏')
  await game.step(20)
  await game.photograph('treasures-own')
  await game.pressText('领取奖励')
  await game.until('the reward', () => hunt.boxes.length === 3)
  // Wait, because only three tips are shown at a time.
  await game.step(100)
  await game.pressText('邀请协助')
  await game.see('发送邀请成功！')
  await game.see('奖励+50%')
  await game.step(20)
  await game.photograph('treasures-helped')

  await game.pressText('协助列表')
  await game.step(20)
  // The second tap of a double tap does not claim the reward early, for diamonds.
  await game.doubleTap(findCell(game.find('scrollView__1'), 0)!.getChildByName('messagebtn')!)
  await game.see('协助挖宝成功！')
  await game.step(20)
  expect(game.texts().join()).not.toContain('快速领取奖励？')
  await game.photograph('treasures-help')
  const [helped] = gameData.familyTreasuresInfo.memberBoxes
  expect(helped!.helperId).toBe(player.role.id)
})

play('the dig button offers a free dig as soon as the cooldown is over', async game => {
  const player = await game.enter('云中鹤')
  treasureHuntOf(player.role).nextFreeDigAt = game.clock.seconds + 5
  await open(game)
  expect(game.texts()).not.toContain('免费挖宝')
  await game.until('a free dig', () => game.texts().includes('免费挖宝'))
})

play('two quick presses on free offers dig for only one box, and cost nothing', async game => {
  const player = await game.enter('云中鹤')
  const hunt = treasureHuntOf(player.role)
  const [limits] = rowsOf(FamilyTreasuresBaseTemplateInfo)
  vi.spyOn(limits!, 'wabao_cd', 'get').mockReturnValue(3)
  await open(game)
  await game.press('messagebtn')
  await game.until('the cooldown', () => !game.texts().includes('免费挖宝'))
  const [diamonds, digs] = [countMoney(player.role, 'anyDiamonds'), hunt.digCount]
  // The server announces the free dig while the first press is still on its way.
  delayMessages(250)
  await game.until('a free dig', () => game.texts().includes('免费挖宝'))
  for (const offer of [0, 1]) {
    new Finger().press(findCell(game.find('scrollView__1'), offer)!.getChildByName('messagebtn')!)
    await game.step(20)
  }
  await game.step(60)
  expect([hunt.digCount - digs, diamonds - countMoney(player.role, 'anyDiamonds')]).toEqual([1, 0])
})

play('the treasure window of a player expelled from his club leads him to the club list', async game => {
  const player = await game.enter('听雪楼主')
  const { id: userId } = player.role
  const leader = game.addGuest('甲', { level: 50 })
  addMoney(leader.role, 'diamonds', 200)
  leader.post(clubMessages.createClubRequest, { name: '青竹' })
  facade.clubMessageSender.sendApplyClub(leader.role.self.clubId)
  await game.until('an application', () => clubOf(leader.role)!.applicants.has(player.role))
  leader.post(clubMessages.answerApplicationRequest, {
    decision: clubMessages.Decision.accept,
    userId,
    mode: clubMessages.AnswerMode.one,
  })
  await game.until('a club', () => gameData.selfPlayerInfo!.clubId > 0)
  await open(game)
  await game.press('messagebtn')
  await game.until('a box', () => gameData.familyTreasuresInfo.ownBoxes.length === 1)
  leader.post(clubMessages.expelRequest, { userId })
  await game.until('no club', () => gameData.selfPlayerInfo!.clubId === 0)
  expect(isOpen(game)).toBe(true)
  await game.press('refreshBtn')
  await game.see('前往')
  await game.photograph('treasures-no-club')
  await game.until('the club list', () => !isOpen(game))
  await game.see('请加入家族')
})

play('the treasure window closes when the event ends, and does not open after it', async game => {
  await game.enter('云中鹤')
  const activity = gameData.activityIconList.activityIcons.get(TimedEvent.clubTreasures)!
  activity.endTime = game.clock.seconds + 3
  await open(game)
  expect(isOpen(game)).toBe(true)
  await game.until('the window to close', () => !isOpen(game))
  await open(game)
  expect(isOpen(game)).toBe(false)
})
