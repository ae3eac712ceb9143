import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { items } from '../../sandbox/content/ids'
import { properties } from '../../sandbox/content/properties'
import { clubOf } from '../../sandbox/server/clubs'
import { appoint, enrol, leaveClub } from '../../sandbox/server/features/clubs/membership'
import { befriend } from '../../sandbox/server/friends'
import { HOME_SERVER } from '../../sandbox/server/gameServers'
import { give } from '../../sandbox/server/goods'
import { gainExperience, sendStrength } from '../../sandbox/server/growth'
import { addMoney, changeMoney } from '../../sandbox/server/money'
import type { ActivePlayer } from '../../sandbox/server/Player'
import type { Role } from '../../sandbox/server/Role'
import { experienceOf, rowsOf } from '../../sandbox/server/rows'
import { Bot } from '../../sandbox/server/world/Bot'
import { facade } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { TimedEvent } from '../../src/data/TimedEvent'
import { TimingActivityTemplateInfo } from '../../src/data/templates/TimingActivityTemplateList'
import type { Node } from '../../src/engine/Node'
import { PictureNode } from '../../src/engine/PictureNode'
import { Donation, donateRequest, waterRequest } from '../../src/features/club/clubMessages'
import { ClubJob } from '../../src/features/club/clubRecords'
import { TabButton } from '../../src/ui/common/TabButton'
import { QVScrollView } from '../../src/ui/widgets/QVScrollView'
import { delayMessages } from '../support/connectionDelay'
import { Finger } from '../support/Finger'
import { Game } from '../support/Game'
import { closeAll, listPanels, type PanelEntry } from '../support/panelEntries'
import { recharge } from '../support/recharge'
import { emptyBags, fillBags, setMoney } from '../support/wealth'

/** Frames until a window has its answers and visible cells, and until the client has reacted to new items by itself. */
const SETTLING = 150
/** Frames after a press on a tab. */
const TAB_SETTLING = 30
/** The delay of messages in one direction, in milliseconds. */
const ONE_WAY = 100
/** In seconds. */
const DAY = 24 * 3600
/** Seconds before a point in time at which a window is opened. */
const LEAD_TIME = 12
/** Frames in which the server hears that a window was closed. */
const ANSWER = 5
const WEALTH = 10_000_000
const HIGH_LEVEL = 70
/** Clubs can still sign up for so many seconds after the official end. */
const GRACE = 300
/** A payment in yuan that is worth several VIP levels. */
const PAYMENT = 648
/** At `HIGH_LEVEL` this much attack is worth one more immortal rank. */
const MORE_ATTACK = 15_000

/** There are about two hundred panels. `FEATURE=events npx vitest run …` opens only those of one feature. */
vi.setConfig({ testTimeout: 300_000 })

let game: Game
/** The differences between a window that stayed open and a newly opened one, by the window and by what has happened. */
let faults: Record<string, string[]> = {}

beforeEach(async () => {
  faults = {}
  // Keeps all bots off the map, and makes random choices the same each time.
  vi.spyOn(Bot.prototype, 'comeHome').mockImplementation(() => {})
  game = await Game.start()
  vi.spyOn(game.world, 'random').mockReturnValue(0.4)
})

afterEach(() => game.close())

/** Finds the open view, together with the large window and its tabs if it lies there. Null when it is closed. */
function getWindow({ find }: PanelEntry) {
  const { uiPanelContainer } = facade.layerManager
  const view = find()
  return view && view === uiPanelContainer?.getCurrentPanel() ? uiPanelContainer : view
}

const listTabs = (opening: PanelEntry) =>
  listShown(getWindow(opening)).flatMap(({ node }) => (node instanceof TabButton ? node : []))

/** Opens one tab after the other, and returns the contents of all. */
async function readPages(opening: PanelEntry) {
  const tabs = listTabs(opening)
  if (tabs.length === 0) return read(opening)
  const seen: string[] = []
  for (const [i, tab] of tabs.entries()) {
    new Finger().press(tab)
    await game.step(TAB_SETTLING)
    seen.push(...read(opening).map(line => `${i + 1}${line}`))
  }
  return seen
}

/** Lists all texts and pictures of a window, each with the names of the nodes around it. */
function read(opening: PanelEntry) {
  return listShown(getWindow(opening)).flatMap(({ node, place }) => {
    const text = 'text' in node ? maskTime(String(node.text)) : ''
    const picture = node instanceof PictureNode && node.getSpriteFrame()
    return [
      ...(text ? [`${place} "${text}" ${Object.values(node.color)}`] : []),
      ...(picture ? [`${place} ${maskFrameNumber(picture.name)}${node.view.program ? ', grey' : ''}`] : []),
    ]
  })
}

function listShown(node: Node | null, above = ''): { node: Node; place: string }[] {
  if (!node?.visible) return []
  const place = `${above}/${node.name || node.constructor.name}`
  return [{ node, place }, ...node.children.flatMap(child => listShown(child, place))]
}

/** Replaces countdowns, which change all the time. */
const maskTime = (text: string) => text.replace(/\d+(:\d\d)+/g, 'a time')
/** Takes the number of the frame out of the name of an animation's picture, because figures and effects move. */
const maskFrameNumber = (frame: string) => frame.replace(/^(\d+_.*)\d\d\.png$/, '$1')

function listDifferences(open: string[], reopened: string[]) {
  const missing = [...reopened]
  const old = open.filter(line => {
    const index = missing.indexOf(line)
    if (index >= 0) missing.splice(index, 1)
    return index < 0
  })
  return [...old.map(line => `open: ${line}`), ...missing.map(line => `reopened: ${line}`)]
}

/**
 * Compares a window that stays open while something happens with a newly opened one. Some windows count down, so both
 * are read at the same age.
 */
async function compare(opening: PanelEntry, what: string, event: () => unknown) {
  const { clock } = game
  const getSkippedTime = () => clock.now - clock.time
  const openAndReadPages = async () => {
    const time = clock.time
    opening.open()
    await game.step(SETTLING)
    await readPages(opening)
    return time
  }
  let openedAt = await openAndReadPages()
  const view = opening.find()
  const skippedBefore = getSkippedTime()
  await event()
  await game.step(SETTLING)
  const age = clock.time - openedAt
  const skippedMeanwhile = getSkippedTime() - skippedBefore
  // The window may have been closed, or replaced by another one.
  const open = opening.find() === view ? await readPages(opening) : []
  closeAll(opening)
  await game.step(ANSWER)
  if (open.length === 0) return
  openedAt = await openAndReadPages()
  // In the open window, countdowns by the clock have also counted the skipped time.
  clock.advanceTo(clock.time + skippedMeanwhile)
  while (clock.time - openedAt < age + skippedMeanwhile - 1) await game.step()
  const differences = listDifferences(open, await readPages(opening))
  closeAll(opening)
  await game.step(ANSWER)
  if (differences.length > 0) faults[`${opening.name}, ${what}`] = differences
}

/**
 * Compares the window before and after a point in time. It opens shortly before, so that nothing else changes
 * meanwhile.
 */
async function comparePast(time: number, opening: PanelEntry, what: string) {
  const { calendar } = game.world
  calendar.skipTo(time - LEAD_TIME)
  await game.step(ANSWER)
  await compare(opening, what, () => calendar.skipTo(time + 1))
}

const comparePastMidnight = (opening: PanelEntry) =>
  comparePast(game.world.calendar.midnight() + DAY, opening, 'midnight')

/** Logs in and looks at another player once, since some windows show the last one. */
async function enter(name: string) {
  const player = (await game.enter(name)) as ActivePlayer
  const [bot] = game.world.bots
  facade.accountMessageSender.sendLook(bot!.id, bot!.role.self.serverId)
  await game.step(SETTLING)
  facade.layerManager.uiPanelContainer!.close()
  return player
}

/** Makes the player stronger, and closes the window that announces a higher immortal rank. */
async function growStronger(strengthen: () => unknown) {
  strengthen()
  await game.step(ANSWER)
  // Named, since FEATURE may have selected another feature.
  const rankUpPanel = listPanels('hud').find(({ name }) => name === 'XianWeiUpLevelPanel')
  rankUpPanel!.find()?.dispose()
}

test('an open window follows the money and items that the player gains and loses', async () => {
  const player = await enter('云中鹤')
  const events = {
    'is poor': () => setMoney(player, 0),
    'is rich': () => setMoney(player, WEALTH),
    'has nothing': () => emptyBags(player),
    'has everything': () => fillBags(player),
  }
  for (const opening of listPanels()) {
    for (const [what, event] of Object.entries(events)) await compare(opening, what, event)
    await comparePastMidnight(opening)
  }
  expect(faults).toEqual({})
})

test('an open window follows changes of the club, its events and friends', async () => {
  const { role } = await enter('云中鹤')
  const club = clubOf(role)!
  const { calendar } = game.world
  const signing = rowsOf(TimingActivityTemplateInfo).find(
    ({ templateId }) => templateId === TimedEvent.clubWarSigning,
  )!
  const setJob = (job: number) => appoint(club.findMember(role.id)!, job, club)
  const friend = game.addGuest('甲', { level: HIGH_LEVEL })
  enrol(friend.role, club)
  befriend(role, friend.role)
  /** Changes the friend's name, level and VIP level, and the next time changes them back. */
  const changeFriend = () => {
    const { self } = friend.role
    const isYoung = self.nick === '甲'
    Object.assign(self, {
      nick: isYoung ? '甲木' : '甲',
      level: HIGH_LEVEL + Number(isYoung),
      vipLevel: Number(isYoung),
    })
    game.world.nameOrLevelChanged.emit(friend.role)
  }
  const giveToClub = () => {
    addMoney(friend.role, 'copper', WEALTH)
    friend.role.inventory.add([[items.nectar, 1]])
    friend.post(donateRequest, { kind: Donation.copper })
    friend.post(waterRequest, { count: 1 })
  }
  for (const opening of listPanels()) {
    await comparePast(calendar.midnight() + DAY + signing.startTime, opening, 'the clubs sign up')
    await compare(opening, 'loses his office', () => setJob(ClubJob.member))
    await compare(opening, 'has an office', () => setJob(ClubJob.deputy))
    await comparePast(calendar.midnight() + signing.endTime + GRACE, opening, 'the clubs have signed up')
    await compare(opening, 'has a friend who gives', giveToClub)
    await compare(opening, 'has a friend with another name and level', changeFriend)
    await compare(opening, 'has no club', () => leaveClub(role))
    await compare(opening, 'has a club', () => enrol(role, club, ClubJob.deputy))
  }
  expect(faults).toEqual({})
})

test('an open window follows a higher level, a payment and the second day', async () => {
  // All bots get the same level, so that the recommended friends do not change with the player's level.
  for (const { role } of game.world.bots) role.self.level = HIGH_LEVEL
  // Follow panels and results show the copy as it was when the player entered it.
  const others = listPanels().filter(({ name }) => !/Follow|Settlement/.test(name))
  const strong = new Set<Role>()
  game.world.strengthSources.push(role => properties({ attack: strong.has(role) ? MORE_ATTACK : 0 }))
  for (const [i, opening] of others.entries()) {
    const name = `新人${i}`
    game.world.calendar.setServerDay(1)
    game.world.addRole(name, HOME_SERVER, name, 1)
    const player = await enter(name)
    await compare(opening, 'rises', () =>
      growStronger(() => gainExperience(player, experienceOf(HIGH_LEVEL))),
    )
    strong.add(player.role)
    // Now the window has the tabs of the new level.
    await compare(opening, 'is stronger', () => growStronger(() => sendStrength(player)))
    // The open VIP window stays at its page, while a new one begins at the player's VIP level.
    if (opening.name !== 'tab vip') await compare(opening, 'pays', () => recharge(player, PAYMENT))
    await comparePastMidnight(opening)
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await game.step(SETTLING)
  }
  expect(faults).toEqual({})
})

/** Footprints appear and disappear all the time. */
const isSteady = (line: string) => !line.includes('/FootShowEffect/')

/** Lists what disappears and comes back while the answers arrive. */
async function findFlicker(opening: PanelEntry) {
  const disappeared = new Set<string>()
  const flicker = new Set<string>()
  let before: string[] = []
  // The client sends this request whenever it has heard nothing for a while.
  facade.messageManager.sendCode(ProtocolCodes.MAP_ROUND_INFO)
  for (let frame = 0; frame < SETTLING / 2; frame++) {
    await game.step()
    const shown = read(opening).filter(isSteady)
    for (const line of before) if (!shown.includes(line)) disappeared.add(line)
    for (const line of shown) if (disappeared.has(line)) flicker.add(line)
    before = shown
  }
  return [...flicker]
}

test('no part of a window flickers when the answers arrive', async () => {
  await enter('云中鹤')
  for (const opening of listPanels()) {
    delayMessages(ONE_WAY)
    opening.open()
    const flicker = await findFlicker(opening)
    for (const tab of listTabs(opening)) {
      new Finger().press(tab)
      flicker.push(...(await findFlicker(opening)))
    }
    delayMessages(0)
    await game.step(ANSWER)
    closeAll(opening)
    await game.step(ANSWER)
    if (flicker.length > 0) faults[opening.name] = flicker
  }
  expect(faults).toEqual({})
})

/** Scrolls all lists of the page to the middle. Returns a function that reads their positions. */
function scrollLists(opening: PanelEntry) {
  const lists = listShown(getWindow(opening)).flatMap(({ node }) =>
    node instanceof QVScrollView ? node : [],
  )
  for (const list of lists) list.jumpToPercent(50)
  return () =>
    lists.map(list => {
      const { x, y, height } = list.getContentSp()
      // Lists grow downwards, so the position of the upper edge counts.
      return `${list.name} at ${Math.round(x)}, ${Math.round(y + height)}`
    })
}

test('a list keeps its scroll position when the player or others gain something', async () => {
  const player = await enter('云中鹤')
  fillBags(player)
  const friend = game.addGuest('甲', { level: HIGH_LEVEL })
  enrol(friend.role, clubOf(player.role)!)
  for (const opening of listPanels()) {
    opening.open()
    await game.step(TAB_SETTLING)
    const tabs = listTabs(opening)
    for (const tab of tabs.length > 0 ? tabs : [null]) {
      if (tab) new Finger().press(tab)
      await game.step(TAB_SETTLING)
      const readPlaces = scrollLists(opening)
      await game.step(TAB_SETTLING)
      const before = readPlaces()
      changeMoney(friend.player, 'contribution', 1)
      changeMoney(player, 'copper', 1)
      give(player, [[items.nectar, 1]])
      await game.step(ANSWER)
      const differences = listDifferences(before, readPlaces())
      if (differences.length > 0) faults[opening.name] = differences
    }
    closeAll(opening)
    await game.step(ANSWER)
  }
  expect(faults).toEqual({})
})
