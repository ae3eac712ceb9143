import { beforeEach, expect, test } from 'vitest'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { CollectTemplateInfo } from '../../../src/data/templates/CollectTemplateList'
import { NOON } from '../../../tests/support/noon'
import { copies } from '../../content/copies'
import { collectPoints, skills } from '../../content/ids'
import { Clock } from '../Clock'
import { Guest } from '../Guest'
import { rowsOf } from '../rows'
import { World } from '../World'
import { MAX_LATENCY_MS } from './Cooldowns'
import { CopyInstance } from './CopyInstance'
import { Plant } from './Plant'

const { PLAYER_ATTACK, PET_ATTACK, COLLECT_START, PLAYER_COLLECT } = ProtocolCodes
const { soType_player } = CommonStaticType
const MINUTE = 60_000

let clock: Clock
let world: World
let guest: Guest
let victim: Guest
let instance: CopyInstance

beforeEach(() => {
  clock = new Clock(NOON)
  world = new World(clock)
  instance = new CopyInstance(world, { copyId: copies.LUANDOU2_COPYID })
  ;[guest, victim] = ['甲', '乙'].map(nick => enter(nick)) as [Guest, Guest]
})

function enter(nick: string, role = world.addRole(nick, 301, nick, 1, 60)) {
  const guest = new Guest(world, role)
  instance.admit(guest.player.hero)
  guest.arrive()
  return guest
}

/** Returns whether the server has accepted the attack. */
function strike(code: number, skillId: number) {
  const { hero } = victim.player
  hero.hp = hero.maxHp
  victim.heard.length = 0
  guest.ask(code, out => {
    out.writeNumber(hero.id)
    out.writeByte(soType_player)
    out.writeInt(skillId)
    out.writeInt(Math.round(hero.pos.x))
    out.writeInt(Math.round(hero.pos.y))
    out.writeInt(0)
  })
  return victim.hear(ProtocolCodes.TARGET_ATTACK).length > 0
}

function gather() {
  const row = rowsOf(CollectTemplateInfo).find(({ id }) => id === collectPoints.herb)!
  const plant = new Plant(world.zones.nextId(), row, guest.player.hero.pos)
  instance.addPlant(plant)
  guest.ask(COLLECT_START, out => out.writeInt(plant.id))
  guest.ask(PLAYER_COLLECT)
  return !plant.isRipe
}

test.each([
  ['plain attacks', 900, () => strike(PLAYER_ATTACK, skills.slash.id)],
  ['skills', 4000, () => strike(PLAYER_ATTACK, skills.swordWave.id)],
  ['attacks of a pet', 3000, () => strike(PET_ATTACK, skills.petBite.id)],
  ['gathered plants', 2000, gather],
])(
  '%s that the network has delayed all count, but cooldowns cannot be shortened by sending more',
  (_what, pause, act) => {
    const countOf = (acts: number) => Array.from({ length: acts }, act).filter(counts => counts).length
    const wait = (ms: number) => clock.advance(ms)
    const inHalt = Math.floor(MAX_LATENCY_MS / pause) + 1
    expect(countOf(1)).toBe(1)
    wait(inHalt * pause)
    expect(countOf(inHalt)).toBe(inHalt)
    wait(MINUTE)
    expect(countOf(50)).toBe(inHalt)
    // A new login does not reset the cooldowns.
    guest.leave()
    guest = enter('甲', guest.role)
    let hasty = 0
    for (let passed = 0; passed < MINUTE; passed += 100) {
      hasty += countOf(2)
      wait(100)
    }
    expect(Math.abs(hasty - MINUTE / pause)).toBeLessThanOrEqual(1)
  },
)
