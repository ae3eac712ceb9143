import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { facade, gameData } from '../../src/core/roots'
import { Finger } from '../support/Finger'
import { Game } from '../support/Game'
import { hearTips } from '../support/hearTips'

let game: Game

beforeEach(async () => {
  game = await Game.start()
})

afterEach(() => game.close())

/** As far as the roles of the account, which has some of these levels and careers. */
async function logIn(...roles: [level: number, career: number][]) {
  roles.forEach(([level, career], i) => {
    game.world.addRole('青云', 301, `云中客${i + 1}`, career, level)
  })
  await game.press('accountField')
  await game.write('青云')
  await game.see('青竹1服')
  await game.press('enterBtn')
  await game.see(roles.length > 0 ? '选择角色' : '创建角色')
}

/** Which place is marked, from the top. */
function markedPlace() {
  const mark = game.find('selectedIcon')
  return mark ? (475 - mark.y) / 128 : null
}

describe('the choice of a role', () => {
  test.each([
    ['the first of the best', [30, 45, 45], 1],
    ['the only one', [1], 0],
    ['none without a level', [0, 0], null],
  ])('begins with %s', async (_which, levels, place) => {
    await logIn(...levels.map((level): [number, number] => [level, 1]))
    expect(markedPlace()).toBe(place)
    expect(game.texts().includes('创建角色')).toBe(levels.length < 3)
    if (place !== null) return
    await game.press('enterBtn')
    expect(game.find('randomBtn')).not.toBeNull()
  })

  test('a tap marks another one, and two quick taps enter once', async () => {
    await logIn([30, 1], [20, 2])
    await game.pressText('云中客2')
    expect(markedPlace()).toBe(1)
    const select = vi.spyOn(facade.accountMessageSender, 'sendSelectRole')
    const enter = game.find('enterBtn')!
    new Finger().press(enter)
    new Finger().press(enter)
    await game.until('the world', () => game.world.playing()[0]?.role?.self.nick === '云中客2')
    expect(select).toHaveBeenCalledOnce()
  })

  test('a role goes for good with a word that is exactly right', async () => {
    await logIn([49, 1], [48, 2])
    const names = () => [...game.world.roles.values()].map(({ self }) => self.nick)
    const tips = hearTips()
    const loadImage = vi.spyOn(facade.resourceManager, 'loadImageTo')
    await game.press(
      game.find('itemLayer')!.children[0]!.getChildByName('roleLayer')!.getChildByName('delBtn')!,
    )
    let shown = '请输入内容'
    for (const word of [' 删除', '删除 ', '删 除', '删除']) {
      expect(names()).toContain('云中客1')
      await game.pressText(shown)
      await game.write(word)
      await game.press('btn1__1')
      shown = word
    }
    expect(tips).toEqual(Array(3).fill('请输入"删除"文字'))
    await game.until('the empty place', () => !names().includes('云中客1'))
    expect(names()).toContain('云中客2')
    expect(game.texts()).not.toContain('云中客1')
    expect(markedPlace()).toBe(0)
    expect(loadImage.mock.lastCall![1]).toMatch('roleImg2')
  })

  test('a role that plays on another phone stays, and he reads why', async () => {
    await logIn([20, 1])
    game.addGuest('云中客1')
    const tips = hearTips()
    await game.press('delBtn')
    await game.pressText('请输入内容')
    await game.write('删除')
    await game.press('btn1__1')
    await game.until('a word', () => tips.length > 0)
    await game.see('云中客1')
    expect(tips).toEqual(['该角色正在游戏中，无法删除'])
  })

  test('a role of level 50 stays', async () => {
    await logIn([50, 1])
    expect(game.find('delBtn')).toBeNull()
  })
})

describe('a new role', () => {
  /** The field is drawn above everything else. */
  const shownName = () => game.texts().at(-1)!

  async function nameIt(name: string) {
    await game.press('nameLabel')
    await game.write(name)
  }

  test('gets names that are allowed', async () => {
    await logIn()
    const tips = hearTips()
    const send = vi.spyOn(facade.accountMessageSender, 'sendAccountRoleCreate').mockImplementation(() => {})
    const draw = vi.spyOn(gameData.randomNameInfo!, 'getName')
    draw.mockReturnValueOnce('官方云').mockReturnValueOnce('一二三四五六').mockReturnValueOnce('青云子')
    await game.press('randomBtn')
    expect(shownName()).toBe('青云子')
    const names = new Set<string>()
    for (let i = 0; i < 60; i++) {
      await game.press(i % 2 ? 'randomBtn' : `roleBtn${1 + (i % 4) / 2}`)
      names.add(shownName())
      await game.press('enterBtn')
      facade.panelQuote.hideLoading()
    }
    expect(names.size).toBeGreaterThan(20)
    expect(send).toHaveBeenCalledTimes(60)
    expect(tips).toEqual([])
  })

  test.each([
    ['', '角色名称长度为2-5个字'],
    ['abc', '角色名称长度为2-5个字'],
    ['abcdefghijk', '角色名称长度为2-5个字'],
    ['一二三四五六', '角色名称长度为2-5个字'],
    ['1二３肆', '名称含有非法字符'],
    ['官方云', '名称含有非法字符'],
    ['官 方', '名称含有非法字符'],
    ['    ', '角色名称长度为2-5个字'],
    ['ab^', null],
    ['abcd', null],
    ['青云 ', null],
  ])('named "%s" is told: %s', async (name, refusal) => {
    await logIn()
    const tips = hearTips()
    await nameIt(name)
    await game.press('enterBtn')
    if (refusal) expect(tips).toEqual([refusal])
    else await game.until('the world', () => game.world.playing()[0]?.role?.self.nick === name.trim())
  })

  test('changes its name with its career until the player writes one, and tells of a taken one', async () => {
    game.addGuest('旁人')
    await logIn()
    const drawn = shownName()
    for (const button of ['roleBtn1', 'roleBtn2', 'roleBtn1']) await game.press(button)
    expect(shownName()).not.toBe(drawn)
    await nameIt('旁人')
    await game.press('roleBtn2')
    expect(shownName()).toBe('旁人')
    await game.press('enterBtn')
    await game.see('该名称已被使用')
    await nameIt('路人')
    await game.press('enterBtn')
    const { role } = await game.until('the world', () => game.world.playing()[1])
    expect([role!.self.nick, role!.self.career]).toEqual(['路人', 2])
  })
})
