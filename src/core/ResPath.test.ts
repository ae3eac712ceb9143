import { expect, test } from 'vitest'
import { ResPath } from './ResPath'

const path = new ResPath()

test.each([
  [path.getEffectPicPath('sword', 5), '7_sword_1005'],
  [path.getMapPiecePath('1004', 0, 3), 'res/imgs/map/1004/0_3.jpg'],
  [path.getCharacterPath(92, 120801), 'res/imgs/player/120801'],
  [path.getCharacterPath(90, 'wolf'), 'res/imgs/monster/wolf'],
  [path.getPathBySourceType(4711), ''],
  [path.getIconPath('potion', 'icon.jpg'), 'res/imgs/goods/potion/icon.jpg'],
  [path.getPlatFromPath(null, 'logo.png'), 'res/imgs/platForm/default/logo.png'],
  [path.getPlatFromPath('other', 'logo.png'), 'res/imgs/platForm/other/logo.png'],
  [path.getMoneyPathByType(3), 'icon/ui_moneyIcon2.png'],
  [path.getMoneyPathByType(4), undefined],
])('%s', (made, expected) => {
  expect(made).toBe(expected)
})
