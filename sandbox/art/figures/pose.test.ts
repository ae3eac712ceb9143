import { expect, test } from 'vitest'
import { AnimaTypeTable } from '../../../src/data/AnimaTypeTable'
import { skills, strikes } from '../../content/ids'
import { effectRows } from '../../content/templates/world/effects'
import world, { playerTiming } from '../../content/templates/world/skills'
import { attackPose } from './pose'

/** Frames between the starts of two normal attacks. */
const ATTACK_INTERVAL = 54
/** Frames from the start of the hit effect until its sparks can be seen. */
const SPARKS_DELAY = 3

test.each([0, 1, 2])(
  'weapon and blade trail are in front of the player when the sparks of attack %i fly',
  blow => {
    const pictures = AnimaTypeTable.playerAttack.frames[0]!
    const moment = blow * ATTACK_INTERVAL + playerTiming.behitEffectDelay + SPARKS_DELAY
    const picture = Number(pictures[moment]!.slice(1, 3))
    const { hands, blade } = attackPose(picture)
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
])('the sparks of a hit fly while the attacker leaps: %s', (_who, id, { frameCount, framePlayCount }) => {
  const { behitEffectDelay } = world.skillTemplateList.find(({ templateId }) => templateId === id)!
  // The first picture appears one picture's duration after the attack begins.
  const middle = (1 + frameCount / 2) * framePlayCount
  expect(Math.abs(behitEffectDelay + SPARKS_DELAY - middle)).toBeLessThan(framePlayCount / 2)
})
