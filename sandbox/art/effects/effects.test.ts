import { expect, test } from 'vitest'
import { effectSheets } from '../../content/ids'
import { makeSheet } from './effects'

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
