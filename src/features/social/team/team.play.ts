import { expect } from 'vitest'
import { clubOf } from '../../../../sandbox/server/clubs'
import { enrol, leaveClub } from '../../../../sandbox/server/features/clubs/membership'
import { copyBookOf } from '../../../../sandbox/server/features/copies/CopyBook'
import { teamsOf } from '../../../../sandbox/server/features/copies/Teams'
import { befriend } from '../../../../sandbox/server/friends'
import type { Guest } from '../../../../sandbox/server/Guest'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { play } from '../../../../tests/support/play'
import { playSlowly } from '../../../../tests/support/playSlowly'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import { TimedEvent } from '../../../data/TimedEvent'
import { TeamAnswer, TeamKind, teamMessages } from '../../copy/teamMessages'

const { answer, invite, notice, quit } = teamMessages[TeamKind.guard]

const lead = () => facade.dispatcher.tell(EventNames.common_showTeamPanel, [TeamKind.guard, true, 0])
const agree = (guest: Guest, userId: number) => guest.post(answer, { userId, answer: TeamAnswer.accept })

async function enterWithFriends(game: Game) {
  const player = await game.enter('云中鹤')
  const guests = ['甲', '乙'].map((nick, i) => game.addGuest(nick, { level: 60, career: i + 1 }))
  for (const { role } of guests) befriend(player.role, role)
  lead()
  await game.see('点击邀请')
  return { player, guests: guests as [Guest, Guest], id: player.role.id }
}

play('the leader invites friends into his team, one by one and all at once', async game => {
  const { player, guests, id } = await enterWithFriends(game)
  const [one, two] = guests
  /** The panel names the combat power of each member. */
  const countMembers = () => game.texts().filter(text => text.startsWith('战:')).length
  await game.press('bg2')
  await game.step(30)
  await game.photograph('team-invite')
  await game.pressText('甲')
  await game.see('邀请成功')
  expect(one.hear(notice)).toHaveLength(1)
  agree(one, id)
  await game.until('the first friend in the team', () => countMembers() === 2)
  await game.press('bg3')
  await game.press('yaoqingBtn2')
  await game.until('the invitation', () => two.hear(notice).length === 1)
  agree(two, id)
  await game.until('the second friend in the team', () => countMembers() === 3)
  await game.step(60)
  await game.photograph('team')
  expect(teamsOf(game.world).find(player.hero)?.members).toHaveLength(3)

  // The cooldown for inviting all friends is still running.
  two.ask(quit)
  await game.until('an empty slot', () => countMembers() === 2)
  await game.press('bg3')
  await game.see('邀请好友')
  expect(game.texts().some(text => /^邀请好友\d$/.test(text))).toBe(true)
  await game.press('closeBtn')

  await game.pressText('退出队伍')
  await game.see('是否关闭')
  await game.pressText('确定')
  await game.until('the end of the team', () => !teamsOf(game.world).find(player.hero))
})

play('the invitation list is updated when friends and club members come and go', async game => {
  const { player, guests } = await enterWithFriends(game)
  const member = game.addGuest('丙', { level: 61 })
  await game.press('bg2')
  await game.step(30)
  const isListed = () => game.texts().includes('Lv.61')
  expect(isListed()).toBe(false)
  enrol(member.role, clubOf(player.role)!)
  await game.until('the new member', isListed)
  leaveClub(member.role)
  await game.until('the list without the former member', () => !isListed())
  guests[0].leave()
  await game.until('the list without the friend who is offline', () => !game.texts().includes('甲'))
  game.addGuest('甲')
  await game.see('甲')
})

play('a confirmed kick does not remove another player who has taken the slot since', async game => {
  const { guests, id } = await enterWithFriends(game)
  const [one, two] = guests
  const join = (guest: Guest) => {
    facade.copyMessageSender.sendTeamPlayer(TeamKind.guard, guest.role.id, 0)
    return game.until('the invitation', () => guest.hear(notice).length > 0).then(() => agree(guest, id))
  }
  await join(one)
  await game.until('the first friend in the team', () => game.texts().includes('甲'))
  await game.press('bg2')
  await game.see('踢出队伍')
  one.ask(quit)
  await join(two)
  await game.until('the second friend in the team', () => game.texts().includes('乙'))
  await game.pressText('确定')
  await game.step(10)
  expect(game.texts()).toContain('乙')
  await game.press('bg2')
  await game.pressText('确定')
  await game.until('an empty slot', () => !game.texts().includes('乙'))
  expect(gameData.yaoqingTime).toBe(0)
})

const enterCopy = (game: Game, copyId: number) =>
  game.until('the copy', () => gameData.copyInfo.currentId === copyId)

play('the player leads a friend and a bot into the guard copy', async game => {
  const { role } = await game.enter('云中鹤')
  const guest = game.addGuest('甲', { level: 60 })
  befriend(role, guest.role)
  await game.openTab(PanelTabType.copy)
  await game.pressText('守护仙子')
  await game.pressText('邀请好友')
  await game.press('bg2')
  await game.pressText('甲')
  await game.until('the invitation', () => guest.hear(notice).length > 0)
  agree(guest, role.id)
  await game.press('bg3')
  await game.pressText('一剑霜寒')
  await game.until('a full team', () => !game.texts().includes('点击邀请') && !game.find('yaoqingBtn1'))
  const start = game.find('sureBtn')!
  new Finger().press(start)
  new Finger().press(start)
  await enterCopy(game, gameData.allTemplates.copyTemplateList.SHOUHU_COPYID)
  expect(game.texts()).not.toContain('现在无法进入该副本')
  const names = ['瑶光仙子', '云中鹤', '甲', '一剑霜寒']
  await game.until('the fairy and all three players', () => names.every(name => game.texts().includes(name)))
})

play('the player takes a bot along to a boss with a bounty', async game => {
  const { hero } = await game.enter('云中鹤')
  game.world.calendar.skipToEvent(TimedEvent.bounties)
  await game.openTab(PanelTabType.xuanshang)
  await game.press('fightBtn')
  await game.pressText('组队挑战')
  await game.press('bg2')
  await game.pressText('一剑霜寒')
  await game.until(
    'the bot in the team',
    () => game.texts().includes('一剑霜寒') && !game.find('yaoqingBtn1'),
  )
  await game.pressText('进入副本')
  await game.until('the copy', () => gameData.copyInfo.currentId > 0)
  await game.until('the player and the bot', () => hero.assignedZone?.heroes.size === 2)
})

play('an invited player joins the team, and enters the copy with its leader', async game => {
  const { role } = await game.enter('云中鹤')
  const leader = game.addGuest('甲', { level: 60 })
  befriend(role, leader.role)
  leader.ask(ProtocolCodes.COPY_CREATETEAM)
  leader.post(invite, { userId: role.id, group: 0 })
  const question = await game.see('邀请你一起参加守护副本')
  // A tap that was meant for something else does not accept.
  new Finger().press(game.find('btn1__1')!)
  await game.step(5)
  expect(game.texts()).toContain(question)
  await game.pressText('确定')
  await game.until('both players in the team', () =>
    ['甲', '云中鹤'].every(nick => game.texts().includes(nick)),
  )
  await game.step(30)
  await game.photograph('team-member')
  leader.ask(ProtocolCodes.COPY_TEAMENTER)
  await enterCopy(game, gameData.allTemplates.copyTemplateList.SHOUHU_COPYID)
})

/** Player 甲 has a team: `call` invites the player, `agree` accepts the invitation. */
async function enterInvited(game: Game) {
  const player = await game.enter('云中鹤')
  const leader = game.addGuest('甲', { level: 60 })
  befriend(player.role, leader.role)
  leader.ask(ProtocolCodes.COPY_CREATETEAM)
  const agree = async () => {
    await game.see('邀请你一起参加守护副本')
    await game.pressText('确定')
    await game.until('both players in the team', () =>
      ['甲', '云中鹤'].every(nick => game.texts().includes(nick)),
    )
  }
  const isWith = () => teamsOf(game.world).find(player.hero)?.leader === leader.player.hero
  return {
    player,
    leader,
    agree,
    isWith,
    call: () => leader.post(invite, { userId: player.role.id, group: 0 }),
  }
}

play('a player who accepts an invitation leaves the team that he has just created', async game => {
  const { player, agree, call, isWith } = await enterInvited(game)
  call()
  lead()
  await agree()
  await game.step(60)
  expect([isWith(), game.texts().includes('甲')]).toEqual([true, true])
  await game.pressText('退出队伍')
  await game.pressText('确定')
  await game.until('the end of the team', () => !teamsOf(game.world).find(player.hero))
})

play('an invitation is refused after ten seconds without an answer, also at a low frame rate', async game => {
  const { call, leader } = await enterInvited(game)
  call()
  await game.see('邀请你一起参加守护副本')
  await playSlowly(game, 11)
  expect(game.texts().join()).not.toContain('邀请你一起')
  expect(leader.hear(teamMessages[TeamKind.guard].answerResult)).toHaveLength(1)
})

play('a team that is created right after leaving another one is kept on a slow connection', async game => {
  const { player } = await enterWithFriends(game)
  const answer = holdAnswers(player)
  await game.pressText('退出队伍')
  lead()
  await game.step(10)
  answer()
  await game.step(10)
  expect(game.texts()).toContain('点击邀请')
  expect(teamsOf(game.world).find(player.hero)).toBeDefined()
})

async function search(game: Game) {
  await game.openTab(PanelTabType.copy)
  await game.pressText('守护仙子')
  await game.pressText('匹配队友')
  await game.see('单人进入')
}

play('a player who stops the search for a team enters alone, and uses one entry', async game => {
  const { role } = await game.enter('云中鹤')
  const { SHOUHU_COPYID } = gameData.allTemplates.copyTemplateList
  await search(game)
  await game.step(60)
  for (const _ of [1, 2]) new Finger().press(game.find('sureBtn')!)
  await enterCopy(game, SHOUHU_COPYID)
  await game.step(11 * 60)
  expect([
    role.world.findHero(role.id)?.assignedZone?.heroes.size,
    copyBookOf(role).countLeft(SHOUHU_COPYID),
  ]).toEqual([1, 1])
})

play('accepting an invitation ends the search for a team', async game => {
  const { player, leader, agree, call, isWith } = await enterInvited(game)
  await search(game)
  call()
  await agree()
  await game.step(15 * 60)
  await game.photograph('team-after-search')
  expect([isWith(), player.hero.assignedZone?.copyId, game.texts().includes('单人进入')]).toEqual([
    true,
    0,
    false,
  ])
  leader.ask(ProtocolCodes.COPY_TEAMENTER)
  await enterCopy(game, gameData.allTemplates.copyTemplateList.SHOUHU_COPYID)
})

play(
  'players can be invited again after a refusal, after no answer and when a team has ended',
  async game => {
    const { player, guests, id } = await enterWithFriends(game)
    const [one, two] = guests
    const ask = async (nick: string, guest: Guest) => {
      await game.press('bg2')
      await game.pressText(nick)
      await game.until(`${nick} is asked`, () => guest.hear(notice).length > 0)
    }
    await ask('甲', one)
    one.post(answer, { userId: id, answer: TeamAnswer.refuse })
    await game.see('拒绝')
    await ask('乙', two)
    await game.step(16 * 60)
    await game.see('拒绝')
    // The guest can be invited again.
    await ask('乙', two)
    agree(two, id)
    await game.step(5)
    await game.pressText('退出队伍')
    await game.pressText('确定')
    await game.until('the end of the team', () => !teamsOf(game.world).find(player.hero))

    const invitePlayer = async () => {
      one.ask(ProtocolCodes.COPY_CREATETEAM)
      one.post(invite, { userId: id, group: 0 })
      await game.see('邀请你一起参加守护副本')
    }
    // An unanswered invitation is refused after ten seconds, and can be repeated.
    await invitePlayer()
    await game.until('the end of the invitation', () => !game.texts().join().includes('邀请你一起'))
    await game.step(5)
    await invitePlayer()
    await game.pressText('确定')
    await game.until('both players in the team', () =>
      ['甲', player.role.self.nick].every(nick => game.texts().includes(nick)),
    )
    one.leave()
    await game.see('解散')
    expect([game.texts().includes('退出队伍'), teamsOf(game.world).find(player.hero)]).toEqual([
      false,
      undefined,
    ])
  },
)
