import { expect } from 'vitest'
import { CAVE_COPY, items, maps } from '../../../../sandbox/content/ids'
import { clubOf, clubsOf } from '../../../../sandbox/server/clubs'
import { appoint, dismiss, enrol, foundClub } from '../../../../sandbox/server/features/clubs/membership'
import { sendClubToPlayers } from '../../../../sandbox/server/features/clubs/updates'
import type { Guest } from '../../../../sandbox/server/Guest'
import { sendItems } from '../../../../sandbox/server/goods'
import { addMoney, changeMoney, countMoney } from '../../../../sandbox/server/money'
import { moveToZone } from '../../../../sandbox/server/world/moveToZone'
import { Finger } from '../../../../tests/support/Finger'
import { findNode, findTextNode } from '../../../../tests/support/findNode'
import type { Game } from '../../../../tests/support/Game'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { holdRequests } from '../../../../tests/support/holdRequests'
import { play } from '../../../../tests/support/play'
import { recharge } from '../../../../tests/support/recharge'
import { recordTips } from '../../../../tests/support/recordTips'
import { facade, gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import { PanelTabType } from '../../../data/PanelTabType'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import { Sprite } from '../../../engine/Sprite'
import { TextField } from '../../../engine/TextField'
import * as messages from '../clubMessages'
import { ClubJob } from '../clubRecords'
import { ClubRequtePanel } from './ClubRequtePanel'

const { AnswerMode, Decision } = messages
const { sheJiao_club: CLUB, sheJiao_friend: FRIENDS } = PanelTabType

const apply = (guest: Guest, clubId: number) => guest.post(messages.applyClubRequest, { clubId })
const turnTo = async (game: Game, page: string) => {
  await game.pressText(page)
  await game.step(20)
}

play('the player creates a club, pays once, and accepts applicants', async game => {
  const player = await game.enter()
  changeMoney(player, 'diamonds', 500)
  await game.openTab(CLUB)
  await game.see('凌霄阁')
  await game.photograph('club-join')
  await game.press('createBtn__1')
  await game.press('labelLayer')
  await game.write('青竹')
  await game.step(10)
  await game.photograph('club-create')
  await game.press('okBtn__1')
  new Finger().press(game.find('okBtn__1')!)
  await game.see('家族创建成功')
  await game.see('青竹')
  expect(countMoney(player.role, 'diamonds')).toBe(300)
  expect(gameData.selfPlayerInfo!.clubName).toBe('青竹')
  await game.step(60)
  await game.photograph('club-new')

  const club = clubOf(player.role)!
  const [one, two, three] = ['甲', '乙', '丙'].map(nick =>
    game.addGuest(nick, { level: 50, mapId: player.role.mapId }),
  ) as [Guest, Guest, Guest]
  await turnTo(game, '成员')
  apply(one, club.id)
  await game.press('requteBtn')
  await game.see('甲')
  await game.photograph('club-applicants')
  await game.pressText('同意')
  await game.until('the first new member', () => club.members.length === 2)
  for (const guest of [two, three]) apply(guest, club.id)
  await game.see('丙')
  await game.press('outBtn__1')
  await game.until('two more members', () => club.members.length === 4)
  await game.until('the panel to close', () => !game.find('jujueBtn__1'))
  await game.step(20)
  await game.photograph('club-members')

  // In the crowded city not all four members would be drawn.
  const zone = player.hero!.zone!
  for (const other of [...zone.heroes]) if (!other.player) zone.leave(other)
  facade.layerManager.uiPanelContainer!.close()
  const countNames = () => game.texts().filter(text => text === '[族]青竹').length
  await game.until('the club’s name over all four members', () => countNames() === 4)
  dismiss(club.findMember(one.role.id)!, club)
  await game.until('the club’s name over three members', () => countNames() === 3)
})

play('a player who has just unlocked clubs applies to one, and is soon accepted', async game => {
  game.world.addRole('乙', 301, '乙', 1, LevelType.shejiaoLevel)
  const player = await game.enter('乙')
  await game.openTab(CLUB)
  const first = clubsOf(game.world)
    .list()
    .find(({ isFull }) => !isFull)!
  await game.see(first.name)
  await game.press(
    findNode(findTextNode(game.scene, first.name)!.parent!, ({ name }) => name === 'requteBtn__1')!,
  )
  await game.see('已申请')
  await game.photograph('club-asked')
  await game.see('家族说明')
  await game.photograph('club-joined')
  expect(clubOf(player.role)).toBe(first)
})

play('on a slow connection the list of clubs says that it is loading', async game => {
  game.world.addRole('乙', 301, '乙', 1, LevelType.shejiaoLevel)
  const deliver = holdAnswers(await game.enter('乙'))
  await game.openTab(CLUB)
  await game.see('正在加载家族列表')
  deliver()
  await game.see(clubsOf(game.world).list()[0]!.name)
  expect(game.texts()).not.toContain('正在加载家族列表')
})

play('a player who is expelled sees the list of clubs instead of his own', async game => {
  const player = await game.enter()
  const leader = game.addGuest('甲', { level: 50 })
  addMoney(leader.role, 'diamonds', 500)
  leader.post(messages.createClubRequest, { name: '青竹' })
  const club = clubOf(leader.role)!
  await game.openTab(CLUB)
  // A new club is the weakest one, so it is on the last page.
  const pages = Math.ceil(clubsOf(game.world).list().length / 6)
  await game.see(`1/${pages}`)
  for (let page = 2; page <= pages; page++) {
    await game.press('rightBtn')
    await game.see(`${page}/${pages}`)
  }
  await game.see('青竹')
  await game.pressText('申 请')
  await game.see('已申请')
  expect(game.texts()).toContain(`${pages}/${pages}`)
  const letIn = () => {
    const { id: userId } = player.role
    leader.post(messages.answerApplicationRequest, {
      decision: Decision.accept,
      userId,
      mode: AnswerMode.one,
    })
    leader.post(messages.changeJobRequest, { userId, job: ClubJob.deputy })
  }
  const expel = () => leader.post(messages.expelRequest, { userId: player.role.id })
  const isOutside = () =>
    facade.layerManager.uiPanelContainer!.getCurrentPanel() instanceof ClubRequtePanel &&
    gameData.clubInfo.members.length === 0

  letIn()
  await game.see('青竹')
  apply(game.addGuest('乙', { level: 50 }), club.id)
  await turnTo(game, '成员')
  await game.press('requteBtn')
  await game.see('乙')
  // The tips about the player's admission have to make room for the next one.
  await game.step(100)
  expel()
  await game.see('你已被请出家族')
  await game.until('the list of clubs', isOutside)
  expect(game.find('jujueBtn__1')).toBeNull()

  facade.clubMessageSender.sendApplyClub(club.id)
  await game.until('an application', () => club.applicants.has(player.role))
  letIn()
  await game.see('家族说明')
  await game.openTab(FRIENDS)
  const page = facade.layerManager.uiPanelContainer!.getCurrentPanel()
  expel()
  await game.until('no club', () => gameData.selfPlayerInfo!.clubId === 0)
  await game.step(5)
  expect(facade.layerManager.uiPanelContainer!.getCurrentPanel()).toBe(page)
  await game.openTab(CLUB)
  await game.until('the list of clubs', isOutside)
  await game.step(5)
  expect(game.texts()).not.toContain('家族说明')
})

play('joining a club in a copy or with the shop open does not open the club page', async game => {
  const player = await game.enter()
  const leader = game.addGuest('甲', { level: 50 })
  addMoney(leader.role, 'diamonds', 500)
  leader.post(messages.createClubRequest, { name: '青竹' })
  const { layerManager, clubMessageSender, copyMessageSender } = facade
  await game.openTab(CLUB)
  const joinAndLeave = async () => {
    const { id: userId } = player.role!
    clubMessageSender.sendApplyClub(clubOf(leader.role)!.id)
    await game.until('an application', () => clubOf(leader.role)!.applicants.has(player.role!))
    leader.post(messages.answerApplicationRequest, {
      decision: Decision.accept,
      userId,
      mode: AnswerMode.one,
    })
    await game.until('a club', () => gameData.selfPlayerInfo!.clubId > 0)
    await game.step(5)
    leader.post(messages.expelRequest, { userId })
    await game.until('no club', () => gameData.selfPlayerInfo!.clubId === 0)
  }
  await game.openTab(PanelTabType.shop)
  const shop = layerManager.uiPanelContainer!.getCurrentPanel()
  await joinAndLeave()
  expect(layerManager.uiPanelContainer!.getCurrentPanel()).toBe(shop)

  layerManager.uiPanelContainer!.close()
  copyMessageSender.sendEnterCopy(CAVE_COPY)
  await game.until('the cave', () => gameData.copyInfo.currentId === CAVE_COPY)
  await game.arrive()
  await joinAndLeave()
  expect(layerManager.uiPanelContainer!.parent).toBeFalsy()
})

play('accepting all applicants ends when the club is full, and can be repeated', async game => {
  const player = await game.enter()
  addMoney(player.role, 'diamonds', 200)
  await game.openTab(CLUB)
  facade.clubMessageSender.sendClubCreate('青竹')
  const club = await game.until('a club', () => clubOf(player.role))
  await game.see('家族说明')
  await game.step(60)
  const applicants = Array.from({ length: 12 }, (_, i) => game.addGuest(`客${i}`, { level: 50 }))
  while (club.members.length < 17) {
    const id = game.world.nextId()
    club.members.push({ ...club.members[0]!, job: ClubJob.member, person: { id, self: player.role.self } })
  }
  for (const guest of applicants) apply(guest, club.id)
  const runAll = async () => {
    await game.press('requteBtn')
    await game.press('outBtn__1')
    await game.until('the panel to close', () => !game.find('jujueBtn__1'))
  }
  await turnTo(game, '成员')
  const { receive } = game.world
  game.world.receive = () => {}
  await runAll()
  game.world.receive = receive
  expect(club.members).toHaveLength(17)
  await runAll()
  expect([club.members.length, club.applicants.size]).toEqual([20, 9])
})

play('the last member is warned that the club ends when he leaves', async game => {
  const player = await game.enter()
  const club = foundClub(player.role, '青竹')
  const { role } = game.addGuest('甲', { level: 50 })
  enrol(role, club)
  await game.openTab(CLUB)
  await game.pressText('退出')
  await game.see('你确定要退出吗')
  await game.see('退出后24小时内，无法加入或创建家族')
  // The other member leaves first.
  dismiss(club.findMember(role.id)!, club)
  await game.step(10)
  expect(game.texts().join()).not.toContain('家族将解散')
  await game.pressText('确定')
  await game.see('家族只剩你一人，退出后家族将解散')
  await game.pressText('确定')
  await game.see('申 请')
  expect(clubOf(player.role)).toBeUndefined()
})

play('a player expelled during a map change or an open question keeps no club data', async game => {
  const player = await game.enter('云中鹤')
  const club = clubOf(player.role)!
  const expel = () => dismiss(club.findMember(player.role.id)!, club)
  await game.openTab(CLUB)
  facade.layerManager.uiPanelContainer!.close()
  const valley = game.world.zones.get(maps.valley.id)
  moveToZone(player.hero, valley, valley.arrival)
  expel()
  expect(player.hero.zone).toBeNull()
  await game.see('申 请')
  expect([gameData.selfPlayerInfo!.clubName, gameData.clubInfo.id]).toEqual(['', 0])
  const dots = [
    'clubShenqingNum',
    'clubXinfaNum',
    'clubExpeditionNum',
    'clubTreeNum',
    'familyTreasuresNum',
  ] as const
  await game.until('no red dot', () => dots.every(dot => facade.playerInfoTester![dot] === 0))

  await game.arrive()
  enrol(player.role, club, ClubJob.deputy)
  await game.see('家族说明')
  await game.pressText('退出')
  await game.see('你确定要退出吗')
  expel()
  await game.until('the list of clubs', () => game.texts().includes('申 请'))
  expect(game.texts().join()).not.toContain('你确定要退出吗')

  enrol(player.role, club)
  await game.see('家族说明')
  await turnTo(game, '神树')
  await game.press('box1')
  await game.see('神树25%成长奖励')
  expel()
  await game.until('the list of clubs', () => game.texts().includes('申 请'))
  expect(game.texts().join()).not.toContain('成长奖励')
})

play('a member donates, trains club skills and waters the god tree', async game => {
  const player = await game.enter('云中鹤')
  const club = clubOf(player.role)!
  await game.openTab(CLUB)
  await game.see(club.name)
  await game.step(30)
  await game.photograph('club-info')
  // A double tap donates once
  const donations = { goldBtn__1: 2000, coppeyBtn__1: 100 }
  for (const [button, gain] of Object.entries(donations)) {
    const { wealth } = club
    await game.doubleTap(game.find(button)!)
    await game.until('the donation', () => club.wealth === wealth + gain)
  }

  await turnTo(game, '成员')
  await game.step(30)
  await game.photograph('club-members-old')
  await game.press('conditionBtn')
  await game.step(20)
  await game.photograph('club-rules')
  await game.pressText('VIP自动加入')
  await game.until('the new admission rule', () => club.admission === 2)

  await turnTo(game, '心法')
  await game.step(30)
  await game.photograph('club-skills')
  const { combat } = player.role.self
  const contribution = countMoney(player.role, 'contribution')
  await game.press('OKBtn__1')
  await game.until('four trainings', () => gameData.clubInfo.xinFaLevel === 18)
  expect(player.role.self.combat).toBe(combat + 4 * 3 * 20)
  expect(countMoney(player.role, 'contribution')).toBe(contribution - 4 * 3 * 200)

  // Using nectar in the bag opens the page of the god tree.
  facade.layerManager.uiPanelContainer!.close()
  const things = [...gameData.itemInfoList.list.values()]
  const nectar = things.find(({ templateId }) => templateId === items.nectar)
  facade.itemTester.useItem(nectar!)
  await game.until('the page of the god tree', () => game.find('upBtn__1'))
  await game.photograph('club-tree')
  // Another member has filled the tree in the meantime: nectar that is used later does not count as watering.
  const { treeGrowth } = club
  club.treeGrowth = 1000
  await game.press('upBtn__1')
  await game.until('the full tree', () => gameData.clubInfo.godTreeNum === 1000)
  player.role.inventory.removeByTemplate(items.nectar, 3)
  sendItems(player)
  club.treeGrowth = treeGrowth
  sendClubToPlayers(club)
  await game.until('the tree as it was before', () => gameData.clubInfo.godTreeNum === treeGrowth)
  expect(game.texts().join()).not.toContain('消耗3仙露')
  await game.press('upBtn__1')
  await game.see('消耗57仙露增加570神树成长!')
  expect(club.treeGrowth).toBe(1000)
  await game.press('box1')
  await game.step(30)
  await game.photograph('club-tree-award')
  await game.pressText('领取')
  await game.see('已领取')

  // The page stays open past midnight.
  await game.skip(13)
  await game.see('成长值：0%')
  expect(game.texts()).not.toContain('已领取')
  await turnTo(game, '信息')
  expect(game.texts()).toContain(String(club.wealth))
})

play('closing a player view that was opened from the member list returns to the list', async game => {
  const player = await game.enter()
  const founder = game.addGuest('甲', { level: 50 })
  addMoney(founder.role, 'diamonds', 200)
  founder.post(messages.createClubRequest, { name: '青竹' })
  await game.openTab(CLUB)
  enrol(player.role, clubOf(founder.role)!, ClubJob.deputy)
  await game.see('家族说明')
  await turnTo(game, '成员')
  const row = findTextNode(game.find('listView')!, '甲')!.parent!
  await game.press(row.getChildByName('handleBtn')!)
  await game.until('the player view', () => gameData.lookInfo.playerInfo.nick === '甲')
  await game.step(30)
  expect(game.texts()).not.toContain('不可自动加入')
  await game.press('closeBtn')
  await game.see('不可自动加入')
})

play('an officer can write the notice as soon as he reaches the VIP level for it', async game => {
  const [crane] = [...game.world.roles.values()].filter(({ self }) => self.nick === '云中鹤')
  crane!.self.vipLevel = 2
  const player = await game.enter('云中鹤')
  await game.openTab(CLUB)
  await game.see(clubOf(player.role)!.notice)
  expect(game.find('baocunBtn__1')).toBeNull()
  recharge(player, 98)
  await game.until('the button to save the notice', () => game.find('baocunBtn__1'))
})

play('updates of the club do not overwrite a notice that is being written', async game => {
  const player = await game.enter('云中鹤')
  const club = clubOf(player.role)!
  await game.openTab(CLUB)
  await game.see(club.notice)
  await game.press('noticeLayer')
  club.addWealth(5)
  sendClubToPlayers(club)
  await game.see(String(club.wealth))
  await game.write('明晚八点家族战')
  club.addWealth(5)
  sendClubToPlayers(club)
  await game.see(String(club.wealth))
  await game.see('明晚八点家族战')
  // The player goes on writing before his first text is saved.
  const line = holdRequests(game)
  await game.press('baocunBtn__1')
  await game.press('noticeLayer')
  const field = findNode(game.scene, node => node instanceof TextField) as TextField
  field.text = '明晚八点家族战，不见不散'
  line.release()
  await game.see('保存成功')
  expect(club.notice).toBe('明晚八点家族战')
  expect(field.text).toBe('明晚八点家族战，不见不散')
})

play('the leader appoints a deputy, and a member’s menu closes when his job changes', async game => {
  const player = await game.enter()
  addMoney(player.role, 'diamonds', 200)
  await game.openTab(CLUB)
  facade.clubMessageSender.sendClubCreate('青竹')
  const club = await game.until('a club', () => clubOf(player.role))
  const { role } = game.addGuest('甲', { level: 50 })
  const away = game.addGuest('乙', { level: 40 })
  for (const each of [away.role, role]) enrol(each, club)
  away.leave()
  await game.see('家族说明')
  await game.step(60)
  await turnTo(game, '成员')
  await game.see('甲')
  const findIcon = (name: string) =>
    findNode(
      game.scene,
      node => node instanceof Sprite && node.getSpriteFrame()?.name === `icon/ui_${name}.png`,
    )
  const openMenu = async () => {
    const row = findTextNode(game.scene, role.self.nick)!.parent!
    await game.press(row.getChildByName('handleBtn')!)
    await game.step(20)
  }
  await openMenu()
  await game.photograph('club-menu')
  await game.press(findIcon('menuIcon1')!)
  await game.until('the new deputy', () => role.self.clubJob === ClubJob.deputy)
  await game.step(5)
  await openMenu()
  expect(findIcon('menuIcon2')).not.toBeNull()
  appoint(club.findMember(role.id)!, ClubJob.member, club)
  await game.until('the menu to close', () => !findIcon('menuIcon2'))
})

play('skills and contribution stay after leaving the club, also after the next login', async game => {
  const player = await game.enter('云中鹤')
  const line = holdRequests(game)
  await game.openTab(CLUB, 3)
  // The button is disabled until the skills arrive. Otherwise a press could cost more than the player has read.
  new Finger().press(game.find('OKBtn__1')!)
  await game.step(5)
  const { CLUB_XINFA_INFO, CLUB_XINFA_UP } = ProtocolCodes
  expect([line.has(CLUB_XINFA_INFO), line.has(CLUB_XINFA_UP)]).toEqual([true, false])
  line.release()
  await game.see('480')
  await game.step(5)
  await game.press('OKBtn__1')
  await game.until('four trainings', () => gameData.clubInfo.xinFaLevel === 18)
  // The ring moves step by step, and only then can the player train again.
  await game.until('the ring at the end of the round', () => game.texts().includes('+16'), 4 * 18 + 20)
  const earned = { combat: player.role.self.combat, contribution: countMoney(player.role, 'contribution') }
  await turnTo(game, '信息')
  await game.pressText('退出')
  await game.pressText('确定')
  await game.see('申 请')
  const check = async () => {
    await game.until('the club skills', () => gameData.clubInfo.xinFaLevel === 18)
    const { combat, moneyInfo } = gameData.selfPlayerInfo!
    expect({ combat, contribution: moneyInfo.banggong }).toEqual(earned)
  }
  await check()
  const countButtons = () => game.texts().filter(text => text === '申 请').length
  const count = countButtons()
  await game.pressText('申 请')
  await game.see('24小时内无法加入家族')
  await game.step()
  // The player can apply again on the next day, so the buttons stay.
  expect(countButtons()).toBe(count)
  facade.sdk.logout()
  await game.until('the logout', () => game.world.players.size === 0)
  await game.enter('云中鹤')
  await check()
})

play('auto-join admits the player at once, as deputy if the leader is a bot', async game => {
  const player = await game.enter('听雪楼主')
  await game.openTab(CLUB)
  await game.pressText('自动加入')
  await game.see('家族说明')
  await game.see('沧海盟')
  expect(player.role.self.clubJob).toBe(ClubJob.deputy)
})

play('club skills can be trained after their page was opened twice in quick succession', async game => {
  const player = await game.enter('云中鹤')
  const answer = holdAnswers(player)
  const tips = recordTips()
  await game.openTab(CLUB)
  await turnTo(game, '心法')
  facade.layerManager.uiPanelContainer!.close()
  await game.openTab(CLUB)
  await turnTo(game, '心法')
  expect(tips, 'no tip, because the player has pressed nothing').toEqual([])
  answer()
  await game.step(5)
  const { clubInfo } = gameData
  const before = await game.until('the club skills', () => clubInfo.xinFaLevel)
  await game.press('OKBtn__1')
  await game.until('a training', () => clubInfo.xinFaLevel > before)
})
