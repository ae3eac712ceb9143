import { beforeAll, expect, test, vi } from 'vitest'
import { facade, gameData } from '../../../src/core/roots'
import { engine } from '../../../src/engine/engine'
import { makeRoots } from '../../../tests/support/roots'
import { descriptionFile } from '../texts/descriptionFile'
import { descriptions } from '../texts/descriptions'
import { randomNames } from '../texts/randomNames'
import { tables } from './tables'
import { templateFile } from './templateFile'

async function makeFile(product: typeof templateFile) {
  const [bytes] = (await product.make()).values()
  return bytes!
}

beforeAll(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  makeRoots()
  facade.templateLoader.start(await makeFile(templateFile))
  for (let frame = 0; frame < 100; frame++) engine.step()
})

test('the client reads every table from the packed file', () => {
  const unread = Object.keys(tables).filter(
    member => !gameData.allTemplates[member as keyof typeof tables].parseComplete,
  )
  expect(unread).toEqual([])
})

test('the client accepts every random name that it suggests for a new character', () => {
  const [surnames, ...firstNames] = randomNames.map(list => list.split(','))
  const names = surnames!.flatMap(surname => firstNames.flat().map(name => surname + name))
  const isAccepted = (name: string) =>
    name.length >= 2 && name.length <= 5 && gameData.wordFiltersInfo!.checkName(name)
  expect(names.filter(name => !isAccepted(name))).toEqual([])
  expect(names).toContain(gameData.randomNameInfo!.getName(1))
})

test('the client finds a description for every item that is not equipment', async () => {
  facade.descriptTable.init(await makeFile(descriptionFile))
  const items = [...gameData.allTemplates.itemTemplateList.otherList.values()]
  expect(items.length).toBeGreaterThan(0)
  expect(items.filter(item => item.description === '').map(item => item.name)).toEqual([])
})

test('the description file does not depend on the order in which the texts are added', async () => {
  const file = await makeFile(descriptionFile)
  const texts = [...descriptions].reverse()
  descriptions.clear()
  for (const [key, text] of texts) descriptions.set(key, text)
  expect(await makeFile(descriptionFile)).toEqual(file)
})
