import { beforeEach, describe, expect, test, vi } from 'vitest'
import type { FakeServer } from '../../../tests/support/FakeServer'
import { openWorld } from '../../../tests/support/openWorld'
import { recordEvents } from '../../../tests/support/recordEvents'
import { runFrames } from '../../../tests/support/runFrames'
import { SELF_ID } from '../../../tests/support/Stage'
import { gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { SceneInfo } from '../SceneInfo'
import type { SceneModule } from '../SceneModule'

let scene: SceneModule
let sceneInfo: SceneInfo
let server: FakeServer
let addSelf: ReturnType<typeof openWorld>['addSelf']

beforeEach(() => {
  ;({ scene, sceneInfo, server, addSelf } = openWorld())
})

const id = (value: number) => value.toString(16).padStart(16, '0')
const PANDA = 1
const panda = `09 ${PANDA.toString(16).padStart(8, '0')}`

interface Told {
  userId: number
  x?: string
  marriage?: number
  styles?: string
  buffs?: string
  path?: string
}

/** The fields of a player in the server's message, in their order. */
const player = ({
  userId,
  x = '0064',
  marriage = 8,
  styles = '00 00',
  buffs = '00',
  path = '0000 0000',
}: Told) => `
  ${id(userId)} 00000002 ${id(200)} ${id(150)}
  "宁采" 0009 02 0003 04 ${styles} ${id(5)} "青云" 01 0002 00 00000010 00000006
  c8 ${x} 00c8 ${id(marriage)} 01 01 02 0000000b 80000003 ${buffs} ${path}`

const add = (...players: Told[]) =>
  server.send(
    ProtocolCodes.MAP_USER_ADD,
    players.length.toString(16).padStart(4, '0') + players.map(player).join(''),
  )

const find = (userId: number) => sceneInfo.scenePlayerList.getPlayer(userId)

describe('a new player', () => {
  test('has all values that the server sends', () => {
    add({ userId: SELF_ID }, { userId: 9, path: '0001 0004 0001 0001 0064 00c8 0096 00c8 012c 00c8' })
    expect(sceneInfo.scenePlayerList.selfPlayer).toBe(find(SELF_ID))
    const other = find(9)!
    expect(other).toMatchObject({ warState: 2, speed: 10, currentTitleId: 11 })
    expect(other.figureInfo).toMatchObject({ nick: '宁采', level: 9, career: 2, serverId: 3, vipLevel: 4 })
    expect(other.figureInfo).toMatchObject({
      clubId: 5,
      clubName: '青云',
      isMarry: 1,
      marryType: 1,
      isOath: 1,
    })
    expect([other.getHp(), other.getMaxHp(), other.stateInfo.getIsFight()]).toEqual([150, 200, true])
    expect(other.pathTarget).toEqual({ x: 300, y: 200 })
    expect(find(SELF_ID)!.getPos()).toEqual({ x: 100, y: 200 })
  })

  test('is married only if the id of a spouse is sent', () => {
    add({ userId: SELF_ID }, { userId: 9, marriage: 0 })
    expect([SELF_ID, 9].map(userId => find(userId)!.figureInfo.isMarry)).toEqual([1, 0])
  })

  test('is ignored before the local player is there', () => {
    add({ userId: 9 }, { userId: SELF_ID })
    expect([find(9), find(SELF_ID)]).toEqual([undefined, undefined])
  })

  test('who is already there is updated, but keeps his position', () => {
    add({ userId: SELF_ID }, { userId: 9, buffs: '01 00000001' })
    const other = find(9)!
    other.setHP(1, 1)
    add({ userId: 9, x: '0200', buffs: '01 00000002', path: '0000 0002 0200 00c8 0200 00c8' })
    expect(find(9)).toBe(other)
    expect([other.getPos().x, other.getHp(), other.isWalking]).toEqual([100, 150, false])
    expect([1, 2].map(state => other.buffInfo.getBuffStateItem(state)?.id)).toEqual([undefined, 2])
  })

  test('has a pet as long as his styles contain one', () => {
    add({ userId: SELF_ID }, { userId: 9, styles: `01 ${panda} 00` })
    const pet = sceneInfo.scenePetList.getPet(9)!
    expect([pet.ownerId, pet.speed, pet.getOwner()]).toEqual([9, 10, find(9)])
    expect(Math.abs(pet.getPos().x - 100)).toBeLessThanOrEqual(120)
    server.send(ProtocolCodes.PLAYER_STYLE_UPDATE, `${id(9)} 00000003 00 01 a0`)
    expect(sceneInfo.scenePetList.getPet(9)).toBeUndefined()
    expect(find(9)).toMatchObject({ warState: 3, speed: 8 })
    expect(find(9)!.figureInfo.characterInfo.getIsHorse()).toBe(true)
  })
})

test('a player is removed with his pet, but the local player never', () => {
  const styles = `01 ${panda} 00`
  add({ userId: SELF_ID, styles }, { userId: 9, styles })
  server.send(ProtocolCodes.MAP_USER_REMOVE, `0003 ${id(SELF_ID)} ${id(9)} ${id(4)}`)
  expect([find(9), sceneInfo.scenePetList.getPet(9)]).toEqual([undefined, undefined])
  expect(sceneInfo.scenePlayerList.selfPlayer).not.toBeNull()
  expect(sceneInfo.scenePetList.selfPet).not.toBeNull()
})

describe('a walk', () => {
  const walk = (userId: number, path: string) => server.send(ProtocolCodes.PLAYER_MOVE, id(userId) + path)

  beforeEach(() => {
    add({ userId: SELF_ID }, { userId: 9 })
    runFrames(20)
  })

  test('continues after the point that was reached last', () => {
    walk(9, '0000 0003 0001 0001 0064 0190 0064 0258')
    expect(find(9)!.pathTarget).toEqual({ x: 100, y: 600 })
    walk(9, '0002 0003 0001 0001 0064 0190 0064 0258')
    expect(find(9)!.isWalking).toBe(false)
  })

  test.each([
    [100, 'does not end', 0],
    [101, 'ends', 1],
  ])('of %i pixels %s the attack animation', (distance, _what, count) => {
    const stopAttack = vi.spyOn(scene.scenePlayerController.getPlayer(9)!, 'stopAttack')
    walk(9, `0000 0002 0064 00c8 0064 ${(200 + distance).toString(16).padStart(4, '0')}`)
    expect(stopAttack).toHaveBeenCalledTimes(count)
  })

  test('of any length ends the attack animation if the player was already walking', () => {
    walk(9, '0000 0002 0064 00c8 0064 0118')
    const stopAttack = vi.spyOn(scene.scenePlayerController.getPlayer(9)!, 'stopAttack')
    walk(9, '0000 0002 0064 00c8 0064 0119')
    expect(stopAttack).toHaveBeenCalledOnce()
  })

  test('of the local player or of an unknown one is ignored', () => {
    walk(SELF_ID, '0000 0002 0001 0001 0064 0190')
    walk(5, '0000 0002 0001 0001 0064 0190')
    expect(find(SELF_ID)!.isWalking).toBe(false)
  })

  test('ends when the server corrects the position', () => {
    walk(9, '0000 0002 0001 0001 0064 0190')
    const heard = recordEvents(find(9)!, 'sceneInfo_walkComplete')
    server.send(ProtocolCodes.PLAYER_FIX_POS, `${id(9)} 0032 003c`)
    expect([heard.length, find(9)!.getPos(), find(9)!.isWalking]).toEqual([1, { x: 50, y: 60 }, false])
  })
})

describe('a revival', () => {
  const relive = () => server.send(ProtocolCodes.PLAYER_RELIVE, `${id(SELF_ID)} 00000032 0000003c ${id(70)}`)

  test('happens at the position that the server sends', () => {
    const self = addSelf()
    const closePanel = vi.spyOn(scene.scenePanelController, 'hideRelivePanel')
    self.setServerState(0x80000005)
    relive()
    expect(closePanel).toHaveBeenCalledOnce()
    expect([self.getHp(), self.getPos(), self.stateInfo.getIsDead()]).toEqual([70, { x: 50, y: 60 }, false])
  })

  test('moves the pet, too', () => {
    add({ userId: SELF_ID, x: '0400', styles: `01 ${panda} 00` })
    relive()
    const { x, y } = sceneInfo.scenePetList.selfPet!.getPos()
    expect(Math.max(Math.abs(x - 50), Math.abs(y - 60))).toBeLessThanOrEqual(120)
  })

  test.each([
    ['outside of copies', false, 0],
    ['after a copy', false, -1],
    ['in a copy', true, 50101],
    ['in a copy for newcomers', false, 20101],
  ])('%s starts automatic fighting: %s', (_where, isAFK, copyId) => {
    gameData.copyInfo.currentId = copyId
    const self = addSelf()
    relive()
    expect(self.stateInfo.getAFK()).toBe(isAFK)
  })
})

test('speeds above 127 are not read as negative', () => {
  add({ userId: SELF_ID, styles: `01 ${panda} 00` })
  server.send(ProtocolCodes.HORSE_UP, `${id(SELF_ID)} 01 c8`)
  const self = find(SELF_ID)!
  expect([self.speed, sceneInfo.scenePetList.selfPet!.speed]).toEqual([10, 10])
  expect(self.figureInfo.characterInfo.getIsHorse()).toBe(true)
})

test('names, titles, clubs and levels are updated', () => {
  add({ userId: SELF_ID }, { userId: 9 })
  const { figureInfo } = find(9)!
  const heard = recordEvents(figureInfo, 'playerInfo_nick', 'playerInfo_club', 'playerInfo_levelUpdate')
  server.send(ProtocolCodes.PLAYER_NAME_CHANGE, `${id(9)} ${id(0)} 00 00 00 "小倩"`)
  server.send(ProtocolCodes.PLAYER_CLUB_UPDATE, `${id(9)} ${id(6)} "白云" 03`)
  server.send(ProtocolCodes.PLAYER_MAP_TITLE, `${id(9)} 0000000c`)
  server.send(ProtocolCodes.PLAYER_UPGRADE, `${id(9)} 000a ${id(999)} ${id(999)} 00000001`)
  expect(heard.map(([name]) => name)).toEqual([
    'playerInfo_nick',
    'playerInfo_club',
    'playerInfo_levelUpdate',
  ])
  expect(figureInfo).toMatchObject({ nick: '小倩', isMarry: 0, clubId: 6, clubName: '白云', level: 10 })
  expect([find(9)!.currentTitleId, find(9)!.getHp()]).toEqual([12, 150])
  server.send(ProtocolCodes.PLAYER_UPGRADE, `${id(SELF_ID)} 000a ${id(999)} ${id(998)} 00000002`)
  expect(gameData.selfPlayerInfo).toMatchObject({ level: 10, maxHP: 999, currentHp: 998, levelUpTime: 2000 })
})

test('the king of the city is set and replaced', () => {
  const heard = recordEvents(sceneInfo.scenePlayerList, 'sceneInfo_chenZhuUpdate')
  const king = (userId: number, nick: string, marriage = '00') =>
    `0003 ${id(userId)} "${nick}" 0000000b 02 04 0009 05 ffffffff 01 01 00000001 00 "青云" ${marriage} 00`
  server.send(ProtocolCodes.CITYKING_INFO, king(9, '王', '01'))
  const { chenZhuPlayer } = sceneInfo.scenePlayerList
  expect(chenZhuPlayer!.figureInfo).toMatchObject({ nick: '王', isMarry: 1 })
  server.send(ProtocolCodes.CITYKING_INFO, king(10, '君'))
  expect(heard).toHaveLength(2)
  expect(sceneInfo.scenePlayerList.chenZhuPlayer).toBe(chenZhuPlayer)
  expect(chenZhuPlayer).toMatchObject({ currentTitleId: 11 })
  expect(chenZhuPlayer!.figureInfo).toMatchObject({ userId: 10, nick: '君', combat: 0xffffffff, xianwei: 5 })
  expect(chenZhuPlayer!.figureInfo).toMatchObject({ clubName: '青云', isMarry: 0, isOath: 0 })
  server.send(ProtocolCodes.CITYKING_MOBAI, '02')
  expect(gameData.statInfo.mobaiCount).toBe(2)
})

test('messages about unknown players are ignored', () => {
  addSelf()
  const { PLAYER_STYLE_UPDATE, HORSE_UP, PLAYER_RELIVE, PLAYER_FIX_POS, PLAYER_UPGRADE } = ProtocolCodes
  const codes = [PLAYER_STYLE_UPDATE, HORSE_UP, PLAYER_RELIVE, PLAYER_FIX_POS, PLAYER_UPGRADE]
  const error = vi.spyOn(console, 'error')
  for (const code of codes) server.send(code, `${id(5)} ${id(0)} ${id(0)} ${id(0)} ${id(0)}`)
  expect(error).not.toHaveBeenCalled()
  expect(sceneInfo.scenePlayerList.getPlayers().size).toBe(1)
})
