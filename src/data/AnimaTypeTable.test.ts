import { describe, expect, test } from 'vitest'
import { AnimaTypeTable as animas } from './AnimaTypeTable'
import { DirType } from './DirType'

describe('frames', () => {
  test.each([
    ['a standing player from behind', animas.playerStand1, 0, DirType.leftTop, '400.png'],
    ['a standing player from the front', animas.playerStand1, 0, DirType.bottom, '200.png'],
    ['a player who looks straight up from the front', animas.playerStand1, 5, DirType.top, '205.png'],
    ['the first frame of an attack for five ticks', animas.playerAttack, 4, DirType.rightTop, '400.png'],
    ['the second frame of an attack after five ticks', animas.playerAttack, 5, DirType.rightTop, '401.png'],
    ['the last frame of an attack at its end', animas.playerAttack, 165, DirType.rightBottom, '227.png'],
    ['a riding player', animas.playerWalk2, 5, DirType.rightTop, '405.png'],
  ])('the frames show %s', (_name, anima, index, direction, suffix) => {
    expect(anima.getFrames(index, direction)).toEqual([suffix, suffix, suffix, suffix])
  })

  test('the frames show an NPC from the front even when it looks away', () => {
    expect(animas.npcStand.getFrames(3, DirType.leftTop)).toEqual(['003.png'])
  })
})

test('the attack of a player has 166 frames of one tick each, and a dead player has only one frame', () => {
  expect([animas.playerAttack.frameCount, animas.playerDead.frameCount]).toEqual([166, 1])
})

test('attack and riding animations are recognised', () => {
  const attacks = [animas.playerAttack, animas.monsterAttack, animas.petAttack]
  expect(attacks.every(anima => animas.isAttackAnima(anima))).toBe(true)
  expect([animas.playerStand1, animas.attack, null].some(anima => animas.isAttackAnima(anima))).toBe(false)
  expect([animas.playerStand2, animas.playerWalk2].every(anima => animas.isRiderAnima(anima))).toBe(true)
  expect([animas.playerStand1, animas.walk, null].some(anima => animas.isRiderAnima(anima))).toBe(false)
})
