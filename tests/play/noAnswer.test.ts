import { afterEach, describe, expect, test, vi } from 'vitest'
import { Player } from '../../sandbox/server/Player'
import { facade } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { Game } from '../support/Game'
import { Traveller } from '../support/Traveller'

/** What the client waits for an answer, and a little more. */
const PATIENCE = 610

let game: Game

afterEach(async () => {
  vi.restoreAllMocks()
  await game.close()
})

/** The server does not say this any more, or only its first bytes. Gives how to let it speak again. */
function silence(code: number, bytesLeft?: number) {
  const { send } = Player.prototype
  const spy = vi.spyOn(Player.prototype, 'send').mockImplementation(function (this: Player, told, fill) {
    if (told !== code) return send.call(this, told, fill)
    if (bytesLeft === undefined) return
    send.call(this, told, out => {
      const start = out.getPosition()
      fill?.(out)
      out.setPosition(start + bytesLeft)
    })
  })
  return () => spy.mockRestore()
}

/** The service takes the question and says nothing; gives how to answer it after all. */
function holdWeb(part: string) {
  const { fetch } = globalThis
  const held: (() => void)[] = []
  globalThis.fetch = async (...request) => {
    if (String(request[0]).includes(part)) await new Promise<void>(resolve => held.push(resolve))
    return fetch(...request)
  }
  return () => {
    globalThis.fetch = fetch
    for (const answer of held) answer()
  }
}

async function logIn(name: string) {
  await game.press('accountField')
  await game.write(name)
  await game.see('青竹1服')
  await game.press('enterBtn')
}

/** The platform's own page, where the player types these names one after the other. */
async function startPlatform(...names: string[]) {
  const ask = vi.fn(async () => ({ button: 0, typed: names.shift()! }))
  game = await Game.start({ query: 'build=platform', page: { ask } })
  return ask
}

const roles = () => game.until('his roles', () => game.find('itemLayer') ?? game.find('randomBtn'))
const playing = () => game.until('the player in the world', () => game.world.playing()[0])

describe.each([
  ['a web socket', ''],
  ["the application's socket", 'build=socket'],
])('over %s the player hears of a server that is silent', (_kind, query) => {
  test.each([
    ['about his roles', ProtocolCodes.ACCOUNT_USER, undefined],
    ['about his roles, in a list that cannot be read', ProtocolCodes.ACCOUNT_USER, 3],
    ['about the role that he makes', ProtocolCodes.ACCOUNT_CREATE, undefined],
    ['when he enters', ProtocolCodes.LOGIN, undefined],
  ])('%s, and gets in with the next try', async (_what, code, bytesLeft) => {
    game = await Game.start({ query })
    const speak = silence(code, bytesLeft)
    await logIn('青云')
    if (code !== ProtocolCodes.ACCOUNT_USER) {
      await game.see('创建角色')
      await game.press('enterBtn')
    }
    await game.step(PATIENCE)
    await game.see('服务器连接断开，请重新连接')
    expect(game.world.players.size).toBe(0)
    speak()
    await game.press('btn1__1')
    await roles()
    await game.press('enterBtn')
    await playing()
  })
})

describe('a line that dies without a word', () => {
  const SECOND = 60

  test.each([
    ['a web socket', ''],
    ["the application's socket", 'build=socket'],
  ])('is noticed within half a minute over %s', async (_kind, query) => {
    game = await Game.start({ query })
    await game.enter()
    vi.spyOn(Player.prototype, 'send').mockImplementation(() => {})
    vi.spyOn(game.world, 'receive').mockImplementation(() => {})
    await game.step(29 * SECOND)
    expect(game.texts().join()).not.toContain('服务器连接断开')
    await game.step(2 * SECOND)
    await game.see('服务器连接断开，请重新连接')
    expect(game.world.players.size).toBe(0)
    vi.restoreAllMocks()
    await game.press('btn1__1')
    await roles()
  })

  test('is none where the world is only quiet', async () => {
    game = await Game.start()
    const { hero } = await game.enter()
    const { send } = Player.prototype
    const told: number[] = []
    vi.spyOn(Player.prototype, 'send').mockImplementation(function (this: Player, code, fill) {
      if (code !== ProtocolCodes.MAP_USER_ADD) return
      told.push(code)
      send.call(this, code, fill)
    })
    await game.step(90 * SECOND)
    expect(told.length).toBeGreaterThan(2)
    expect(game.world.players.size).toBe(1)
    expect(new Traveller(game).self.getPos()).toEqual(hero!.pos)
  })
})

test('without a list of servers he is told so, and a late one opens nothing over his roles', async () => {
  await startPlatform('青云')
  await game.see('青竹1服')
  const answer = holdWeb('get_server')
  await game.press('changeServerBtn')
  await game.step(PATIENCE)
  await game.see('服务器列表加载失败')
  await game.pressText('青竹1服')
  await game.press('enterBtn')
  await game.see('创建角色')
  answer()
  await game.step(60)
  expect(game.find('btnListView')).toBeNull()
})

test('a platform that does not say who he is can be asked again, and its late answer is not heard', async () => {
  const ask = await startPlatform('甲', '乙')
  const answer = holdWeb('login_')
  await game.until('the login', () => ask.mock.calls.length === 1)
  await game.step(PATIENCE)
  await game.see('登录失败：登录服务器无响应')
  answer()
  await game.step(5)
  expect(game.texts()).toContain('未登录')
  await game.press('btn1__1')
  await game.see('乙')
})

describe('who leaves his account while the line is down', () => {
  const lose = async () => {
    for (const player of game.world.players) player.close()
    await game.see('服务器连接断开')
  }

  test.each([
    ['in the world', () => game.enter()],
    ['before his roles', () => logIn('青云').then(roles)],
  ])('%s gets the login, and no question of the old one stays', async (_where, go) => {
    game = await Game.start()
    await go()
    await lose()
    facade.sdk.logout()
    await game.until('the login', () => game.find('accountField'))
    await game.step(PATIENCE)
    expect([game.find('btn1__1'), game.world.players.size]).toEqual([null, 0])
    await game.press('enterBtn')
    await roles()
  })

  test('is asked by the platform who he is now', async () => {
    await startPlatform('甲', '乙')
    await game.see('青竹1服')
    await game.press('enterBtn')
    await roles()
    await lose()
    facade.sdk.logout()
    await game.see('乙')
    await game.press('enterBtn')
    await roles()
    expect([...game.world.players].map(({ account }) => account)).toEqual(['web_乙'])
  })
})
