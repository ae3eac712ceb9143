import { beforeEach, expect, test, vi } from 'vitest'
import { countAlive } from '../../../tests/support/countAlive'
import { FakeFiles } from '../../../tests/support/FakeFiles'
import { makeRoots } from '../../../tests/support/roots'
import { steps } from '../../../tests/support/steps'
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

/** Takes one of everything, and then some more after its end. */
class Greedy extends QVPanel {
  readonly heard: unknown[] = []
  readonly icon = this.addOwn(new QVSprite())

  constructor(private readonly model: EventDispatcher) {
    super(undefined, { closesWithMap: true, hidesWorld: true })
    this.take()
  }

  take() {
    this.follow(this.model, EventNames.common_popData, this.note)
    this.follow(this.model, EventNames.common_popData, this.note)
    this.eachFrame(this.tick)
    this.afterFrames(5, () => this.heard.push('later'))
    this.showPicture(this.icon, 'outPic/a.png')
    this.countDown(null, 100, { onSecond: left => this.heard.push(`${left} s`) })
    this.own(new QVNode())
  }

  note(kind: number) {
    this.heard.push(kind)
  }

  tick() {}
}

test('whatever a panel took is given back at its end, and nothing is taken after it', () => {
  const model = new EventDispatcher()
  const before = { ...countAlive(), pictures: 0 }
  const panel = new Greedy(model)
  model.tell(EventNames.common_popData, 7)
  steps(6)
  expect(panel.heard).toEqual(['100 s', 7, 'later'])
  facade.dispatcher.tell(EventNames.common_closeOtherPanel)
  expect([panel.isDisposed, facade.layerManager.mapLayer.visible]).toEqual([true, true])
  panel.take()
  steps(6)
  model.tell(EventNames.common_popData, 8)
  expect(panel.heard).toEqual(['100 s', 7, 'later'])
  expect({ ...countAlive(), pictures: 0 }).toEqual(before)
  expect(model.getListenerCount()).toBe(0)
})

test('a second end does nothing from the first moment of the first on', () => {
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

test('what ends before its owner is forgotten by him', () => {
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

test('the world is drawn again when the last panel that hides it is gone', () => {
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

test('a panel closes with a touch beside it only where it says so', () => {
  const [open, closing] = [new QVPanel(), new QVPanel(undefined, { closesBeside: true, mask: 120 })]
  open.hideFormContainer()
  closing.hideFormContainer()
  expect([open.isDisposed, closing.isDisposed, closing.modeValue]).toEqual([false, true, 120])
})
