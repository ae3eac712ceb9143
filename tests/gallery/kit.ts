import { companionEquipId, items, pills, skills } from '../../sandbox/content/ids'
import { facade, gameData } from '../../src/core/roots'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { RollPropertyInfo } from '../../src/data/RollPropertyInfo'
import { TipStoneInfo, TipStoneInfoList } from '../../src/data/TipStoneInfoList'
import { RankAwardType } from '../../src/data/templates/RankAwardTemplateList'
import { engine } from '../../src/engine/engine'
import type { Node } from '../../src/engine/Node'
import { AdvanceItem } from '../../src/features/growth/AdvanceItem'
import { ItemInfo } from '../../src/features/player/ItemInfo'
import { SelfPlayerInfo } from '../../src/features/player/SelfPlayerInfo'
import { ChatItemInfo } from '../../src/features/social/ChatItemInfo'
import { filled } from '../../src/net/wire'
import { AwardPanel } from '../../src/ui/common/AwardPanel'
import { AwardZhanChangPanel } from '../../src/ui/common/AwardZhanChangPanel'
import { makeTipBoard } from '../../src/ui/common/board'
import { ChatItemView } from '../../src/ui/common/ChatItemView'
import { ComboBoxList } from '../../src/ui/common/ComboBoxList'
import { CooldownMaskNode } from '../../src/ui/common/CooldownMaskNode'
import { GoodsProgressCell } from '../../src/ui/common/GoodsProgressCell'
import { InputLabelController } from '../../src/ui/common/InputLabelController'
import { ItemGrid } from '../../src/ui/common/ItemGrid'
import { NumberPanel, NumberUse } from '../../src/ui/common/NumberPanel'
import { PageDotView } from '../../src/ui/common/PageDotView'
import { Money } from '../../src/ui/common/pay'
import { SkillGrid } from '../../src/ui/common/SkillGrid'
import { StarView } from '../../src/ui/common/StarView'
import { TabGroup } from '../../src/ui/common/TabGroup'
import { TabSheetButton, TabSheetStyle } from '../../src/ui/common/TabSheetButton'
import { AdvanceEquipTip } from '../../src/ui/tips/AdvanceEquipTip'
import { DanFlashTip } from '../../src/ui/tips/DanFlashTip'
import { FlashTip } from '../../src/ui/tips/FlashTip'
import { PlayerMenuTip } from '../../src/ui/tips/PlayerMenuTip'
import { ShenBingFlashTip } from '../../src/ui/tips/ShenBingFlashTip'
import { StringTip } from '../../src/ui/tips/StringTip'
import { playOn, Sheet } from './Sheet'

const { bagType_bagEquip: EQUIPMENT_BAG, bagType_equip: WORN, style_Horse: MOUNT } = CommonStaticType
/** God weapons are listed among the outfits, with this type. */
const GOD_WEAPON_OUTFIT_TYPE = 1
const SADDLE = companionEquipId('mount', 1)
/** Items of appearance equipment keep their stars in `quality`, and their quality in `qhLevel`. */
const SADDLE_LOOK = { quality: 23, qhLevel: 1 }
const FACE_ATLAS = 'res/GameUI/face/face.png'

/** Frames until all pictures of a sheet are loaded, one after the other. */
const LOADING_FRAMES = 80

/** Makes a player of middle level, and an empty gallery sheet that lies below all panels. */
async function startSheet() {
  facade.descriptTable.init(await engine.files.loadBytes(facade.resPath.getDescriptPath()))
  const self = { userId: 1, level: 50, career: 1, vipLevel: 1, nick: '青云子' }
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), self)
  const sheet = new Sheet(1, 1)
  facade.layerManager.mapLayer.addChild(sheet)
  return sheet
}

const getTemplate = (id: number) => gameData.allTemplates.itemTemplateList.getItem(id)!
const getSkill = (id: number) => gameData.allTemplates.skillTemplateList.getSkill(id)!

function makeItem(templateId: number, values: Partial<ItemInfo> = {}) {
  const item = new ItemInfo()
  item.setTemplateId(templateId)
  return Object.assign(item, { count: 1, bagType: 1 }, values)
}

/** Re-rolled properties of a piece of equipment, one of each quality. */
function makeRolls(count: number) {
  const rolls = [1, 2, 8, 9, 10].slice(0, count).map((id, i) => {
    return [i + 1, filled(RollPropertyInfo, { id, value: 40 * 3 ** i, quality: i + 1, star: i + 2 })] as const
  })
  return new Map(rolls)
}

function place<T extends Node>(sheet: Sheet, node: T, x: number, y: number) {
  node.setPosition(x, y)
  sheet.addChild(node)
  return node
}

/** Shows a cell in each of its states. */
function showCells(sheet: Sheet) {
  const cells: ((grid: ItemGrid) => void)[] = [
    grid => grid.setItemInfo(makeItem(items.healingPotion, { count: 12 })),
    grid => grid.setItemInfo(makeItem(items.strengthStone, { count: 123456 })),
    grid => {
      grid.setIsShowQHLevel(true)
      grid.setItemInfo(makeItem(items.ironSword, { qhLevel: 12 }))
    },
    grid => {
      grid.setItemInfo(makeItem(items.jadeSword))
      grid.setEquipFlagType(2)
    },
    grid => grid.setItemInfo(makeItem(SADDLE, SADDLE_LOOK)),
    grid => {
      grid.setItemTemplateInfo(getTemplate(items.woodenBox))
      grid.setNeedCount(3, 5)
    },
    grid => {
      grid.setItemTemplateInfo(getTemplate(items.woodenBox))
      grid.setNeedCount(12345, 50)
      grid.setGray(true)
    },
    grid => grid.setItemInfo(null),
  ]
  cells.forEach((fill, i) => {
    const grid = place(sheet, new ItemGrid(true), 40 + i * 92, 500)
    fill(grid)
  })
  const skillLevels = [0, 3, 12]
  skillLevels.forEach((level, i) => {
    const grid = place(sheet, new SkillGrid(true), 84 + i * 96, 430)
    grid.setSkillTemplateInfo(getSkill(skills.swordWave.id + i))
    grid.setLevel(level)
  })
  place(sheet, new StarView(), 460, 430).setInfo(5, 3, 2)
}

function showTabs(sheet: Sheet) {
  const { vertical, small, smallVertical, withCount, wide } = TabSheetStyle
  for (const { style, x, y, hasRedDot = false, isSelected = false } of [
    { style: vertical, x: 80, y: 250, hasRedDot: true },
    { style: small, x: 150, y: 290, isSelected: true },
    { style: smallVertical, x: 380, y: 210 },
    { style: withCount, x: 480, y: 260, isSelected: true },
    { style: wide, x: 150, y: 180, hasRedDot: true },
  ]) {
    const button = place(sheet, new TabSheetButton(style), x, y)
    button.setLabel('活动')
    button.setLabel2('12')
    button.setShowPop(hasRedDot)
    button.setSelected(isSelected)
    if (style === wide) button.setFlagImg()
  }
  const rows = ['坐骑', '仙宠', '飞羽', '足迹', '法宝'].map(
    (title, i) => [i, title, `icon/ui_waixingIcon${i + 1}.png`, true, i === 3 ? 65 : 1] as const,
  )
  const group = place(sheet, new TabGroup(1, rows, null, null), 820, 580)
  group.setTabIndex(1)
  group.setShowPop(0, true)
  group.setBtnFlagImg(4, 'flag/ui_doubleFlag.png')
}

function showFlashTips(sheet: Sheet) {
  const gems = new TipStoneInfoList(50)
  for (const [i, stoneType] of [1, 2, 4].entries()) {
    const template = gameData.allTemplates.baoShiTemplateList.getTemplateByTypeAndLv(stoneType, 3)
    const gem = { stoneType, openLevel: 40 + i * 10, stoneLevel: 3, template }
    gems.stoneList.push(Object.assign(new TipStoneInfo(), gem))
  }
  const weapon = makeItem(items.ironSword, { qhLevel: 7, rollProperty: makeRolls(3) })
  place(sheet, new FlashTip(), 20, 230).setItemInfo(weapon, gems)
  place(sheet, new FlashTip(), 392, 230).setItemTemplateInfo(getTemplate(items.healingPotion))
  place(sheet, new FlashTip(), 764, 230).setSkillTemplateInfo(getSkill(skills.swordWave.id), 0, 2)
}

const chatMessages: readonly (readonly [player: object, message: string])[] = [
  [{ userId: 7, nick: '月下独酌', career: 2, vipLevel: 3 }, '有人一起打[0xFFF45C]世界BOSS[-]吗？#aa#ac'],
  [{ userId: 1, nick: '青云子', career: 1 }, '来了来了，等我换好装备就出发，顺便把昨天捡到的东西卖掉#ba'],
  [{ userId: 8, nick: '剑指苍穹', career: 1, vipLevel: 6 }, ' voice|1|12|a.3gp'],
  [{ userId: 1, nick: '青云子', career: 1 }, ' voice|0|5|a.3gp'],
  [{ userId: 9, nick: '云中客', career: 1, gm: 1 }, '换{9$0$0$icon/ui_moneyIcon1.png$0$0$0$0}的来'],
  [{}, '系统维护将于今晚三点开始，请大家提前下线。'],
]

function showChat(sheet: Sheet, x: number, width: number) {
  place(sheet, makeTipBoard(width + 20, 620), x - 10, 10)
  let y = 620
  for (const [player, message] of chatMessages) {
    const info = Object.assign(new ChatItemInfo(), { message })
    Object.assign(info.playerInfo, player)
    const view = place(sheet, new ChatItemView(width), x, y)
    view.setCharInfo(info)
    y -= view.getHeight()
  }
}

const RULES_TEXT =
  '[0xFFF45C]活动规则[-]\n1. 每天[0x00FF00]19:00[-]开启，持续三十分钟。\n2. 击败对手获得积分，积分越高奖励越丰厚。\n3. 活动结束后奖励以邮件发放。#aa'

/** The widgets, tips and messages that all panels use. */
export const kitSheets = {
  async cells() {
    const sheet = await startSheet()
    place(sheet, makeTipBoard(780, 600), 20, 20)
    showCells(sheet)
    showTabs(sheet)
    await playOn(LOADING_FRAMES)
  },

  async flashTips() {
    showFlashTips(await startSheet())
    await playOn(LOADING_FRAMES)
  },

  /** The tips of everything that is upgraded with stars: pills, god weapons, the equipment of a mount. */
  async growthTips() {
    const sheet = await startSheet()
    const pill = getTemplate(pills.growth.mount)
    place(sheet, new DanFlashTip(), 20, 230).setItemTemplateInfo(pill, MOUNT, 7, 10)
    const [weapon] = gameData.allTemplates.fashionTemplateList.listbyType.get(GOD_WEAPON_OUTFIT_TYPE)!
    place(sheet, new ShenBingFlashTip(), 392, 230).setInfo(weapon!, 3)
    place(sheet, new AdvanceEquipTip(), 764, 190).setInfo(
      getTemplate(SADDLE),
      SADDLE_LOOK.quality,
      SADDLE_LOOK.qhLevel,
    )
    await playOn(LOADING_FRAMES)
  },

  async controls() {
    const sheet = await startSheet()
    place(sheet, makeTipBoard(500, 300), 20, 320)
    const input = new InputLabelController({ x: 50, y: 560 }, { width: 300, height: 36 }, sheet)
    input.setString('你好，世界')
    place(sheet, new PageDotView(4), 200, 500).setPage(2)
    place(sheet, new GoodsProgressCell(), 60, 360)
    const cell = place(sheet, new SkillGrid(true), 400, 440)
    cell.setSkillTemplateInfo(getSkill(skills.swordWave.id))
    new CooldownMaskNode(cell, { width: 86, height: 86 }).start(3000)
    new ComboBoxList(['按等级', '按贡献', '按战力'], 160, { x: 150, y: -100 })
    await playOn(LOADING_FRAMES)
  },

  async itemTip() {
    await startSheet()
    const worn = makeItem(items.ironSword, { bagType: WORN, qhLevel: 7, rollProperty: makeRolls(5) })
    gameData.itemInfoList.bagTypeList[WORN]!.push(worn)
    const better = makeItem(items.jadeSword, { bagType: EQUIPMENT_BAG, rollProperty: makeRolls(5) })
    facade.tipsManager.showBagItemTip(better)
    await playOn(LOADING_FRAMES)
  },

  async mountTip() {
    await startSheet()
    gameData.advanceItemList.list.set(MOUNT, Object.assign(new AdvanceItem(), { type: MOUNT, starCount: 20 }))
    facade.tipsManager.showBagItemTip(makeItem(SADDLE, SADDLE_LOOK))
    await playOn(LOADING_FRAMES)
  },

  async keypad() {
    await startSheet()
    const potion = getTemplate(items.healingPotion)
    const { buy } = NumberUse
    const price = 50
    const count = 1
    const unlimited = 0
    const potionsPerPurchase = 5
    facade.layerManager.showPanel(
      new NumberPanel(buy, potion, price, Money.diamonds, count, unlimited, null, null, potionsPerPurchase),
    )
    await playOn(LOADING_FRAMES)
  },

  async awards() {
    const sheet = await startSheet()
    const { healingPotion, strengthStone, skinStone, godIron, woodenBox, luckyBag } = items
    const awards = [healingPotion, strengthStone, skinStone, godIron, woodenBox, luckyBag]
    const entries = awards.map((id, i) => [id, 10 ** i] as const)
    place(sheet, new AwardPanel('通关奖励', entries, null, true), 20, 60)
    place(sheet, new AwardPanel('活动奖励', entries.slice(0, 2), '奖励发放到个人邮箱'), 520, 60)
    await playOn(LOADING_FRAMES)
  },

  async rankAwards() {
    await startSheet()
    const rows = gameData.allTemplates.rankAwardTemplateList.getTypeList(RankAwardType.duel)!.slice(0, 6)
    const owner = { hideAwardZhanChangPanel() {} }
    // The panel says that these rewards arrive by mail.
    const panel = new AwardZhanChangPanel(owner, RankAwardType.clubWar, '斗神坛奖励', rows)
    facade.layerManager.showPanel(panel)
    await playOn(LOADING_FRAMES)
  },

  async chat() {
    const sheet = await startSheet()
    await engine.files.loadAtlas(FACE_ATLAS)
    showChat(sheet, 20, 390)
    showChat(sheet, 460, 542)
    await playOn(LOADING_FRAMES)
  },

  async messages() {
    const sheet = await startSheet()
    const { tipsManager } = facade
    await engine.files.loadAtlas(FACE_ATLAS)
    gameData.selfPlayerInfo!.level = 44
    facade.panels.add({ PlayerMenuTip })
    tipsManager.showPlayerMenuTip(1, { userId: 9, serverId: 1, level: 50, vipLevel: 0 }, { x: 20, y: 350 })
    place(sheet, new StringTip(420), 260, 150).setString(RULES_TEXT)
    for (const text of [
      '获得[0x008AB4]强化石 x2[-]',
      '性别不符',
      '铜币不足，出售物品或者挑战副本可以获得更多铜币',
    ]) {
      tipsManager.quickTip.show(text)
    }
    tipsManager.quickTip.showScene('[青云子]已经连续战胜5人，无可匹敌！')
    tipsManager.quickTip.showNotice('恭喜[0xFFF45C]青云子[-]将[0xFFF45C]坐骑[-]进阶到[0x9B0DB4]三阶2星[-]！')
    await playOn(LOADING_FRAMES)
  },

  async faces() {
    await startSheet()
    await engine.files.loadAtlas(FACE_ATLAS)
    facade.tipsManager.showFaceTip({ x: gameData.winWidth - 380, y: 82 })
    await playOn(LOADING_FRAMES)
  },
}
