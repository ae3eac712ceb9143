import { expect, vi } from 'vitest'
import { companionEquipId, pills } from '../../../../sandbox/content/ids'
import { advanceProgressOf } from '../../../../sandbox/server/advance'
import { countMoney } from '../../../../sandbox/server/money'
import { starsOf } from '../../../../sandbox/server/stars'
import { Finger } from '../../../../tests/support/Finger'
import { findNode } from '../../../../tests/support/findNode'
import type { Game } from '../../../../tests/support/Game'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { muteServer } from '../../../../tests/support/muteServer'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import type { NumberView } from '../../../ui/common/NumberView'
import type { QVImageView } from '../../../ui/widgets/QVImageView'
import type { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVSprite } from '../../../ui/widgets/QVSprite'

const {
  style_Horse: MOUNT,
  style_Wind: WINGS,
  style_Foot: FOOT_PRINT,
  style_FaBao: TREASURE,
} = CommonStaticType
const { advance, property } = PanelTabType
const SADDLE = companionEquipId('mount', 1)

const textOf = (game: Game, name: string) => game.find<QVLabel>(name)!.text
const numberOf = (game: Game, name: string) => Number(textOf(game, name))
const canPress = (game: Game, name: string) => game.find<QVImageView>(name)!.isTouchEnabled()

play('buying missing materials costs as many diamonds as the question says', async game => {
  const { role } = await game.enter('云中鹤')
  await game.openTab(advance)
  await game.see('追风灵鹿')
  expect([canPress(game, 'upBtn'), canPress(game, 'buyBtn')]).toEqual([false, true])
  await game.step(60)
  await game.photograph('advance-mount')

  // The player looks at the next stage first.
  await game.press('rightBtn')
  await game.see('瑶池神鹿')
  await game.see('未激活')
  const diamonds = countMoney(role, 'anyDiamonds')
  await game.press('buyBtn')
  await game.see('260钻石')
  await game.photograph('advance-question')
  await game.pressText('确定')
  await game.see('骑乘中')
  await game.step(60)
  expect([starsOf(role).get(MOUNT), diamonds - countMoney(role, 'anyDiamonds')]).toEqual([21, 260])
  expect(game.texts()).not.toContain('未激活')
  await game.photograph('advance-new-stage')
})

play('agreeing to the price of one star does not buy the next one', async game => {
  const { role } = await game.enter('云中鹤')
  await game.openTab(advance)
  await game.press('buyBtn')
  await game.see('260钻石')
  role.inventory.add([
    [pills.advance.mount, 8],
    [pills.ascension.mount, 2],
  ])
  facade.selfDataMessageSender.requestSelfData()
  await game.until('the pills', () => canPress(game, 'upBtn'))
  facade.fashionMessageSender.sendAdvanceUp(MOUNT, false)
  await game.see('瑶池神鹿')
  const diamonds = countMoney(role, 'anyDiamonds')
  await game.pressText('确定')
  await game.step(60)
  expect([starsOf(role).get(MOUNT), countMoney(role, 'anyDiamonds')]).toEqual([21, diamonds])
})

play('the player is asked before he pays diamonds, even if the shop lists no price', async game => {
  const { role } = await game.enter('云中鹤')
  vi.spyOn(gameData.allTemplates.shopTemplateList, 'getZuanshiShopItemByTempId').mockReturnValue(undefined)
  await game.openTab(advance)
  const diamonds = countMoney(role, 'anyDiamonds')
  await game.press('buyBtn')
  await game.see('补足材料')
  expect(countMoney(role, 'anyDiamonds')).toBe(diamonds)
})

play('opening the window again before the server answers buys no second star', async game => {
  const player = await game.enter('云中鹤')
  const diamonds = countMoney(player.role, 'anyDiamonds')
  const answer = holdAnswers(player)
  await game.openTab(advance)
  await game.press('buyBtn')
  await game.see('260钻石')
  await game.pressText('确定')
  await game.press('closeBtn')
  await game.openTab(advance)
  await game.press('buyBtn')
  await game.see('请稍候')
  answer()
  await game.step(60)
  expect(starsOf(player.role).get(MOUNT)).toBe(21)
  expect(countMoney(player.role, 'anyDiamonds')).toBe(diamonds - 260)
})

play('the buttons for the next star are gone at the highest stage', async game => {
  const { role } = await game.enter('云中鹤')
  await game.openTab(advance, 3)
  await game.see('进阶')
  await game.press('upBtn')
  await game.see('更高阶数敬请期待')
  expect(starsOf(role).get(WINGS)).toBe(30)
  for (const name of ['upBtn', 'buyBtn', 'upBtnLabel', 'moneyLabel']) expect(game.find(name)).toBeNull()
  for (const type of ['仙宠', '足迹', '法宝', '阵灵', '神剑']) {
    await game.pressText(type)
    await game.step(60)
    await game.photograph(`advance-${type}`)
  }
})

play('the two numerals of a late stage stand in the middle of their badge', async game => {
  const veteran = [...game.world.roles.values()].find(({ self }) => self.nick === '云中鹤')!
  starsOf(veteran).set(MOUNT, 60)
  await game.enter('云中鹤')
  await game.openTab(advance)
  await game.see('太古白虎')
  const places = ['stage_label1', 'stage_label2'].map(name => {
    const numeral = game.find<NumberView>(name)!
    return numeral.x + (0.5 - numeral.anchorPoint.x) * numeral.getTotalWidth()
  })
  expect((places[0]! + places[1]!) / 2).toBeCloseTo(game.find('stage_iconbg2')!.x, 0)
})

play('a companion eats only as many pills as its stage allows, even after two presses', async game => {
  const { role } = await game.enter('云中鹤')
  await game.openTab(advance)
  await game.step(30)
  const pill = game.find('danIcon1')!
  const count = game.find<QVLabel>('numLabel1')!
  expect([count.text, advanceProgressOf(role, MOUNT).qiangNeng]).toEqual(['8', 35])
  new Finger().press(pill)
  new Finger().press(pill)
  // The other kind of pill is pressed at the same time.
  new Finger().press(game.find('danIcon2')!)
  await game.until('the pills are eaten', () => count.text === '3')
  await game.step(60)
  expect(role.inventory.count(pills.potential.mount)).toBe(3)
  expect(advanceProgressOf(role, MOUNT)).toMatchObject({ qiangNeng: 40, wuxing: 12 })
  // Now that no more can be eaten, holding the icon shows a tip.
  const { x, y } = pill.toScene({ x: 30, y: 30 })
  const finger = new Finger().down(x, y)
  await game.see('坐骑潜能丹')
  await game.see('40/40')
  await game.photograph('advance-pill')
  finger.move([x + 20, y])
  await game.step(2)
  expect(game.texts()).toContain('40/40')
  finger.up(x + 20, y)
  await game.step(2)
  expect(game.texts()).not.toContain('40/40')
})

play('a better saddle replaces the old one, which returns to the bag', async game => {
  const { role } = await game.enter('云中鹤')
  await game.openTab(advance)
  const saddles = () =>
    role.inventory
      .listAll()
      .filter(({ templateId }) => templateId === SADDLE)
      .map(({ quality }) => quality)
      .sort()
  const before = saddles()
  await game.see('可装备')
  const playSound = vi.spyOn(facade.soundManager, 'playSound')
  await game.press('equipCell1')
  expect(playSound).toHaveBeenCalledWith(facade.soundManager.BTN)
  await game.photograph('advance-saddle')
  const countPossible = () => game.texts().filter(text => text === '可装备').length
  const possible = countPossible()
  await game.press('tipBtn1')
  await game.until(
    'the first saddle',
    () => gameData.advanceItemList.getItemByType(MOUNT)!.equipList.size === 1,
  )
  expect(countPossible()).toBe(possible - 1)
  role.inventory.add([[SADDLE, 1, 2, 8]])
  facade.selfDataMessageSender.requestSelfData()
  // The client looks for better equipment after a delay.
  await game.step(100)
  await game.press('equipCell1')
  await game.press('tipBtn1')
  await game.until('the best one', () => advanceProgressOf(role, MOUNT).pieces.get(1)!.star === 8)
  expect(saddles()).toEqual(before)
  await game.step(30)
  await game.photograph('advance-armed')
})

/** Upgrades that add attack. Each function makes the upgrade and returns the gain that the panel promised. */
const steps: Readonly<Record<string, (game: Game) => Promise<number>>> = {
  star: async game => {
    await game.openTab(advance, 4)
    await game.step(30)
    const gain = numberOf(game, 'proPlusValue1')
    await game.press('upBtn')
    return gain
  },
  pill: async game => {
    await game.openTab(advance, 4)
    await game.step(30)
    const attack = numberOf(game, 'proValue1')
    await game.press('danIcon2')
    await game.until('the pills are eaten', () => numberOf(game, 'proValue1') > attack)
    return numberOf(game, 'proValue1') - attack
  },
  saddle: async game => {
    await game.openTab(advance)
    await game.see('可装备')
    await game.press('equipCell1')
    await game.step(10)
    const [attack] = game.texts().slice(-2)
    await game.press('tipBtn1')
    return Number(attack)
  },
  skin: async game => {
    await game.openTab(PanelTabType.huaXing_wing)
    const gain = numberOf(game, 'proPlusValue1')
    await game.press('upBtn')
    return gain
  },
  soul: async game => {
    await game.openTab(PanelTabType.waiGuan_soul, 4)
    const gain = numberOf(game, 'proPlusValue1')
    await game.press('upBtn')
    return gain
  },
}

for (const [name, take] of Object.entries(steps)) {
  play(`a ${name} adds the promised attack to the player’s properties`, async game => {
    await game.enter('云中鹤')
    const readSheet = async () => {
      await game.openTab(property)
      await game.step(70)
      return numberOf(game, 'proValue2')
    }
    const before = await readSheet()
    const gain = await take(game)
    expect(gain).toBeGreaterThan(0)
    await game.step(30)
    expect(await readSheet()).toBe(before + gain)
  })
}

play('a missing answer blocks neither the button nor the logout', async game => {
  const player = await game.enter('云中鹤')
  await game.openTab(advance)
  await game.press('leftBtn')
  const speak = muteServer(player)
  await game.pressText('骑乘')
  await game.step(30)
  speak()
  expect(canPress(game, 'useBtn')).toBe(true)
  await game.pressText('骑乘')
  await game.see('骑乘中')

  await game.press('buyBtn')
  await game.see('260钻石')
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  await game.enter('听雪楼主')
  await game.openTab(advance)
  await game.see('玉角仙鹿')
  expect(game.texts()).not.toContain('260钻石')
})

play('at midnight the flag of the star race moves to the companion of the new day', async game => {
  await game.enter('云中鹤')
  await game.openTab(advance)
  const racing = () => {
    const flame = findNode(game.scene, node => {
      return node instanceof QVSprite && node.getSpriteFrame()?.name === 'flag/ui_huoFlag.png'
    })
    return (flame!.parent!.getChildByName('titleLabel') as QVLabel).text
  }
  expect(racing()).toBe('飞羽')
  await game.skip(24)
  expect(racing()).toBe('足迹')
})

play('the tutorial upgrades only the companion that is shown', async game => {
  const { role } = await game.enter('云中鹤')
  const stars = () => [FOOT_PRINT, TREASURE].map(type => starsOf(role).get(type))
  const raise = async () => {
    facade.dispatcher.tell(EventNames.guide_advanceUp)
    await game.step(10)
    return stars()
  }
  await game.openTab(advance, 4)
  await game.pressText('法宝')
  expect(await raise()).toEqual([1, 13])
  await game.pressText('幻骑')
  expect(await raise()).toEqual([1, 13])
})

play('another player’s companions are shown without buttons to change them', async game => {
  await game.enter('云中鹤')
  const { role } = game.addGuest('听雪楼主').player
  facade.accountMessageSender.sendLook(role.id, role.self.serverId)
  await game.see('听雪楼主(Lv60)')
  for (const [tab, name] of [
    [PanelTabType.lookWaiguan, 'look-advance'],
    [PanelTabType.lookSoul, 'look-soul'],
  ] as const) {
    await game.openTab(tab)
    await game.step(120)
    await game.photograph(name)
    for (const button of ['upBtn', 'buyBtn', 'useBtn', 'leftBtn']) expect(game.find(button)).toBeNull()
  }
  await game.openTab(PanelTabType.lookWaiguan)
  const { x, y } = game.find('danIcon1')!.toScene({ x: 30, y: 30 })
  const finger = new Finger().down(x, y)
  await game.see('12/30')
  finger.up(x, y)
  await game.openTab(advance)
  await game.see('追风灵鹿')
})

play('choosing a companion that the player does not have yet keeps the current page', async game => {
  game.world.addRole('乙', 301, '乙', 1, 12)
  await game.enter('乙')
  await game.openTab(advance)
  await game.see('林间白鹿')
  // The tutorial can open a page whose button is still locked.
  facade.dispatcher.tell(EventNames.common_changeTabIndex, 2)
  await game.see('先完成主线任务才能激活形象!')
  expect(game.texts()).toContain('林间白鹿')
  await game.pressText('仙宠')
  await game.see('竹熊')
  await game.step(60)
  await game.photograph('advance-newcomer')
})

play('a player without companions sees a hint until he wins the first one', async game => {
  const { role } = await game.enter()
  await game.openTab(advance)
  await game.see('先完成主线任务才能激活形象')
  await game.step(200)
  expect(game.texts()).toContain('先完成主线任务才能激活形象!')
  await game.photograph('advance-empty')
  starsOf(role).set(MOUNT, 1)
  facade.selfDataMessageSender.requestSelfData()
  await game.see('林间白鹿')
  expect(game.texts()).not.toContain('先完成主线任务才能激活形象!')
})
