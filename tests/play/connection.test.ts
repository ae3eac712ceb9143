import { setTimeout } from 'node:timers/promises'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { type Sandbox, startSandbox } from '../../sandbox/server/Sandbox'
import { facade, gameData } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { engine } from '../../src/engine/engine'
import { readPackets } from '../../src/net/packets'
import { BreakingLine } from '../support/BreakingLine'
import { makeRoots } from '../support/roots'

const HALF_A_MESSAGE = 5
const LONGER_THAN_A_HEARTBEAT = 31000

let sandbox: Sandbox
let line: BreakingLine
let now: number
/** What the client's login flow is told of its connection. */
let told: string[]

beforeEach(async () => {
  vi.stubGlobal('WebSocket', WebSocket)
  sandbox = await startSandbox()
  line = await BreakingLine.to(sandbox.port)
  now = sandbox.world.clock.now
  engine.now = () => now
  told = []
})

afterEach(async () => {
  facade.messageManager.close()
  await line.close()
  await sandbox.close()
})

async function until<T>(what: string, condition: () => T) {
  for (let frame = 0; frame < 2000; frame++) {
    engine.step()
    const result = condition()
    if (result) return result
    await setTimeout(1)
  }
  throw new Error(`${what} did not happen; told: ${told}`)
}

/** As the login screens will do it. */
function connect() {
  const flow = {
    connected() {
      told.push('connected')
      facade.clearAll()
      facade.accountMessageSender.sendLogin()
    },
    lost: () => told.push('lost'),
    failed: () => told.push('failed'),
  }
  gameData.accountInfo.userName = '青云'
  gameData.accountInfo.serverId = 301
  gameData.accountInfo.roleList = []
  facade.messageManager.setCallbacks(flow.connected, flow.lost, flow.failed, flow)
  facade.messageManager.connect('127.0.0.1', line.port)
}

function countHeartbeats() {
  const beats: number[] = []
  const receive = sandbox.world.receive.bind(sandbox.world)
  vi.spyOn(sandbox.world, 'receive').mockImplementation((player, frame) => {
    readPackets(frame, code => code === ProtocolCodes.HEARTBEAT && beats.push(now))
    receive(player, frame)
  })
  return beats
}

const census = () => ({
  ticks: facade.ticker.getTickCount(),
  listeners: facade.dispatcher.getListenerCount() + gameData.accountInfo.getListenerCount(),
  connections: sandbox.world.players.size,
})

/** Models that a login fills tick for a moment. */
async function settle() {
  let [ticks, quiet] = [0, 0]
  await until('a quiet second', () => {
    const before = ticks
    ticks = facade.ticker.getTickCount()
    quiet = ticks === before ? quiet + 1 : 0
    return quiet === 60
  })
  return census()
}

const KINDS = [
  ['web socket', true],
  ['own socket', false],
] as const

test.each(KINDS)(
  'a player comes, is lost, returns, leaves and comes again by %s',
  async (_kind, isRuntime) => {
    makeRoots({ isRuntime })
    const beats = countHeartbeats()

    connect()
    await until('the login', () => sandbox.world.players.size === 1 && told.length === 1)
    facade.accountMessageSender.sendAccountRoleCreate(301, '青云子', 2)
    const player = await until('the own player', () => gameData.selfPlayerInfo)
    await until('the first heartbeat', () => beats.length === 1)
    now += LONGER_THAN_A_HEARTBEAT
    await until('the second heartbeat', () => beats.length === 2)
    const settled = await settle()

    line.breakAfter(HALF_A_MESSAGE)
    const [connection] = sandbox.world.players
    connection!.send(ProtocolCodes.LOGOUT, out => out.writeByte(9))
    await until('the loss', () => told.includes('lost'))
    await until('the empty world', () => sandbox.world.players.size === 0)
    expect(gameData.logoutType).toBeNull()

    const enter = async () => {
      connect()
      const role = await until('the role list', () => gameData.accountInfo.roleList[0])
      expect(role).toMatchObject({ nickName: '青云子', career: 2 })
      facade.accountMessageSender.sendSelectRole(role.userId)
      await until('the own player', () => player.level === 1)
      expect(gameData.selfPlayerInfo).toBe(player)
      expect(await settle()).toEqual(settled)
    }
    await enter()

    told.length = 0
    facade.messageManager.close()
    await until('the empty world', () => sandbox.world.players.size === 0)
    await enter()
    expect(told, 'who leaves has lost nothing').toEqual(['connected'])
  },
)

test.each(KINDS)(
  'who connects anew by %s gives up the old connection and has lost none',
  async (_kind, isRuntime) => {
    makeRoots({ isRuntime })
    connect()
    await until('the first login', () => told.length === 1 && sandbox.world.players.size === 1)
    const [first] = sandbox.world.players
    connect()
    await until('the second login', () => told.length === 2 && !sandbox.world.players.has(first!))
    expect(told).toEqual(['connected', 'connected'])
    expect(sandbox.world.players.size).toBe(1)
  },
)
