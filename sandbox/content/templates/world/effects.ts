import { AnimaTypeTable } from '../../../../src/data/AnimaTypeTable'
import { EffectTemplateInfo } from '../../../../src/data/templates/EffectTemplateList'
import { filled } from '../../../../src/net/wire'
import { effectSheets, effects } from '../../ids'
import type { Tables } from '../../rows'

/** The playing time of effects that show their frames once. */
const PLAY_ONCE = -1
/** The playing time of effects that repeat their frames until they are removed. */
const PLAY_ENDLESSLY = 999999999

interface Playback {
  time?: number
  /** The first frame to play. */
  from?: number
  /** How many frames to play. */
  frames?: number
  /** The frames to play in their order, instead of `from` and `frames`. */
  order?: readonly number[]
  scale?: number
  /**
   * Places the picture above its anchor instead of centring it there. Use 'yUp' on panels and figures, where y grows
   * upwards, and 'yDown' in the scene, where it grows downwards.
   */
  aboveAnchor?: 'yUp' | 'yDown'
  /** How far the picture is moved upwards on a panel or figure. */
  lift?: number
}

/** Makes the row of an effect. By default it plays all frames of its sheet. */
function effectRow(id: number, sheetName: keyof typeof effectSheets, playback: Playback = {}) {
  const sheet = effectSheets[sheetName]
  const { width, height } = sheet
  const {
    time = PLAY_ENDLESSLY,
    from = 0,
    frames = sheet.frames,
    scale = 1,
    aboveAnchor,
    lift = 0,
  } = playback
  const framesInSequence = Array.from({ length: frames }, (_, i) => from + i)
  return filled(EffectTemplateInfo, {
    id,
    frames: (playback.order ?? framesInSequence).map(String),
    yoffset: Math.round(verticalOffset(height, aboveAnchor) * scale) + lift,
    pWidth: width,
    pHeight: height,
    picPath: sheet.picture,
    time,
    scale,
    hitPosY: -Math.round(height / 2),
  })
}

/** How far a picture of this height has to be moved from its anchor: not at all if it is centred there. */
function verticalOffset(height: number, aboveAnchor: Playback['aboveAnchor']) {
  if (!aboveAnchor) return 0
  return aboveAnchor === 'yUp' ? height / 2 : -height / 2
}

/** Splits a sheet into several effects with the same number of frames. */
function splitSheet(ids: readonly number[], sheet: keyof typeof effectSheets, playback: Playback = {}) {
  const frames = effectSheets[sheet].frames / ids.length
  return ids.map((id, i) => effectRow(id, sheet, { ...playback, from: i * frames, frames }))
}

/** The parts of a sheet for skill effects, with the first frame of each. The particles of skills are made of them. */
const skillEffectParts = { wave: 0, pillar: 6, blast: 12, missile: 18 }
/**
 * Effects of pillars that the client stretches to twice their height. They stand on their anchor, because centred
 * pillars would sink into the ground.
 */
const tallPillarIds = [5002, 7002, 8001]

/** Makes the skill effects of one sheet. `partsById` says which part of the sheet each effect shows. */
function skillEffectRows(
  sheet: keyof typeof effectSheets,
  partsById: Readonly<Record<number, keyof typeof skillEffectParts>>,
) {
  return Object.entries(partsById).map(([id, part]) =>
    effectRow(Number(id), sheet, {
      from: skillEffectParts[part],
      frames: 6,
      time: part === 'missile' ? PLAY_ENDLESSLY : PLAY_ONCE,
      ...(tallPillarIds.includes(Number(id)) && { aboveAnchor: 'yUp' }),
    }),
  )
}

/** The three strokes of the player's attack animation, with their first frames. The second one comes from below. */
const STROKES = [{ start: 23 }, { start: 83, isUpwards: true }, { start: 132 }]

/** The frame of the blade arc for each frame of the attack animation. It is invisible while the weapon is raised. */
const bladeArcs = Array<number>(AnimaTypeTable.playerAttack.frameCount).fill(0)
for (const { start, isUpwards } of STROKES) {
  const { frames } = effectSheets.bladeArc
  for (let i = 0; i < frames; i++) bladeArcs[start + i] = isUpwards ? frames - 1 - i : i
}

/** Words above a player's name and title. They stand still for 0.7 seconds, so that they can be read. */
const wordsOverPlayer: Playback = {
  time: PLAY_ONCE,
  aboveAnchor: 'yUp',
  lift: 160,
  order: [0, 1, 2, 3, 4, 5, 6, ...Array<number>(14).fill(7), 8, 9],
}

/** The god weapons. The client shows them to the right of their halos, and the third one too high. */
const godWeaponRows = splitSheet([30001, 30002, 30003], 'godWeapons', { scale: 0.75 })
for (const row of godWeaponRows) row.xoffset = -13
Object.assign(godWeaponRows[2]!, { xoffset: -33, yoffset: -90 })

/** The client plays most of these effects by their ids. */
export const effectRows = [
  effectRow(1, 'portal'),
  effectRow(2, 'touchMark', { time: PLAY_ONCE }),
  // Lowered, so that its circle lies at the player's feet. It shows each frame twice, to last for more than a second.
  effectRow(5, 'levelUp', {
    time: PLAY_ONCE,
    aboveAnchor: 'yUp',
    lift: -42,
    order: Array.from({ length: 2 * effectSheets.levelUp.frames }, (_, i) => Math.floor(i / 2)),
  }),
  effectRow(7, 'taskDone', wordsOverPlayer),
  effectRow(14, 'finger'),
  effectRow(17, 'blessingBag', { time: PLAY_ONCE }),
  effectRow(21, 'taskTaken', wordsOverPlayer),
  effectRow(23, 'buttonGlow'),
  effectRow(24, 'mapMark'),
  effectRow(25, 'iconGlow'),
  effectRow(26, 'halo'),
  effectRow(27, 'bladeArc', { order: bladeArcs, aboveAnchor: 'yDown' }),
  effectRow(28, 'bladeArcBack', { order: bladeArcs, aboveAnchor: 'yDown' }),
  effectRow(38, 'soulBurst', { time: PLAY_ONCE }),
  ...splitSheet([39, 40, 41, 42, 43, 44], 'soulPoint'),
  effectRow(47, 'iconGlow'),
  ...splitSheet([98, 102, 99], 'drops'),
  effectRow(106, 'hit', { time: PLAY_ONCE }),
  ...splitSheet([125, 126, 127, 128, 129, 130], 'petals'),
  ...splitSheet([effects.dazed, effects.shielded, effects.bleeding, effects.carrying], 'states', {
    aboveAnchor: 'yUp',
  }),

  ...skillEffectRows('petalStorm', {
    4001: 'wave',
    4002: 'pillar',
    4003: 'missile',
    4004: 'blast',
    1119: 'blast',
  }),
  ...skillEffectRows('swordLight', {
    5001: 'wave',
    5002: 'pillar',
    5003: 'blast',
    5004: 'pillar',
    1057: 'blast',
  }),
  ...skillEffectRows('flame', {
    6001: 'pillar',
    6002: 'blast',
    6003: 'blast',
    6004: 'pillar',
    30: 'missile',
  }),
  ...skillEffectRows('frost', { 7001: 'wave', 7002: 'pillar', 7003: 'blast', 7004: 'wave', 32: 'missile' }),
  ...skillEffectRows('thunder', {
    8001: 'pillar',
    8002: 'blast',
    8003: 'blast',
    8004: 'blast',
    34: 'missile',
  }),
  effectRow(60005, 'swordLight', { from: skillEffectParts.missile, frames: 6 }),

  ...godWeaponRows,
  ...splitSheet(effects.treasures, 'treasures'),
  ...splitSheet(effects.divineSwords, 'divineSwords'),
  ...splitSheet(effects.arraySpirits, 'arraySpirits'),
  effectRow(80001, 'arraySpirits', { from: 12, frames: 6 }),
  ...splitSheet(effects.footPrints, 'footPrints', { time: PLAY_ONCE }),

  ...splitSheet([effects.herb, effects.chest, effects.ore, effects.banner, effects.holySword], 'gatherings', {
    aboveAnchor: 'yDown',
  }),
  ...splitSheet([...effects.ganoderma, ...effects.ginseng, ...effects.fireLotus], 'crops'),
  ...splitSheet(effects.homePets, 'homePet'),
]

export default {
  effectTemplateList: effectRows,
} satisfies Tables
