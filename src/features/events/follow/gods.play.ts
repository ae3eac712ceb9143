import { expect, vi } from 'vitest'
import { eventCollectPoints } from '../../../../sandbox/content/eventWorld'
import { lastRun } from '../../../../sandbox/server/eventRuns'
import { mailsOf } from '../../../../sandbox/server/mails'
import type { Hero } from '../../../../sandbox/server/world/Hero'
import { findCell } from '../../../../tests/support/findNode'
import type { Game } from '../../../../tests/support/Game'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { TimedEvent } from '../../../data/TimedEvent'
import { MonsterInfo } from '../../../scene/models/MonsterInfo'

const WAR_OF_GODS = 91012

async function arriveOnMap(game: Game, hero: Hero, mapId: number) {
  await game.until(
    'the map',
    () => hero.zone?.map.mapId === mapId && facade.panelQuote.getLoadingPercent() === 0,
  )
  await game.step(10)
  return hero.zone!
}

play(
  'in the war of gods three boxes of the trial open the way to heaven, where the player wins and loses swords',
  async game => {
    const player = await game.enter('云中鹤')
    const hero = player.hero!
    game.world.calendar.skipToEvent(TimedEvent.warGods)
    await game.step(10)
    facade.dispatcher.tell(EventNames.war_showWushenMatchPanel)
    const trial = await arriveOnMap(game, hero, 9102)
    expect(game.find('getBtn')).toBeNull()
    for (let round = 0; gameData.warDatas.wuShenInfo.selfHurt <= 12; round++) {
      for (const guard of trial.monsters.values()) if (!guard.isDead) guard.hurt(guard.hp, hero)
      await game.step(700)
      if (round > 4) throw new Error('No orders')
    }
    await game.photograph('trial')
    await game.see('前往武神层争夺武神霸主')
    for (const box of [0, 1, 2]) {
      const row = findCell(game.find('itemList'), box)!
      await game.press(row.getChildByName('boxIcon')!)
      await game.pressText('领取')
      await game.until('the claimed box', () => gameData.warDatas.wuShenInfo.hasAwardList.length === box + 1)
    }
    await game.photograph('trial-done')
    await game.press(findCell(game.find('itemList'), 0)!.getChildByName('backBtn')!)
    await game.see('当前房间人数：5人')
    await game.step(60)
    await game.photograph('heaven-room')
    await game.press('goBtn')
    const heaven = await arriveOnMap(game, hero, 9105)
    await game.photograph('heaven')
    // Waits until the tips about rewards are gone.
    await game.step(120)
    // Bots must not attack the player while he pulls out a sword.
    const peace = vi.spyOn(heaven, 'isFoe').mockReturnValue(false)
    const { scene, self } = new Traveller(game)
    const { sceneCollectList } = scene.sceneInfo
    const { holySword } = eventCollectPoints
    // A bot may take the sword first.
    await game.until('a sword', () => {
      const isFree = !self.isWalking && self.getCollectId() < 0
      const sword = isFree && sceneCollectList.getNearlyCollectByTemplateId(self.getPos(), holySword.id)
      if (sword) scene.walkTester.walkToCollect(sword)
      return game.texts().some(text => text.includes('得到一把圣剑'))
    })
    expect(gameData.warDatas.wuShenInfo.selfInfo?.score).toBe(1)
    peace.mockRestore()
    const { wuShenInfo } = gameData.warDatas
    const rival = await game.until('a rival with a sword', () =>
      [...heaven.heroes].find(
        other => other !== hero && !other.isDead && (wuShenInfo.getInfo(other.id)?.score ?? 0) > 0,
      ),
    )
    rival.hurt(rival.hp, hero)
    // The number of swords above the player's head
    await game.see('x2')
    hero.hurt(hero.hp, rival)
    await game.see('丢失一把圣剑')
    await game.photograph('heaven-lost')
    game.world.calendar.skipToEvent(TimedEvent.clubWarSigning)
    await game.see('武神层·天')
    await game.arrive()
    await game.photograph('gods-result')
    const run = lastRun(game.world, WAR_OF_GODS)
    expect(run.some(({ role, layer }) => role === hero.role && layer === 4)).toBe(true)
    expect(mailsOf(hero.role).at(-1)?.text).toContain('你在武神争霸天层中获得第')
    // The weakest player is in the lowest layer.
    const weakest = run.reduce((one, other) => (one.role.self.combat < other.role.self.combat ? one : other))
    expect(weakest.layer).toBe(2)
  },
)

play(
  'in the trial of the war of gods the panel does not cover the player, and his skills hit the guards',
  async game => {
    const { hero } = await game.enter('云中鹤')
    game.world.calendar.skipToEvent(TimedEvent.warGods)
    await game.step(10)
    facade.dispatcher.tell(EventNames.war_showWushenMatchPanel)
    const trial = await arriveOnMap(game, hero!, 9102)
    await game.photograph('trial-begin')
    const panel = game.find('titleLabel')!.parent!
    const { x } = panel.toScene({ x: panel.width, y: 0 })
    expect(new Traveller(game).self.getPos().x + facade.layerManager.mapLayer.x).toBeGreaterThan(x)
    // There is no automatic fighting in this event.
    const guards = [...trial.monsters.values()]
    await game.until('living guards', () => guards.some(({ isDead }) => !isDead))
    await game.press(new MenuDriver(game).menu.skillPad.children[0]!)
    await game.until('a wounded guard', () => guards.some(({ attackers }) => attackers.includes(hero!)))
    expect(new Traveller(game).scene.sceneInfo.targeting.target).toBeInstanceOf(MonsterInfo)
  },
)
