import { setTimeout } from 'node:timers/promises'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { type Sandbox, startSandbox } from '../../sandbox/server/Sandbox'
import { facade, gameData } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { engine } from '../../src/engine/engine'
import { readPackets } from '../../src/net/packets'
import { makeRoots } from '../support/roots'
import { UnreliableRelay } from '../support/UnreliableRelay'

/** In bytes. */
const HALF_A_MESSAGE = 5
/** In milliseconds. */
const LONGER_THAN_A_HEARTBEAT = 31000

let sandbox: Sandbox
let line: UnreliableRelay
let now: number
/** The news about the connection that the login screens would get. */
let events: string[]

beforeEach(async () => {
  vi.stubGlobal('WebSocket', WebSocket)
  sandbox = await startSandbox()
  line = await UnreliableRelay.to(sandbox.port)
  now = sandbox.world.clock.now
  engine.now = () => now
  events = []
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
  throw new Error(`Waited in vain for ${what}. The connection has reported: ${events}`)
}

/** Connects as the login screens do. */
function connect() {
  const flow = {
    connected() {
      events.push('connected')
      facade.clearAll()
      facade.accountMessageSender.sendLogin()
    },
    lost: () => events.push('lost'),
    failed: () => events.push('failed'),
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

const countResources = () => ({
  ticks: facade.ticker.getTickCount(),
  listeners: facade.dispatcher.getListenerCount() + gameData.accountInfo.getListenerCount(),
  connections: sandbox.world.players.size,
})

/**
 * Waits until the number of ticks has not changed for a second, because the models that a login fills tick for a
 * moment. Then counts everything that could leak.
 */
async function countWhenSettled() {
  let ticks = 0
  let quietFrames = 0
  await until('a quiet second', () => {
    const before = ticks
    ticks = facade.ticker.getTickCount()
    quietFrames = ticks === before ? quietFrames + 1 : 0
    return quietFrames === 60
  })
  return countResources()
}

const KINDS = [
  ['a web socket', true],
  ["the application's socket", false],
] as const

test.each(KINDS)(
  'over %s a player can lose the connection, log out and return, and nothing leaks',
  async (_kind, isRuntime) => {
    makeRoots({ isRuntime })
    const beats = countHeartbeats()

    connect()
    await until('the login', () => sandbox.world.players.size === 1 && events.length === 1)
    facade.accountMessageSender.sendAccountRoleCreate(301, '青云子', 2)
    const player = await until('the player', () => gameData.selfPlayerInfo)
    await until('the first heartbeat', () => beats.length === 1)
    now += LONGER_THAN_A_HEARTBEAT
    await until('the second heartbeat', () => beats.length === 2)
    const settled = await countWhenSettled()

    line.breakAfter(HALF_A_MESSAGE)
    const [connection] = sandbox.world.players
    connection!.send(ProtocolCodes.LOGOUT, out => out.writeByte(9))
    await until('the loss', () => events.includes('lost'))
    await until('the empty world', () => sandbox.world.players.size === 0)
    expect(gameData.logoutType).toBeNull()

    const enter = async () => {
      connect()
      const role = await until('the role list', () => gameData.accountInfo.roleList[0])
      expect(role).toMatchObject({ nickName: '青云子', career: 2 })
      facade.accountMessageSender.sendSelectRole(role.userId)
      await until('the player', () => player.level === 1)
      expect(gameData.selfPlayerInfo).toBe(player)
      expect(await countWhenSettled()).toEqual(settled)
    }
    await enter()

    events.length = 0
    facade.messageManager.close()
    await until('the empty world', () => sandbox.world.players.size === 0)
    await enter()
    expect(events, 'a logout is no loss of the connection').toEqual(['connected'])
  },
)

test.each(KINDS)(
  'over %s a new connection replaces the old one, whose end is not reported as a loss',
  async (_kind, isRuntime) => {
    makeRoots({ isRuntime })
    connect()
    await until('the first login', () => events.length === 1 && sandbox.world.players.size === 1)
    const [first] = sandbox.world.players
    connect()
    await until('the second login', () => events.length === 2 && !sandbox.world.players.has(first!))
    expect(events).toEqual(['connected', 'connected'])
    expect(sandbox.world.players.size).toBe(1)
  },
)
