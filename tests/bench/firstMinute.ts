import type { Page } from 'playwright-core'
import type { Node } from '../../src/engine/Node'
import type { Sprite } from '../../src/engine/Sprite'
import { BrowserGame } from '../support/BrowserGame'

/** What a stranger waits before he has decided to stay, on a phone's screen and from an empty cache. */

interface Line {
  name: string
  /** In bytes a second, and in milliseconds. */
  speed: number
  latency: number
  /** How much slower than here the processor is. */
  slowness: number
  /** In seconds. */
  limits: { login: number; world: number }
}

const MEGABYTE = 1e6
const lines: readonly Line[] = [
  {
    name: 'a slow line and a weak phone',
    speed: 1.6e6 / 8,
    latency: 150,
    slowness: 4,
    limits: { login: 8, world: 12 },
  },
  { name: 'a good line at full speed', speed: -1, latency: 0, slowness: 1, limits: { login: 1, world: 1 } },
]
const SIZES = { login: 1.2, world: 2 }

interface Watch {
  /** When he was first seen on his map, on the page's clock; 0 until then. */
  seen: number
  /** Frames in which he saw the map without himself. */
  empty: number
}

/** Slows the page down and counts what comes over its line. */
async function openLine(page: Page, { speed, latency, slowness }: Line) {
  const devTools = await page.context().newCDPSession(page)
  let bytes = 0
  await devTools.send('Network.enable')
  devTools.on('Network.dataReceived', ({ encodedDataLength }) => (bytes += encodedDataLength))
  await devTools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency,
    downloadThroughput: speed,
    uploadThroughput: speed,
  })
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowness })
  return () => bytes / MEGABYTE
}

/** Looks at each frame, inside the page, whether the player stands on the ground that he sees. */
function watchEntry(scene: Node, nick: string) {
  const watch: Watch = { seen: 0, empty: 0 }
  const look = () => {
    let [ground, loading, figure] = [false, false, false]
    let name = { x: 0, y: 0 }
    const figures: { x: number; y: number }[] = []
    const visit = (node: Node) => {
      if (!node.visible) return
      const frame = (node as Sprite).getSpriteFrame?.()?.name ?? ''
      if (frame.includes('imgs/map/')) ground = true
      if (frame.startsWith('1_1')) figures.push(node.toScene({ x: node.width / 2, y: node.height / 2 }))
      if (node.name === 'loadingBar') loading = true
      if ('text' in node && node.text === nick) name = node.toScene({ x: node.width / 2, y: 0 })
      for (const child of node.children) visit(child)
    }
    visit(scene)
    figure = figures.some(({ x, y }) => Math.abs(x - name.x) < 50 && name.y - y < 200)
    if (ground && !loading) {
      if (!figure) watch.empty++
      else if (!watch.seen) watch.seen = performance.now()
    }
    if (!watch.seen) requestAnimationFrame(look)
  }
  look()
  Object.assign(globalThis, { entryWatch: watch })
}

const tell = (what: string, seconds: number, most: number, size: number, largest: number) =>
  console.log(
    `  ${what} ${seconds.toFixed(1)} s (at most ${most}), ${size.toFixed(2)} MB (at most ${largest})`,
  )

async function measure(line: Line) {
  let received = () => 0
  const game = await BrowserGame.open({
    width: 844,
    height: 390,
    isPhone: true,
    prepare: async page => {
      received = await openLine(page, line)
    },
  })
  const { page } = game
  const now = () => page.evaluate(() => performance.now() / 1000)
  try {
    console.log(`On ${line.name}:`)
    await game.press('accountField')
    await page.locator('input:focus').waitFor()
    tell('The login answers a touch after', await now(), line.limits.login, received(), SIZES.login)

    await game.write('青云')
    await game.press('enterBtn')
    await game.see('创建角色')
    const nick = (await game.texts()).at(-1)
    await page.evaluate(`(${watchEntry})(gameScene, ${JSON.stringify(nick)})`)
    const before = received()
    await game.press('enterBtn')
    const start = await now()
    const { seen, empty } = await game.until('his figure', async () => {
      const watch = (await page.evaluate('entryWatch')) as Watch
      return watch.seen > 0 ? watch : null
    })
    tell(
      'He sees himself on his map after',
      seen / 1000 - start,
      line.limits.world,
      received() - before,
      SIZES.world,
    )
    console.log(`  He saw the map without himself for ${empty} frames`)
    for (const error of game.errors) console.error(error)
  } finally {
    await game.close()
  }
}

for (const line of lines) await measure(line)
process.exit()
