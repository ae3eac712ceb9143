import { readFileSync } from 'node:fs'
import type { Browser, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { music, sounds } from '../../sandbox/content/ids'
import world from '../../sandbox/content/templates/world/skills'
import { launchBrowser } from '../support/launchBrowser'
import { needContent } from '../support/needContent'

/** How much quieter than its file the music plays, in decibels. */
const MUSIC_VOLUME = -14

let browser: Browser
let page: Page

beforeAll(async () => {
  needContent()
  browser = await launchBrowser()
  page = await browser.newPage()
})

afterAll(() => browser.close())

/** As the browser unpacks it: how loud it is for an ear, on the whole and in its loudest moment, and when it is heard. */
async function hear(file: string) {
  const bytes = Uint8Array.from(atob(file), letter => letter.charCodeAt(0))
  const rate = 48000
  const buffer = await new OfflineAudioContext(1, 1, rate).decodeAudioData(bytes.buffer)
  const context = new OfflineAudioContext(1, buffer.length + rate, rate)
  const source = new AudioBufferSourceNode(context, { buffer })
  const bass = new BiquadFilterNode(context, { type: 'highpass', frequency: 38, Q: -6 })
  const head = new BiquadFilterNode(context, { type: 'highshelf', frequency: 1500, gain: 4 })
  source.connect(bass).connect(head).connect(context.destination)
  source.start()
  const heard = (await context.startRendering()).getChannelData(0).map(value => value ** 2)
  const moment = 0.4 * rate
  let [sum, all, most, when] = [0, 0, 0, 0]
  heard.forEach((value, at) => {
    all += value
    sum += value - (heard[at - moment] ?? 0)
    when += value * at
    most = Math.max(most, sum)
  })
  const first = buffer.getChannelData(0)
  const peak = first.reduce((most, value) => Math.max(most, Math.abs(value)), 0)
  return {
    whole: 10 * Math.log10(all / buffer.length),
    moment: 10 * Math.log10(most / moment),
    middle: when / all / rate,
    late: (1000 * first.findIndex(value => Math.abs(value) > peak / 10)) / rate,
  }
}

const listen = (id: string | number) =>
  page.evaluate(hear, readFileSync(`public/res/music/${id}.mp3`).toString('base64'))

test('each place is as loud as the next, and no touch or blow drowns its music', async () => {
  const tunes = await Promise.all(Object.values(music).map(listen))
  const levels = tunes.map(({ whole }) => whole + MUSIC_VOLUME)
  expect(Math.max(...levels) - Math.min(...levels)).toBeLessThan(2)
  for (const id of ['Sound1001', '2001', ...Object.values(sounds)]) {
    const { moment } = await listen(id)
    expect(moment - Math.min(...levels), `${id} over the music`).toBeLessThan(12)
  }
})

test('a button clicks with the touch', async () => {
  expect((await listen('Sound1001')).late).toBeLessThan(10)
})

test('each skill is heard as it strikes', async () => {
  const blows = world.skillTemplateList.filter(({ sound }) => sound > 0)
  for (const { name, sound, behitEffectDelay } of new Map(blows.map(row => [row.sound, row])).values()) {
    const { middle } = await listen(sound)
    expect(Math.abs(middle - behitEffectDelay / 60), name).toBeLessThan(0.1)
  }
})
