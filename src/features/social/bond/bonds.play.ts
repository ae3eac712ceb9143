import { expect } from 'vitest'
import { items, maps } from '../../../../sandbox/content/ids'
import { hasBond, partnersOf, pledgesOf } from '../../../../sandbox/server/bonds'
import { befriend } from '../../../../sandbox/server/friends'
import type { Guest } from '../../../../sandbox/server/Guest'
import { give } from '../../../../sandbox/server/goods'
import { addMoney, changeMoney, countMoney } from '../../../../sandbox/server/money'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { playSlowly } from '../../../../tests/support/playSlowly'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade, gameData } from '../../../core/roots'
import { ChannelType } from '../../../data/ChannelType'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import type { QVImageView } from '../../../ui/widgets/QVImageView'
import {
  marryAnswer,
  marryProposalReply,
  marryRequest,
  marryResultReply,
  oathAnswer,
  oathProposalReply,
} from '../bondMessages'

const { sheJiao_xianYuan, sheJiao_jieYi } = PanelTabType

function addFriend(game: Game, player: { role: Guest['role'] }, nick: string, career: number) {
  const guest = game.addGuest(nick, { level: 65, career })
  addMoney(guest.role, 'diamonds', 1000)
  befriend(player.role, guest.role)
  return guest
}

play('the player proposes, splits the price, improves the ring and divorces', async game => {
  const player = await game.enter('云中鹤')
  const bride = addFriend(game, player, '霞', 2)
  await game.openTab(sheJiao_xianYuan)
  await game.see('我要结缘')
  await game.step(30)
  await game.photograph('marry-never')
  await game.pressText('我要结缘')
  await game.press('AABtn')
  await game.see('请先选择一个好友')
  await game.press('friendListBtn')
  await game.step(30)
  await game.photograph('marry-friends')
  await game.pressText('霞')
  await game.press('ringIcon2')
  await game.step(30)
  await game.photograph('marry-apply')
  const diamonds = countMoney(player.role, 'diamonds')
  await game.press('AABtn')
  await game.see('260')
  await game.pressText('确定')
  await game.until('the proposal', () => bride.hear(marryProposalReply).length > 0)
  bride.post(marryAnswer, { isAccept: true, ringType: 1, userId: player.role.id, price: 260 })
  await game.see('解除仙缘')
  expect([diamonds - countMoney(player.role, 'diamonds'), countMoney(bride.role, 'diamonds')]).toEqual([
    260, 740,
  ])
  expect(partnersOf(player.role, 'marriage')).toEqual([bride.role])
  const signs = () => {
    const { sceneInfo } = new Traveller(game).scene
    const both = [player, bride].map(({ role }) => sceneInfo.scenePlayerList.getPlayer(role.id))
    return both.map(each => each?.figureInfo.isMarry && each.figureInfo.marryType)
  }
  expect(signs()).toEqual([1, 1])

  give(player, [[items.loveKnot, 60]])
  await game.see('60/1')
  // A double press strengthens the ring only once.
  await game.press('strengthBtn')
  new Finger().press(game.find('strengthBtn')!)
  await game.see('Lv.1')
  await game.step(10)
  expect(pledgesOf(player.role).marriage.level).toBe(1)
  await game.step(60)
  await game.photograph('marry')
  for (let level = 2; level <= 10; level++) {
    await game.press('strengthBtn')
    await game.until(`level ${level}`, () => gameData.marryOathInfo.marryLevel === level)
  }
  await game.see('升为神之戒后继续强化')
  await game.press('levelUpBtn')
  await game.step(30)
  await game.photograph('marry-raise')
  const offer = game.texts()
  const before = countMoney(player.role, 'diamonds')
  await game.press('acceptBtn')
  await game.until('the better ring', () => gameData.marryOathInfo.marryType === 2)
  expect(offer).toContain(`${before - countMoney(player.role, 'diamonds')}`)
  expect(signs()).toEqual([2, 2])
  for (let level = 11; level <= 20; level++) {
    await game.press('strengthBtn')
    await game.until(`level ${level}`, () => gameData.marryOathInfo.marryLevel === level)
  }
  await game.see('已强化到最高级')
  expect([game.find('levelUpBtn'), game.find<QVImageView>('strengthBtn')!.isTouchEnabled()]).toEqual([
    null,
    false,
  ])

  // The player keeps the ring and its level, and shares them with the next bride.
  await game.press('breakBtn')
  await game.see('500万铜币')
  await game.pressText('确定')
  await game.see('我要结缘')
  expect([hasBond(bride.role, 'marriage'), signs()]).toEqual([false, [0, 0]])
  await game.see('神之戒')
  await game.photograph('marry-parted')
  await game.pressText('我要结缘')
  await game.press('friendListBtn')
  await game.pressText('风住尘香')
  await game.press('AABtn')
  await game.pressText('确定')
  await game.until('a marriage with the bot', () => gameData.marryOathInfo.marryName === '风住尘香')
  const { marryType, marryLevel } = gameData.marryOathInfo
  expect([marryType, marryLevel]).toEqual([2, 20])
})

play('a marriage proposal can be accepted, and is refused if the player does not answer', async game => {
  const player = await game.enter('云中鹤')
  const suitor = addFriend(game, player, '霞', 2)
  addMoney(suitor.role, 'diamonds', 1000)
  const propose = (isAA = true) => suitor.post(marryRequest, { userId: player.role.id, ringType: 2, isAA })
  propose()
  await game.see('我愿意')
  // A press right after the panel has opened is taken for an accident.
  new Finger().press(game.find('acceptBtn')!)
  await game.step(30)
  await game.photograph('marry-asked')
  await game.until('the panel to close', () => !game.texts().includes('我愿意'))
  await game.step(5)
  const results = () => suitor.hear(marryResultReply).map(({ result }) => result)
  expect(results()).toEqual([0, 9])
  // A map change closes the proposal without an answer.
  propose(false)
  await game.see('对方支付')
  await game.step(30)
  await game.photograph('marry-treated')
  facade.dispatcher.tell(EventNames.trigger_flyToMap, maps.valley.id)
  await game.until('the panel to close', () => !game.texts().includes('我愿意'))
  await game.step(15 * 60)
  expect(results()).toEqual([0, 9])
  propose()
  await game.press('acceptBtn')
  await game.until('a marriage', () => gameData.marryOathInfo.marryId === suitor.role.id)
  await game.photograph('marry-done')
  expect(gameData.selfPlayerInfo!.isMarry).toBe(1)

  // The wife divorces him while he is between two maps.
  addMoney(suitor.role, 'copper', 5_000_000)
  facade.dispatcher.tell(EventNames.trigger_flyToMap, maps.city.id)
  await game.until('the player to leave the map', () => !player.hero.zone)
  suitor.ask(ProtocolCodes.MARRY_DIVORCE)
  await game.until('the player to arrive in the city', () => player.hero.zone)
  await game.arrive()
  expect([gameData.marryOathInfo.marryId, gameData.selfPlayerInfo!.isMarry]).toEqual([0, 0])
})

play('a proposal is refused after ten seconds without an answer, also at a low frame rate', async game => {
  const player = await game.enter('云中鹤')
  const suitor = addFriend(game, player, '霞', 2)
  suitor.post(marryRequest, { userId: player.role.id, ringType: 2, isAA: true })
  await game.see('我愿意')
  await playSlowly(game, 11)
  expect(game.texts()).not.toContain('我愿意')
})

play('three players swear an oath, improve their token and break the oath', async game => {
  const player = await game.enter('云中鹤')
  const guests = [addFriend(game, player, '甲', 1), addFriend(game, player, '霞', 2)]
  await game.step(5)
  await game.openTab(sheJiao_jieYi)
  await game.pressText('我要结义')
  await game.press('drowDownBtn2')
  await game.pressText('甲')
  await game.press('AABtn')
  await game.see('人数不足')
  await game.press('drowDownBtn3')
  await game.pressText('霞')
  await game.step(30)
  await game.photograph('oath-apply')
  await game.press('xinWuIcon2')
  await game.press('personalPayBtn')
  await game.pressText('确定')
  for (const guest of guests) {
    const request = await game.until('the request', () => guest.hear(oathProposalReply)[0])
    guest.post(oathAnswer, { userId: player.role.id, isAccept: true, pos: request.pos, price: 0 })
  }
  await game.see('解除结义')
  await game.see('三妹')
  await game.step(60)
  await game.photograph('oath')
  expect(game.texts()).toEqual(expect.arrayContaining(['大哥：', '二哥：', '三妹：', '甲', '霞']))

  give(player, [[items.brotherScroll, 1]])
  await game.see('1/1')
  await game.press('strengthBtn')
  await game.see('Lv.1')
  await game.press('levelUpBtn')
  await game.see('本次信物提升将支付')
  await game.step(30)
  await game.photograph('oath-raise')
  await game.press('acceptBtn')
  await game.see('神之信物')
  for (const { role } of guests) expect(pledgesOf(role).oath).toMatchObject({ grade: 4, level: 1 })

  // A player with too little copper learns the price, too.
  const copper = countMoney(player.role, 'copper')
  changeMoney(player, 'copper', -copper)
  await game.press('breakBtn')
  await game.see('500万铜币')
  await game.pressText('确定')
  await game.see('铜币不足')
  changeMoney(player, 'copper', copper)
  await game.press('breakBtn')
  await game.pressText('确定')
  await game.see('我要结义')
  expect(game.texts()).not.toContain('大哥：')
})

play('a bot that receives a private message about an oath asks the player for one', async game => {
  const player = await game.enter('云中鹤')
  const bot = game.world.bots.find(({ role }) => role.self.nick === '一剑霜寒')!
  facade.accountMessageSender.sendChat(ChannelType.privat, '我们结义吧', '一剑霜寒', bot.id)
  await game.see('邀请你结义')
  await game.step(30)
  await game.photograph('oath-asked')
  await game.pressText('同意')
  await game.until('an oath', () => hasBond(player.role, 'oath'))
})
