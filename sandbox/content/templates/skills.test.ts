import { expect, test } from 'vitest'
import { engine } from '../../../src/engine/engine'
import { Node } from '../../../src/engine/Node'
import { isParticleEffect } from '../../../src/scene/combat/skillEffects'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { makeRoots } from '../../../tests/support/roots'
import { steps } from '../../../tests/support/steps'

/** Frames in which a foe still expects something of a blow. */
const MOMENT = 60
/** So far from who casts it is to be seen. */
const FAR = 220

const { facade, gameData } = makeRoots()
fillAllTables()
const { skillTemplateList: list, effectTemplateList } = gameData.allTemplates

/** Of every career's skills, with bare hands and each god weapon. */
const looks = [1, 2].flatMap(career =>
  list
    .getSkillListByCareer(career)
    .flatMap(id => [0, 1, 2, 3].map(weapon => list.getSkill(list.getChangeSkillId(id, weapon))!)),
)

/** How far to the right something of it is seen. */
async function measureReach(particles: number) {
  const info = gameData.particleInfoList.list.get(particles)!
  for (const id of [info.effectId, info.effectId2].filter(Boolean))
    facade.resourceManager.loadPlist(effectTemplateList.getEffect(id)!.getLoadPath(), null, info)
  const stage = new Node()
  const effect = new info.cls(stage, info)
  effect.play()
  let reach = 0
  for (let frame = 0; frame < MOMENT; frame++) {
    steps(1)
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

test('what begins at who casts it reaches his foes', async () => {
  const effects = new Set(looks.map(({ attackEffect }) => attackEffect).filter(isParticleEffect))
  const short: number[] = []
  for (const effect of effects) if ((await measureReach(effect)) < FAR) short.push(effect)
  expect(short).toEqual([])
})
