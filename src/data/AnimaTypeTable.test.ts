import { describe, expect, test } from 'vitest'
import { AnimaTypeTable as animas } from './AnimaTypeTable'
import { DirType } from './DirType'

describe('the pictures of an action', () => {
  test.each([
    ['standing, away from us', animas.playerStand1, 0, DirType.leftTop, '400.png'],
    ['standing, towards us', animas.playerStand1, 0, DirType.bottom, '200.png'],
    ['standing, straight up', animas.playerStand1, 5, DirType.top, '205.png'],
    ['the first picture of a blow is held five ticks', animas.playerAttack, 4, DirType.rightTop, '400.png'],
    ['the second one follows', animas.playerAttack, 5, DirType.rightTop, '401.png'],
    ['the last of a blow', animas.playerAttack, 165, DirType.rightBottom, '227.png'],
    ['riding', animas.playerWalk2, 5, DirType.rightTop, '405.png'],
  ])('%s', (_name, anima, index, direction, suffix) => {
    expect(anima.getFrames(index, direction)).toEqual([suffix, suffix, suffix, suffix])
  })

  test('an NPC shows the same from behind', () => {
    expect(animas.npcStand.getFrames(3, DirType.leftTop)).toEqual(['003.png'])
  })
})

test('a blow lasts 166 ticks a direction, a fall is one picture', () => {
  expect([animas.playerAttack.frameCount, animas.playerDead.frameCount]).toEqual([166, 1])
})

test('attacks go by the id, riding by the entry itself', () => {
  const attacks = [animas.playerAttack, animas.monsterAttack, animas.petAttack]
  expect(attacks.every(anima => animas.isAttackAnima(anima))).toBe(true)
  expect([animas.playerStand1, animas.attack, null].some(anima => animas.isAttackAnima(anima))).toBe(false)
  expect([animas.playerStand2, animas.playerWalk2].every(anima => animas.isRiderAnima(anima))).toBe(true)
  expect([animas.playerStand1, animas.walk, null].some(anima => animas.isRiderAnima(anima))).toBe(false)
})
