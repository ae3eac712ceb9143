import type { Page } from 'playwright-core'
import { afterEach, expect, test } from 'vitest'
import { Guest } from '../../sandbox/server/Guest'
import { HOME_SERVER } from '../../sandbox/server/gameServers'
import type { Sandbox } from '../../sandbox/server/Sandbox'
import { ChannelType } from '../../src/data/ChannelType'
import { chatReply, chatRequest } from '../../src/features/social/chatMessages'
import { BrowserGame } from '../support/BrowserGame'

const ACCOUNT = '青云'
const CHAT_LEVEL = 60
/** The place of the chat's icon, counted from the middle of the lower edge. */
const CHAT_ICON = { fromMiddle: -250, y: 49 }

let game: BrowserGame | undefined

afterEach(() => game?.close())

/**
 * Records when the page opens and closes the microphone, and when it has played a voice message. Runs inside the page.
 */
function recordSounds() {
  const heard: string[] = []
  Object.assign(globalThis, { heard })
  const { getUserMedia } = MediaDevices.prototype
  MediaDevices.prototype.getUserMedia = async function (constraints) {
    const stream = await getUserMedia.call(this, constraints)
    heard.push('microphone on')
    for (const track of stream.getTracks()) {
      const stop = track.stop.bind(track)
      track.stop = () => {
        heard.push('microphone off')
        stop()
      }
    }
    return stream
  }
  const { start } = AudioBufferSourceNode.prototype
  AudioBufferSourceNode.prototype.start = function () {
    // Clicks are shorter than a voice message, and music is repeated.
    const isVoice = this.buffer!.duration > 1.5 && !this.loop
    if (isVoice) this.addEventListener('ended', () => heard.push('voice played'))
    start.call(this)
  }
}

/** Enters the world with a role that may use the chat. */
async function enterWorld({ world }: Sandbox) {
  const role = world.addRole(ACCOUNT, HOME_SERVER, ACCOUNT, 1, CHAT_LEVEL)
  await game!.press('accountField')
  await game!.write(ACCOUNT)
  await game!.press('enterBtn')
  await game!.see('选择角色')
  await game!.pressText(ACCOUNT)
  await game!.press('enterBtn')
  const player = await game!.until('the world', () => world.findPlayer(role.id))
  await game!.until('the map', () => player.hero.zone)
}

/** Opens the chat. Returns the place of the voice button in pixels of the page. */
async function openChat(page: Page) {
  const { width, height } = await game!.getSize()
  const button = await game!.until('the chat', async () => {
    const seen = (await game!.look()).find(({ name }) => name === 'vioceBtn')
    if (seen) return seen
    // The menu appears a little later than the map, so the icon may need several taps.
    await game!.tap(width / 2 + CHAT_ICON.fromMiddle, CHAT_ICON.y)
    await page.waitForTimeout(1500)
  })
  const scale = page.viewportSize()!.height / height
  return { x: button.x * scale, y: (height - button.y) * scale }
}

test('voice messages are recorded while the button is held, sent, cancelled and played', async () => {
  game = await BrowserGame.open({ prepare: page => page.addInitScript(recordSounds) })
  const { page, sandbox } = game
  // The services have another address than the page, because browsers are stricter then.
  await page.goto(`http://localhost:${sandbox.port}/?server=${sandbox.url}`)
  await game.waitForStart()
  await enterWorld(sandbox)
  const guest = new Guest(sandbox.world, sandbox.world.addRole('甲', HOME_SERVER, '甲', 1, CHAT_LEVEL))
  const { x, y } = await openChat(page)
  const heard = () => page.evaluate(() => (globalThis as unknown as { heard: string[] }).heard)

  // Slide off the button, which cancels the message.
  await page.mouse.move(x, y)
  await page.mouse.down()
  await page.waitForTimeout(1200)
  await page.mouse.move(x, y - 300)
  await game.see('松开手指，取消发送')
  await page.mouse.up()
  await game.until('the end of the recording', async () => (await heard()).includes('microphone off'))
  expect(guest.hear(chatReply)).toEqual([])

  // Release the button, which sends the message.
  await page.mouse.move(x, y)
  await page.mouse.down()
  await game.see('手指上滑，取消发送')
  await page.waitForTimeout(2500)
  await page.mouse.up()
  const { message } = await game.until('the voice message', () => guest.hear(chatReply)[0])
  expect(message).toMatch(/^ voice\|1\|\d+\|\d+_\d+$/)
  expect(await heard()).toEqual(['microphone on', 'microphone off', 'microphone on', 'microphone off'])

  // Another player sends the same message, which is played automatically.
  await game.pressText('自动播放世界语音')
  guest.post(chatRequest, { channel: ChannelType.world, unused: 0, nick: '', userId: 0, text: message })
  await game.until('the end of the voice message', async () => (await heard()).includes('voice played'))
  expect(game.errors).toEqual([])
})
