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
  await vi.waitFor(() => expect(game!.sandbox.world.playing()).toMatchObject([player]), 5000)
  expect(game!.errors).toEqual([])
}

test('on a phone, with names that the keyboard still composes', async () => {
  game = await BrowserGame.open({ width: 844, height: 390, isPhone: true })
  await game.press('accountField')
  await game.compose('青云')
  await makeRole('青云', '上官云')
})

test('on a desktop, with the account of a platform', async () => {
  game = await BrowserGame.open({ query: 'build=platform', width: 1440, height: 900 })
  await game.page.getByPlaceholder('请输入账号').fill('青云')
  await game.answer('登录')
  await makeRole('web_青云')
})

test('who loads his tab anew is himself, whoever plays in another one, and reads what was whispered', async () => {
  game = await BrowserGame.open()
  const { page, sandbox } = game
  await game.press('accountField')
  await game.write('青云')
  await makeRole('青云')
  const { world } = sandbox
  const { role } = world.playing()[0]!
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
  await game.started()
  await game.see('青竹1服')
  await game.see('青云')
  await game.press('enterBtn')
  await game.see('选择角色')
  await game.press('enterBtn')
  await game.see('在吗')
})

test('without the pictures of the interface the page offers another try', async () => {
  game = await BrowserGame.open()
  const { page } = game
  const atlas = '**/luaGameUI0.png*'
  await page.route(atlas, route => route.abort())
  await page.reload()
  await page.getByText('游戏资源加载失败').waitFor()
  await page.unroute(atlas)
  await game.answer('再试一次')
  await game.see('青竹1服')
})

test('the scripts of the world come by themselves when the line is back', async () => {
  game = await BrowserGame.open()
  const { page } = game
  await page.route('**/assets/SceneModule*', async route => {
    // By then the list of files is there, which tells later that the line is back.
    await page.route('**/files.json*', list => list.abort())
    await route.abort()
  })
  const refused = page.waitForEvent('requestfailed', request => request.url().includes('SceneModule'))
  await page.reload()
  await game.started()
  await game.press('accountField')
  await game.write('青云')
  await game.press('enterBtn')
  await refused
  await page.unrouteAll()
  await game.see('创建角色')
})
