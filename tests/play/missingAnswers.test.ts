import { afterEach, describe, expect, test, vi } from 'vitest'
import { Player } from '../../sandbox/server/Player'
import { facade } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { Game } from '../support/Game'
import { Traveller } from '../support/Traveller'

/** A little more than the frames that the client waits for an answer. */
const ANSWER_TIMEOUT = 610

let game: Game

afterEach(async () => {
  vi.restoreAllMocks()
  await game.close()
})

/**
 * Makes the server leave out all messages with this code, or send only their first bytes. Returns a function that ends
 * this.
 */
function suppress(code: number, bytesLeft?: number) {
  const { send } = Player.prototype
  const spy = vi.spyOn(Player.prototype, 'send').mockImplementation(function (this: Player, sentCode, fill) {
    if (sentCode !== code) return send.call(this, sentCode, fill)
    if (bytesLeft === undefined) return
    send.call(this, sentCode, out => {
      const start = out.getPosition()
      fill?.(out)
      out.setPosition(start + bytesLeft)
    })
  })
  return () => spy.mockRestore()
}

/**
 * Holds back the answers of the web service to addresses that contain this text. Returns a function that lets them go.
 */
function holdWebAnswers(part: string) {
  const { fetch } = globalThis
  const heldRequests: (() => void)[] = []
  globalThis.fetch = async (...request) => {
    if (String(request[0]).includes(part)) await new Promise<void>(resolve => heldRequests.push(resolve))
    return fetch(...request)
  }
  return () => {
    globalThis.fetch = fetch
    for (const resume of heldRequests) resume()
  }
}

async function logIn(name: string) {
  await game.press('accountField')
  await game.write(name)
  await game.see('青竹1服')
  await game.press('enterBtn')
}

/** Starts with the login of a platform, where the player types these names one after the other. */
async function startPlatform(...names: string[]) {
  const ask = vi.fn(async () => ({ button: 0, typed: names.shift()! }))
  game = await Game.start({ query: 'build=platform', page: { ask } })
  return ask
}

const waitForRoles = () => game.until('his roles', () => game.find('itemLayer') ?? game.find('randomBtn'))
const waitForWorld = () => game.until('the player in the world', () => game.world.activePlayers()[0])

describe.each([
  ['a web socket', ''],
  ["the application's socket", 'build=socket'],
])('over %s', (_kind, query) => {
  test.each([
    ['the request for the roles is not answered', ProtocolCodes.ACCOUNT_USER, undefined],
    ['the list of the roles is damaged', ProtocolCodes.ACCOUNT_USER, 3],
    ['the creation of a role is not answered', ProtocolCodes.ACCOUNT_CREATE, undefined],
    ['the request to enter the world is not answered', ProtocolCodes.LOGIN, undefined],
  ])('if %s, a lost connection is reported, and the next try succeeds', async (_what, code, bytesLeft) => {
    game = await Game.start({ query })
    const endSuppression = suppress(code, bytesLeft)
    await logIn('青云')
    if (code !== ProtocolCodes.ACCOUNT_USER) {
      await game.see('创建角色')
      await game.press('enterBtn')
    }
    await game.step(ANSWER_TIMEOUT)
    await game.see('服务器连接断开，请重新连接')
    expect(game.world.players.size).toBe(0)
    endSuppression()
    await game.press('btn1__1')
    await waitForRoles()
    await game.press('enterBtn')
    await waitForWorld()
  })
})

describe('a connection that breaks without a signal', () => {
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
    await waitForRoles()
  })

  test('is not assumed while the server answers, even if nothing happens around the player', async () => {
    game = await Game.start()
    const { hero } = await game.enter()
    const { send } = Player.prototype
    const sentCodes: number[] = []
    vi.spyOn(Player.prototype, 'send').mockImplementation(function (this: Player, code, fill) {
      if (code !== ProtocolCodes.MAP_USER_ADD) return
      sentCodes.push(code)
      send.call(this, code, fill)
    })
    await game.step(90 * SECOND)
    expect(sentCodes.length).toBeGreaterThan(2)
    expect(game.world.players.size).toBe(1)
    expect(new Traveller(game).self.getPos()).toEqual(hero!.pos)
  })
})

test('a missing server list is reported, and a late one does not open over the roles', async () => {
  await startPlatform('青云')
  await game.see('青竹1服')
  const answer = holdWebAnswers('get_server')
  await game.press('changeServerBtn')
  await game.step(ANSWER_TIMEOUT)
  await game.see('服务器列表加载失败')
  await game.pressText('青竹1服')
  await game.press('enterBtn')
  await game.see('创建角色')
  answer()
  await game.step(60)
  expect(game.find('btnListView')).toBeNull()
})

test('a platform login without an answer can be repeated, and a late answer is ignored', async () => {
  const ask = await startPlatform('甲', '乙')
  const answer = holdWebAnswers('login_')
  await game.until('the login', () => ask.mock.calls.length === 1)
  await game.step(ANSWER_TIMEOUT)
  await game.see('登录失败：登录服务器无响应')
  answer()
  await game.step(5)
  expect(game.texts()).toContain('未登录')
  await game.press('btn1__1')
  await game.see('乙')
})

describe('a logout without a connection', () => {
  const loseConnection = async () => {
    for (const player of game.world.players) player.close()
    await game.see('服务器连接断开')
  }

  test.each([
    ['in the world', () => game.enter()],
    ['in the role list', () => logIn('青云').then(waitForRoles)],
  ])('%s leads to the login screen, and closes the question about the connection', async (_where, go) => {
    game = await Game.start()
    await go()
    await loseConnection()
    facade.sdk.logout()
    await game.until('the login', () => game.find('accountField'))
    await game.step(ANSWER_TIMEOUT)
    expect([game.find('btn1__1'), game.world.players.size]).toEqual([null, 0])
    await game.press('enterBtn')
    await waitForRoles()
  })

  test('lets the platform ask for the account again', async () => {
    await startPlatform('甲', '乙')
    await game.see('青竹1服')
    await game.press('enterBtn')
    await waitForRoles()
    await loseConnection()
    facade.sdk.logout()
    await game.see('乙')
    await game.press('enterBtn')
    await waitForRoles()
    expect([...game.world.players].map(({ account }) => account)).toEqual(['web_乙'])
  })
})
