import { expect } from 'vitest'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { reconnectPlayer } from '../../../../tests/support/reconnectPlayer'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { ProtocolCodes as codes } from '../../../data/ProtocolCodes'
import { TimedEvent } from '../../../data/TimedEvent'

/** Two minutes in frames. */
const TWO_MINUTES = 7200

/** Starts a search for the demon hunt that finds nobody. Returns the list of requests that the server receives. */
async function startVainSearch(game: Game) {
  const asked: string[] = []
  await game.enter('云中鹤')
  game.world.calendar.skipToEvent(TimedEvent.demonHunt)
  await game.step(10)
  const answers: Map<number, () => unknown> = Reflect.get(game.world, 'answers')
  answers.set(codes.LIEMO_MATCH_BEGIN, () => asked.push('start'))
  answers.set(codes.LIEMO_QUIT_MATCH, () => asked.push('cancel'))
  facade.dispatcher.tell(EventNames.war_showLieMoMatchPanel)
  facade.dispatcher.tell(EventNames.war_showLieMoMatchPanel)
  await game.see('正在匹配')
  return asked
}

play('a match search that finds nobody is cancelled once, after two minutes', async game => {
  const asked = await startVainSearch(game)
  expect(game.texts()).toContain('60')
  await game.step(TWO_MINUTES - 60)
  expect([game.find('getBtn') !== null, asked]).toEqual([true, ['start']])
  await game.step(120)
  expect([game.find('getBtn'), asked]).toEqual([null, ['start', 'cancel']])
})

play(
  'a change of the map or a lost connection closes a match search without a request to cancel it',
  async game => {
    const asked = await startVainSearch(game)
    facade.dispatcher.tell(EventNames.common_closeOtherPanel)
    await game.step(10)
    expect(game.find('getBtn')).toBeNull()
    facade.dispatcher.tell(EventNames.war_showLieMoMatchPanel)
    await game.see('正在匹配')
    await reconnectPlayer(game)
    expect([game.find('getBtn'), asked]).toEqual([null, ['start', 'start']])
  },
)

play('a cancelled match search neither opens its panel again nor leads to the event', async game => {
  await game.enter('云中鹤')
  game.world.calendar.skipToEvent(TimedEvent.demonHunt)
  await game.step(10)
  facade.dispatcher.tell(EventNames.war_showLieMoMatchPanel)
  await game.press('getBtn')
  await game.step(400)
  expect([game.find('getBtn'), gameData.copyInfo.currentId > 0]).toEqual([null, false])
})

play('the end of the event closes a match search, and a tip says why', async game => {
  await game.enter('云中鹤')
  const { calendar } = game.world
  calendar.skipToEvent(TimedEvent.warGods)
  calendar.skipTo(calendar.findOpenEvent(TimedEvent.warGods)!.to - 1)
  await game.step(10)
  facade.dispatcher.tell(EventNames.war_showWushenMatchPanel)
  await game.see('正在匹配')
  await game.see('活动未开启!')
  expect([game.find('getBtn'), gameData.copyInfo.currentId > 0]).toEqual([null, false])
})
