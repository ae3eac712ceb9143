import { AnimaTypeTable } from '../../../../src/data/AnimaTypeTable'
import { EffectTemplateInfo } from '../../../../src/data/templates/EffectTemplateList'
import { filled } from '../../../../src/net/wire'
import { effectSheets, effects } from '../../ids'
import type { Tables } from '../../rows'

/** Played once from the first to the last frame. */
const ONCE = -1
/** Played until somebody ends it. */
const ENDLESS = 999999999

interface Play {
  time?: number
  /** Only this many frames, from this one on. */
  from?: number
  frames?: number
  /** Or frames in this order. */
  order?: readonly number[]
  scale?: number
  /** On which side of its place the picture stands: up on a panel or a figure, up in the scene, whose y grows down. */
  stands?: 'up' | 'sceneUp'
}

function effect(id: number, sheet: keyof typeof effectSheets, play: Play = {}) {
  const { picture, frames, width, height } = effectSheets[sheet]
  const { time = ENDLESS, from = 0, scale = 1, stands } = play
  const { order = Array.from({ length: play.frames ?? frames }, (_, i) => from + i) } = play
  const rise = { up: height / 2, sceneUp: -height / 2, none: 0 }[stands ?? 'none']
  return filled(EffectTemplateInfo, {
    id,
    frames: order.map(String),
    yoffset: Math.round(rise * scale),
    pWidth: width,
    pHeight: height,
    picPath: picture,
    time,
    scale,
    hitPosY: -Math.round(height / 2),
  })
}

/** A sheet that holds several effects one behind the other. */
function series(ids: readonly number[], sheet: keyof typeof effectSheets, play: Play = {}) {
  const frames = effectSheets[sheet].frames / ids.length
  return ids.map((id, i) => effect(id, sheet, { ...play, from: i * frames, frames }))
}

/** What a manner of fighting is made of; skills throw these about. */
const parts = { wave: 0, pillar: 6, blast: 12, missile: 18 }
/** Shown twice as high, around the middle: they would sink into the ground. */
const tallPillars = [5002, 7002, 8001]

function fight(sheet: keyof typeof effectSheets, ids: Readonly<Record<number, keyof typeof parts>>) {
  return Object.entries(ids).map(([id, part]) =>
    effect(Number(id), sheet, {
      from: parts[part],
      frames: 6,
      time: part === 'missile' ? ENDLESS : ONCE,
      ...(tallPillars.includes(Number(id)) && { stands: 'up' }),
    }),
  )
}

/**
 * In step with the pictures of a player's blows, from stroke to stroke: nothing is seen while the weapon is raised, and
 * the second stroke comes from below.
 */
const bladeArcs = Array<number>(AnimaTypeTable.playerAttack.frameCount).fill(0)
for (const [stroke, start] of [23, 83, 132].entries()) {
  const { frames } = effectSheets.bladeArc
  for (let i = 0; i < frames; i++) bladeArcs[start + i] = stroke === 1 ? frames - 1 - i : i
}

/** Their windows hold the third one higher and further to the right. */
const godWeaponRows = series([30001, 30002, 30003], 'godWeapons', { scale: 0.75 })
Object.assign(godWeaponRows[2]!, { xoffset: -20, yoffset: -90 })

export const effectRows = [
  effect(1, 'portal'),
  effect(2, 'touchMark', { time: ONCE }),
  effect(5, 'levelUp', { time: ONCE, stands: 'up' }),
  effect(7, 'taskDone', { time: ONCE, stands: 'up' }),
  effect(14, 'finger'),
  effect(17, 'blessingBag', { time: ONCE }),
  effect(21, 'taskTaken', { time: ONCE, stands: 'up' }),
  effect(23, 'buttonGlow'),
  effect(24, 'mapMark'),
  effect(25, 'iconGlow'),
  effect(26, 'halo'),
  effect(27, 'bladeArc', { order: bladeArcs, stands: 'sceneUp' }),
  effect(28, 'bladeArcBack', { order: bladeArcs, stands: 'sceneUp' }),
  effect(38, 'soulBurst', { time: ONCE }),
  ...series([39, 40, 41, 42, 43, 44], 'soulPoint'),
  effect(47, 'iconGlow'),
  ...series([98, 102, 99], 'drops'),
  effect(106, 'hit', { time: ONCE }),
  ...series([125, 126, 127, 128, 129, 130], 'petals'),
  ...series([effects.dazed, effects.shielded, effects.bleeding], 'states', { stands: 'up' }),

  ...fight('petalStorm', { 4001: 'wave', 4002: 'pillar', 4003: 'missile', 4004: 'blast', 1119: 'blast' }),
  ...fight('swordLight', { 5001: 'wave', 5002: 'pillar', 5003: 'blast', 5004: 'pillar', 1057: 'blast' }),
  ...fight('flame', { 6001: 'pillar', 6002: 'blast', 6003: 'blast', 6004: 'pillar', 30: 'missile' }),
  ...fight('frost', { 7001: 'wave', 7002: 'pillar', 7003: 'blast', 7004: 'wave', 32: 'missile' }),
  ...fight('thunder', { 8001: 'pillar', 8002: 'blast', 8003: 'blast', 8004: 'blast', 34: 'missile' }),
  effect(60005, 'swordLight', { from: parts.missile, frames: 6 }),

  ...godWeaponRows,
  ...series(effects.treasures, 'treasures'),
  ...series(effects.divineSwords, 'divineSwords'),
  ...series(effects.arraySpirits, 'arraySpirits'),
  effect(80001, 'arraySpirits', { from: 12, frames: 6 }),
  ...series(effects.footPrints, 'footPrints', { time: ONCE }),

  ...series([effects.herb, effects.chest, effects.ore, effects.banner], 'gatherings', { stands: 'sceneUp' }),
  ...series([...effects.ganoderma, ...effects.ginseng, ...effects.fireLotus], 'crops'),
  ...series(effects.homePets, 'homePet'),
]

export default {
  effectTemplateList: effectRows,
} satisfies Tables
