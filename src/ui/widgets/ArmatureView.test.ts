import { beforeEach, expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../../tests/support/FakeFiles'
import { makeRoots } from '../../../tests/support/roots'
import { facade } from '../../core/roots'
import { countReferences, Node } from '../../engine/Node'
import type { Armature, ArmatureRenderer } from './Armature'

/** Replaces the skeletal animation library of native builds, and records all calls. */
class FakeArmatureRenderer implements ArmatureRenderer {
  readonly calls: string[] = []
  tellFrame?: (name: string) => void

  addArmatureFileInfo(...paths: string[]) {
    this.calls.push(`add ${paths.join(' ')}`)
  }

  removeArmatureFileInfo(path: string) {
    this.calls.push(`remove ${path}`)
  }

  newSkin(picPath: string) {
    return Object.assign(new Node(), { name: picPath })
  }

  newArmature(name: string): Armature {
    const note = (call: string) => (argument?: string | number) => {
      this.calls.push([name, call, argument].filter(part => part !== undefined).join(' '))
    }
    const animation = {
      play: note('plays'),
      stop: note('stops'),
      gotoAndPause: note('pauses at'),
      gotoAndPlay: note('plays from'),
      setFrameEventCallback: (callback: (name: string) => void) => {
        this.tellFrame = callback
      },
    }
    const getBone = (bone: string) =>
      bone === 'bone2'
        ? {
            addDisplay: (skin: Node, index: number) => note(`${bone} gets ${skin.name} as`)(index),
            changeDisplayByIndex: note(`${bone} shows`),
          }
        : null
    return Object.assign(new Node(), { animation, getBone })
  }
}

let armatures: FakeArmatureRenderer
let files: FakeFiles

beforeEach(() => {
  makeRoots({ isNative: true })
  armatures = new FakeArmatureRenderer()
  facade.displayFactory.armatures = armatures
  files = FakeFiles.install()
})

test('a loaded armature plays the last requested animation, and reports named frames', async () => {
  const holds = countReferences()
  const heard = vi.fn(() => armatures.calls.push('heard'))
  const view = facade.displayFactory.newAnima('dljm', heard, {})!
  view.play('first')
  view.play('dljm')
  await playFrames(4)
  const base = 'res/imgs/animas/dljm/dljm'
  expect(armatures.calls).toEqual([
    'heard',
    `add ${base}0.png ${base}0.plist ${base}.ExportJson`,
    'dljm plays dljm',
  ])
  armatures.tellFrame!('flash')
  expect(heard.mock.calls).toEqual([['loaded'], ['flash']])

  armatures.calls.length = 0
  view.gotoAndPause()
  view.gotoAndPlay(7)
  view.changeBone(1, 'sword.png')
  view.changeBone(2, 'sword.png')
  view.dispose()
  expect(armatures.calls).toEqual([
    'dljm pauses at 1',
    'dljm plays from 7',
    'dljm bone2 gets sword.png as 1',
    'dljm bone2 shows 1',
    'dljm stops',
    `remove ${base}.ExportJson`,
  ])
  expect(countReferences()).toBe(holds)
})

test('an armature can be stopped or disposed while it is loading', async () => {
  files.hold()
  const heard = vi.fn()
  const [stopped, ended] = ['a', 'b'].map(name => facade.displayFactory.newAnima(name, heard, {})!)
  stopped!.play('a')
  await playFrames(4)
  stopped!.stop()
  ended!.dispose()
  files.release()
  await playFrames(4)
  expect(heard).toHaveBeenCalledOnce()
  expect(armatures.calls).toEqual([expect.stringMatching('add .*/a0.png')])
})

test('armatures exist only in native builds, and only with a callback', () => {
  expect(facade.displayFactory.newAnima('dljm')).toBeNull()
  makeRoots()
  facade.displayFactory.armatures = armatures
  const { displayFactory } = facade
  expect(displayFactory.newAnima('dljm', () => {}, {})).toBeNull()
  expect([displayFactory.newArmature('dljm'), displayFactory.newSkin('sword.png')]).toEqual([null, null])
})
