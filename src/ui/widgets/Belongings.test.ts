import { beforeEach, expect, test, vi } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { FakeFiles } from '../../../tests/support/FakeFiles'
import { makeRoots } from '../../../tests/support/roots'
import { runFrames } from '../../../tests/support/runFrames'
import { EventDispatcher } from '../../core/EventDispatcher'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { QVNode } from './QVNode'
import { QVPanel } from './QVPanel'
import { QVSprite } from './QVSprite'

beforeEach(() => {
  makeRoots()
  FakeFiles.install()
})

/** A panel with one of everything that it must release at its end. */
class PanelWithBelongings extends QVPanel {
  readonly heard: unknown[] = []
  readonly icon = this.addOwn(new QVSprite())

  constructor(private readonly model: EventDispatcher) {
    super(undefined, { closesWithMap: true, hidesWorld: true })
    this.addBelongings()
  }

  addBelongings() {
    this.follow(this.model, EventNames.common_popData, this.recordKind)
    this.follow(this.model, EventNames.common_popData, this.recordKind)
    this.eachFrame(this.tick)
    this.afterFrames(5, () => this.heard.push('later'))
    this.showPicture(this.icon, 'outPic/a.png')
    this.countDown(null, 100, { onSecond: left => this.heard.push(`${left} s`) })
    this.own(new QVNode())
  }

  recordKind(kind: number) {
    this.heard.push(kind)
  }

  tick() {}
}

test('a disposed panel releases everything, and cannot acquire anything afterwards', () => {
  const model = new EventDispatcher()
  const before = { ...countLiveObjects(), pictures: 0 }
  const panel = new PanelWithBelongings(model)
  model.tell(EventNames.common_popData, 7)
  runFrames(6)
  expect(panel.heard).toEqual(['100 s', 7, 'later'])
  facade.dispatcher.tell(EventNames.common_closeOtherPanel)
  expect([panel.isDisposed, facade.layerManager.mapLayer.visible]).toEqual([true, true])
  panel.addBelongings()
  runFrames(6)
  model.tell(EventNames.common_popData, 8)
  expect(panel.heard).toEqual(['100 s', 7, 'later'])
  expect({ ...countLiveObjects(), pictures: 0 }).toEqual(before)
  expect(model.getListenerCount()).toBe(0)
})

test('a second call of `dispose` has no effect, even from inside the first', () => {
  let ends = 0
  class Panel extends QVPanel {
    override dispose() {
      ends++
      this.dispose()
      super.dispose()
    }
  }
  const panel = new Panel()
  const closed = vi.fn(() => panel.dispose())
  facade.dispatcher.addEventListener(EventNames.global_panelClose, closed, closed)
  facade.layerManager.showPanel(panel)
  panel.dispose()
  panel.dispose()
  facade.layerManager.showPanel(panel)
  expect([ends, closed.mock.calls.length, panel.parent]).toEqual([1, 1, null])
})

test('a thing that is disposed before its owner is not disposed again', () => {
  const owner = new QVNode()
  const end = vi.fn()
  const row = owner.addOwn(new QVNode())
  row.own({ dispose: end })
  row.dispose()
  const glow: { dispose(): void } | null = owner.own({ dispose: end })
  expect(owner.drop(glow)).toBeNull()
  owner.dispose()
  expect(end).toHaveBeenCalledTimes(2)
})

test('the world is visible again after the last panel that hides it has closed', () => {
  const { mapLayer } = facade.layerManager
  const [one, other] = [
    new QVPanel(undefined, { hidesWorld: true }),
    new QVPanel(undefined, { hidesWorld: true }),
  ]
  one.dispose()
  expect(mapLayer.visible).toBe(false)
  other.dispose()
  expect(mapLayer.visible).toBe(true)
})

test('only panels with `closesOnTouchOutside` close with a touch on the mask', () => {
  const [open, closing] = [new QVPanel(), new QVPanel(undefined, { closesOnTouchOutside: true, mask: 120 })]
  open.hideFormContainer()
  closing.hideFormContainer()
  expect([open.isDisposed, closing.isDisposed, closing.modeValue]).toEqual([false, true, 120])
})
