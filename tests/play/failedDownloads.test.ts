import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { cityPlaces, valleyPlaces } from '../../sandbox/content/places'
import { facade, gameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'
import { ConnectionError } from '../../src/engine/Files'
import type { Node } from '../../src/engine/Node'
import { Sprite } from '../../src/engine/Sprite'
import { Game } from '../support/Game'
import { Traveller } from '../support/Traveller'

/** In frames. */
const HALF_A_MINUTE = 1800

let game: Game

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
})

afterEach(() => game.close())

/** Makes each file fail to load the first time that the client requests it. */
function failFirstRequests() {
  const { device } = engine.files
  const read = device.read.bind(device)
  const requested = new Set<string>()
  vi.spyOn(device, 'read').mockImplementation(async path => {
    if (requested.has(path)) return read(path)
    requested.add(path)
    throw new ConnectionError('Failed to fetch')
  })
}

/** Plays for two seconds, and returns the names of the pictures that the client misses meanwhile. */
async function findMissingPictures() {
  const missing = new Set<string>()
  const get = engine.frames.get.bind(engine.frames)
  const spy = vi.spyOn(engine.frames, 'get').mockImplementation(name => {
    const frame = get(name)
    if (!frame) missing.add(name)
    return frame
  })
  await game.step(120)
  spy.mockRestore()
  return [...missing]
}

/** The names of the nodes that show a placeholder because their pictures are missing. */
function listPlaceholders(node: Node): string[] {
  if (!node.visible) return []
  const own = node instanceof Sprite && node.getSpriteFrame()?.name === 'sceneShape.png' ? [node.name] : []
  return [...own, ...node.children.flatMap(listPlaceholders)]
}

/** Plays for half a minute, in which the client repeats its requests. Then nothing may be missing. */
async function expectEverythingLoaded() {
  await game.step(HALF_A_MINUTE)
  expect(facade.panelQuote.getLoadingPercent()).toBe(0)
  // A player who has just appeared may wear clothes that are still loading.
  await game.until('the pictures of all figures', () => listPlaceholders(game.scene).length === 0)
  expect(await findMissingPictures()).toEqual([])
  const { music } = gameData.allTemplates.mapTemplateList.getMap(gameData.currentMapId)!
  expect(engine.audio.playing).toContain(facade.resPath.getMusicPath(music))
}

test('when each file fails to load once, nothing stays invisible, silent or locked', async () => {
  failFirstRequests()
  const ask = vi.fn(async () => ({ button: 0, typed: '' }))
  game = await Game.start({ page: { ask } })
  await game.until('the login', () => game.find('accountField'))
  expect(ask, 'before the login screen the page offers another try').toHaveBeenCalled()
  ask.mockClear()
  await game.enter()
  await expectEverythingLoaded()
  expect(facade.descriptTable.getDescript('loading_descript')).not.toBe('')

  const traveller = new Traveller(game)
  await traveller.walkTo(cityPlaces.gateToValley)
  await game.until('the valley', () => gameData.currentMapId === maps.valley.id)
  await expectEverythingLoaded()
  await traveller.walkTo(valleyPlaces.bambooGrove)
  await traveller.killMonster(await traveller.findMonster())
  await expectEverythingLoaded()
  expect(ask).not.toHaveBeenCalled()
})
