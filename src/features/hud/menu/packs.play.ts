import { expect, vi } from 'vitest'
import { gainExperience } from '../../../../sandbox/server/growth'
import { experienceOf } from '../../../../sandbox/server/rows'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { gameData } from '../../../core/roots'
import { engine } from '../../../engine/engine'

const packs = () => [...engine.files.written.keys()].sort()

play(
  'the player is asked again at the next level when the download of required packs has failed',
  async game => {
    engine.files.written.clear()
    const player = await game.enter()
    const { role } = player
    const rise = (level: number) => gainExperience(player, experienceOf(level) - role.self.exp)
    rise(11)
    await game.step(700)
    expect(packs()).toEqual([])
    const { fetch } = globalThis
    const broken = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new Error('no line'))
    rise(44)
    await game.see('需要下载资源拓展包')
    await game.photograph('packs')
    gameData.statInfo.setKuozhanGiftInfo(1)
    gameData.statInfo.setKuozhanGiftInfo(0)
    expect(game.texts().filter(text => text.includes('需要下载'))).toHaveLength(1)
    await game.until('the end of the question', () => !game.texts().some(text => text.includes('需要下载')))
    await game.see('下载失败')
    expect(packs()).toEqual([])
    broken.mockImplementation(fetch)
    rise(45)
    await game.see('需要下载资源拓展包')
    await game.press('btn1__1')
    const driver = new MenuDriver(game)
    await game.until('the icon', () => driver.canPress('kuozhan'))
    const needed = ['res/heroes.pk', 'res/hills.pk']
    expect([packs(), driver.menu.icons.get('kuozhan')!.hasRedDot]).toEqual([needed, false])
    engine.files.written.clear()
  },
  { query: 'build=packs' },
)

play(
  'a slow download of a pack is not started again when the player is asked to download packs',
  async game => {
    engine.files.written.clear()
    const player = await game.enter()
    const rise = (level: number) => gainExperience(player, experienceOf(level) - player.role.self.exp)
    const asked: string[] = []
    const arrivals: (() => void)[] = []
    const { fetch } = globalThis
    vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, options) => {
      const name = String(address).match(/packs\/(.*)/)?.[1]
      if (name) {
        asked.push(name)
        await new Promise<void>(resolve => arrivals.push(resolve))
      }
      return fetch(address, options)
    })
    rise(12)
    await game.step(700)
    rise(13)
    expect(asked).toEqual(['heroes.pk'])
    rise(44)
    await game.see('需要下载资源拓展包')
    await game.press('btn1__1')
    expect(asked).toEqual(['heroes.pk', 'hills.pk'])
    rise(45)
    await game.step(60)
    expect(game.texts().some(text => text.includes('需要下载'))).toBe(false)
    for (const arrive of arrivals) arrive()
    await game.until('both', () => packs().length === 2)
    engine.files.written.clear()
  },
  { query: 'build=packs' },
)

play(
  'a pack that the player has downloaded himself is not downloaded again in the background',
  async game => {
    engine.files.written.clear()
    const player = await game.enter()
    const load = vi.spyOn(globalThis, 'fetch')
    for (const level of [43, 44]) gainExperience(player, experienceOf(level) - player.role.self.exp)
    await game.see('需要下载资源拓展包')
    await game.press('btn1__1')
    await game.until('what is needed', () => packs().length === 2)
    await game.step(700)
    const asked = load.mock.calls.map(([address]) => String(address).match(/packs\/(.*)/)?.[1])
    expect(asked.filter(name => name).sort()).toEqual(['heroes.pk', 'hills.pk'])
    engine.files.written.clear()
  },
  { query: 'build=packs' },
)

play(
  'a player of a high level without the required packs is asked for them right after the login',
  async game => {
    engine.files.written.clear()
    await game.enter('云中鹤')
    await game.see('需要下载资源拓展包')
    await game.until('what is needed', () => packs().length > 0)
    engine.files.written.clear()
  },
  { query: 'build=packs' },
)
