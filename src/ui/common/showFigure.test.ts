import { beforeEach, expect, test, vi } from 'vitest'
import { figurePictures } from '../../../sandbox/content/ids'
import { group, label, panel } from '../../../sandbox/content/layouts/kit/notation'
import { styles } from '../../../sandbox/content/layouts/kit/styles'
import { bossFigureId } from '../../../sandbox/content/templates/world/figures'
import { FakeFiles, playFrames } from '../../../tests/support/FakeFiles'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { makeRoots } from '../../../tests/support/roots'
import { facade } from '../../core/roots'
import { FigurePlayerInfo } from '../../features/player/FigurePlayerInfo'
import { CharacterFigure } from '../../render/CharacterFigure'
import { QVLabel } from '../widgets/QVLabel'
import { QVNode } from '../widgets/QVNode'
import { FEET_TO_CENTER, showFigure, showPodium } from './showFigure'

const PLACES = [1, 2, 3]
const NAMES = { name: 'name#', value: 'value#', figure: 'figure#', marks: ['mark#'] }

let view: QVNode

beforeEach(() => {
  makeRoots()
  FakeFiles.install()
  fillAllTables()
  const layout = panel(
    300,
    100,
    PLACES.map(i => [
      group(`figure${i}`, i * 100, 0, 1, 1),
      group(`mark${i}`, i * 100, 0, 1, 1),
      label(`name${i}`, i * 100, 0, styles.text),
      label(`value${i}`, i * 100, 0, styles.text),
    ]),
  )
  view = facade.uiCreator.create(layout, new QVNode())
})

const read = () => PLACES.map(i => [view.find(`name${i}`, QVLabel).text, view.find(`mark${i}`).visible])

test('winners stay visible after their models are disposed, until others replace them', async () => {
  const [player, friend] = [new FigurePlayerInfo(), new FigurePlayerInfo()]
  const bird = { name: '火雀', value: 7, player: figurePictures.fireSparrow }
  showPodium(view, [{ name: '青云', value: 9, player }, null, bird], NAMES)
  player.dispose()
  await playFrames(60)
  const countLayers = () => PLACES.map(i => view.find(`figure${i}`).children[0]!.children.length)
  expect(read()).toEqual([
    ['青云', true],
    ['虚位以待', false],
    ['火雀', true],
  ])
  // A player also has a shadow.
  expect(countLayers()).toEqual([2, 0, 1])
  showPodium(view, [bird, { name: '月下', value: 8, player: friend }], NAMES)
  showPodium(view, [bird], NAMES)
  await playFrames(60)
  expect([read().map(([name]) => name), countLayers()]).toEqual([
    ['火雀', '虚位以待', '虚位以待'],
    [1, 0, 0],
  ])
  expect(friend.characterInfo.getDefaultAnima(), 'whose look belongs to the model').not.toBeNull()
})

test('the shadow of a player appears together with his figure', async () => {
  const hasPicture = vi.spyOn(CharacterFigure.prototype, 'hasPicture', 'get').mockReturnValue(false)
  showFigure(view, 'figure1', new FigurePlayerInfo())
  const shadow = view.find('figure1').children[0]!.children[0]!
  await playFrames(60)
  expect(shadow.visible).toBe(false)
  hasPicture.mockReturnValue(true)
  await playFrames(1)
  expect(shadow.visible).toBe(true)
})

test('the shadow of a boss that is enlarged on the map lies at its feet', () => {
  showFigure(view, 'figure1', bossFigureId(figurePictures.greyWolf), { hasShadow: true, scale: 2 })
  const shadow = view.find('figure1').children[0]!.children[0]!
  expect(shadow.y).toBeCloseTo(-2 * FEET_TO_CENTER, 0)
})
