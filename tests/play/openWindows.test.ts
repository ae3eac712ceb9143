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
import type { Playing } from '../../sandbox/server/Player'
import type { Role } from '../../sandbox/server/Role'
import { experienceOf, rowsOf } from '../../sandbox/server/rows'
import { Wayfarer } from '../../sandbox/server/world/Wayfarer'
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
import { Finger } from '../support/Finger'
import { Game } from '../support/Game'
import { closeAll, listOpenings, type Opening } from '../support/openings'
import { delayLine } from '../support/phoneLine'
import { recharge } from '../support/recharge'
import { emptyBags, fillBags, setMoney } from '../support/wealth'

/** Frames for every answer, every cell in view, and what the client does by itself with new things. */
const SETTLING = 150
/** Frames for a page that is turned to. */
const TURNING = 30
/** In milliseconds: a word to the server, or back. */
const ONE_WAY = 100
/** In seconds. */
const DAY = 24 * 3600
const EVE = 12
/** The server hears what was closed. */
const ANSWER = 5
const WEALTH = 10_000_000
const HIGH_LEVEL = 70
/** So long after their hour the clubs can still sign up. */
const GRACE = 300
/** In yuan, for several VIP levels. */
const PAYMENT = 648
/** At that level it is worth one more immortal rank. */
const MORE_ATTACK = 15_000

/** There are some two hundred of them. `FEATURE=events npx vitest run …` opens those of one feature. */
vi.setConfig({ testTimeout: 300_000 })

let game: Game
/** What an open window shows, and what it would show if it were new, by the window and what has happened. */
let faults: Record<string, string[]> = {}

beforeEach(async () => {
  faults = {}
  // Nobody comes or goes, and whoever is chosen by chance is chosen again.
  vi.spyOn(Wayfarer.prototype, 'comeHome').mockImplementation(() => {})
  game = await Game.start()
  vi.spyOn(game.world, 'chance').mockReturnValue(0.4)
})

afterEach(() => game.close())

/** With its tabs, if it has some; nothing when it is closed. */
function getWindow({ find }: Opening) {
  const { uiPanelContainer } = facade.layerManager
  const view = find()
  return view && view === uiPanelContainer?.getCurrentPanel() ? uiPanelContainer : view
}

const listTabs = (opening: Opening) =>
  listShown(getWindow(opening)).flatMap(({ node }) => (node instanceof TabButton ? node : []))

/** Turns to one page after the other, as a finger does, and gives what stands on each. */
async function readPages(opening: Opening) {
  const tabs = listTabs(opening)
  if (tabs.length === 0) return read(opening)
  const seen: string[] = []
  for (const [i, tab] of tabs.entries()) {
    new Finger().press(tab)
    await game.step(TURNING)
    seen.push(...read(opening).map(line => `${i + 1}${line}`))
  }
  return seen
}

/** All texts and pictures, each with what it stands in. */
function read(opening: Opening) {
  return listShown(getWindow(opening)).flatMap(({ node, place }) => {
    const text = 'text' in node ? maskTime(String(node.text)) : ''
    const picture = node instanceof PictureNode && node.getSpriteFrame()
    return [
      ...(text ? [`${place} "${text}" ${Object.values(node.color)}`] : []),
      ...(picture ? [`${place} ${maskStep(picture.name)}${node.view.program ? ', grey' : ''}`] : []),
    ]
  })
}

function listShown(node: Node | null, above = ''): { node: Node; place: string }[] {
  if (!node?.visible) return []
  const place = `${above}/${node.name || node.constructor.name}`
  return [{ node, place }, ...node.children.flatMap(child => listShown(child, place))]
}

const maskTime = (text: string) => text.replace(/\d+(:\d\d)+/g, 'a time')
/** Figures and effects move. */
const maskStep = (frame: string) => frame.replace(/^(\d+_.*)\d\d\.png$/, '$1')

function listDifferences(open: string[], anew: string[]) {
  const missing = [...anew]
  const old = open.filter(line => {
    const index = missing.indexOf(line)
    if (index >= 0) missing.splice(index, 1)
    return index < 0
  })
  return [...old.map(line => `open: ${line}`), ...missing.map(line => `anew: ${line}`)]
}

/** Some windows count down: both are of the same age when they are read. */
async function compare(opening: Opening, what: string, happen: () => unknown) {
  const { clock } = game
  const openIt = async () => {
    const time = clock.time
    opening.open()
    await game.step(SETTLING)
    await readPages(opening)
    return time
  }
  let since = await openIt()
  const view = opening.find()
  const skipped = clock.now - clock.time
  await happen()
  await game.step(SETTLING)
  const age = clock.time - since
  const leap = clock.now - clock.time - skipped
  // It may have closed, and led on to another one.
  const open = opening.find() === view ? await readPages(opening) : []
  closeAll(opening)
  await game.step(ANSWER)
  if (open.length === 0) return
  since = await openIt()
  // What goes by the clock has counted what was skipped, too.
  clock.advanceTo(clock.time + leap)
  while (clock.time - since < age + leap - 1) await game.step()
  const differences = listDifferences(open, await readPages(opening))
  closeAll(opening)
  await game.step(ANSWER)
  if (differences.length > 0) faults[`${opening.name}, ${what}`] = differences
}

/** Only that: whatever takes its time has come to its end before. */
async function comparePast(time: number, opening: Opening, what: string) {
  const { calendar } = game.world
  calendar.skipTo(time - EVE)
  await game.step(ANSWER)
  await compare(opening, what, () => calendar.skipTo(time + 1))
}

const comparePastMidnight = (opening: Opening) =>
  comparePast(game.world.calendar.midnight() + DAY, opening, 'midnight')

/** Enters, and looks at somebody. */
async function enter(name: string) {
  const player = (await game.enter(name)) as Playing
  const [wayfarer] = game.world.wayfarers
  facade.accountMessageSender.sendLook(wayfarer!.id, wayfarer!.role.self.serverId)
  await game.step(SETTLING)
  facade.layerManager.uiPanelContainer!.close()
  return player
}

/** It brings a higher immortal rank, of which he reads. */
async function rise(grow: () => unknown) {
  grow()
  await game.step(ANSWER)
  listOpenings()
    .find(({ name }) => name === 'XianWeiUpLevelPanel')
    ?.find()
    ?.dispose()
}

test('what he gains and loses shows in the window that is open', async () => {
  const player = await enter('云中鹤')
  const events = {
    'is poor': () => setMoney(player, 0),
    'is rich': () => setMoney(player, WEALTH),
    'has nothing': () => emptyBags(player),
    'has everything': () => fillBags(player),
  }
  for (const opening of listOpenings()) {
    for (const [what, happen] of Object.entries(events)) await compare(opening, what, happen)
    await comparePastMidnight(opening)
  }
  expect(faults).toEqual({})
})

test('his club, its hours and his friends show in the window that is open', async () => {
  const { role } = await enter('云中鹤')
  const club = clubOf(role)!
  const { calendar } = game.world
  const signing = rowsOf(TimingActivityTemplateInfo).find(
    ({ templateId }) => templateId === TimedEvent.clubWarSigning,
  )!
  const setJob = (job: number) => appoint(club.find(role.id)!, job, club)
  const mate = game.addGuest('甲', { level: HIGH_LEVEL })
  enrol(mate.role, club)
  befriend(role, mate.role)
  /** There and back again. */
  const changeMate = () => {
    const { self } = mate.role
    const isYoung = self.nick === '甲'
    Object.assign(self, {
      nick: isYoung ? '甲木' : '甲',
      level: HIGH_LEVEL + Number(isYoung),
      vipLevel: Number(isYoung),
    })
    game.world.nameOrLevelChanged.tell(mate.role)
  }
  const giveToClub = () => {
    addMoney(mate.role, 'copper', WEALTH)
    mate.role.inventory.add([[items.nectar, 1]])
    mate.post(donateRequest, { kind: Donation.copper })
    mate.post(waterRequest, { count: 1 })
  }
  for (const opening of listOpenings()) {
    await comparePast(calendar.midnight() + DAY + signing.startTime, opening, 'the clubs sign up')
    await compare(opening, 'loses his office', () => setJob(ClubJob.member))
    await compare(opening, 'has an office', () => setJob(ClubJob.deputy))
    await comparePast(calendar.midnight() + signing.endTime + GRACE, opening, 'the clubs have signed up')
    await compare(opening, 'has a friend who gives', giveToClub)
    await compare(opening, 'has a friend with another name and level', changeMate)
    await compare(opening, 'has no club', () => leaveClub(role))
    await compare(opening, 'has a club', () => enrol(role, club, ClubJob.deputy))
  }
  expect(faults).toEqual({})
})

test('a new level opens pages in the window that is open, and so does the second day', async () => {
  // Who is recommended as a friend is as near to him on any level.
  for (const { role } of game.world.wayfarers) role.self.level = HIGH_LEVEL
  // What belongs to a fight is for the rank with which he came.
  const others = listOpenings().filter(({ name }) => !/Follow|Settlement/.test(name))
  const strong = new Set<Role>()
  game.world.strengths.push(role => properties({ attack: strong.has(role) ? MORE_ATTACK : 0 }))
  for (const [i, opening] of others.entries()) {
    const name = `新人${i}`
    game.world.calendar.openOn(1)
    game.world.addRole(name, HOME_SERVER, name, 1)
    const player = await enter(name)
    await compare(opening, 'rises', () => rise(() => gainExperience(player, experienceOf(HIGH_LEVEL))))
    strong.add(player.role)
    // On the pages that this has opened.
    await compare(opening, 'is stronger', () => rise(() => sendStrength(player)))
    // Its pages stay where he has turned them, and a new one begins with his level.
    if (opening.name !== 'tab vip') await compare(opening, 'pays', () => recharge(player, PAYMENT))
    await comparePastMidnight(opening)
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await game.step(SETTLING)
  }
  expect(faults).toEqual({})
})

/** Footprints come and go. */
const isSteady = (line: string) => !line.includes('/FootShowEffect/')

/** Whatever goes while the answers arrive, and comes back. */
async function findFlicker(opening: Opening) {
  const gone = new Set<string>()
  const flicker = new Set<string>()
  let before: string[] = []
  // As whenever it has been quiet around him for a while.
  facade.messageManager.sendCode(ProtocolCodes.MAP_ROUND_INFO)
  for (let frame = 0; frame < SETTLING / 2; frame++) {
    await game.step()
    const shown = read(opening).filter(isSteady)
    for (const line of before) if (!shown.includes(line)) gone.add(line)
    for (const line of shown) if (gone.has(line)) flicker.add(line)
    before = shown
  }
  return [...flicker]
}

test('nothing in a window flickers when the answers arrive', async () => {
  await enter('云中鹤')
  for (const opening of listOpenings()) {
    delayLine(ONE_WAY)
    opening.open()
    const flicker = await findFlicker(opening)
    for (const tab of listTabs(opening)) {
      new Finger().press(tab)
      flicker.push(...(await findFlicker(opening)))
    }
    delayLine(0)
    await game.step(ANSWER)
    closeAll(opening)
    await game.step(ANSWER)
    if (flicker.length > 0) faults[opening.name] = flicker
  }
  expect(faults).toEqual({})
})

/** Scrolls each list of the page on by a half, and gives how to read where they are. */
function scrollLists(opening: Opening) {
  const lists = listShown(getWindow(opening)).flatMap(({ node }) =>
    node instanceof QVScrollView ? node : [],
  )
  for (const list of lists) list.jumpToPercent(50)
  return () =>
    lists.map(list => {
      const { x, y, height } = list.getContentSp()
      // It hangs from its top.
      return `${list.name} at ${Math.round(x)}, ${Math.round(y + height)}`
    })
}

test('a list stays where he has scrolled it, whatever he and others gain meanwhile', async () => {
  const player = await enter('云中鹤')
  fillBags(player)
  const mate = game.addGuest('甲', { level: HIGH_LEVEL })
  enrol(mate.role, clubOf(player.role)!)
  for (const opening of listOpenings()) {
    opening.open()
    await game.step(TURNING)
    const tabs = listTabs(opening)
    for (const tab of tabs.length > 0 ? tabs : [null]) {
      if (tab) new Finger().press(tab)
      await game.step(TURNING)
      const readPlaces = scrollLists(opening)
      await game.step(TURNING)
      const before = readPlaces()
      changeMoney(mate.player, 'contribution', 1)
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
