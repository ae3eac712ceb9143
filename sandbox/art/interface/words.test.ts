import type { Canvas } from '@napi-rs/canvas'
import { expect, test } from 'vitest'
import { skills } from '../../content/ids'
import { FrameBook } from './FrameBook'
import { drawNumbers, drawSkillNames } from './words'

/** Only the shadow of the text is as transparent as this. Its characters and their rim are opaque. */
const SHADOW_OPACITY = 60

function isCutOff(picture: Canvas) {
  const pen = picture.getContext('2d')
  const lastRow = picture.height - 1
  return [0, lastRow].some(y => {
    const pixels = pen.getImageData(0, y, picture.width, 1).data
    return pixels.some((value, i) => i % 4 === 3 && value > SHADOW_OPACITY)
  })
}

// The name of a skill appears at seven times its size, where a missing edge is plain to see.
test('the words of a fight are not cut off above or below', () => {
  const book = new FrameBook()
  drawNumbers(book)
  drawSkillNames(book, Object.values(skills))
  const words = [...book.pictures].filter(([name]) => name.startsWith('scene/'))
  expect(words.length).toBeGreaterThan(0)
  expect(words.flatMap(([name, picture]) => (isCutOff(picture) ? [name] : []))).toEqual([])
})
