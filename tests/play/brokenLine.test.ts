import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { cityPlaces, valleyPlaces } from '../../sandbox/content/places'
import { facade, gameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'
import { OutOfReach } from '../../src/engine/Files'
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

/** Each file comes only when it is asked for a second time. */
function breakLine() {
  const { device } = engine.files
  const read = device.read.bind(device)
  const asked = new Set<string>()
  vi.spyOn(device, 'read').mockImplementation(async path => {
    if (asked.has(path)) return read(path)
    asked.add(path)
    throw new OutOfReach('Failed to fetch')
  })
}

/** Frames that are asked for and not there, while the player looks on. */
async function missingFrames() {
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

/** What is on the screen in place of somebody or something whose pictures are not there. */
function stopgaps(node: Node): string[] {
  if (!node.visible) return []
  const own = node instanceof Sprite && node.getSpriteFrame()?.name === 'sceneShape.png' ? [node.name] : []
  return [...own, ...node.children.flatMap(stopgaps)]
}

/** Half a minute after the line is back. */
async function expectEverything() {
  await game.step(HALF_A_MINUTE)
  expect(facade.panelQuote.getLoadingPercent()).toBe(0)
  // Somebody may just have come along in clothes that nobody has seen before.
  await game.until('everybody in his own shape', () => stopgaps(game.scene).length === 0)
  expect(await missingFrames()).toEqual([])
  const { music } = gameData.allTemplates.mapTemplateList.getMap(gameData.currentMapId)!
  expect(engine.audio.playing).toContain(facade.resPath.getMusicPath(music))
}

test('a line that keeps back every file once leaves nothing invisible, silent or locked', async () => {
  breakLine()
  const ask = vi.fn(async () => ({ button: 0, typed: '' }))
  game = await Game.start({ page: { ask } })
  await game.until('the login', () => game.find('accountField'))
  expect(ask, 'before there is a login the page offers another try').toHaveBeenCalled()
  ask.mockClear()
  await game.enter()
  await expectEverything()
  expect(facade.descriptTable.getDescript('loading_descript')).not.toBe('')

  const traveller = new Traveller(game)
  await traveller.walkTo(cityPlaces.gateToValley)
  await game.until('the valley', () => gameData.currentMapId === maps.valley.id)
  await expectEverything()
  await traveller.walkTo(valleyPlaces.bambooGrove)
  await traveller.slay(await traveller.findMonster())
  await expectEverything()
  expect(ask).not.toHaveBeenCalled()
})
