import { afterEach, beforeEach, test, vi } from 'vitest'
import { items } from '../../sandbox/content/ids'
import { properties } from '../../sandbox/content/properties'
import { DAY } from '../../sandbox/server/Clock'
import { clubOf } from '../../sandbox/server/clubs'
import { appoint, enrol, leaveClub } from '../../sandbox/server/features/clubs/membership'
import { befriend } from '../../sandbox/server/friends'
import { HOME_SERVER } from '../../sandbox/server/gameServers'
import { give } from '../../sandbox/server/goods'
import { gainExperience, updateAndSendStrength } from '../../sandbox/server/growth'
import { addMoney, changeMoney } from '../../sandbox/server/money'
import type { ActivePlayer } from '../../sandbox/server/Player'
import type { Role } from '../../sandbox/server/Role'
import { experienceOf, rowsOf } from '../../sandbox/server/rows'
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
import { FaultReport } from '../support/FaultReport'
import { Finger } from '../support/Finger'
import { Game } from '../support/Game'
import { keepBotsAway } from '../support/keepBotsAway'
import { muteLog } from '../support/muteLog'
import { closeAll, describePanel, listPanels, type PanelEntry } from '../support/panelEntries'
import { recharge } from '../support/recharge'
import { removeOnce } from '../support/removeOnce'
import { emptyBags, fillBags, setMoney } from '../support/wealth'

/** Frames until a window has its answers and visible cells, and until the client has reacted to new items by itself. */
const SETTLING_FRAMES = 150
const TAB_FRAMES = 30
/** Frames after which the client and the server have heard of everything that the other one has done. */
const ANSWER_FRAMES = 5
const ONE_WAY_DELAY_MS = 100
/** A window is opened this long before a point in time that changes it, in seconds. */
const LEAD_TIME = 12
/** Clubs can still sign up for the war this long after the official end, in seconds. */
const SIGN_UP_GRACE = 300

const WEALTH = 10_000_000
const HIGH_LEVEL = 70
/** A payment in yuan that is worth several VIP levels. */
const PAYMENT = 648
/** At `HIGH_LEVEL` this much attack is worth one more immortal rank. */
const ATTACK_FOR_NEXT_RANK = 15_000

/** There are more than a hundred windows. */
vi.setConfig({ testTimeout: 300_000 })
const ADVICE = `A panel refreshes if it follows the events of its data: see "follow" in src/ui/README.md.
Test the windows of src/features/shop alone: FEATURE=shop npx vitest run tests/play/openWindows.test.ts`

let game: Game
let faults: FaultReport

beforeEach(async () => {
  faults = new FaultReport()
  muteLog()
  keepBotsAway()
  game = await Game.start()
  // Random offers and names are the same each time that a window opens.
  vi.spyOn(game.world, 'random').mockReturnValue(0.4)
})

afterEach(() => game.close())

/** Enters the world and looks at another player once, since some windows show the last one. */
async function enter(roleName: string) {
  const player = (await game.enter(roleName)) as ActivePlayer
  const [bot] = game.world.bots
  facade.accountMessageSender.sendLook(bot!.id, bot!.role.self.serverId)
  await game.step(SETTLING_FRAMES)
  facade.layerManager.uiPanelContainer!.close()
  return player
}

async function close(panel: PanelEntry) {
  closeAll(panel)
  await game.step(ANSWER_FRAMES)
}

// ---- what a window shows

/** Finds the open view, or the whole large window if the view is one of its tabs. Null when it is closed. */
function findWindow({ findView }: PanelEntry) {
  const { uiPanelContainer } = facade.layerManager
  const view = findView()
  return view && view === uiPanelContainer?.getCurrentPanel() ? uiPanelContainer : view
}

/** Lists the visible nodes of a tree with their paths. */
function listShown(node: Node | null, parentPath = ''): { node: Node; path: string }[] {
  if (!node?.visible) return []
  // The outermost node of every layout has the name "default".
  const hasOwnName = node.name !== '' && node.name !== 'default'
  const path = `${parentPath}/${hasOwnName ? node.name : node.constructor.name}`
  return [{ node, path }, ...node.children.flatMap(child => listShown(child, path))]
}

const findTabs = (panel: PanelEntry) =>
  listShown(findWindow(panel)).flatMap(({ node }) => (node instanceof TabButton ? node : []))

/** Lists all texts and pictures of a window, each with its path and colour. */
function readWindow(panel: PanelEntry) {
  return listShown(findWindow(panel)).flatMap(({ node, path }) => {
    const lines: string[] = []
    const text = 'text' in node ? maskTime(String(node.text)) : ''
    if (text) lines.push(`"${text}" in the colour ${Object.values(node.color)} at ${path}`)
    const picture = node instanceof PictureNode && node.getSpriteFrame()
    if (picture)
      lines.push(`${maskFrameNumber(picture.name)}${node.view.program ? ', grey,' : ''} at ${path}`)
    return lines
  })
}

/** Replaces countdowns, which change all the time. */
const maskTime = (text: string) => text.replace(/\d+(:\d\d)+/g, 'a time')
/** Takes the number of the frame out of the name of an animation's picture, because figures and effects move. */
const maskFrameNumber = (picture: string) => picture.replace(/^(\d+_.*)\d\d\.png$/, '$1')

/** Opens one tab after the other, and returns what all of them show. */
async function readTabs(panel: PanelEntry) {
  const tabs = findTabs(panel)
  if (tabs.length === 0) return readWindow(panel)
  const lines: string[] = []
  for (const [i, tab] of tabs.entries()) {
    new Finger().press(tab)
    await game.step(TAB_FRAMES)
    lines.push(...readWindow(panel).map(line => `tab ${i + 1}: ${line}`))
  }
  return lines
}

// ---- changes while a window is open

/** Opens a window and each of its tabs. Returns the time at which it was opened. */
async function openWithTabs(panel: PanelEntry) {
  const openedAt = game.clock.time
  panel.open()
  await game.step(SETTLING_FRAMES)
  await readTabs(panel)
  return openedAt
}

/**
 * Compares a window that stays open during a change with a newly opened one. Some windows count down, so both are read
 * at the same age.
 */
async function compare(panel: PanelEntry, change: string, makeChange: () => unknown) {
  const { clock } = game
  const getSkippedTime = () => clock.now - clock.time
  const openedAt = await openWithTabs(panel)
  const view = panel.findView()
  const skippedBefore = getSkippedTime()
  await makeChange()
  await game.step(SETTLING_FRAMES)
  const skipped = getSkippedTime() - skippedBefore
  const age = clock.time - openedAt + skipped
  // The change may have closed the window, or replaced it by another one.
  const isStillOpen = panel.findView() === view
  const oldLines = isStillOpen ? await readTabs(panel) : []
  await close(panel)
  if (oldLines.length === 0) return

  const reopenedAt = await openWithTabs(panel)
  // Countdowns in the first window include the time that the change has skipped, so the new window skips it, too.
  clock.advance(skipped)
  while (clock.time < reopenedAt + age - 1) await game.step()
  const newLines = await readTabs(panel)
  await close(panel)
  const place = `${describePanel(panel)} does not refresh when ${change}`
  for (const line of removeOnce(oldLines, newLines)) faults.add(place, `the open window still has ${line}`)
  for (const line of removeOnce(newLines, oldLines)) faults.add(place, `a new window has ${line}`)
}

/**
 * Compares a window before and after a point in time. It opens shortly before, so that nothing else changes meanwhile.
 */
async function comparePast(time: number, panel: PanelEntry, change: string) {
  const { calendar } = game.world
  calendar.skipTo(time - LEAD_TIME)
  await game.step(ANSWER_FRAMES)
  await compare(panel, change, () => calendar.skipTo(time + 1))
}

const comparePastMidnight = (panel: PanelEntry) =>
  comparePast(game.world.calendar.midnight() + DAY, panel, 'a new day begins')

test('an open window follows the money and items that the player gains and loses', async () => {
  const player = await enter('云中鹤')
  const changes = {
    'the player loses all money': () => setMoney(player, 0),
    'the player becomes rich': () => setMoney(player, WEALTH),
    'the player loses all items': () => emptyBags(player),
    'the player gets every item': () => fillBags(player),
  }
  for (const panel of listPanels()) {
    for (const [change, makeChange] of Object.entries(changes)) await compare(panel, change, makeChange)
    await comparePastMidnight(panel)
  }
  faults.expectNone(ADVICE)
})

test('an open window follows changes of the club, its events and friends', async () => {
  const { role } = await enter('云中鹤')
  const club = clubOf(role)!
  const { calendar } = game.world
  const signUp = rowsOf(TimingActivityTemplateInfo).find(
    ({ templateId }) => templateId === TimedEvent.clubWarSigning,
  )!
  const setJob = (job: number) => appoint(club.findMember(role.id)!, job, club)
  const friend = game.addGuest('甲', { level: HIGH_LEVEL })
  enrol(friend.role, club)
  befriend(role, friend.role)
  /** Changes the friend's name, level and VIP level, and the next time changes them back. */
  const changeFriend = () => {
    const { self } = friend.role
    const isUnchanged = self.nick === '甲'
    Object.assign(self, {
      nick: isUnchanged ? '甲木' : '甲',
      level: isUnchanged ? HIGH_LEVEL + 1 : HIGH_LEVEL,
      vipLevel: isUnchanged ? 1 : 0,
    })
    game.world.nameOrLevelChanged.emit(friend.role)
  }
  const giveToClub = () => {
    addMoney(friend.role, 'copper', WEALTH)
    friend.role.inventory.add([[items.nectar, 1]])
    friend.post(donateRequest, { kind: Donation.copper })
    friend.post(waterRequest, { count: 1 })
  }
  for (const panel of listPanels()) {
    const tomorrow = calendar.midnight() + DAY
    await comparePast(tomorrow + signUp.startTime, panel, 'the clubs begin to sign up for the war')
    await compare(panel, 'the player loses his club job', () => setJob(ClubJob.member))
    await compare(panel, 'the player gets a club job', () => setJob(ClubJob.deputy))
    const signUpEnd = calendar.midnight() + signUp.endTime + SIGN_UP_GRACE
    await comparePast(signUpEnd, panel, 'the clubs can no longer sign up')
    await compare(panel, 'another member donates to the club', giveToClub)
    await compare(panel, 'a friend has a new name and level', changeFriend)
    await compare(panel, 'the player leaves his club', () => leaveClub(role))
    await compare(panel, 'the player joins a club', () => enrol(role, club, ClubJob.deputy))
  }
  faults.expectNone(ADVICE)
})

/** Makes the player stronger, and closes the window that announces a higher immortal rank. */
async function growStronger(strengthen: () => unknown) {
  strengthen()
  await game.step(ANSWER_FRAMES)
  // Without the feature's name, this would list only the feature that the variable FEATURE selects.
  const announcement = listPanels('hud').find(({ name }) => name === 'XianWeiUpLevelPanel')!
  announcement.findView()?.dispose()
}

test('an open window follows a higher level, a payment and the second day', async () => {
  // All bots get the same level, so that the recommended friends do not change with the player's level.
  for (const { role } of game.world.bots) role.self.level = HIGH_LEVEL
  const strongRoles = new Set<Role>()
  game.world.strengthSources.push(role =>
    properties({ attack: strongRoles.has(role) ? ATTACK_FOR_NEXT_RANK : 0 }),
  )
  // Follow panels and results show the copy as it was when the player entered it.
  const panels = listPanels().filter(({ name }) => !/Follow|Settlement/.test(name))
  for (const [i, panel] of panels.entries()) {
    const newName = `新人${i}`
    game.world.calendar.setServerDay(1)
    game.world.addRole(newName, HOME_SERVER, newName, 1)
    const player = await enter(newName)
    const riseToHighLevel = () => gainExperience(player, experienceOf(HIGH_LEVEL))
    await compare(panel, 'the player gets a higher level', () => growStronger(riseToHighLevel))
    strongRoles.add(player.role)
    // The window opens once more, now with the tabs of the new level.
    await compare(panel, 'the player gets more attack', () =>
      growStronger(() => updateAndSendStrength(player)),
    )
    // The open VIP window stays at its page, while a new one begins at the player's VIP level.
    if (panel.name !== 'tab vip') await compare(panel, 'the player pays', () => recharge(player, PAYMENT))
    await comparePastMidnight(panel)
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await game.step(SETTLING_FRAMES)
  }
  faults.expectNone(ADVICE)
})

// ---- while the answers arrive

/** Lists what disappears and comes back while the answers arrive. */
async function findFlicker(panel: PanelEntry) {
  const disappeared = new Set<string>()
  const flicker = new Set<string>()
  let linesBefore: string[] = []
  // The client sends this request whenever it has heard nothing for a while.
  facade.messageManager.sendCode(ProtocolCodes.MAP_ROUND_INFO)
  for (let frame = 0; frame < SETTLING_FRAMES / 2; frame++) {
    await game.step()
    const lines = readWindow(panel).filter(isSteady)
    for (const line of linesBefore) if (!lines.includes(line)) disappeared.add(line)
    for (const line of lines) if (disappeared.has(line)) flicker.add(line)
    linesBefore = lines
  }
  return flicker
}

/** Footprints appear and disappear all the time. */
const isSteady = (line: string) => !line.includes('/FootShowEffect/')

test('no part of a window flickers when the answers arrive', async () => {
  await enter('云中鹤')
  for (const panel of listPanels()) {
    const watch = async () => {
      for (const line of await findFlicker(panel))
        faults.add(describePanel(panel), `disappears and comes back: ${line}`)
    }
    delayMessages(ONE_WAY_DELAY_MS)
    panel.open()
    await watch()
    for (const tab of findTabs(panel)) {
      new Finger().press(tab)
      await watch()
    }
    delayMessages(0)
    await game.step(ANSWER_FRAMES)
    await close(panel)
  }
  faults.expectNone(ADVICE)
})

// ---- lists

const findLists = (panel: PanelEntry) =>
  listShown(findWindow(panel)).flatMap(({ node }) => (node instanceof QVScrollView ? node : []))

/** The position of a list's content. Lists grow downwards, so the upper edge counts. */
function readScrollPosition(list: QVScrollView) {
  const { x, y, height } = list.getContentSp()
  return `${Math.round(x)}, ${Math.round(y + height)}`
}

test('a list keeps its scroll position when the player or others gain something', async () => {
  const player = await enter('云中鹤')
  fillBags(player)
  const friend = game.addGuest('甲', { level: HIGH_LEVEL })
  enrol(friend.role, clubOf(player.role)!)
  for (const panel of listPanels()) {
    panel.open()
    await game.step(TAB_FRAMES)
    const tabs = findTabs(panel)
    for (const tab of tabs.length > 0 ? tabs : [null]) {
      if (tab) new Finger().press(tab)
      await game.step(TAB_FRAMES)
      const lists = findLists(panel)
      for (const list of lists) list.jumpToPercent(50)
      await game.step(TAB_FRAMES)
      const positions = lists.map(readScrollPosition)
      changeMoney(friend.player, 'contribution', 1)
      changeMoney(player, 'copper', 1)
      give(player, [[items.nectar, 1]])
      await game.step(ANSWER_FRAMES)
      for (const [i, list] of lists.entries()) {
        const position = readScrollPosition(list)
        if (position !== positions[i])
          faults.add(describePanel(panel), `the list ${list.name} jumps from ${positions[i]} to ${position}`)
      }
    }
    await close(panel)
  }
  faults.expectNone(ADVICE)
})
