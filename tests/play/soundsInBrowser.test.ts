import { readFileSync } from 'node:fs'
import type { Browser, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { music, sounds } from '../../sandbox/content/ids'
import world from '../../sandbox/content/templates/world/skills'
import { launchBrowser } from '../support/launchBrowser'
import { needContent } from '../support/needContent'

/** The game plays its music so much quieter than the files are, in decibels. */
const MUSIC_VOLUME = -14

let browser: Browser
let page: Page

beforeAll(async () => {
  needContent()
  browser = await launchBrowser()
  page = await browser.newPage()
})

afterAll(() => browser.close())

/** Measures a sound file as the player hears it. Runs inside the page. */
async function measureSound(file: string) {
  const bytes = Uint8Array.from(atob(file), letter => letter.charCodeAt(0))
  const rate = 48000
  const buffer = await new OfflineAudioContext(1, 1, rate).decodeAudioData(bytes.buffer)
  const context = new OfflineAudioContext(1, buffer.length + rate, rate)
  const source = new AudioBufferSourceNode(context, { buffer })
  // These filters weigh the frequencies as the human ear does.
  const bass = new BiquadFilterNode(context, { type: 'highpass', frequency: 38, Q: -6 })
  const treble = new BiquadFilterNode(context, { type: 'highshelf', frequency: 1500, gain: 4 })
  source.connect(bass).connect(treble).connect(context.destination)
  source.start()
  const energies = (await context.startRendering()).getChannelData(0).map(value => value ** 2)
  const momentLength = 0.4 * rate
  let total = 0
  let momentSum = 0
  let loudestMomentSum = 0
  let weightedTime = 0
  energies.forEach((energy, at) => {
    total += energy
    momentSum += energy - (energies[at - momentLength] ?? 0)
    loudestMomentSum = Math.max(loudestMomentSum, momentSum)
    weightedTime += energy * at
  })
  const samples = buffer.getChannelData(0)
  const peak = samples.reduce((most, value) => Math.max(most, Math.abs(value)), 0)
  return {
    /** The loudness of the whole file, and of its loudest 0.4 seconds, in decibels. */
    loudness: 10 * Math.log10(total / buffer.length),
    momentLoudness: 10 * Math.log10(loudestMomentSum / momentLength),
    /** The middle of the sound's energy, in seconds. */
    middle: weightedTime / total / rate,
    /** The silence at the beginning, in milliseconds. */
    delay: (1000 * samples.findIndex(value => Math.abs(value) > peak / 10)) / rate,
  }
}

const measureFile = (id: string | number) =>
  page.evaluate(measureSound, readFileSync(`public/res/music/${id}.mp3`).toString('base64'))

test('the music of all maps is equally loud, and no sound effect drowns it', async () => {
  const tunes = await Promise.all(Object.values(music).map(measureFile))
  const levels = tunes.map(({ loudness }) => loudness + MUSIC_VOLUME)
  expect(Math.max(...levels) - Math.min(...levels)).toBeLessThan(2)
  for (const id of ['Sound1001', '2001', ...Object.values(sounds)]) {
    const { momentLoudness } = await measureFile(id)
    expect(momentLoudness - Math.min(...levels), `${id} over the music`).toBeLessThan(12)
  }
})

test('the click of a button is heard without delay', async () => {
  expect((await measureFile('Sound1001')).delay).toBeLessThan(10)
})

test('the sound of each skill is heard at its hit frame', async () => {
  const skills = world.skillTemplateList.filter(({ sound }) => sound > 0)
  for (const { name, sound, behitEffectDelay } of new Map(skills.map(row => [row.sound, row])).values()) {
    const { middle } = await measureFile(sound)
    expect(Math.abs(middle - behitEffectDelay / 60), name).toBeLessThan(0.1)
  }
})
