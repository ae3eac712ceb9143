import { expect, test } from 'vitest'
import { AnimaTypeTable } from '../../../src/data/AnimaTypeTable'
import { skills, strikes } from '../../content/ids'
import { effectRows } from '../../content/templates/world/effects'
import world, { stroke } from '../../content/templates/world/skills'
import { attack } from './pose'

/** Frames from one plain blow to the next. */
const PAUSE = 54
/** Until the sparks are drawn. */
const SPARKS = 3

test.each([0, 1, 2])(
  'the weapon is out in front of him when the sparks of blow %i fly, with its light',
  blow => {
    const pictures = AnimaTypeTable.playerAttack.frames[0]!
    const moment = blow * PAUSE + stroke.behitEffectDelay + SPARKS
    const picture = Number(pictures[moment]!.slice(1, 3))
    const { hands, blade } = attack(picture)
    expect(hands[0]![2]).toBeGreaterThan(25)
    expect(blade[2]).toBeGreaterThan(0.8)
    const light = effectRows.find(({ id }) => id === 27)!
    expect(Number(light.frames[moment])).toBeGreaterThan(0)
  },
)

const { monsterAttack, petAttack } = AnimaTypeTable

test.each([
  ['a claw', strikes.claw, monsterAttack],
  ['a boss', strikes.bossSmash, monsterAttack],
  ['a pet', strikes.pet, petAttack],
  ['a pet that bites', skills.petBite.id, petAttack],
])('the sparks fly when the leap is at its middle: %s', (_who, id, { frameCount, framePlayCount }) => {
  const { behitEffectDelay } = world.skillTemplateList.find(({ templateId }) => templateId === id)!
  // The first picture comes after as many frames as each of them stays.
  const middle = (1 + frameCount / 2) * framePlayCount
  expect(Math.abs(behitEffectDelay + SPARKS - middle)).toBeLessThan(framePlayCount / 2)
})
