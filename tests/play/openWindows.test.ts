import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { HOME_SERVER } from '../../sandbox/server/gameServers'
import { gainExperience } from '../../sandbox/server/growth'
import type { Playing } from '../../sandbox/server/Player'
import { experienceOf } from '../../sandbox/server/rows'
import { Wayfarer } from '../../sandbox/server/world/Wayfarer'
import { facade } from '../../src/core/roots'
import type { Node } from '../../src/engine/Node'
import { PictureNode } from '../../src/engine/PictureNode'
import { TabButton } from '../../src/ui/common/TabButton'
import { Finger } from '../support/Finger'
import { Game } from '../support/Game'
import { closeAll, listOpenings, type Opening } from '../support/openings'
import { emptyBags, fillBags, setMoney } from '../support/wealth'

/** Frames for every answer, every cell in view, and what the client does by itself with new things. */
const SETTLING = 150
/** Frames for a page that is turned to. */
const TURNING = 30
/** In seconds. */
const DAY = 24 * 3600
const EVE = 12
/** The server hears what was closed. */
const ANSWER = 5
const WEALTH = 10_000_000
const HIGH_LEVEL = 70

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

/** Turns to one page after the other, as a finger does, and gives what stands on each. */
async function readPages(opening: Opening) {
  const tabs = listShown(getWindow(opening)).filter(({ node }) => node instanceof TabButton)
  if (tabs.length === 0) return read(opening)
  const seen: string[] = []
  for (const [i, { node }] of tabs.entries()) {
    new Finger().press(node)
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
  await happen()
  await game.step(SETTLING)
  const age = clock.time - since
  const open = await readPages(opening)
  closeAll(opening)
  await game.step(ANSWER)
  if (open.length === 0) return
  since = await openIt()
  while (clock.time - since < age - 1) await game.step()
  const differences = listDifferences(open, await readPages(opening))
  closeAll(opening)
  await game.step(ANSWER)
  if (differences.length > 0) faults[`${opening.name}, ${what}`] = differences
}

/** Only that: whatever takes its time has come to its end before. */
async function comparePastMidnight(opening: Opening) {
  const { calendar } = game.world
  const midnight = calendar.midnight() + DAY
  calendar.skipTo(midnight - EVE)
  await game.step(ANSWER)
  await compare(opening, 'midnight', () => calendar.skipTo(midnight + 1))
}

/** Enters, and looks at somebody. */
async function enter(name: string) {
  const player = (await game.enter(name)) as Playing
  const [wayfarer] = game.world.wayfarers
  facade.accountMessageSender.sendLook(wayfarer!.id, wayfarer!.role.self.serverId)
  await game.step(SETTLING)
  facade.layerManager.uiPanelContainer!.close()
  return player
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

test('a new level opens pages in the window that is open, and so does the second day', async () => {
  // Who is recommended as a friend is as near to him on any level.
  for (const { role } of game.world.wayfarers) role.self.level = HIGH_LEVEL
  const openings = listOpenings()
  const congratulation = openings.find(({ name }) => name === 'XianWeiUpLevelPanel')
  // What belongs to a fight is for the rank with which he came.
  const others = openings.filter(({ name }) => !/Follow|Settlement/.test(name))
  for (const [i, opening] of others.entries()) {
    const name = `新人${i}`
    game.world.calendar.openOn(1)
    game.world.addRole(name, HOME_SERVER, name, 1)
    const player = await enter(name)
    await compare(opening, 'rises', async () => {
      gainExperience(player, experienceOf(HIGH_LEVEL))
      await game.step(ANSWER)
      congratulation?.find()?.dispose()
    })
    await comparePastMidnight(opening)
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await game.step(SETTLING)
  }
  expect(faults).toEqual({})
})
