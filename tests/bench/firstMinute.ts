import type { CDPSession } from 'playwright-core'
import type { Node } from '../../src/engine/Node'
import type { Sprite } from '../../src/engine/Sprite'
import { BrowserGame } from '../support/BrowserGame'

/** Measures how long a new player waits for the login and for the world, on a phone with an empty cache. */

interface Conditions {
  name: string
  /** Bytes per second, or -1 for no limit. */
  speed: number
  /** In milliseconds. */
  latency: number
  /** How much slower the processor is than that of this machine. */
  slowness: number
  /** The longest acceptable waiting times in seconds. */
  limits: Readonly<Record<Phase, number>>
}

type Phase = 'login' | 'world'

const conditions: readonly Conditions[] = [
  {
    name: 'On a slow connection and a weak phone',
    speed: 1.6e6 / 8,
    latency: 150,
    slowness: 4,
    limits: { login: 8, world: 12 },
  },
  {
    name: 'On a good connection at full speed',
    speed: -1,
    latency: 0,
    slowness: 1,
    limits: { login: 1, world: 1 },
  },
]
/**
 * What ends each phase, and how much may be loaded until then, in megabytes. The size is only limited on a slow connection:
 * a fast one also has time for files that are loaded ahead.
 */
const phases: Readonly<Record<Phase, { text: string; size: number }>> = {
  login: { text: 'the login answers a touch', size: 1.2 },
  world: { text: 'the player sees his character on the map', size: 2 },
}
const ROUNDS = 3
const MEGABYTE = 1e6

/** Points in time on the page's clock, in milliseconds, or 0 until they are reached. */
interface Timeline {
  touchedAt: number
  answeredAt: number
  loginShownAt: number
  selfShownAt: number
  /** Frames in which the player saw the map without his own figure. */
  emptyFrames: number
  nick: string
}

/** Watches each frame of the page, and records when something appears. Runs inside the page. */
function watchPage() {
  const timeline: Timeline = {
    touchedAt: 0,
    answeredAt: 0,
    loginShownAt: 0,
    selfShownAt: 0,
    emptyFrames: 0,
    nick: '',
  }
  const page = Object.assign(globalThis as unknown as { timeline: Timeline; gameScene?: Node }, { timeline })
  addEventListener('pointerup', () => (timeline.touchedAt = performance.now()), true)
  addEventListener('focusin', () => (timeline.answeredAt ||= performance.now()), true)

  const listVisible = (node: Node | undefined): Node[] =>
    node?.visible ? [node, ...node.children.flatMap(listVisible)] : []
  const pictureOf = (node: Node) => (node as Sprite).getSpriteFrame?.()?.name ?? ''

  /** Whether there is a player's figure below the label with the player's name. */
  const showsSelf = (nodes: readonly Node[]) => {
    const getX = (node: Node) => node.toScene({ x: node.width / 2, y: 0 }).x
    const nameLabel = nodes.findLast(node => 'text' in node && node.text === timeline.nick)
    const figures = nodes.filter(node => pictureOf(node).startsWith('1_1'))
    return nameLabel !== undefined && figures.some(node => Math.abs(getX(node) - getX(nameLabel)) < 50)
  }

  const watchFrame = () => {
    requestAnimationFrame(watchFrame)
    const isWaitingForLogin = !timeline.loginShownAt
    const isWaitingForWorld = timeline.nick !== '' && !timeline.selfShownAt
    if (!isWaitingForLogin && !isWaitingForWorld) return
    const nodes = listVisible(page.gameScene)
    const has = (name: string) => nodes.some(node => node.name === name)
    const isPageOpen = document.getElementById('cover')?.hidden
    if (isPageOpen && has('enterBtn')) timeline.loginShownAt ||= performance.now()
    const showsMap = nodes.some(node => /^res\/imgs\/map\/\d/.test(pictureOf(node)))
    if (!showsMap || has('loadingBar')) return
    if (showsSelf(nodes)) timeline.selfShownAt = performance.now()
    else timeline.emptyFrames++
  }
  watchFrame()
}

/** Returns a function that tells how many bytes had arrived at a point on the page's clock. */
function recordDownloads(devTools: CDPSession) {
  const parts: { time: number; bytes: number }[] = []
  let start = 0
  devTools.on('Network.requestWillBeSent', ({ timestamp }) => (start ||= timestamp))
  devTools.on('Network.dataReceived', ({ timestamp, encodedDataLength }) =>
    parts.push({ time: (timestamp - start) * 1000, bytes: encodedDataLength }),
  )
  return (end: number) => parts.reduce((sum, { time, bytes }) => (time < end ? sum + bytes : sum), 0)
}

async function limitSpeed(devTools: CDPSession, { speed, latency, slowness }: Conditions) {
  await devTools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency,
    downloadThroughput: speed,
    uploadThroughput: speed,
  })
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowness })
}

async function play(connection: Conditions) {
  let received = (_end: number) => 0
  const game = await BrowserGame.open({
    width: 844,
    height: 390,
    isPhone: true,
    prepare: async page => {
      const devTools = await page.context().newCDPSession(page)
      await devTools.send('Network.enable')
      received = recordDownloads(devTools)
      await limitSpeed(devTools, connection)
      await page.addInitScript(watchPage)
    },
  })
  const { page } = game
  const read = () => page.evaluate('timeline') as Promise<Timeline>
  try {
    await game.press('accountField')
    const { loginShownAt, touchedAt, answeredAt } = await game.until('the keyboard', async () => {
      const timeline = await read()
      return timeline.answeredAt ? timeline : null
    })
    const loginTime = loginShownAt + answeredAt - touchedAt

    await game.write('青云')
    await game.see('青竹1服')
    await game.press('enterBtn')
    await game.see('创建角色')
    const nick = (await game.texts()).at(-1)
    await page.evaluate(`timeline.nick = ${JSON.stringify(nick)}`)
    await game.press('enterBtn')
    const { touchedAt: start, ...entry } = await game.until('the character on the map', async () => {
      const timeline = await read()
      return timeline.selfShownAt ? timeline : null
    })
    for (const error of game.errors) console.error(error)
    return {
      login: { time: loginTime, bytes: received(loginTime) },
      world: { time: entry.selfShownAt - start, bytes: received(entry.selfShownAt) - received(start) },
      emptyFrames: entry.emptyFrames,
    }
  } finally {
    await game.close()
  }
}

for (const connection of conditions) {
  const rounds: Awaited<ReturnType<typeof play>>[] = []
  for (let round = 0; round < ROUNDS; round++) rounds.push(await play(connection))
  console.log(`${connection.name}, at best of ${ROUNDS} times:`)
  for (const [phase, { text, size }] of Object.entries(phases) as [Phase, (typeof phases)[Phase]][]) {
    const [fastest] = rounds.map(round => round[phase]).sort((one, other) => one.time - other.time)
    const time = `${(fastest!.time / 1000).toFixed(1)} s (at most ${connection.limits[phase]})`
    const limit = connection.speed > 0 ? ` (at most ${size})` : ''
    const data = `${(fastest!.bytes / MEGABYTE).toFixed(2)} MB${limit}`
    console.log(`  ${text} after ${time} and ${data}`)
  }
  const emptyFrames = Math.max(...rounds.map(round => round.emptyFrames))
  console.log(`  the player saw the map without his character for ${emptyFrames} frames (never)`)
}
process.exit()
