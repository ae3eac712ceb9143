import { expect, test } from 'vitest'
import { SourceHasher } from '../SourceHasher'
import { artProducts } from './products'

test('no drawing module imports the content tables, so a new row redraws nothing else', async () => {
  const hasher = new SourceHasher()
  const tables = /sandbox\/(content\/(ids|maps\/plans)|art\/(figures\/cast|panels\/.*))\.ts$/
  const wrong: string[] = []
  for (const { name, sources } of artProducts) {
    for (const [file] of await hasher.findSources(sources))
      if (tables.test(file)) wrong.push(`${name}: ${file}`)
  }
  expect(artProducts.length).toBeGreaterThan(100)
  expect(wrong).toEqual([])
})
