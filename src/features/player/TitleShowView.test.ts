import { beforeEach, expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../../tests/support/FakeFiles'
import { fillTable } from '../../../tests/support/fillTable'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { TitleTemplateInfo } from '../../data/templates/TitleTemplateList'
import { countHolds, Node } from '../../engine/Node'
import type { Sprite } from '../../engine/Sprite'
import { filled } from '../../net/wire'
import { TitleShowView } from './TitleShowView'

const [DARLING, EXPLORER, FLAMES, STARS, UNKNOWN] = [1, 2, 3, 4, 99] as const

/** An effect whose first frame comes when the test says so. */
class Effect {
  sp: Node | null = null
  readonly play = vi.fn()
  readonly setAlpha = vi.fn()
  readonly move = vi.fn()
  private parent?: Node

  constructor(readonly id: number) {}

  addTo(parent: Node) {
    this.parent = parent
  }

  startsToShow() {
    this.sp = new Node()
    this.parent!.addChild(this.sp)
  }

  dispose() {
    this.sp?.removeFromParent()
  }
}

let files: FakeFiles
let container: Node
let effects: Effect[]

beforeEach(() => {
  makeRoots()
  files = FakeFiles.install()
  container = new Node()
  effects = []
  facade.effectManager = {
    create(id) {
      effects.push(new Effect(id))
      return effects.at(-1)!
    },
  }
  const title = (id: number, resouceType: number, picPath: string) =>
    filled(TitleTemplateInfo, { id, resouceType, picPath })
  fillTable(gameData.allTemplates.titleTemplateList, [
    title(DARLING, 1, 't702'),
    title(EXPLORER, 1, 't902'),
    title(FLAMES, 2, '9310'),
    title(STARS, 2, '9311'),
  ])
})

/** What of the title a player would see. */
const shown = () => container.children.flatMap(stand => stand.children)

test('pictures take turns in one sprite, each held once', async () => {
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

test('a picture gives way to an effect, and that to the next', () => {
  const view = new TitleShowView(DARLING, container)
  view.setTitileId(FLAMES)
  effects[0]!.startsToShow()
  expect([effects[0]!.id, shown()]).toEqual([9310, [effects[0]!.sp]])
  view.setTitileId(STARS)
  effects[1]!.startsToShow()
  expect(shown()).toEqual([effects[1]!.sp])
  view.setTitileId(DARLING)
  expect(shown()).toHaveLength(1)
  expect(shown()).not.toContain(effects[1]!.sp)
})

test('an effect follows as a picture does', async () => {
  const view = new TitleShowView(FLAMES, container)
  view.move(3, 120)
  view.setOpacity(100)
  await playFrames(2)
  const [effect] = effects
  expect(effect!.setAlpha).not.toHaveBeenCalled()
  effect!.startsToShow()
  await playFrames(1)
  expect(effect!.setAlpha).toHaveBeenLastCalledWith(100)
  expect(effect!.sp!.toScene({ x: 0, y: 0 })).toEqual({ x: 3, y: 120 })
  view.hide()
  expect(shown()).toEqual([])
  view.show()
  expect(shown()).toEqual([effect!.sp])
})

test('nothing is left of it', async () => {
  const before = [countHolds(), facade.ticker.getTickCount()]
  for (const id of [DARLING, FLAMES]) {
    const view = new TitleShowView(id, container)
    await playFrames(3)
    view.dispose()
  }
  await playFrames(1)
  expect([countHolds(), facade.ticker.getTickCount(), container.children.length]).toEqual([...before, 0])
})
