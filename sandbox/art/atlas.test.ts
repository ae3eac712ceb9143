import { loadImage } from '@napi-rs/canvas'
import { expect, test } from 'vitest'
import { packAtlas } from './atlas'
import { paintPicture } from './paint'

test('a trimmed frame keeps its pixels and its offset in the untrimmed picture', async () => {
  const red = paintPicture(60, 40, pen => {
    pen.fillStyle = '#ff0000'
    pen.fillRect(20, 10, 8, 6)
  })
  const files = await packAtlas('a.png', new Map([['red.png', red]]), { trim: true })
  const { rect, ...place } = JSON.parse(Buffer.from(files.get('a.plist')!).toString())['red.png']
  // A border of one transparent pixel stays around the visible part.
  expect(place).toEqual({ offset: { x: 19, y: 9 }, originalSize: { width: 60, height: 40 } })
  expect([rect.width, rect.height]).toEqual([10, 8])
  const sheet = await loadImage(Buffer.from(files.get('a.png')!))
  const seen = paintPicture(sheet.width, sheet.height, pen => pen.drawImage(sheet, 0, 0)).getContext('2d')
  expect([...seen.getImageData(rect.x + 1, rect.y + 1, 1, 1).data]).toEqual([255, 0, 0, 255])
  expect(seen.getImageData(rect.x, rect.y, 1, 1).data[3]).toBe(0)
})

test('the edge of a frame is repeated beside it, so that a stretched frame has no seam', async () => {
  const bar = paintPicture(10, 10, pen => {
    pen.fillStyle = '#00ff00'
    pen.fillRect(0, 0, 10, 10)
  })
  const files = await packAtlas('b.png', new Map([['bar.png', bar]]))
  const { rect } = JSON.parse(Buffer.from(files.get('b.plist')!).toString())['bar.png']
  const sheet = await loadImage(Buffer.from(files.get('b.png')!))
  const seen = paintPicture(sheet.width, sheet.height, pen => pen.drawImage(sheet, 0, 0)).getContext('2d')
  expect(seen.getImageData(rect.x + rect.width, rect.y + 5, 1, 1).data[3]).toBe(255)
})
