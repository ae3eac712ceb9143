import { expect, test } from 'vitest'
import { effectSheets } from '../../content/ids'
import { makeSheet } from './effects'

test('the stars of who is dazed circle round his head, and not in his name', async () => {
  const { states } = effectSheets
  const files = await makeSheet('states', states)
  const frames = JSON.parse(Buffer.from(files.get('imgs/effects/300.plist')!).toString())
  const { offset, rect } = frames['7_300_1000.png']
  // Both counted from his feet, on which the picture stands.
  const [stars, name] = [states.height - offset.y - rect.height / 2, 135]
  expect(name - stars).toBeGreaterThan(20)
})
