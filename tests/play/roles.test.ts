import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { facade, gameData } from '../../src/core/roots'
import { Finger } from '../support/Finger'
import { Game } from '../support/Game'
import { recordTips } from '../support/recordTips'

let game: Game

beforeEach(async () => {
  game = await Game.start()
})

afterEach(() => game.close())

/** Logs in to an account that has roles with these levels and careers, as far as the role list. */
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

/** The position of the selected role in the list, from 0 at the top, or null if none is selected. */
function findSelectedPlace() {
  const mark = game.find('selectedIcon')
  return mark ? (475 - mark.y) / 128 : null
}

describe('in the role list', () => {
  test.each([
    ['the first role with the highest level', [30, 45, 45], 1],
    ['the only role', [1], 0],
    ['none of the roles without a level', [0, 0], null],
  ])('%s is selected at first', async (_which, levels, place) => {
    await logIn(...levels.map((level): [number, number] => [level, 1]))
    expect(findSelectedPlace()).toBe(place)
    expect(game.texts().includes('创建角色')).toBe(levels.length < 3)
    if (place !== null) return
    await game.press('enterBtn')
    expect(game.find('randomBtn')).not.toBeNull()
  })

  test('a tap selects another role, and a double tap on the button enters only once', async () => {
    await logIn([30, 1], [20, 2])
    await game.pressText('云中客2')
    expect(findSelectedPlace()).toBe(1)
    const select = vi.spyOn(facade.accountMessageSender, 'sendSelectRole')
    const enter = game.find('enterBtn')!
    new Finger().press(enter)
    new Finger().press(enter)
    await game.until('the world', () => game.world.activePlayers()[0]?.role?.self.nick === '云中客2')
    expect(select).toHaveBeenCalledOnce()
  })

  test('a role is deleted only if the player has typed the exact word', async () => {
    await logIn([49, 1], [48, 2])
    const names = () => [...game.world.roles.values()].map(({ self }) => self.nick)
    const tips = recordTips()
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
    expect(findSelectedPlace()).toBe(0)
    expect(loadImage.mock.lastCall![1]).toMatch('roleImg2')
  })

  test('a role that plays on another phone cannot be deleted, and the reason is shown', async () => {
    await logIn([20, 1])
    game.addGuest('云中客1')
    const tips = recordTips()
    await game.press('delBtn')
    await game.pressText('请输入内容')
    await game.write('删除')
    await game.press('btn1__1')
    await game.until('a word', () => tips.length > 0)
    await game.see('云中客1')
    expect(tips).toEqual(['该角色正在游戏中，无法删除'])
  })

  test('a role of level 50 cannot be deleted', async () => {
    await logIn([50, 1])
    expect(game.find('delBtn')).toBeNull()
  })
})

describe('a new role', () => {
  /** The text field is drawn above everything else. */
  const shownName = () => game.texts().at(-1)!

  async function writeName(name: string) {
    await game.press('nameLabel')
    await game.write(name)
  }

  test('gets only random names that are allowed', async () => {
    await logIn()
    const tips = recordTips()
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
  ])('with the name "%s" is refused: %s', async (name, refusal) => {
    await logIn()
    const tips = recordTips()
    await writeName(name)
    await game.press('enterBtn')
    expect(tips).toEqual([refusal])
  })

  test.each(['ab^', 'abcd', '青云 '])('with the name "%s" enters the world', async name => {
    await logIn()
    await writeName(name)
    await game.press('enterBtn')
    await game.until('the world', () => game.world.activePlayers()[0]?.role?.self.nick === name.trim())
  })

  test('gets random names until the player writes one, which must not be taken', async () => {
    game.addGuest('旁人')
    await logIn()
    const drawn = shownName()
    for (const button of ['roleBtn1', 'roleBtn2', 'roleBtn1']) await game.press(button)
    expect(shownName()).not.toBe(drawn)
    await writeName('旁人')
    await game.press('roleBtn2')
    expect(shownName()).toBe('旁人')
    await game.press('enterBtn')
    await game.see('该名称已被使用')
    await writeName('路人')
    await game.press('enterBtn')
    const { role } = await game.until('the world', () => game.world.activePlayers()[1])
    expect([role!.self.nick, role!.self.career]).toEqual(['路人', 2])
  })
})
