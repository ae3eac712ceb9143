import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { TestClient } from '../../sandbox/server/TestClient'
import { facade, gameData } from '../../src/core/roots'
import { ModuleIds } from '../../src/data/ModuleIds'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { engine } from '../../src/engine/engine'
import { Game } from '../support/Game'
import { LocalSocket } from '../support/LocalSocket'

/** A little more than the frames that the client waits for an answer. */
const ANSWER_TIMEOUT = 610

let game: Game
let printed: string

beforeEach(() => {
  printed = ''
  const print = (...values: unknown[]) => (printed += `${values.join(' ')}\n`)
  for (const level of ['log', 'info', 'warn', 'error'] as const) {
    vi.spyOn(console, level).mockImplementation(print)
  }
})

afterEach(async () => {
  vi.restoreAllMocks()
  await game.close()
})

/** Opens the login screen, and enters an account name and a server if they are given. */
async function openLogin({ name = '青云', server = '', query = '' } = {}) {
  game = await Game.start({ query })
  if (name) {
    await game.pressText('请输入账号')
    await game.write(name)
  }
  await game.see('青竹1服')
  if (server) {
    await game.press('changeServerBtn')
    await game.pressText(server.slice(0, 2))
    await game.pressText(server)
    await game.until('the closed chooser', () => !game.find('btnListView'))
  }
}

/** Adds roles with these levels to the account, as if it had played before. */
function addRoles(...levels: number[]) {
  for (const [i, level] of levels.entries()) {
    game.world.addRole('青云', 301, `云中客${i + 1}`, 1 + (i % 2), level)
  }
}

const waitForWorld = () => game.until('the player in the world', () => game.world.activePlayers()[0])

test('a new player enters the world with a few taps, and his next login loads no file again', async () => {
  await openLogin()
  const openModule = vi.spyOn(facade.moduleManager, 'openModule')
  await game.press('enterBtn')
  await game.see('创建角色')
  await game.press('enterBtn')
  const { role } = await waitForWorld()
  await game.until('the first module of the world', () =>
    openModule.mock.calls.some(([id]) => id === ModuleIds.sceneModule),
  )
  expect(game.find('startCreatePanel')).toBeNull()

  const read = vi.spyOn(engine.files, 'loadBytes')
  facade.sdk.logout()
  await game.see('青云')
  await game.press('enterBtn')
  await game.see(role!.self.nick)
  await game.press('enterBtn')
  expect((await waitForWorld()).role).toBe(role)
  expect(read).not.toHaveBeenCalled()
})

describe('a failed login shows a message, and the player can go on', () => {
  test.each([
    ['without a name', { name: '' }, '请输入账号'],
    ['at a closed server that says why', { server: '云海4服' }, '云海4服正在维护，预计十点开放。'],
    ['at a closed server that says nothing', { server: '云海5服' }, '服务器正在维护，请稍等'],
    ['at a server without an address', { server: '迷雾无门服' }, '连接服务器失败，请重新连接'],
  ])('%s', async (_where, visit, sentence) => {
    await openLogin(visit)
    await game.press('enterBtn')
    await game.see(sentence)
    expect(game.world.players.size).toBe(0)
    if (game.find('btn1__1')) await game.press('btn1__1')
    await game.step(ANSWER_TIMEOUT)
    expect(game.find('enterBtn')).not.toBeNull()
    expect(game.find('btn1__1')).toBeNull()
  })

  test('at a server out of reach: the player can try again or choose another one', async () => {
    await openLogin({ server: '迷雾断桥服' })
    await game.press('enterBtn')
    await game.see('连接服务器失败，请重新连接')
    expect(game.texts()).not.toContain('取消')
    await game.press('btn1__1')
    await game.see('取消')
    await game.press('btn2__1')
    await game.press('changeServerBtn')
    await game.pressText('青竹1服')
    await game.press('enterBtn')
    await game.see('创建角色')
  })

  test('at a server of another version: the game restarts', async () => {
    await openLogin({ server: '迷雾旧约服' })
    await game.press('enterBtn')
    await game.see('游戏版本有更新,请重启游戏(46-47)')
    await game.step(ANSWER_TIMEOUT)
    const restart = vi.spyOn(game.scene, 'restart')
    await game.press('btn1__1')
    expect(restart).toHaveBeenCalledOnce()
    expect(game.find('btn1__1')).toBeNull()
  })

  test('at a server that never answers', async () => {
    await openLogin({ server: '迷雾沉默服' })
    await game.press('enterBtn')
    await game.until('the login', () => game.world.players.size === 1)
    await game.step(ANSWER_TIMEOUT)
    await game.see('服务器连接断开，请重新连接')
    expect(game.world.players.size).toBe(0)
    await game.press('btn1__1')
    await game.step(ANSWER_TIMEOUT)
    await game.press('btn2__1')
    await game.see('迷雾沉默服')
    expect(game.find('enterBtn')).not.toBeNull()
  })

  test('when the template tables fail to load', async () => {
    let breakOff: ((error: Error) => void) | undefined
    const { loadBytes } = engine.files
    const load = vi.spyOn(engine.files, 'loadBytes').mockImplementation((path, ...rest) => {
      if (!path.includes('wubo5')) return loadBytes.call(engine.files, path, ...rest)
      return new Promise((_resolve, reject) => (breakOff = reject))
    })
    await openLogin()
    await game.press('enterBtn')
    await game.until('the connection', () => game.world.players.size === 1)
    const fail = await game.until('the tables on their way', () => breakOff)
    load.mockRestore()
    fail(new Error('404'))
    await game.see('解析模版表出错')
    await game.step(ANSWER_TIMEOUT)
    await game.press('btn1__1')
    await game.see('创建角色')
  })

  test('when the server list fails to load', async () => {
    game = await Game.start()
    const { fetch } = globalThis
    globalThis.fetch = async () => new Response('', { status: 500 })
    await game.pressText('请输入账号')
    await game.write('青云')
    await game.step(60)
    await game.press('enterBtn')
    await game.see('请选择服务器')
    globalThis.fetch = fetch
    await game.press('changeServerBtn')
    await game.see('推荐服务器')
    await game.pressText('青竹1服')
    await game.press('enterBtn')
    await game.see('创建角色')
  })
})

describe.each([
  ['a web socket', ''],
  ["the application's socket", 'build=socket'],
])('over %s', (_kind, query) => {
  const loseConnection = () => {
    for (const player of game.world.players) player.close()
  }

  test.each([
    ['before the roles have arrived', async () => game.until('the login', () => game.world.players.size)],
    ['in the role list', async () => game.see('云中客')],
    ['during the creation of a role', async () => game.pressText('创建角色').then(() => game.see('逍遥'))],
  ])('a connection lost %s is restored with one tap', async (_when, wait) => {
    await openLogin({ query })
    addRoles(30)
    await game.press('enterBtn')
    await wait()
    loseConnection()
    await game.see('服务器连接断开，请重新连接')
    await game.press('btn1__1')
    await game.see('云中客')
    await game.press('enterBtn')
    expect((await waitForWorld()).role!.self.level).toBe(30)
  })

  test('going back to the login screen reports no lost connection, and restarts the music', async () => {
    const music = vi.spyOn(engine.audio, 'playMusic')
    await openLogin({ query })
    addRoles(30)
    await game.press('enterBtn')
    await game.see('选择角色')
    await game.until('the music', () => music.mock.calls.length === 1)
    await game.press('backBtn')
    await game.until('the empty world', () => game.world.players.size === 0)
    await game.until('its beginning', () => music.mock.calls.length === 2)
    await game.press('enterBtn')
    await game.see('选择角色')
    expect(game.find('btn1__1')).toBeNull()
  })

  test('a connection lost in the world leads back to the roles, and the reason is shown', async () => {
    await openLogin({ query })
    addRoles(30)
    await game.press('enterBtn')
    await game.see('云中客')
    await game.press('enterBtn')
    await waitForWorld()
    const elsewhere = new LocalSocket(game.world) as unknown as WebSocket
    const client = await TestClient.connect(() => elsewhere)
    const [role] = await client.login('青云')
    client.send(ProtocolCodes.ACCOUNT_SELECT, out => out.writeNumber(role!.userId))
    await game.see('服务器连接断开，请重新连接')
    await game.see('您的账号已在别处登录')
    await game.press('btn1__1')
    await game.see('云中客')
  })
})

test('a logout before the roles have arrived is not reported as a lost connection', async () => {
  await openLogin({ server: '迷雾沉默服' })
  await game.press('enterBtn')
  await game.until('the login', () => game.world.players.size === 1)
  facade.sdk.logout()
  await game.step(ANSWER_TIMEOUT)
  expect(game.find('btn1__1')).toBeNull()
  expect(game.find('enterBtn')).not.toBeNull()
})

describe('with a platform login', () => {
  /**
   * Starts with the login of a platform, where the player types these accounts one after the other. Null stands for a
   * player who closes the platform's page.
   */
  async function start(...accounts: (string | null)[]) {
    const ask = vi.fn(async () => {
      const account = accounts.shift()
      return { button: account ? 0 : 1, typed: account ?? '' }
    })
    game = await Game.start({ query: 'build=platform', page: { ask } })
    return ask
  }

  test('a player enters the world, and no secret of his account is logged', async () => {
    const ask = await start(null, '青&云')
    await game.see('未登录')
    await game.step(99)
    expect(ask).not.toHaveBeenCalled()
    await game.see('登录失败：sdk失败')
    await game.press('btn1__1')
    await game.see('青&云')
    await game.press('enterBtn')
    await game.see('创建角色')
    await game.press('enterBtn')
    expect((await waitForWorld()).account).toBe('web_青&云')
    const { sign, accessToken, agentId } = gameData.accountInfo
    expect(agentId).toBe(1)
    for (const secret of [sign, accessToken!, 'account=']) expect(printed).not.toContain(secret)
  })

  test('a logout before the account is known does not lead back into it', async () => {
    await start('甲', '乙')
    const { fetch } = globalThis
    let answer = () => {}
    globalThis.fetch = async address => {
      await new Promise<void>(resolve => (answer = resolve))
      return fetch(address)
    }
    await game.step(110)
    globalThis.fetch = fetch
    facade.sdk.logout()
    answer()
    await game.see('乙')
    expect(gameData.accountInfo.userName).toBe('web_乙')
  })

  test('a player whose login has become invalid is asked to log in again', async () => {
    const ask = await start('甲', '甲')
    await game.see('甲')
    await game.press('enterBtn')
    await game.see('创建角色')
    gameData.accountInfo.sign = 'of the server that was there before'
    for (const player of game.world.players) player.close()
    await game.see('服务器连接断开，请重新连接')
    await game.press('btn1__1')
    await game.see('账号验证失败')
    await game.press('btn1__1')
    await game.see('甲')
    expect(ask).toHaveBeenCalledTimes(2)
    await game.press('enterBtn')
    await game.see('创建角色')
  })

  test('a logout asks for another account', async () => {
    const ask = await start('甲', '乙')
    await game.see('甲')
    facade.sdk.logout()
    await game.see('未登录')
    await game.see('乙')
    expect(ask).toHaveBeenCalledTimes(2)
    await game.press('enterBtn')
    await game.see('创建角色')
    for (const player of game.world.players) player.close()
    await game.see('服务器连接断开，请重新连接')
  })
})
