import { expect, test } from 'vitest'
import { engine } from '../../../src/engine/engine'
import { Node } from '../../../src/engine/Node'
import { isParticleEffect } from '../../../src/scene/combat/skillEffects'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { makeRoots } from '../../../tests/support/roots'
import { runFrames } from '../../../tests/support/runFrames'

/** The frames within which an effect must reach the target. */
const MAX_FRAMES = 60
/** How far the effect must reach from the attacker. */
const MIN_REACH = 220

const { facade, gameData } = makeRoots()
fillAllTables()
const { skillTemplateList: list, effectTemplateList } = gameData.allTemplates

/** The skills of both careers, without a god weapon and with each of them. */
const careerSkills = [1, 2].flatMap(career =>
  list
    .getSkillListByCareer(career)
    .flatMap(id => [0, 1, 2, 3].map(weapon => list.getSkill(list.getChangeSkillId(id, weapon))!)),
)

/** How far a particle effect reaches to the right of the attacker. */
async function measureReach(particles: number) {
  const info = gameData.particleInfoList.list.get(particles)!
  for (const id of [info.effectId, info.effectId2].filter(Boolean))
    facade.resourceManager.loadPlist(effectTemplateList.getEffect(id)!.getLoadPath(), null, info)
  const stage = new Node()
  const effect = new info.cls(stage, info)
  effect.play()
  let reach = 0
  for (let frame = 0; frame < MAX_FRAMES; frame++) {
    runFrames(1)
    while (engine.files.pending > 0) await new Promise(setImmediate)
    for (const { children } of stage.children)
      for (const sprite of children) {
        const { x, width } = sprite.getSceneBox()
        reach = Math.max(reach, x + width)
      }
  }
  effect.dispose()
  return reach
}

test('skill effects that start at the attacker reach his targets', async () => {
  const effects = new Set(careerSkills.map(({ attackEffect }) => attackEffect).filter(isParticleEffect))
  const short: number[] = []
  for (const effect of effects) if ((await measureReach(effect)) < MIN_REACH) short.push(effect)
  expect(short).toEqual([])
})
