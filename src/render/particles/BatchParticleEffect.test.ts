import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../../tests/support/FakeFiles'
import { fillTable } from '../../../tests/support/fillTable'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { EffectTemplateInfo } from '../../data/templates/EffectTemplateList'
import { countReferences, Node } from '../../engine/Node'
import type { Sprite } from '../../engine/Sprite'
import { filled } from '../../net/wire'
import { BatchParticleEffect } from './BatchParticleEffect'
import { ParticleEffect5 } from './ParticleEffect5'
import { ParticleInfo } from './ParticleInfoList'

const ONCE = -1
const ENDLESS = 999999999

let files: FakeFiles
let container: Node

beforeEach(async () => {
  makeRoots()
  files = FakeFiles.install()
  container = new Node()
  const ids = new Set<number>()
  for (const info of gameData.particleInfoList.list.values()) {
    for (const id of [info.effectId, info.effectId2, info.effectId3]) if (id) ids.add(id)
  }
  const row = (id: number) =>
    filled(EffectTemplateInfo, { id, picPath: id, frames: ['0'], time: ENDLESS, scale: 3 })
  fillTable(gameData.allTemplates.effectTemplateList, [...ids].map(row))
  // All atlases are loaded in advance, so that a particle appears after three ticks.
  for (const id of ids) {
    files.frames.set(`res/imgs/effects/${id}.plist`, [`7_${id}_1000.png`])
    facade.resourceManager.loadPlist(`res/imgs/effects/${id}.png`, null, files)
  }
  await playFrames(ids.size * 2)
})

afterEach(() => vi.restoreAllMocks())

function play(key: number | string, degree = 0) {
  const info = gameData.particleInfoList.list.get(key)!
  const effect = new info.cls(container, info)
  if (info.setDegree) effect.setDegree(degree)
  if (info.setRotate) effect.setRotate(degree)
  effect.play()
  return effect
}

const sprites = () => (container.children[0]?.children ?? []) as Sprite[]

/** Position, rotation and scale of each sprite, from left to right. */
function look() {
  const round = (value: number) => Math.round(value * 100) / 100
  return sprites()
    .map(({ x, y, rotation, scaleX, scaleY }) => ({
      x: Math.round(x),
      y: Math.round(y),
      rotation,
      scaleX,
      scaleY,
    }))
    .sort((one, other) => one.x - other.x || one.y - other.y)
    .map(it => `${it.x} ${it.y} ${Math.round(it.rotation)} ${round(it.scaleX)}x${round(it.scaleY)}`)
}

describe('particle effects place and move their particles', () => {
  // biome-ignore format: a table
  test.each<[key: number, degree: number, frames: number, look: string[]]>([
    [9001, 0, 16, [
      '-192 144 0 1.1x1.1', '-128 -96 0 0.8x0.8', '-96 72 0 1.1x1.1', '-64 -48 0 0.8x0.8',
      '64 -48 0 0.8x0.8', '96 72 0 1.1x1.1', '128 -96 0 0.8x0.8', '192 144 0 1.1x1.1',
    ]],
    [9002, 90, 4, ['77 -21 0 3x3', '77 21 0 3x3', '80 0 0 3x3']],
    [9003, 90, 12, ['-48 -132 0 3x3', '-38 -217 0 3x3', '-10 -59 0 3x3']],
    [9004, 90, 12, [
      '80 0 0 1.6x1.6', '93 -78 -40 3x3', '93 78 40 3x3', '105 -60 -30 3x3', '105 60 30 3x3',
      '114 -41 -20 3x3', '114 41 20 3x3', '119 -21 -10 3x3', '119 21 10 3x3', '121 0 0 3x3',
    ]],
    [9011, 0, 20, ['-36 0 0 1.5x1.5', '120 0 0 1.6x1.6']],
    [9012, 0, 30, [
      '-180 0 0 3x3', '-90 -104 0 3x3', '-90 104 0 3x3', '90 -104 0 3x3', '180 0 0 3x3',
      '249 -96 0 1.2x1.2',
    ]],
    [9013, 90, 8, ['0 -100 0 3x2', '0 -50 0 3x2']],
    [9014, 0, 4, ['0 0 0 1x1']],
    [9021, 0, 20, ['20 0 0 1.5x1.5']],
    [9041, 0, 5, ['-80 0 0 1.5x1.5']],
    [9022, 180, 8, ['-240 0 0 3x3', '-120 0 0 0.9x0.9']],
    [9023, 0, 45, [
      '-249 96 0 1.5x1.5', '-180 0 0 3x3', '-156 -60 0 3x3', '-90 -104 0 3x3', '-90 104 0 3x3',
      '0 192 0 1.5x1.5', '90 -104 0 3x3', '144 166 0 1.5x1.5', '156 -60 0 3x3', '180 0 0 3x3',
    ]],
    [9024, 0, 16, ['-20 -35 0 1.6x1.6', '-20 35 0 2x2']],
    [9031, 0, 4, ['0 0 0 3x2']],
    [9032, 0, 8, ['56 -21 0 1.06x1.06', '138 -24 0 1.14x1.14']],
    [9034, 0, 4, [
      '-87 28 0 0.5x0.5', '-80 -33 0 0.5x0.5', '27 50 0 0.5x0.5', '37 -48 0 0.5x0.5', '103 3 0 0.5x0.5',
    ]],
    [9034, 0, 144, [
      '-642 22 0 0.8x0.8', '-241 -298 0 0.8x0.8', '-156 312 0 0.8x0.8', '493 -207 0 0.8x0.8',
      '546 170 0 0.8x0.8',
    ]],
    [9042, 90, 8, ['0 -240 0 3x2', '0 -120 0 3x2']],
    [9044, 0, 4, [
      '-200 0 180 1x3', '-141 -141 135 1x3', '-141 141 225 0.5x3', '0 -200 90 1x3', '0 200 270 0.4x3',
      '141 -141 45 1x3', '141 141 315 0.5x3', '200 0 360 1x3',
    ]],
    [9051, 0, 4, ['0 0 0 3x3']],
    [9053, 0, 4, ['0 0 0 2x2']],
    [9999, 90, 6, ['0 -50 90 3x3']],
  ])('effect %i in the direction of %i degrees, after %i frames', async (key, degree, frames, expected) => {
    vi.spyOn(Math, 'random').mockReturnValue(0.5)
    play(key, degree)
    await playFrames(frames)
    expect(look()).toEqual(expected)
  })
})

test('particles of one effect may have different pictures', async () => {
  play(9004)
  await playFrames(12)
  const ids = sprites().map(sprite => sprite.getSpriteFrame()!.name.split('_')[1])
  expect(ids.sort()).toEqual([...Array(9).fill('4002'), '4003'])
})

test.each([
  ['with a pause', 9012, 104],
  ['with a single particle', 9051, 41],
  ['with falling petals', 'floower', 401],
])('a particle effect %s ends after its lifetime', async (_name, key, frames) => {
  const before = [countReferences(), facade.ticker.getTickCount()]
  const effect = play(key)
  await playFrames(frames - 1)
  expect(container.children).toHaveLength(1)
  await playFrames(1)
  effect.dispose()
  expect([container.children, countReferences(), facade.ticker.getTickCount()]).toEqual([[], ...before])
})

test('a particle disappears after its last frame, and never appears without a template', async () => {
  const { effectTemplateList } = gameData.allTemplates
  const once = filled(EffectTemplateInfo, {
    ...effectTemplateList.getEffect(6001),
    frames: ['0', '0'],
    time: ONCE,
  })
  fillTable(effectTemplateList, [once])
  play(9051).move(30, 40)
  const info = Object.assign(new ParticleInfo(), gameData.particleInfoList.list.get(9051), { effectId: 77 })
  new BatchParticleEffect(container, info).play()
  const holds = countReferences()
  await playFrames(3)
  expect([look(), countReferences()]).toEqual([[], holds])
  await playFrames(1)
  expect([look(), countReferences()]).toEqual([['0 0 0 3x3'], holds + 1])
  await playFrames(3)
  expect([look(), countReferences()]).toEqual([[], holds])
  expect(container.children[0]).toMatchObject({ x: 30, y: 40 })
})

test('a trail follows its path and fades out', async () => {
  const info = gameData.particleInfoList.list.get(9005)!
  const trail = new ParticleEffect5(container, info)
  new ParticleEffect5(container, info).play()
  trail.setPoints([
    { x: 0, y: 0 },
    { x: 50, y: 0 },
    { x: 50, y: 30 },
  ])
  trail.play()
  await playFrames(10)
  const places = look().map(text => text.split(' ').slice(0, 2).join(' '))
  expect(places).toEqual(['0 0', '20 0', '50 -30', '50 0', '50 0'])
  expect(container.children[1]!.children).toEqual([])
  await playFrames(30)
  expect(look()).toEqual([])
})

test('petals start above the screen and fall over its whole width', async () => {
  play('floower')
  await playFrames(4)
  const xs = sprites().map(sprite => sprite.x)
  expect(xs).toHaveLength(15)
  expect(Math.min(...xs)).toBeLessThan(100)
  expect(Math.max(...xs)).toBeGreaterThan(gameData.winWidth - 200)
  expect(sprites().every(({ y }) => y > gameData.winHeight - 30 && y < gameData.winHeight + 60)).toBe(true)
  await playFrames(140)
  const kinds = new Set(sprites().map(sprite => sprite.getSpriteFrame()!.name))
  expect(kinds.size).toBe(3)
})
