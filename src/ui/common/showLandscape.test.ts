import { expect, test } from 'vitest'
import { group, panel } from '../../../sandbox/content/layouts/kit/notation'
import { FakeFiles, playFrames } from '../../../tests/support/FakeFiles'
import { makeRoots } from '../../../tests/support/roots'
import { facade } from '../../core/roots'
import type { Sprite } from '../../engine/Sprite'
import { QVNode } from '../widgets/QVNode'
import { showLandscape } from './showLandscape'

test('a landscape fills its place, and loses its sides', async () => {
  makeRoots()
  FakeFiles.install()
  const view = facade.uiCreator.create(panel(100, 100, group('place', 0, 0, 16, 80)), new QVNode())
  // The file has 10 by 20 pixels, so it is shown four times as large.
  showLandscape(view, 'place', 'outPic/role_bg.png', 4)
  await playFrames(3)
  const [picture] = view.find('place').children as [Sprite]
  expect(picture.getSceneBox()).toMatchObject({ x: 0, y: 0, width: 16, height: 80 })
  // The middle would be from 0.3 to 0.7. It is moved to the right by a tenth of the picture.
  const { u0, u1, v0, v1 } = picture.getSpriteFrame()!
  expect([u0, u1, v0, v1].map(edge => edge.toFixed(2))).toEqual(['0.20', '0.60', '0.00', '1.00'])
})
