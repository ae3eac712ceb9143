import { figurePictures, items } from '../../sandbox/content/ids'
import { followBoard, rankColumns, rankList } from '../../sandbox/content/layouts/kit/follow'
import {
  bar,
  button,
  group,
  type Items,
  image,
  label,
  panel,
} from '../../sandbox/content/layouts/kit/notation'
import { innerBoard, textButton } from '../../sandbox/content/layouts/kit/parts'
import { styles } from '../../sandbox/content/layouts/kit/styles'
import { facade, gameData } from '../../src/core/roots'
import { ColorType } from '../../src/data/ColorType'
import { ShopLimitTemplateInfo, ShopTemplateInfo } from '../../src/data/templates/ShopTemplateList'
import type { Node } from '../../src/engine/Node'
import { SelfPlayerInfo } from '../../src/features/player/SelfPlayerInfo'
import { filled } from '../../src/net/wire'
import { FootShowEffect } from '../../src/render/FootShowEffect'
import { AwardBoxes } from '../../src/ui/common/AwardBoxes'
import { FollowClubBossItem } from '../../src/ui/common/FollowClubBossItem'
import { MoneyBar, MoneyView } from '../../src/ui/common/MoneyView'
import { Money } from '../../src/ui/common/pay'
import { RowList } from '../../src/ui/common/RowList'
import { ShopItemView } from '../../src/ui/common/ShopItemView'
import { showClaim } from '../../src/ui/common/showClaim'
import { showPodium } from '../../src/ui/common/showFigure'
import { showItems } from '../../src/ui/common/showItem'
import { VipBadgeView } from '../../src/ui/common/VipBadgeView'
import { QVNode } from '../../src/ui/widgets/QVNode'
import { playOn, Sheet } from './Sheet'

/** Frames until all pictures of a sheet are loaded. */
const LOADING_FRAMES = 120
const CELL_NUMBERS = [1, 2, 3, 4]

/** Builds a view from a small layout. */
function build(width: number, height: number, ...items: Items) {
  return facade.uiCreator.create(panel(width, height, ...items), new QVNode())
}

function place<T extends Node>(sheet: Sheet, node: T, x: number, y: number) {
  node.setPosition(x, y)
  sheet.addChild(node)
  return node
}

function startSheet() {
  const self = { userId: 1, level: 50, career: 1, vipLevel: 1, nick: '青云子' }
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), self)
  gameData.selfPlayerInfo.moneyInfo.list = [1234567, 8800, 123456789, 0, 0, 45600]
  return new Sheet(1, 1)
}

const getTemplate = (id: number) => gameData.allTemplates.itemTemplateList.getItem(id)!

/** Shows an item of the shop in each of its states: on sale, limited, for higher levels and sold out. */
function showGoods(sheet: Sheet) {
  const { healingPotion, strengthStone, woodenBox, luckyToken } = items
  const [potion, stone, box, token] = [healingPotion, strengthStone, woodenBox, luckyToken].map(getTemplate)
  const common = { id: 1, amount: 1, price: 50, payType: Money.anyDiamonds }
  const rows = [
    filled(ShopTemplateInfo, { ...common, itemTemplateInfo: potion, payType: Money.diamonds }),
    filled(ShopLimitTemplateInfo, { ...common, itemTemplateInfo: stone, limitBuyCount: 3, amount: 10 }),
    filled(ShopLimitTemplateInfo, { ...common, itemTemplateInfo: box, limitBuyCount: 5, needLevel: 60 }),
    filled(ShopLimitTemplateInfo, { ...common, itemTemplateInfo: token, limitBuyCount: 0 }),
  ]
  rows.forEach((row, i) => {
    place(sheet, new ShopItemView(row), i * 284, 385)
  })
}

function showRewardBoxes(sheet: Sheet) {
  const view = build(
    560,
    130,
    innerBoard(0, 0, 560, 130),
    bar('bar', 'bar/ui_jadeBar', 280, 56, 480),
    CELL_NUMBERS.map(i => [
      button(`box${i}`, 'icon/ui_boxIcon', 40 + i * 115, 78),
      label(`need${i}`, 40 + i * 115, 24, styles.note, 'centre'),
    ]),
  )
  const boxes = new AwardBoxes(view, {
    requestId: 'boxes',
    caption: 'need#',
    bar: 'bar',
    title: ({ need }) => `${need}`,
    claim() {},
  })
  const needs = [10, 20, 30, 40, 50]
  boxes.show(
    needs.map((need, id) => ({ id, need, awards: [], isClaimed: id === 0 || id === 2 })),
    35,
  )
  place(sheet, view, 20, 230)
}

function showClaimButtons(sheet: Sheet) {
  for (const [i, claim] of (['unearned', 'ready', 'claimed'] as const).entries()) {
    const row = build(
      372,
      98,
      innerBoard(0, 0, 372, 98),
      CELL_NUMBERS.map(n => image(`cell${n}`, 'cell/ui_cell1', n * 90 - 39, 49)),
      textButton('getBtn', 286, 49, { width: 130 }),
      image('stamp', 'flag/ui_acceptedFlag', 286, 49),
    )
    showItems(
      row,
      'cell',
      [
        [items.strengthStone, 5],
        [items.copper, 20000],
      ],
      { max: 2 },
    )
    showClaim(row, claim, { button: 'getBtn', stamp: 'stamp', unearned: '前 往' })
    place(sheet, row, i * 378, 5)
  }
}

function showRankList(sheet: Sheet) {
  const board = build(
    262,
    250,
    followBoard(250, { title: '伤害排名越高奖励越好' }),
    rankList('rankPanel', 250),
    rankColumns({ rank: 'rank', name: 'name', value: 'value' }),
  )
  board.setTexts({
    rank: ['10+', ColorType.lightGreen],
    name: ['青云子', ColorType.lightGreen],
    value: ['3200', ColorType.lightGreen],
  })
  const ranks = new RowList(board, 'rankPanel', {
    make: () => new FollowClubBossItem(),
    fill: (row, fighter: { nick: string; damage: number }, i) => row.setData(i + 1, fighter),
  })
  ranks.show(
    ['月下独酌', '剑指苍穹的你', '云中客', '听雪楼主', '白衣卿相', '一'].map((nick, i) => ({
      nick,
      damage: 12345678 >> (i * 2),
    })),
  )
  place(sheet, board, 868, 118)
}

function showWinnersPodium(sheet: Sheet) {
  const view = build(
    286,
    220,
    innerBoard(0, 0, 286, 220),
    [1, 2, 3].map(i => [
      group(`figure${i}`, i * 92 - 40, 80, 1, 1),
      label(`name${i}`, i * 92 - 40, 50, styles.note, 'centre'),
      label(`value${i}`, i * 92 - 40, 22, styles.note, 'centre'),
    ]),
  )
  const winners = [
    { name: '月下独酌', value: 98765, player: figurePictures.fireSparrow },
    { name: '剑指苍穹', value: 54321, player: gameData.selfPlayerInfo! },
  ]
  showPodium(view, winners, { name: 'name#', value: 'value#', figure: 'figure#' }, { scale: 0.8 })
  place(sheet, view, 575, 110)
}

export const panelSheets = {
  /** The parts of which panels are made. */
  async pieces() {
    const sheet = startSheet()
    showGoods(sheet)
    showRewardBoxes(sheet)
    showClaimButtons(sheet)
    showRankList(sheet)
    showWinnersPodium(sheet)
    await playOn(LOADING_FRAMES)
  },

  async moneyBars() {
    const sheet = startSheet()
    for (const [i, type] of Object.values(MoneyBar).entries())
      place(sheet, new MoneyView(type), 100, 500 - i * 90)
    place(sheet, new VipBadgeView(), 800, 500)
    place(sheet, new VipBadgeView(), 900, 500).setLevelLabel(12)
    place(sheet, new FootShowEffect(1), 700, 300)
    await playOn(LOADING_FRAMES)
  },
}
