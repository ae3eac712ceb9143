import { beforeEach, describe, expect, test, vi } from 'vitest'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { Finger } from '../../../tests/support/Finger'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { fillTable } from '../../../tests/support/fillTable'
import { loadInterface } from '../../../tests/support/loadInterface'
import { readScreen } from '../../../tests/support/readScreen'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { PropertyValue } from '../../data/PropertyValue'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { RollPropertyInfo } from '../../data/RollPropertyInfo'
import { EquipTemplateInfo } from '../../data/templates/EquipTemplateInfo'
import { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { Node } from '../../engine/Node'
import { AdvanceEquipInfo } from '../../features/growth/AdvanceEquipInfo'
import { AdvanceItem } from '../../features/growth/AdvanceItem'
import { ItemInfo } from '../../features/player/ItemInfo'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import { filled } from '../../net/wire'
import type { UIPanelContainer } from '../layers/UIPanelContainer'
import type { QVImageView } from '../widgets/QVImageView'
import type { QVLabel } from '../widgets/QVLabel'

const SHOES = 8
const SADDLE = 211
const { bagType_common, bagType_bagEquip, bagType_equip } = CommonStaticType

let server: FakeServer
let quickTips: string[]
const initTabs = vi.fn()

beforeEach(async () => {
  server = FakeServer.connect()
  await loadInterface()
  fillAllTables()
  const shoes = [2, 3, 4].map(quality =>
    filled(EquipTemplateInfo, {
      templateId: quality,
      categoryId: SHOES,
      name: `${quality}品鞋`,
      quality,
      basePropertyList: [new PropertyValue(1, 120)],
    }),
  )
  const potion = { templateId: 10, categoryId: 1101, sellPrice: 5, sellType: 1, name: '仙丹' }
  const saddle = {
    templateId: 20,
    categoryId: SADDLE,
    name: '鞍',
    quality: 1,
    propertys: [0, 0, 1, 40, 8, 10, 0, 0],
  }
  fillTable(gameData.allTemplates.itemTemplateList, [
    ...shoes,
    filled(ItemTemplateInfo, potion),
    filled(ItemTemplateInfo, saddle),
  ])
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), { level: 48, career: 1 })
  quickTips = recordTips()
  initTabs.mockClear()
  facade.layerManager.uiPanelContainer = { initTabs } as unknown as UIPanelContainer
})

function hold(templateId: number, bagType: number, values: Partial<ItemInfo> = {}) {
  const item = new ItemInfo()
  item.setTemplateId(templateId)
  Object.assign(item, { id: 100 + templateId, count: 1, bagType }, values)
  gameData.itemInfoList.bagTypeList[bagType]!.push(item)
  return item
}

const tip = () => facade.layerManager.panelLayer.children.at(-1)!
const child = <T extends Node>(name: string) => tip().getChildByName<T>(name)!
const caption = (name: string) => child<QVLabel>(name).text
const press = (name: string) => new Finger().press(child(name))
const texts = () => readScreen(facade.layerManager.panelLayer).map(({ text }) => text)

describe('the tip of a piece of equipment', () => {
  const EQUIP = request(ProtocolCodes.ITEM_MOVEEQUIP, '02 00000000 00000067')
  const FUSE = request(ProtocolCodes.ITEM_EQUIP_FUSION, '00000000 00000067')

  test.each([
    ['the slot is empty', null, ['装备', true, '熔炼', false], [EQUIP]],
    ['the worn piece is worse', 2, ['装备', true, '熔炼', false], [FUSE]],
    ['the worn piece is as good', 3, ['洗炼', true, '熔炼', true], []],
    ['the worn piece is better', 4, ['洗炼', false, '熔炼', true], []],
  ])('has the right buttons when %s', (_case, worn, buttons, requests) => {
    if (worn) hold(worn, bagType_equip)
    const washed = recordEvents(facade.dispatcher, 'weapon_showXiLianPanel')
    const item = hold(3, bagType_bagEquip)
    facade.tipsManager.showBagItemTip(item)
    const isOn = (name: string) => child<QVImageView>(name).isTouchEnabled()
    expect([caption('btnLabel1'), isOn('tipBtn1'), caption('btnLabel2'), isOn('tipBtn2')]).toEqual(buttons)
    expect(texts().includes(`${worn}品鞋`)).toBe(worn !== null)
    const before = server.takeRequests().length
    press('tipBtn1')
    expect([before, server.takeRequests()]).toEqual([0, requests])
    expect(washed).toEqual(worn === 3 ? [['weapon_showXiLianPanel', item]] : [])
  })

  test('lists the base, strengthening and re-rolled properties', () => {
    const rolls = [2, 5].map(
      slot => [slot, filled(RollPropertyInfo, { id: 8, value: 70, quality: 2, star: 4 })] as const,
    )
    const item = hold(3, bagType_bagEquip, { qhLevel: 1, rollProperty: new Map(rolls) })
    facade.tipsManager.showBagItemTip(item)
    const lines = texts()
    const added = gameData.allTemplates.strengthPropertyTemplateList.getInfo(SHOES, 1)!.propertyAdd
    expect(lines).toContain('攻击： ')
    expect(lines).toContain('120    ')
    expect(lines.some(text => text.startsWith('+'))).toBe(added.some(({ id }) => id === 1))
    expect(lines.filter(text => text === '生命+70')).toHaveLength(2)
    const empty = '洗炼获得新属性'
    expect(lines).not.toContain(empty)
    facade.tipsManager.showItemFlashTip(item, { x: 100, y: 100 })
    const flashLines = readScreen(facade.layerManager.topLayer).map(({ text }) => text)
    expect(flashLines.filter(text => text === empty)).toHaveLength(3)
  })

  test.each(['tipBtn1', 'tipBtn2'])('does nothing but close when %s is pressed for a worn piece', button => {
    const act = ['useItem', 'sellItem'] as const
    const acts = act.map(name => vi.spyOn(facade.itemTester, name).mockImplementation(() => {}))
    facade.tipsManager.showBagItemTip(hold(3, bagType_equip))
    press(button)
    expect([...acts.flatMap(({ mock }) => mock.calls), ...server.takeRequests()]).toEqual([])
    expect(facade.layerManager.panelLayer.children).toEqual([])
  })

  test('puts the piece on when the tutorial presses its button', () => {
    facade.tipsManager.showBagItemTip(hold(3, bagType_bagEquip))
    facade.dispatcher.tell(EventNames.guide_clickXiLianBtn)
    expect(server.takeRequests()).toEqual([EQUIP])
    expect(facade.layerManager.panelLayer.children).toEqual([])
  })

  test.each([
    [47, ['48级开放'], 0],
    [48, [], 1],
  ])('opens the furnace only from the required level on: at level %d', (level, tips, opened) => {
    gameData.selfPlayerInfo!.level = level
    hold(3, bagType_equip)
    facade.tipsManager.showBagItemTip(hold(3, bagType_bagEquip))
    press('tipBtn2')
    expect([quickTips, initTabs.mock.calls.length]).toEqual([tips, opened])
    expect(facade.layerManager.panelLayer.children).toEqual([])
  })
})

test('the tip of a usable item has buttons to use and sell it, and closes only with a button', () => {
  const use = vi.spyOn(facade.itemTester, 'useItem').mockImplementation(() => {})
  const item = hold(10, bagType_common)
  facade.tipsManager.showBagItemTip(item)
  expect([caption('btnLabel1'), caption('btnLabel2')]).toEqual(['使用', '出售'])
  new Finger().tap(tip().x + tip().width / 2, tip().y + 100)
  expect(facade.layerManager.panelLayer.children).toHaveLength(2)
  press('tipBtn1')
  expect([use.mock.calls, facade.layerManager.panelLayer.children]).toEqual([[[item]], []])
})

describe('the tip of equipment for a mount', () => {
  const rider = new AdvanceItem()

  beforeEach(() => {
    rider.equipList.clear()
    Object.assign(rider, { type: CommonStaticType.style_Horse, starCount: 23 })
    gameData.advanceItemList.list.set(rider.type, rider)
  })

  /** Puts on a piece with a combat power of 500 per star. */
  const wear = (star: number) =>
    rider.equipList.set(1, Object.assign(new AdvanceEquipInfo(), { star, quality: 0 }))
  const open = () =>
    facade.tipsManager.showBagItemTip(hold(20, bagType_bagEquip, { quality: 23, qhLevel: 1 }))
  const USE = request(ProtocolCodes.ITEM_USE, '00000000 00000078 02 00000001')

  test.each([
    ['for an empty slot', null, 23, ['（可使用）'], [USE], []],
    ['better than the worn piece', 20, 23, ['（可使用）', '+7250'], [USE], []],
    ['worse than the worn piece', 40, 23, ['-13250'], [], ['装备品阶较低，只能熔炼掉!']],
    ['that requires a higher star', null, 20, ['（五阶3星可用）'], [], ['请先提升坐骑品阶']],
  ])('compares and puts on a piece: %s', (_case, worn, starCount, shown, requests, tips) => {
    rider.starCount = starCount
    if (worn) wear(worn)
    open()
    const lines = texts()
    expect(lines).toEqual(expect.arrayContaining(['鞍·传说', '战力：17250', '1380', ...shown]))
    expect(lines.filter(text => /^[+-]|可/.test(text))).toEqual(shown)
    press('tipBtn1')
    expect([server.takeRequests(), quickTips]).toEqual([requests, tips])
    expect(facade.layerManager.panelLayer.children).toEqual([])
  })

  test('has no buttons while a cell is pressed', () => {
    facade.tipsManager.showItemFlashTip(hold(20, bagType_common, { quality: 23 }), { x: 100, y: 100 })
    const lines = readScreen(facade.layerManager.topLayer).map(({ text }) => text)
    expect(lines).not.toContain('使用')
    facade.dispatcher.tell(EventNames.guide_equipRiderEquip)
    expect(server.takeRequests()).toEqual([])
  })

  test('puts the piece on when the tutorial presses its button', () => {
    open()
    facade.dispatcher.tell(EventNames.guide_equipRiderEquip)
    expect(server.takeRequests()).toEqual([USE])
  })
})
