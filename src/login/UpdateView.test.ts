import { beforeEach, expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../tests/support/FakeFiles'
import { engine } from '../engine/engine'
import type { ImageView } from '../engine/ImageView'
import { Scene } from '../engine/Scene'
import type { Sprite } from '../engine/Sprite'
import { UpdateView } from './UpdateView'

const FLASH_FRAMES = 4 * 60

let files: FakeFiles

beforeEach(() => {
  files = FakeFiles.install()
  engine.scene = new Scene()
})

function open(flashes: string[]) {
  const start = vi.fn()
  const view = new UpdateView({ flashes }, start)
  engine.scene!.addChild(view)
  /** The files of the pictures that the view shows. */
  const shown = () =>
    view.children.flatMap(child => (child as Sprite | ImageView).getSpriteFrame?.()?.name ?? [])
  return { view, start, shown }
}

test('without splash pictures the constructor starts the game', async () => {
  const { view, start, shown } = open([])
  expect(start).toHaveBeenCalledOnce()
  await playFrames(1)
  expect(shown()).toEqual([
    'res/imgs/platForm/default/loginBg.png',
    'res/GameUI/outPic/ui_readingBarBg.png',
    'res/GameUI/outPic/ui_readingBar.png',
  ])
  view.dispose()
  expect(engine.scene!.children).toEqual([])
  expect(engine.textures.size, 'only the background of the login stays').toBe(1)
})

test('a damaged splash picture is skipped, a missing one ends the sequence', async () => {
  const broken = 'broken.png'
  files.missingPaths.add(broken).add('absent.png')
  files.exists = path => path !== 'absent.png'
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const { start, shown } = open(['one.png', broken, 'two.png', 'absent.png', 'never.png'])
  await playFrames(1)
  expect(shown()).toEqual(['one.png'])
  await playFrames(FLASH_FRAMES)
  expect(shown()).toEqual(['two.png'])
  expect(start).not.toHaveBeenCalled()
  await playFrames(FLASH_FRAMES)
  expect(start).toHaveBeenCalledOnce()
  expect(files.reads).not.toContain('never.png')
  vi.restoreAllMocks()
})
