import { randomBytes } from 'node:crypto'
import { get, type IncomingMessage } from 'node:http'
import { connect } from 'node:net'
import { networkInterfaces } from 'node:os'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { format } from '../../src/host/format'
import { makeGameConfig } from '../../src/host/GameConfig'
import { Clock } from './Clock'
import type { Player } from './Player'
import { type Sandbox, startSandbox } from './Sandbox'
import { TestClient } from './TestClient'
import { WebService } from './WebService'
import { World } from './World'

const START = Date.UTC(2030, 0, 1, 11, 59, 50)

let clock: Clock
let sandbox: Sandbox

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  clock = new Clock(START)
  sandbox = await startSandbox({ clock })
})

afterEach(() => sandbox.close())

const open = () => new WebSocket(`ws://127.0.0.1:${sandbox.port}`) as unknown as globalThis.WebSocket

async function fetchJson(path: string) {
  return (await fetch(sandbox.url + path)).json()
}

describe('accounts', () => {
  test('a role that a new player has created is listed at his next login', async () => {
    const client = await TestClient.enter(open, '青云子')
    expect(sandbox.world.findPlayer(client.roleId)?.role?.self.nick).toBe('青云子')
    client.close()
    await vi.waitFor(() => expect(sandbox.world.players.size).toBe(0))

    const again = await TestClient.connect(open)
    expect(await again.login('青云子')).toMatchObject([{ nickName: '青云子', career: 1, serverId: 301 }])
    expect(await again.login('青云子', 201)).toEqual([])
  })

  test('the server sends the time right after the login and one second after each full hour', async () => {
    const client = await TestClient.enter(open, '守时')
    const atLogin = await client.receive(ProtocolCodes.SYS_DATE)
    expect([atLogin.readInt(), atLogin.readShort()]).toEqual([START / 1000, 8])
    clock.advanceTo(START + 2 * 3600 * 1000)
    const hours = [await client.receive(ProtocolCodes.SYS_DATE), await client.receive(ProtocolCodes.SYS_DATE)]
    expect(hours.map(hour => hour.readInt())).toEqual([START / 1000 + 11, START / 1000 + 3611])
  })

  test("a role's name can be used only once, and an account can have three roles", async () => {
    const client = await TestClient.connect(open)
    await client.login('多面人')
    const first = await client.create('甲甲')
    await client.create('乙乙')
    await expect(client.create('甲甲')).rejects.toThrow('该名称已被使用')
    await client.create('丙丙')
    await expect(client.create('丁丁')).rejects.toThrow('角色数量已满')
    client.send(ProtocolCodes.ACCOUNT_DELETE, out => out.writeNumber(first))
    await client.create('丁丁')
  })

  test('a player can neither delete nor play a role of another account', async () => {
    const owner = await TestClient.connect(open)
    await owner.login('主人')
    const roleId = await owner.create('主人')
    const thief = await TestClient.connect(open)
    await thief.login('小偷')
    thief.send(ProtocolCodes.ACCOUNT_DELETE, out => out.writeNumber(roleId))
    thief.send(ProtocolCodes.ACCOUNT_SELECT, out => out.writeNumber(roleId))
    await thief.create('小偷')
    expect(sandbox.world.roles.has(roleId)).toBe(true)
    expect(sandbox.world.activePlayers()).toEqual([])
  })

  test('when a role enters the game a second time, the first client is told why and disconnected', async () => {
    const first = await TestClient.enter(open, '双身')
    const second = await TestClient.enter(open, '双身')
    expect((await first.receive(ProtocolCodes.LOGOUT)).readUByte()).toBe(1)
    await vi.waitFor(() => expect(first.isOpen).toBe(false))
    expect(second.isOpen).toBe(true)
  })
})

describe('the platform login', () => {
  test('an account can log in only with the signature of the login service', async () => {
    const { rs, data } = await fetchJson('/game/login_web.php?account=%E4%BA%91')
    expect([rs, data.un]).toEqual([1, 'web_云'])
    const honest = await TestClient.connect(open)
    expect(await honest.login(data.un, 301, data.sign, data.time)).toEqual([])
    const forger = await TestClient.connect(open)
    await expect(forger.login(data.un, 301, 'f'.repeat(64), data.time)).rejects.toThrow('connection ended')
  })

  test('the server that an account has used last comes first in its list', async () => {
    await fetchJson('/game/api/last_login_server.php?user_name=a&server_id=201&area_id=2')
    await fetchJson('/game/api/last_login_server.php?user_name=a&server_id=301&area_id=3')
    const { data } = await fetchJson('/game/api/get_server.php?agent_id=0&user_name=a')
    expect(data.ls).toEqual([
      { aid: 3, sid: 301 },
      { aid: 2, sid: 201 },
    ])
    expect(Object.keys(data.asl)).toEqual(['1', '2', '3'])
  })
})

test('the address of the slow server comes three seconds late, and delays no other request', async () => {
  const address = fetchJson('/game/api/address.php?sid=102')
  let isThere = false
  address.then(() => (isThere = true))
  await fetchJson('/game/api/get_server.php?user_name=a')
  expect(isThere).toBe(false)
  clock.advanceTo(START + 3000)
  expect((await address).port).toBe(sandbox.port)
})

test('the server offers all packs that a game opened with "build=packs" downloads', async () => {
  const { plusList, packUrl } = makeGameConfig(new URLSearchParams('build=packs'), sandbox.url)
  const packs = plusList!.flatMap(names => names.split(','))
  const answers = await Promise.all(packs.map(name => fetch(format(packUrl, name))))
  expect(answers.map(({ status }) => status)).toEqual(packs.map(() => 200))
})

test('developers can skip to the next opening of an event, but not to impossible times', async () => {
  const answer = await fetch(`${sandbox.url}/game/event/7`)
  // Event 7, the great melee, takes place on Saturdays and Sundays. The test begins on Tuesday, 1 January.
  expect(await answer.text()).toBe('2030-01-05 22:00, day 6 of the server')
  // Clients know only the times from 1970 to January 2038.
  const ways = ['date/2029-12-31', 'date/2039-01-01', 'event/999', 'open/0', 'open/99999', 'open/Infinity']
  const refused = await Promise.all(ways.map(way => fetch(`${sandbox.url}/game/${way}`)))
  expect(refused.map(({ status }) => status)).toEqual(ways.map(() => 500))
})

test.each([
  ['game.lan', 'game.lan', 80],
  ['[::1]:8640', '[::1]', 8640],
])('a page at %s connects to the game server at the same address', async (host, ip, port) => {
  const service = new WebService(clock, new World(clock))
  const query = new URLSearchParams('sid=301')
  const answer = await service.answer('/game/api/address.php', query, new Uint8Array(), host)
  expect(JSON.parse(answer as string)).toMatchObject({ ip, port })
})

test.each([
  ['a page of another site', { 'Sec-Fetch-Site': 'cross-site' }],
  ['a page on another port', { 'Sec-Fetch-Site': 'same-site' }],
  ['a page of another site whose browser names only the origin', { Origin: 'http://example.com' }],
  ['a picture on a page of another site', { Referer: 'http://example.com/' }],
  ['a domain name that leads to this machine', { Host: 'example.com' }],
])('%s cannot move the time', async (_who, headers) => {
  const answer = await new Promise<IncomingMessage>(resolve =>
    get(`${sandbox.url}/game/event/7`, { headers }, resolve),
  )
  answer.resume()
  expect([answer.statusCode, clock.time]).toEqual([403, START])
})

const addresses = Object.values(networkInterfaces()).flatMap(found => found ?? [])
/** An address under which other machines can reach this one. */
const networkAddress = addresses.find(({ internal, family }) => !internal && family === 'IPv4')?.address
const hasIPv6 = addresses.some(({ address }) => address === '::1')

// Over a network address browsers do not say which site sends a request.
test.runIf(networkAddress)(
  'when the server is open to the network, the time can be moved only over the loopback address',
  async () => {
    const open = await startSandbox({ clock, host: networkAddress })
    const move = async (host: string) => (await fetch(`http://${host}:${open.port}/game/event/7`)).status
    expect([await move(networkAddress!), await move('127.0.0.1')]).toEqual([403, 200])
    await open.close()
  },
)

test.runIf(hasIPv6)('a server on IPv6 can be reached at the address that it names', async () => {
  const open = await startSandbox({ clock, host: '::1' })
  expect((await fetch(`${open.url}/game/event/7`)).status).toBe(200)
  await open.close()
})

test('a voice message is downloaded as it was uploaded', async () => {
  const url = `${sandbox.url}/voice/301`
  await fetch(`${url}/upload3gp.php?3gp_name=7_100&extra=`, {
    method: 'POST',
    body: new Uint8Array([1, 2, 3]),
  })
  const answer = await fetch(`${url}/download3gp.php?3gp_name=7_100`)
  expect([...new Uint8Array(await answer.arrayBuffer())]).toEqual([1, 2, 3])
  expect((await fetch(`${url}/download3gp.php?3gp_name=none`)).status).toBe(404)
})

test('voice messages that are too large are refused, and the oldest are dropped when there are too many', async () => {
  const url = `${sandbox.url}/voice/301`
  const send = (name: number, size: number) =>
    fetch(`${url}/upload3gp.php?3gp_name=${name}`, { method: 'POST', body: new Uint8Array(size) })
  expect((await send(0, 2 << 20).catch(() => undefined))?.ok).not.toBe(true)
  for (let name = 1; name <= 201; name++) await send(name, 1)
  const answers = await Promise.all(
    [0, 1, 2, 201].map(name => fetch(`${url}/download3gp.php?3gp_name=${name}`)),
  )
  expect(answers.map(({ status }) => status)).toEqual([404, 404, 200, 200])
})

test('browsers do not run an uploaded voice message or the answer to its upload', async () => {
  const url = `${sandbox.url}/voice/301`
  const name = encodeURIComponent('<script>')
  const body = '<script>alert(1)</script>'
  const answers = [
    await fetch(`${url}/upload3gp.php?3gp_name=${name}`, { method: 'POST', body }),
    await fetch(`${url}/download3gp.php?3gp_name=${name}`),
  ]
  for (const { headers } of answers) {
    expect(headers.get('content-type')).toMatch(/^(text\/plain|application\/octet-stream)/)
    expect(headers.get('x-content-type-options')).toBe('nosniff')
  }
})

describe('others can play on when a client sends', () => {
  const LOGIN = ProtocolCodes.ACCOUNT_LOGIN
  test.each([
    ['a negative length', [0xff, 0xfe, LOGIN >> 8, LOGIN & 255]],
    ['a length past the end', [0x7f, 0xff, LOGIN >> 8, LOGIN & 255]],
    ['half a packet', [0, 9, LOGIN >> 8]],
    ['a login without its fields', [0, 2, LOGIN >> 8, LOGIN & 255]],
    ['an unknown code', [0, 2, 0, 1]],
    ['nothing', []],
  ])('%s', async (_what, bytes) => {
    const friend = await TestClient.enter(open, '旁人')
    const enemy = await TestClient.connect(open)
    enemy.sendBytes(new Uint8Array(bytes))
    enemy.close()
    await vi.waitFor(() => expect(sandbox.world.players.size).toBe(1))
    clock.advanceTo(START + 11000)
    await friend.receive(ProtocolCodes.SYS_DATE)
  })

  test('random bytes after each known message code', async () => {
    const friend = await TestClient.enter(open, '旁人')
    for (const code of Object.values(ProtocolCodes)) {
      const client = await TestClient.connect(open)
      await client.login('乱码')
      for (let i = 0; i < 3; i++) {
        client.send(code, out => {
          for (const byte of randomBytes(i * 20)) out.writeByte(byte)
        })
      }
      client.sendBytes(new Uint8Array(randomBytes(300)))
      client.close()
    }
    await vi.waitFor(() => expect(sandbox.world.players.size).toBe(1))
    clock.advanceTo(START + 11000)
    await friend.receive(ProtocolCodes.SYS_DATE)
  })
})

describe('protection from clients that misbehave', () => {
  const CODE = 1
  const MANY = 3000

  test.each([
    ['thousands of frames', 1],
    ['thousands of packets in one frame', MANY],
  ])('%s from one client do not delay the others', async (_how, inOne) => {
    const turns: string[] = []
    sandbox.world.register(CODE, ({ account }) => turns.push(account))
    const enemy = await TestClient.enter(open, '敌人')
    const friend = await TestClient.enter(open, '旁人')
    const frame = new Uint8Array(Array.from({ length: inOne }, () => [0, 2, 0, CODE]).flat())
    for (let sent = 0; sent < MANY; sent += inOne) enemy.sendBytes(frame)
    friend.send(CODE)
    await vi.waitFor(() => expect(turns).toContain('旁人'))
    expect(turns.indexOf('旁人')).toBeLessThan(MANY / 10)
  })

  test('a client that reads nothing is disconnected, but one that gets 21 megabytes at once is not', async () => {
    const listener = await TestClient.connect(open)
    const deaf = new WebSocket(`ws://127.0.0.1:${sandbox.port}`)
    await vi.waitFor(() => expect(sandbox.world.players.size).toBe(2))
    deaf.pause()
    const tell = (player: Player, megabytes: number) => {
      const text = 'x'.repeat(25_000)
      for (let i = 0; i < 40 * megabytes; i++) player.send(CODE, out => out.writeString(text))
    }
    const [first, second] = sandbox.world.players
    tell(first!, 21)
    tell(second!, 90)
    await vi.waitFor(() => expect([...sandbox.world.players]).toEqual([first]))
    expect(listener.isOpen).toBe(true)
  })

  test("control characters in a player's report do not reach the terminal", async () => {
    const log = vi.spyOn(console, 'log').mockImplementation(() => {})
    const obeyed = '\u001b[2J\u009b2J'
    const enemy = await TestClient.connect(open)
    await enemy.login(obeyed)
    enemy.send(ProtocolCodes.GM_MESSAGE, out => {
      out.writeByte(1)
      out.writeString(obeyed)
    })
    await vi.waitFor(() => expect(log).toHaveBeenCalled())
    expect(log.mock.lastCall!.join()).not.toMatch(/\p{Cc}/u)
    log.mockRestore()
  })
})

test.each([
  ['a client', ''],
  ['a client with its own WebSocket protocol', 'Sec-WebSocket-Protocol: other\r\n'],
])('%s that disconnects in the middle of a packet is removed from the world', async (_who, header) => {
  const socket = connect(sandbox.port, '127.0.0.1')
  socket.write(
    `GET / HTTP/1.1\r\nHost: x\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n${header}` +
      'Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n',
  )
  await vi.waitFor(() => expect(sandbox.world.players.size).toBe(1))
  // The header of a masked frame of 20 bytes, without its content.
  socket.write(Buffer.from([0x82, 0x94, 1, 2, 3, 4]))
  socket.resetAndDestroy()
  await vi.waitFor(() => expect(sandbox.world.players.size).toBe(0))
})

test('by default other machines cannot reach the server', async () => {
  const address = sandbox.http.address()
  expect(address).toMatchObject({ address: '127.0.0.1' })
  if (networkAddress) await expect(fetch(`http://${networkAddress}:${sandbox.port}/`)).rejects.toThrow()
})
