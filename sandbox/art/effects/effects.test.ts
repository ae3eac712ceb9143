import { expect, test } from 'vitest'
import { effectSheets } from '../../content/ids'
import { effectRows } from '../../content/templates/world/effects'
import { makeSheet } from './effects'
import { FADE_START } from './interfaceEffects'

/** The client shows each frame of an effect for this long. */
const FRAME_SECONDS = 1 / 20

test('the stars over a stunned character circle below its name', async () => {
  const { states } = effectSheets
  const files = await makeSheet('states', states)
  const frames = JSON.parse(Buffer.from(files.get('imgs/effects/300.plist')!).toString())
  const { offset, rect } = frames['7_300_1000.png']
  // Heights above the character's feet, which are at the lower edge of the picture.
  const [stars, name] = [states.height - offset.y - rect.height / 2, 135]
  expect(name - stars).toBeGreaterThan(20)
})

test.each(['bladeArc', 'bladeArcBack'] as const)(
  'the trail of a blade lies in front of the attacker: %s',
  async name => {
    const sheet = effectSheets[name]
    const files = await makeSheet(name, sheet)
    const frames = JSON.parse(Buffer.from(files.get(`imgs/effects/${sheet.picture}.plist`)!).toString())
    // The weapon is stretched out in these frames. The attacker stands in the middle of the picture.
    for (const frame of [6, 7, 8]) {
      const { offset } = frames[`7_${sheet.picture}_${1000 + frame}.png`]
      expect(offset.x).toBeGreaterThan(sheet.width / 2 - 20)
    }
  },
)

test("the circle of a new level lies at the player's feet", async () => {
  const { levelUp } = effectSheets
  const files = await makeSheet('levelUp', levelUp)
  const frames = JSON.parse(Buffer.from(files.get('imgs/effects/5.plist')!).toString())
  // At first there is little more than the circle, which is 70 pixels high.
  const { offset, rect } = frames['7_5_1001.png']
  const row = effectRows.find(({ id }) => id === 5)!
  const lowerEdge = row.yoffset + levelUp.height / 2 - offset.y - rect.height
  expect(Math.abs(lowerEdge + 35)).toBeLessThan(15)
})

test.each([
  ['finished', 7],
  ['new', 21],
])('the words for a %s task can be read, and do not cover the player', (_, effectId) => {
  const row = effectRows.find(({ id }) => id === effectId)!
  const fadeFrame = FADE_START * effectSheets.taskDone.frames
  const opaqueFrames = row.frames.filter(frame => Number(frame) <= fadeFrame)
  expect(opaqueFrames.length * FRAME_SECONDS).toBeGreaterThan(0.9)
  expect(row.yoffset).toBeGreaterThan(200)
})
