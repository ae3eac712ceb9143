import type { Page } from 'playwright-core'
import type { Node } from '../../src/engine/Node'
import type { Sprite } from '../../src/engine/Sprite'
import { BrowserGame } from '../support/BrowserGame'

/** What a stranger waits before he has decided to stay, on a phone's screen and from an empty cache. */

interface Conditions {
  name: string
  /** In bytes a second, and in milliseconds. */
  speed: number
  latency: number
  /** How much slower than here the processor is. */
  slowness: number
  /** In seconds. */
  limits: Readonly<Record<Wait, number>>
}

type Wait = 'login' | 'world'

const conditions: readonly Conditions[] = [
  {
    name: 'On a slow line and a weak phone',
    speed: 1.6e6 / 8,
    latency: 150,
    slowness: 4,
    limits: { login: 8, world: 12 },
  },
  {
    name: 'On a good line at full speed',
    speed: -1,
    latency: 0,
    slowness: 1,
    limits: { login: 1, world: 1 },
  },
]
const waits: Readonly<Record<Wait, { text: string; size: number }>> = {
  login: { text: 'the login answers a touch', size: 1.2 },
  world: { text: 'he sees himself on his map', size: 2 },
}
const ROUNDS = 3
const MEGABYTE = 1e6

/** Moments on the page's clock, in milliseconds; 0 until they come. */
interface Watch {
  touched: number
  answered: number
  loginStands: number
  seesHimself: number
  /** Frames in which he saw the map without himself. */
  emptyFrames: number
  nick: string
}

/** Runs inside the page, and looks at each of its frames. */
function watchPage() {
  const watch: Watch = {
    touched: 0,
    answered: 0,
    loginStands: 0,
    seesHimself: 0,
    emptyFrames: 0,
    nick: '',
  }
  const page = Object.assign(globalThis as unknown as { watch: Watch; gameScene?: Node }, { watch })
  addEventListener('pointerup', () => (watch.touched = performance.now()), true)
  addEventListener('focusin', () => (watch.answered ||= performance.now()), true)

  /** The names and frames of what is on the screen, and where the figures and the own name are. */
  const look = () => {
    const names = new Set<string>()
    const figures: number[] = []
    let self = Number.NaN
    const visit = (node: Node) => {
      if (!node.visible) return
      const frame = (node as Sprite).getSpriteFrame?.()?.name ?? ''
      names.add(node.name).add(frame.replace(/\/\d.*/, ''))
      const x = () => node.toScene({ x: node.width / 2, y: 0 }).x
      if (frame.startsWith('1_1')) figures.push(x())
      if (watch.nick && 'text' in node && node.text === watch.nick) self = x()
      for (const child of node.children) visit(child)
    }
    if (page.gameScene) visit(page.gameScene)
    return { names, isSelfThere: figures.some(x => Math.abs(x - self) < 50) }
  }
  const watchFrame = () => {
    requestAnimationFrame(watchFrame)
    if (watch.seesHimself || (watch.loginStands && !watch.nick)) return
    const { names, isSelfThere } = look()
    const isOpen = document.getElementById('cover')?.hidden
    if (isOpen && names.has('enterBtn')) watch.loginStands ||= performance.now()
    if (!names.has('res/imgs/map') || names.has('loadingBar')) return
    if (isSelfThere) watch.seesHimself = performance.now()
    else watch.emptyFrames++
  }
  watchFrame()
}

/** Slows the page down, and tells how much had come until a moment on its clock. */
async function openLine(page: Page, { speed, latency, slowness }: Conditions) {
  const devTools = await page.context().newCDPSession(page)
  const parts: { time: number; bytes: number }[] = []
  let start = 0
  devTools.on('Network.requestWillBeSent', ({ timestamp }) => (start ||= timestamp))
  devTools.on('Network.dataReceived', ({ timestamp, encodedDataLength }) =>
    parts.push({ time: (timestamp - start) * 1000, bytes: encodedDataLength }),
  )
  await devTools.send('Network.enable')
  await devTools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency,
    downloadThroughput: speed,
    uploadThroughput: speed,
  })
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowness })
  return (end: number) => parts.reduce((sum, { time, bytes }) => (time < end ? sum + bytes : sum), 0)
}

async function play(line: Conditions) {
  let received = (_end: number) => 0
  const game = await BrowserGame.open({
    width: 844,
    height: 390,
    isPhone: true,
    prepare: async page => {
      received = await openLine(page, line)
      await page.addInitScript(watchPage)
    },
  })
  const { page } = game
  const read = () => page.evaluate('watch') as Promise<Watch>
  try {
    await game.press('accountField')
    const { loginStands, touched, answered } = await game.until('the keyboard', async () => {
      const watch = await read()
      return watch.answered ? watch : null
    })
    const loginTime = loginStands + answered - touched

    await game.write('青云')
    await game.see('青竹1服')
    await game.press('enterBtn')
    await game.see('创建角色')
    const nick = (await game.texts()).at(-1)
    await page.evaluate(`watch.nick = ${JSON.stringify(nick)}`)
    await game.press('enterBtn')
    const { touched: start, ...entry } = await game.until('his figure', async () => {
      const watch = await read()
      return watch.seesHimself ? watch : null
    })
    for (const error of game.errors) console.error(error)
    return {
      login: { time: loginTime, bytes: received(loginTime) },
      world: { time: entry.seesHimself - start, bytes: received(entry.seesHimself) - received(start) },
      emptyFrames: entry.emptyFrames,
    }
  } finally {
    await game.close()
  }
}

for (const line of conditions) {
  const rounds: Awaited<ReturnType<typeof play>>[] = []
  for (let round = 0; round < ROUNDS; round++) rounds.push(await play(line))
  console.log(`${line.name}, at best of ${ROUNDS} times:`)
  for (const [wait, { text, size }] of Object.entries(waits) as [Wait, (typeof waits)[Wait]][]) {
    const { time, bytes } = rounds.map(round => round[wait]).sort((one, other) => one.time - other.time)[0]!
    const seconds = (time / 1000).toFixed(1)
    const megabytes = (bytes / MEGABYTE).toFixed(2)
    console.log(
      `  ${text} after ${seconds} s (at most ${line.limits[wait]}) and ${megabytes} MB (at most ${size})`,
    )
  }
  const empty = Math.max(...rounds.map(round => round.emptyFrames))
  console.log(`  he saw the map without himself for ${empty} frames (never)`)
}
process.exit()
