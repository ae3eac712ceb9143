import { beforeEach, expect, test } from 'vitest'
import { FakeFiles, playFrames } from '../../../tests/support/FakeFiles'
import { fillTable } from '../../../tests/support/fillTable'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { EffectTemplateInfo } from '../../data/templates/EffectTemplateList'
import { TitleTemplateInfo } from '../../data/templates/TitleTemplateList'
import { countReferences, Node } from '../../engine/Node'
import type { Sprite } from '../../engine/Sprite'
import { filled } from '../../net/wire'
import { TitleShowView } from './TitleShowView'

const [DARLING, EXPLORER, FLAMES, STARS, UNKNOWN] = [1, 2, 3, 4, 99] as const

let files: FakeFiles
let container: Node

beforeEach(() => {
  makeRoots()
  files = FakeFiles.install()
  container = new Node()
  const title = (id: number, resouceType: number, picPath: string) =>
    filled(TitleTemplateInfo, { id, resouceType, picPath })
  fillTable(gameData.allTemplates.titleTemplateList, [
    title(DARLING, 1, 't702'),
    title(EXPLORER, 1, 't902'),
    title(FLAMES, 2, '9310'),
    title(STARS, 2, '9311'),
  ])
  const effect = (id: number) =>
    filled(EffectTemplateInfo, { id, picPath: id, frames: ['0'], time: 999999999, scale: 1 })
  fillTable(gameData.allTemplates.effectTemplateList, [effect(9310), effect(9311)])
  for (const id of [9310, 9311]) files.frames.set(`res/imgs/effects/${id}.plist`, [`7_${id}_1000.png`])
})

/** The visible pictures and effects. */
const shown = () => container.children.flatMap(stand => stand.children)

test('a new picture replaces the old one in the same sprite, and each file is loaded once', async () => {
  const view = new TitleShowView(DARLING, container)
  await playFrames(4)
  const [picture] = shown() as Sprite[]
  expect(picture!.width).toBe(10)
  view.setTitileId(EXPLORER)
  view.setTitileId(EXPLORER)
  view.setTitileId(UNKNOWN)
  await playFrames(4)
  expect(shown()).toEqual([picture])
  expect(files.reads).toEqual(['res/imgs/title/t702.png', 'res/imgs/title/t902.png'])
})

test('a new title replaces the picture or effect of the previous one', async () => {
  const names = () => (shown() as Sprite[]).map(sprite => sprite.getSpriteFrame()?.name)
  const view = new TitleShowView(DARLING, container)
  for (const [title, name] of [
    [FLAMES, '7_9310_1000.png'],
    [STARS, '7_9311_1000.png'],
    [DARLING, 'res/imgs/title/t702.png'],
  ] as const) {
    view.setTitileId(title)
    await playFrames(6)
    expect(names()).toEqual([name])
  }
})

test('a title with an effect can be moved, faded and hidden like one with a picture', async () => {
  const view = new TitleShowView(FLAMES, container)
  view.move(3, 120)
  view.setOpacity(100)
  await playFrames(6)
  const [effect] = shown()
  expect(effect!.opacity).toBe(100)
  expect(effect!.toScene({ x: effect!.width / 2, y: effect!.height / 2 })).toEqual({ x: 3, y: 120 })
  view.hide()
  expect(shown()).toEqual([])
  view.show()
  expect(shown()).toEqual([effect])
})

test('dispose releases all nodes and ticks', async () => {
  const before = [countReferences(), facade.ticker.getTickCount()]
  for (const id of [DARLING, FLAMES]) {
    const view = new TitleShowView(id, container)
    await playFrames(3)
    view.dispose()
  }
  await playFrames(1)
  expect([countReferences(), facade.ticker.getTickCount(), container.children.length]).toEqual([...before, 0])
})
