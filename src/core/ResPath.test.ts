import { expect, test } from 'vitest'
import { ResPath } from './ResPath'

const path = new ResPath()

test.each([
  ['a frame of an effect', '7_sword_1005', path.getEffectPicPath('sword', 5)],
  ['a piece of a map', 'res/imgs/map/1004/0_3.jpg', path.getMapPiecePath('1004', 0, 3)],
  ['the figure of a player', 'res/imgs/player/120801', path.getCharacterPath(92, 120801)],
  ['the figure of a monster', 'res/imgs/monster/wolf', path.getCharacterPath(90, 'wolf')],
  ['an unknown kind of figure', '', path.getPathBySourceType(4711)],
  ['the icon of an item', 'res/imgs/goods/potion/icon.jpg', path.getIconPath('potion', 'icon.jpg')],
  [
    'the logo without a platform',
    'res/imgs/platForm/default/logo.png',
    path.getPlatFromPath(null, 'logo.png'),
  ],
  ['the logo of a platform', 'res/imgs/platForm/other/logo.png', path.getPlatFromPath('other', 'logo.png')],
  ['the icon of a currency', 'icon/ui_moneyIcon2.png', path.getMoneyPathByType(3)],
  ['a currency without an icon', undefined, path.getMoneyPathByType(4)],
])('the path for %s is %j', (_what, expected, made) => {
  expect(made).toBe(expected)
})
