import { expect } from 'vitest'
import { clubOf } from '../../../sandbox/server/clubs'
import { clubWarRecordsOf } from '../../../sandbox/server/clubWarRecords'
import type { Hero } from '../../../sandbox/server/world/Hero'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import type { Game } from '../../../tests/support/Game'
import { play } from '../../../tests/support/play'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { TimedEvent } from '../../data/TimedEvent'

const enterCopy = (copyId: number) => () => facade.copyTester.enterCopy(copyId, 0)
const searchMatch = (popup: number) => () => facade.dispatcher.tell(popup)

/** An event: its id in the calendar, how to enter it, and a widget of the panel that is open while it runs. */
type Event = readonly [id: number, open: () => unknown, panel: string]

const eventsByTime: Readonly<Record<string, readonly Event[]>> = {
  morning: [
    [TimedEvent.impHunt, searchMatch(EventNames.war_showZhuoYaoMatchPanel), 'expLabel'],
    [TimedEvent.treasureHunt, searchMatch(EventNames.war_showXunBaoMatchPanel), 'bossName'],
    [TimedEvent.peoplesBoss, enterCopy(31301), 'bossNameLabel'],
  ],
  afternoon: [
    [TimedEvent.illusion, searchMatch(EventNames.war_showTGHJMatchPanel), 'layerLabel'],
    [TimedEvent.demonHunt, searchMatch(EventNames.war_showLieMoMatchPanel), 'expLabel'],
    [TimedEvent.merchants, enterCopy(31201), 'desLabel'],
  ],
  evening: [
    [TimedEvent.clubTrial, enterCopy(16710), 'bossName'],
    [TimedEvent.warGods, searchMatch(EventNames.war_showWushenMatchPanel), 'titleLabel'],
    [TimedEvent.clubWar, enterCopy(30701), 'inspireBtn'],
  ],
  night: [
    [TimedEvent.kings, searchMatch(EventNames.war_showWOKMatchPanel), ''],
    [TimedEvent.campMelee, enterCopy(30301), 'myScoreLabel'],
    [TimedEvent.melee, enterCopy(31401), 'myCountLabel'],
  ],
}

/** The listeners and panels that exist because of an event. */
function listTraces() {
  const infos = Object.values(gameData.warDatas).map(info => info.constructor.name)
  const { mainMenuLayer, topLayer } = facade.layerManager
  return {
    listeners: countLiveObjects().listeners.filter(text => infos.some(name => text.endsWith(` of ${name}`))),
    panels: [mainMenuLayer, topLayer].map(layer => layer.children.length),
  }
}

/** Lets the player kill an enemy. */
async function killFoe(game: Game, hero: Hero) {
  const foe = await game.until('a foe', () => hero.zone!.listFoes(hero).find(({ isDead }) => !isDead))
  foe.hurt(foe.hp, hero)
  await game.step(30)
}

async function goHome(game: Game) {
  await game.until('the city', () => gameData.copyInfo.currentId <= 0)
  await game.arrive()
  facade.layerManager.closeAllPanels()
  facade.layerManager.uiPanelContainer?.close()
  await game.step(60)
}

const equals = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

for (const [time, events] of Object.entries(eventsByTime))
  play(`the events of the ${time} can be entered and left, and leave no listeners or panels`, async game => {
    const { hero, role } = await game.enter('云中鹤')
    await game.step(60)
    const before = listTraces()
    for (const [id, open, panel] of events) {
      game.world.calendar.skipToEvent(id)
      clubWarRecordsOf(game.world).signedUpClubs.add(clubOf(role!)!)
      await game.step(10)
      open()
      await game.until(`event ${id}`, () => hero!.zone && hero!.zone.copyId > 0)
      await game.arrive()
      if (panel) await game.until(`the panel of event ${id}`, () => game.find(panel))
      await killFoe(game, hero!)
      const opening = game.world.calendar.findOpenEvent(id)!
      game.world.calendar.skipTo(opening.to + 1)
      await goHome(game)
      // Tips about rewards disappear after a while.
      for (let time = 0; time < 700 && !equals(listTraces(), before); time += 20) await game.step(20)
      expect({ id, ...listTraces() }).toEqual({ id, ...before })
    }
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await game.enter('听雪楼主')
    await game.step(60)
    expect(listTraces()).toEqual(before)
    expect(gameData.warDatas.wuShenInfo.itemList.size).toBe(0)
  })
