import { afterEach, expect, test, vi } from 'vitest'
import { befriend } from '../../sandbox/server/friends'
import { Guest } from '../../sandbox/server/Guest'
import { ChannelType } from '../../src/data/ChannelType'
import { chatRequest } from '../../src/features/social/chatMessages'
import type { GameScene } from '../../src/host/GameScene'
import { BrowserGame } from '../support/BrowserGame'

declare const gameScene: GameScene

let game: BrowserGame | undefined

afterEach(() => game?.close())

async function makeRole(account: string, nick?: string) {
  await game!.see('青竹1服')
  await game!.press('enterBtn')
  await game!.see('创建角色')
  if (nick) {
    await game!.press('nameLabel')
    await game!.compose(nick)
  }
  await game!.press('enterBtn')
  const player = nick ? { account, role: { self: { nick } } } : { account }
  await vi.waitFor(() => expect(game!.sandbox.world.activePlayers()).toMatchObject([player]), 5000)
  expect(game!.errors).toEqual([])
}

test('names are accepted that the keyboard of a phone is still composing', async () => {
  game = await BrowserGame.open({ width: 844, height: 390, isPhone: true })
  await game.press('accountField')
  await game.compose('青云')
  await makeRole('青云', '上官云')
})

test('a player on a desktop logs in with the account of a platform', async () => {
  game = await BrowserGame.open({ query: 'build=platform', width: 1440, height: 900 })
  await game.page.getByPlaceholder('请输入账号').fill('青云')
  await game.answerQuestion('登录')
  await makeRole('web_青云')
})

test('a reloaded tab keeps its account and private chat, whoever plays in another tab', async () => {
  game = await BrowserGame.open()
  const { page, sandbox } = game
  await game.press('accountField')
  await game.write('青云')
  await makeRole('青云')
  const { world } = sandbox
  const { role } = world.activePlayers()[0]!
  const friend = new Guest(world)
  befriend(friend.role, role)
  friend.post(chatRequest, {
    channel: ChannelType.privat,
    unused: 0,
    nick: '',
    userId: role.id,
    text: '在吗',
  })
  await game.see('在吗')

  const opened = page.waitForEvent('popup')
  await page.evaluate(() => open(location.href))
  const other = await opened
  await other.waitForFunction(() => 'gameScene' in globalThis)
  await other.evaluate(() => gameScene.jsc.writeKV('SAVELOGINNAME', '小霞'))
  await page.bringToFront()
  await page.reload()
  await game.waitForStart()
  await game.see('青竹1服')
  await game.see('青云')
  await game.press('enterBtn')
  await game.see('选择角色')
  await game.press('enterBtn')
  await game.see('在吗')
})

test('the page offers another try when the pictures of the interface fail to load', async () => {
  game = await BrowserGame.open()
  const { page } = game
  const atlas = '**/luaGameUI0.png*'
  await page.route(atlas, route => route.abort())
  await page.reload()
  await page.getByText('游戏资源加载失败').waitFor()
  await page.unroute(atlas)
  await game.answerQuestion('再试一次')
  await game.see('青竹1服')
})

test('the scripts of the world load by themselves when the connection is back', async () => {
  game = await BrowserGame.open()
  const { page } = game
  await page.route('**/assets/SceneModule*', async route => {
    // The client requests this list again and again to learn whether the connection is back. It is blocked only now,
    // because the start needs it as well.
    await page.route('**/files.json*', list => list.abort())
    await route.abort()
  })
  const refused = page.waitForEvent('requestfailed', request => request.url().includes('SceneModule'))
  await page.reload()
  await game.waitForStart()
  await game.press('accountField')
  await game.write('青云')
  await game.press('enterBtn')
  await refused
  await page.unrouteAll()
  await game.see('创建角色')
})
