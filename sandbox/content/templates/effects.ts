import { EffectTemplateInfo } from '../../../src/data/templates/EffectTemplateList'
import { filled } from '../../../src/net/wire'
import { effectSheets, effects } from '../ids'

/** Played once from the first to the last frame. */
const ONCE = -1
/** Played until somebody ends it. */
const ENDLESS = 999999999

interface Play {
  time?: number
  /** Only this many frames, from this one on. */
  from?: number
  frames?: number
  scale?: number
  /** On which side of its place the picture stands: up on a panel or a figure, up in the scene, whose y grows down. */
  stands?: 'up' | 'sceneUp'
}

function effect(id: number, sheet: keyof typeof effectSheets, play: Play = {}) {
  const { picture, frames, width, height } = effectSheets[sheet]
  const { time = ENDLESS, from = 0, scale = 1, stands } = play
  const rise = { up: height / 2, sceneUp: -height / 2, none: 0 }[stands ?? 'none']
  return filled(EffectTemplateInfo, {
    id,
    frames: Array.from({ length: play.frames ?? frames }, (_, i) => String(from + i)),
    yoffset: Math.round(rise * scale),
    pWidth: width,
    pHeight: height,
    picPath: picture,
    time,
    scale,
    hitPosY: Math.round(height / 2),
  })
}

/** A sheet that holds several effects one behind the other. */
function series(ids: readonly number[], sheet: keyof typeof effectSheets, play: Play = {}) {
  const frames = effectSheets[sheet].frames / ids.length
  return ids.map((id, i) => effect(id, sheet, { ...play, from: i * frames, frames }))
}

/** The four pictures of a manner of fighting: wave, pillar, blast, missile. Skills throw them about. */
const manner = (ids: readonly number[], sheet: keyof typeof effectSheets) =>
  series(ids, sheet, { time: ONCE })

export const effectRows = [
  effect(1, 'portal'),
  effect(2, 'touchMark', { time: ONCE }),
  effect(5, 'levelUp', { time: ONCE, stands: 'up' }),
  effect(7, 'taskDone', { time: ONCE, stands: 'up' }),
  effect(14, 'finger'),
  effect(17, 'blessingBag'),
  effect(21, 'taskTaken', { time: ONCE, stands: 'up' }),
  effect(23, 'buttonGlow'),
  effect(24, 'mapMark'),
  effect(25, 'iconGlow'),
  effect(26, 'halo'),
  effect(27, 'bladeArc', { time: ONCE }),
  effect(28, 'bladeArcBack', { time: ONCE }),
  effect(38, 'soulBurst', { time: ONCE }),
  ...series([39, 40, 41, 42, 43, 44], 'soulPoint'),
  effect(47, 'iconGlow'),
  ...series([98, 102, 99], 'drops'),
  effect(106, 'hit', { time: ONCE }),
  ...series([125, 126, 127, 128, 129, 130], 'petals'),
  ...series([effects.dazed, effects.shielded, effects.bleeding], 'states', { stands: 'up' }),

  ...manner([4001, 4002, 4004, 4003], 'petalStorm'),
  ...manner([5001, 5002, 5003, 5004], 'swordLight'),
  ...manner([6001, 6002, 6003, 6004], 'flame'),
  ...manner([7001, 7002, 7003, 7004], 'frost'),
  ...manner([8001, 8002, 8003, 8004], 'thunder'),
  effect(30, 'flame', { from: 18, frames: 6 }),
  effect(32, 'frost', { from: 18, frames: 6 }),
  effect(34, 'thunder', { from: 18, frames: 6 }),
  effect(1057, 'swordLight', { from: 12, frames: 6, time: ONCE }),
  effect(1119, 'petalStorm', { from: 18, frames: 6, time: ONCE }),
  effect(60005, 'swordLight', { from: 18, frames: 6 }),

  ...series([30001, 30002, 30003], 'godWeapons'),
  ...series(effects.treasures, 'treasures'),
  ...series(effects.divineSwords, 'divineSwords'),
  ...series(effects.arraySpirits, 'arraySpirits'),
  effect(80001, 'arraySpirits', { from: 12, frames: 6 }),
  ...series(effects.footPrints, 'footPrints', { time: ONCE }),

  ...series([effects.herb, effects.chest, effects.ore, effects.banner], 'gatherings', { stands: 'sceneUp' }),
  ...series([...effects.ganoderma, ...effects.ginseng, ...effects.fireLotus], 'crops'),
  ...series(effects.homePets, 'homePet'),
]
