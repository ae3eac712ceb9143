import { afterEach, expect, test } from 'vitest'
import { Guest } from '../../sandbox/server/Guest'
import { ChannelType } from '../../src/data/ChannelType'
import { chatReply, chatRequest } from '../../src/features/social/chatMessages'
import { BrowserGame } from '../support/BrowserGame'

const ACCOUNT = '青云'
/** Where the chat's icon is, from the middle of the lower edge. */
const CHAT_ICON = { fromMiddle: -250, y: 49 }

let game: BrowserGame | undefined

afterEach(() => game?.close())

/**
 * Records when the page opens and closes the microphone, and when it has played a voice message. Runs inside the page.
 */
function listen() {
  const heard: string[] = []
  Object.assign(globalThis, { heard })
  const { getUserMedia } = MediaDevices.prototype
  MediaDevices.prototype.getUserMedia = async function (constraints) {
    const stream = await getUserMedia.call(this, constraints)
    heard.push('open')
    for (const track of stream.getTracks()) {
      const stop = track.stop.bind(track)
      track.stop = () => {
        heard.push('shut')
        stop()
      }
    }
    return stream
  }
  const { start } = AudioBufferSourceNode.prototype
  AudioBufferSourceNode.prototype.start = function () {
    // Clicks are shorter than a voice message, and music is repeated.
    const isVoice = this.buffer!.duration > 1.5 && !this.loop
    if (isVoice) this.addEventListener('ended', () => heard.push('played'))
    start.call(this)
  }
}

test('voice messages are recorded while the button is held, sent, cancelled and played', async () => {
  game = await BrowserGame.open({ prepare: page => page.addInitScript(listen) })
  const { page, sandbox } = game
  // The services have another address than the page, because browsers are stricter then.
  await page.goto(`http://localhost:${sandbox.port}/?server=${sandbox.url}`)
  await game.waitForStart()
  const { world } = sandbox
  const heard = () => page.evaluate(() => (globalThis as unknown as { heard: string[] }).heard)
  const role = world.addRole(ACCOUNT, 301, ACCOUNT, 1, 60)
  await game.press('accountField')
  await game.write(ACCOUNT)
  await game.press('enterBtn')
  await game.see('选择角色')
  await game.pressText(ACCOUNT)
  await game.press('enterBtn')
  const player = await game.until('the world', () => world.findPlayer(role.id))
  await game.until('the map', () => player.hero.zone)
  const guest = new Guest(world, world.addRole('甲', 301, '甲', 1, 60))

  const { width, height } = await game.getSize()
  const button = await game.until('the chat', async () => {
    const seen = (await game!.look()).find(({ name }) => name === 'vioceBtn')
    if (seen) return seen
    // The menu appears a little later than the map, so the icon may need several taps.
    await game!.tap(width / 2 + CHAT_ICON.fromMiddle, CHAT_ICON.y)
    await page.waitForTimeout(1500)
  })
  const scale = page.viewportSize()!.height / height
  const at = [button.x * scale, (height - button.y) * scale] as const

  // Slide off the button, which cancels the message.
  await page.mouse.move(...at)
  await page.mouse.down()
  await page.waitForTimeout(1200)
  await page.mouse.move(at[0], at[1] - 300)
  await game.see('松开手指，取消发送')
  await page.mouse.up()
  await game.until('a shut microphone', async () => (await heard()).includes('shut'))
  expect(guest.hear(chatReply)).toEqual([])

  // Release the button, which sends the message.
  await page.mouse.move(...at)
  await page.mouse.down()
  await game.see('手指上滑，取消发送')
  await page.waitForTimeout(2500)
  await page.mouse.up()
  const [line] = await game.until('his voice', () => {
    const lines = guest.hear(chatReply)
    return lines.length > 0 ? lines : null
  })
  expect(line!.message).toMatch(/^ voice\|1\|\d+\|\d+_\d+$/)
  expect(await heard()).toEqual(['open', 'shut', 'open', 'shut'])

  // Another player sends the same message, which is played automatically.
  await game.pressText('自动播放世界语音')
  guest.post(chatRequest, { channel: ChannelType.world, unused: 0, nick: '', userId: 0, text: line!.message })
  await game.until('the end of it', async () => (await heard()).includes('played'))
  expect(game.errors).toEqual([])
})
