import { beforeEach, expect, test } from 'vitest'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { lookReply, lookRequest } from '../../../src/features/player/lookMessages'
import { renameRequest } from '../../../src/features/player/SelfDataMessageSender'
import { CityKingRecord } from '../../../src/scene/messages/sceneRecords'
import { NOON } from '../../../tests/support/noon'
import { Clock } from '../Clock'
import { Guest } from '../Guest'
import { updateAndSendStrength } from '../growth'
import { addVeterans } from '../veterans'
import { World } from '../World'
import { describeCityKing } from './cityKing'

let world: World
let visitor: Guest

/** The kings of whom the visitor has heard since the last call. */
const hearKings = () =>
  visitor.hear(ProtocolCodes.CITYKING_INFO).map(bytes => new CityKingRecord().readFrom(bytes).nick)

beforeEach(() => {
  world = new World(new Clock(NOON))
  visitor = new Guest(world)
  visitor.arrive()
})

test('players in the city see at once that another player has become the strongest, or has left the server', () => {
  const { veteran } = addVeterans(world)
  const guest = new Guest(world, veteran)
  hearKings()
  updateAndSendStrength(guest.player)
  expect(hearKings()).toEqual(['云中鹤'])
  guest.leave()
  visitor.post(lookRequest, { userId: veteran.id, serverId: 301 })
  expect(visitor.hear(lookReply)).toMatchObject([{ userId: veteran.id }])
  world.deleteRole(veteran)
  world.clock.advance(1)
  expect(hearKings()).toEqual(['天外散仙'])
})

test('players in the city see the new name of a king who renames himself', () => {
  const king = new Guest(world, addVeterans(world).veteran)
  king.arrive()
  hearKings()
  king.post(renameRequest, { nick: '云中君' })
  expect(hearKings()).toEqual(['云中君'])
})

test("the statue of the city's king stands, also while the king himself rides", () => {
  world.findHero(describeCityKing(world).userId)!.setRiding(true)
  expect(describeCityKing(world).styles[CommonStaticType.style_isHorse]).toBe(false)
})
