import { expect, test } from 'vitest'
import { Keys } from '../Keys'
import { artProducts } from './products'

test('what is added to the tables draws nothing else anew', async () => {
  const keys = new Keys()
  const tables = /sandbox\/(content\/(ids|maps\/plans)|art\/(figures\/cast|panels\/.*))\.ts$/
  const wrong: string[] = []
  for (const { name, sources } of artProducts) {
    for (const [file] of await keys.sourcesOf(sources)) if (tables.test(file)) wrong.push(`${name}: ${file}`)
  }
  expect(artProducts.length).toBeGreaterThan(100)
  expect(wrong).toEqual([])
})
