import { beforeEach, describe, expect, test, vi } from 'vitest'
import { monsters, skills } from '../../../sandbox/content/ids'
import { openWorld } from '../../../tests/support/openWorld'
import { runFrames } from '../../../tests/support/runFrames'
import { SELF_ID } from '../../../tests/support/Stage'
import { facade, gameData } from '../../core/roots'
import { AnimaTypeTable } from '../../data/AnimaTypeTable'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import { NumberView } from '../../ui/common/NumberView'
import { AttackInfo } from '../AttackInfo'
import { BehitRoleInfo } from '../BehitRoleInfo'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import type { MonsterInfo } from '../models/MonsterInfo'
import type { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import type { SceneModule } from '../SceneModule'

const { attackResult_common, attackResult_miss, soType_pet, style_ShenBin } = CommonStaticType
const FIGHTING = 0x80000003
const DEAD = 0x80000005
/** Ids of effects: the first two are made of pictures, the last one of particles. */
const SPARKS = 106
const GOD_SPARKS = 107
const STREAM = 9013

let scene: SceneModule
let self: SelfScenePlayerInfo
let other: ScenePlayerInfo
let wolf: MonsterInfo
let skill: SkillTemplateInfo
let addMonster: ReturnType<typeof openWorld>['addMonster']

beforeEach(() => {
  const world = openWorld()
  ;({ scene, addMonster } = world)
  self = world.addSelf(300, 20)
  other = world.addPlayer(9, 600)
  wolf = world.addMonster(5, monsters.greyWolf.id, 400)
  skill = gameData.allTemplates.skillTemplateList.getSkill(skills.slash.id)!
  const delays = { hitEffectDelay: 3, behitEffectDelay: 4, bloodDelay: 5, shakeDelay: 6, hitBackDelay: 2 }
  Object.assign(skill, delays, { attackEffect: STREAM, behitEffect: SPARKS, isShake: true, playAction: true })
})

/** An attack as the server reports it. */
function makeAttack(
  attacker: FighterObjectInfo,
  victim: FighterObjectInfo,
  more: Partial<BehitRoleInfo> = {},
  attackType = attacker.getObjType(),
) {
  const role = Object.assign(new BehitRoleInfo(), {
    behitId: victim.getObjId(),
    behitType: victim.getObjType(),
    dHps: [-10],
    behitResult: [attackResult_common],
    serverState: FIGHTING,
    ...more,
  })
  return Object.assign(new AttackInfo(), {
    attackId: attacker.getObjId(),
    attackType,
    skillId: skills.slash.id,
    skillX: victim.getPos().x,
    skillY: victim.getPos().y,
    behitRoles: [role],
  })
}

/** Records what is shown from now on, and in which frame. */
function watch(victim: FighterObjectInfo) {
  const seen: [what: string, frame: number][] = []
  let frame = 0
  const note = (what: string) => seen.push([what, frame])
  const effects = facade.layerManager.effectLayer
  const addChild = effects.addChild.bind(effects)
  vi.spyOn(effects, 'addChild').mockImplementation((...child) => {
    note('particles')
    addChild(...child)
  })
  const { create } = facade.effectManager
  vi.spyOn(facade.effectManager, 'create').mockImplementation((...values) => {
    if (values[0] === SPARKS || values[0] === GOD_SPARKS) note(`effect ${values[0]}`)
    return create.apply(facade.effectManager, values)
  })
  const numbers = facade.layerManager.sceneBloodNode
  const addNumber = numbers.addChild.bind(numbers)
  vi.spyOn(numbers, 'addChild').mockImplementation((...child) => {
    note('number')
    addNumber(...child)
  })
  vi.spyOn(scene.mapShakeBehavior, 'init').mockImplementation(() => note('shake'))
  vi.spyOn(scene.getView(victim)!, 'doJump').mockImplementation(() => note('jump'))
  vi.spyOn(scene.getView(victim)!, 'setCharacterColor').mockImplementation(color =>
    note(color ? 'flash' : 'no flash'),
  )
  const play = (count: number) => {
    for (let i = 0; i < count; i++) {
      frame++
      runFrames(1)
    }
  }
  return { seen, play }
}

describe('an attacker', () => {
  test('turns to his target and shows each effect once, on its frame', () => {
    const { seen, play } = watch(wolf)
    const playAttack = vi.spyOn(scene.getView(self)!, 'playAttack')
    self.faceToPoint({ x: 0, y: 20 })
    self.doAttackBehavior(makeAttack(self, wolf))
    expect([playAttack.mock.calls.length, self.currentAngle]).toEqual([1, 0])
    play(20)
    expect(seen).toEqual([
      ['particles', 4],
      ['shake', 7],
    ])
  })

  test('shows all remaining effects at once when his next attack follows', () => {
    const { seen, play } = watch(wolf)
    self.doAttackBehavior(makeAttack(self, wolf))
    play(4)
    self.doAttackBehavior(makeAttack(self, wolf))
    expect(seen).toEqual([
      ['particles', 4],
      ['shake', 4],
    ])
  })

  test('who is another player shows no effects', () => {
    const { seen, play } = watch(wolf)
    other.doAttackBehavior(makeAttack(other, wolf))
    wolf.doBehitBehavior(makeAttack(other, wolf))
    play(30)
    expect(seen.map(([what]) => what)).toEqual(['flash', 'no flash'])
  })

  test('with an unknown skill shows no effects', () => {
    const { seen, play } = watch(wolf)
    const attack = Object.assign(makeAttack(self, wolf), { skillId: 99999 })
    self.doAttackBehavior(attack)
    wolf.doBehitBehavior(attack)
    play(30)
    expect([seen, wolf.stateInfo.getIsFight()]).toEqual([[], true])
  })
})

describe('a victim', () => {
  test('is knocked back, shows sparks and damage, and then flashes, each after its delay', () => {
    const { seen, play } = watch(wolf)
    wolf.doBehitBehavior(makeAttack(self, wolf, { hitBackPos: { x: 460, y: 20 } }))
    play(30)
    expect(seen).toEqual([
      ['jump', 3],
      [`effect ${SPARKS}`, 5],
      ['number', 7],
      ['flash', 8],
      ['no flash', 20],
    ])
  })

  test('of overlapping attacks shows the effects of each on their own frames', () => {
    const { seen, play } = watch(wolf)
    wolf.doBehitBehavior(makeAttack(self, wolf))
    play(3)
    wolf.doBehitBehavior(makeAttack(self, wolf))
    play(30)
    const framesOf = (what: string) => seen.filter(([each]) => each === what).map(([, frame]) => frame)
    expect([framesOf(`effect ${SPARKS}`), framesOf('number'), framesOf('flash')]).toEqual([
      [5, 8],
      [7, 10],
      [8, 11],
    ])
  })

  test('of a skill without delays shows everything within two frames', () => {
    Object.assign(skill, { behitEffectDelay: 0, bloodDelay: 0, shakeDelay: 0, hitBackDelay: 0 })
    const { seen, play } = watch(self)
    self.doBehitBehavior(makeAttack(wolf, self))
    play(2)
    expect(seen.map(([what]) => what)).toEqual([`effect ${SPARKS}`, 'shake', 'number', 'flash'])
  })

  test('shows the effect that a god weapon gives to the skill', () => {
    self.figureInfo.characterInfo.updateStyle({ [style_ShenBin]: 2 })
    gameData.allTemplates.skillTemplateList.getSkill(skills.slash.id + 500)!.behitEffect = GOD_SPARKS
    const { seen, play } = watch(wolf)
    wolf.doBehitBehavior(makeAttack(self, wolf))
    play(10)
    expect(seen).toContainEqual([`effect ${GOD_SPARKS}`, 5])
  })

  test('that is not on the screen is moved at once to where it is knocked back', () => {
    scene.getView(wolf)!.setShown(false)
    wolf.doBehitBehavior(makeAttack(self, wolf, { hitBackPos: { x: 460, y: 20 } }))
    expect([wolf.getPos().x, wolf.stateInfo.jumping]).toEqual([460, false])
  })

  test('killed by the local player is thrown away from him', () => {
    wolf.setHP(0, 100)
    wolf.doBehitBehavior(makeAttack(self, wolf, { serverState: DEAD }))
    runFrames(20)
    expect(wolf.getPos()).toEqual({ x: 600, y: 20 })
  })
})

test('a monster killed by the second of two attacks is thrown away only by that one', () => {
  const { seen, play } = watch(wolf)
  wolf.doBehitBehavior(makeAttack(self, wolf))
  play(5)
  wolf.setHP(0, 100)
  wolf.doBehitBehavior(makeAttack(self, wolf, { serverState: DEAD }))
  play(30)
  expect(seen.filter(([what]) => what === 'jump')).toEqual([['jump', 13]])
})

test('a monster killed by two attacks at once is thrown away once', () => {
  const attack = makeAttack(self, wolf, { serverState: DEAD })
  wolf.setHP(0, 100)
  wolf.doBehitBehavior(attack)
  wolf.doBehitBehavior(attack)
  runFrames(40)
  expect(wolf.getPos()).toEqual({ x: 600, y: 20 })
})

test('when a player dies in the middle of his attack, the rest of it is not shown', () => {
  vi.spyOn(scene.scenePanelController, 'showRelivePanel').mockImplementation(() => {})
  const { seen, play } = watch(wolf)
  const view = scene.getView(self)!
  const playAnima = vi.spyOn(view.character!, 'playAnima')
  self.doAttackBehavior(makeAttack(self, wolf))
  play(1)
  self.setServerState(DEAD)
  // The server also reports the player's own attack.
  self.doAttackBehavior(makeAttack(self, wolf))
  play(30)
  expect(seen).toEqual([])
  const begun = playAnima.mock.calls.filter((_, i) => playAnima.mock.results[i]!.value)
  expect(begun).toEqual([[AnimaTypeTable.attack], [AnimaTypeTable.dead]])
})

describe('damage numbers', () => {
  const count = () => facade.layerManager.sceneBloodNode.children.length
  const misses = { dHps: [-10, 0, 0, -5], behitResult: [1, attackResult_miss, 1, 4] }

  beforeEach(() => {
    skill.bloodDelay = 0
  })

  test('appear six frames apart, and only for hits that change something or miss', () => {
    wolf.doBehitBehavior(makeAttack(self, wolf, misses))
    const counts = [1, 1, 5, 1, 5, 1, 5].map(frames => {
      runFrames(frames)
      return count()
    })
    expect(counts).toEqual([0, 1, 1, 2, 2, 3, 3])
    expect(facade.layerManager.sceneBloodNode.children[0]!.y).toBeGreaterThan(60 - 20)
    runFrames(40)
    expect(count()).toBe(0)
  })

  test.each([
    ['the local player hits', () => makeAttack(self, wolf), 103],
    ['his pet hits', () => makeAttack(self, wolf, {}, soType_pet), 104],
  ])('have their own look when %s', (_name, attack, digits) => {
    const setType = vi.spyOn(NumberView.prototype, 'setType').mockClear()
    wolf.doBehitBehavior(attack())
    runFrames(2)
    expect(setType.mock.calls).toEqual([[digits]])
  })
})

describe('the local player under attack', () => {
  const takeHit = () => {
    self.doBehitBehavior(makeAttack(wolf, self))
    runFrames(10)
    return scene.sceneInfo.getCurrentSelectObjInfo()
  }

  test('selects the attacker', () => {
    expect(takeHit()).toBe(wolf)
  })

  test('keeps a target that he can attack', () => {
    const second = addMonster(6, monsters.greyWolf.id, 500)
    scene.sceneInfo.setCurrentSelectObjInfo(second)
    expect(takeHit()).toBe(second)
  })

  test('deselects a target that he cannot attack', () => {
    scene.sceneInfo.setCurrentSelectObjInfo(other)
    expect(takeHit()).toBe(wolf)
    vi.spyOn(wolf, 'canBeAttacked').mockReturnValue(false)
    expect(takeHit()).toBeNull()
  })
})

test('an attack is not shown any further when attacker and victim are gone', () => {
  const { seen, play } = watch(wolf)
  self.doAttackBehavior(makeAttack(self, wolf))
  wolf.doBehitBehavior(makeAttack(self, wolf))
  play(1)
  scene.sceneInfo.sceneMonsterList.removeMonster(5)
  scene.sceneInfo.scenePlayerList.removePlayer(SELF_ID)
  play(20)
  expect(seen).toEqual([])
})
