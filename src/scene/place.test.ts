import { beforeEach, describe, expect, test } from 'vitest'
import { gates } from '../../sandbox/content/ids'
import type { FakeServer } from '../../tests/support/FakeServer'
import { openWorld } from '../../tests/support/openWorld'
import { runFrames } from '../../tests/support/runFrames'
import { SELF_ID } from '../../tests/support/Stage'
import { hex16, hex32, hex64 } from '../../tests/support/wireHex'
import { gameData } from '../core/roots'
import { ProtocolCodes } from '../data/ProtocolCodes'
import { JumpType } from './combat/JumpBehavior'
import type { GateInfo } from './models/GateInfo'
import type { SelfScenePlayerInfo } from './models/SelfScenePlayerInfo'
import type { SceneModule } from './SceneModule'

const HERE = { x: 100, y: 20 }
const THERE = { x: 3900, y: 60 }

let scene: SceneModule
let server: FakeServer
let self: SelfScenePlayerInfo
let gate: GateInfo

beforeEach(() => {
  const world = openWorld(Array(2).fill('.'.repeat(100)).join('\n'))
  ;({ scene, server } = world)
  self = world.addSelf(HERE.x, HERE.y)
  const { gateTemplateList } = gameData.allTemplates
  const row = Object.create(gateTemplateList.getGate(gates.cityToValley)!)
  scene.sceneInfo.sceneGateList.addGate(Object.assign(row, { pos: { x: 3700, y: 20 } }))
  gate = scene.sceneInfo.sceneGateList.gateList.get(gates.cityToValley)!
  runFrames(2)
})

const { PLAYER_FIX_POS, PLAYER_RELIVE, PLAYER_JUMP } = ProtocolCodes

const correctPosition = () => server.send(PLAYER_FIX_POS, hex64(SELF_ID) + hex16(THERE.x) + hex16(THERE.y))
const revive = () => server.send(PLAYER_RELIVE, hex64(SELF_ID) + hex32(THERE.x) + hex32(THERE.y) + hex64(100))
const jump = () => server.send(PLAYER_JUMP, `${hex64(SELF_ID)} 01 01 ${hex16(THERE.x)} ${hex16(THERE.y)}`)
const knockBack = () => scene.jumpTester.otherDoJump(self, THERE, JumpType.hitBack)

describe.each([
  ['the server corrects the position', correctPosition],
  ['a revival', revive],
  ['a jump', jump],
  ['a knockback', knockBack],
])('after %s', (_what, move) => {
  test('the player sees at once the objects around him, and his pet is near him', () => {
    gameData.selfPlayerInfo!.characterInfo.updateStyle({ 9: 1 })
    server.send(ProtocolCodes.PLAYER_STYLE_UPDATE, `${hex64(SELF_ID)} 00000000 01 09 00000001 00 64`)
    const isSeen = () => scene.sceneGateController.getView(gate)!.isShown()
    expect(isSeen()).toBe(false)
    move()
    runFrames(18)
    expect([self.getPos(), isSeen()]).toEqual([THERE, true])
    const pet = scene.sceneInfo.scenePetList.selfPet!
    expect(Math.abs(pet.getPos().x - THERE.x)).toBeLessThanOrEqual(gameData.petFollowMaxDistance)
  })

  test('the player stays at the new place, even if he was walking or jumping before', () => {
    self.setPath([{ x: 900, y: 20 }])
    runFrames(3)
    scene.getView(self)!.doJump({ x: 500, y: 20 }, JumpType.hitBack)
    runFrames(3)
    move()
    runFrames(60)
    expect([self.getPos(), self.isWalking, self.stateInfo.jumping]).toEqual([THERE, false, false])
  })

  test('the client reports no more positions of the previous walk', () => {
    self.setPath([{ x: 900, y: 20 }])
    runFrames(3)
    server.takeRequests()
    move()
    runFrames(60)
    const places = server.takeRequests().filter(([code]) => code === ProtocolCodes.PLAYER_MOVE_STEP)
    expect(places).toEqual([])
  })
})
