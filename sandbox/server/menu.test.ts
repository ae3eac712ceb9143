import { beforeEach, expect, test } from 'vitest'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { TimedEvent } from '../../src/data/TimedEvent'
import { TitleTemplateInfo } from '../../src/data/templates/TitleTemplateList'
import { EventPhase } from '../../src/features/hud/ActivityIconInfo'
import { activityIconsReply, timingIconReply } from '../../src/features/hud/activityIconMessages'
import { Clock, DAY } from './Clock'
import { Guest } from './Guest'
import { gainExperience } from './growth'
import { experienceOf, rowsOf } from './rows'
import { World } from './World'

/** The type of titles for immortal ranks. */
const IMMORTAL_RANK_TITLE = 8
const HALF_PAST_TEN = 10.5 * 3600
const ELEVEN = 11 * 3600

let clock: Clock
let world: World

beforeEach(() => {
  clock = new Clock(Date.UTC(2030, 4, 15, 1))
  world = new World(clock)
})

test('the icon of a timed event is sent at login, and whenever the event is announced, opens or ends', () => {
  const hear = (guest: Guest) =>
    guest
      .hear(timingIconReply)
      .filter(({ type }) => type === TimedEvent.impHunt)
      .map(({ timeType, endTime }) => [timeType, endTime])
  const early = new Guest(world)
  expect(hear(early)).toEqual([])
  const midnight = world.calendar.midnight()
  const goTo = (time: number) => clock.advance((midnight + time - clock.seconds) * 1000)
  goTo(HALF_PAST_TEN - 1800)
  expect(hear(early)).toEqual([[EventPhase.announced, HALF_PAST_TEN]])
  expect(hear(new Guest(world))).toEqual([[EventPhase.announced, HALF_PAST_TEN]])
  goTo(HALF_PAST_TEN)
  expect(hear(early)).toEqual([[EventPhase.open, ELEVEN]])
  goTo(ELEVEN)
  expect([hear(early), hear(new Guest(world))]).toEqual([[], []])
})

test("the icon of the first day's offer disappears when the day ends", () => {
  world.calendar.setServerDay(1)
  const guest = new Guest(world)
  const midnight = world.calendar.midnight()
  const hear = () =>
    guest
      .hear(activityIconsReply)
      .at(-1)
      ?.icons.find(({ type }) => type === TimedEvent.prePay)
  expect(hear()).toEqual({ type: TimedEvent.prePay, isShow: true, endTime: midnight + DAY })
  world.calendar.skipTo(midnight + DAY + 1)
  expect(hear()?.isShow).toBe(false)
})

test('a role that reaches the level and combat power for immortal ranks gets them with their titles', () => {
  const guest = new Guest(world)
  const { player } = guest
  const { self, titles } = player.role
  expect(self.xianwei).toBe(1)
  guest.hear(ProtocolCodes.TITLE_LIST_UPDATE)
  gainExperience(player, experienceOf(70))
  const { xianwei, combat } = self
  expect(xianwei).toBeGreaterThan(1)
  const ranks = rowsOf(TitleTemplateInfo).filter(
    ({ id, type }) => type === IMMORTAL_RANK_TITLE && titles.has(id),
  )
  expect(ranks).toHaveLength(xianwei - 1)
  expect(guest.hear(ProtocolCodes.TITLE_LIST_UPDATE)).not.toEqual([])
  expect(combat).toBeGreaterThan(0)
})
