import { CommonStaticType } from '../../../../src/data/CommonStaticType'
import { FigureTemplateInfo } from '../../../../src/data/templates/FigureTemplateList'
import { filled } from '../../../../src/net/wire'
import { cast, type FigureLook } from '../../../art/figures/cast'
import { figurePictures } from '../../ids'
import type { Tables } from '../../rows'

type FigureName = keyof typeof figurePictures

const { style_Cloth, style_Weapon, style_Horse, style_Wind, style_monster, style_npc } = CommonStaticType

/** The figure type of each layer. Pets are monsters with another set of frames. */
const figureTypes: Readonly<Record<FigureLook['layer'], { type: number; frameType?: number }>> = {
  body: { type: style_Cloth },
  weapon: { type: style_Weapon },
  mount: { type: style_Horse },
  wings: { type: style_Wind },
  monster: { type: style_monster, frameType: 1 },
  pet: { type: style_monster, frameType: 2 },
  npc: { type: style_npc },
}

/** The height of a person, and how far the feet are below the middle of a frame. */
export const PERSON_SIZE = { height: 135, foot: 20 }
/** The height of a mount with its rider, and how far its feet are below the middle of a frame. */
const MOUNT_SIZE = { height: 190, foot: 40 }
/** The width of a figure, as a share of its height. Animals react to taps from head to tail. */
const WIDTH_SHARE = { upright: 0.7, animal: 1.25 }

/**
 * The scales of figures in windows. Small ones are enlarged and large ones reduced, so that all fill the same space.
 */
const windowScales: Partial<Record<FigureName, number>> = {
  bambooSprite: 1.4,
  greyWolf: 1.4,
  foxSpirit: 1.2,
  caveGhost: 1.2,
  bullKing: 0.7,
  littlePanda: 1.6,
  blueDragonling: 1.4,
  fireSparrow: 1.4,
  monkeyKing: 1.2,
  whiteDeer: 1.5,
  cloudTiger: 1.4,
  flameTiger: 1.4,
  goldenDeer: 1.5,
  jadeDeer: 1.5,
  rainbowDeer: 1.5,
  thunderTiger: 1.4,
  starTiger: 1.4,
  craneWings: 1.2,
  flameWings: 1.2,
  jadeWings: 1.2,
}
/** How far mounts in windows are moved, in points, so that they stand on the glowing circle. */
const MOUNT_WINDOW_OFFSET = -14

function sizeOf(look: FigureLook) {
  if (look.layer === 'mount') return MOUNT_SIZE
  return {
    ...PERSON_SIZE,
    ...('height' in look && { height: look.height }),
    ...('footOffset' in look && { foot: look.footOffset }),
  }
}

/** The id of a figure is the number of its picture. */
export const figureRows = (Object.keys(cast) as FigureName[]).map(name => {
  const look = cast[name]
  const { height, foot } = sizeOf(look)
  const isAnimal = look.layer === 'monster' && 'beast' in look
  return filled(FigureTemplateInfo, {
    ...figureTypes[look.layer],
    id: figurePictures[name],
    _path: String(figurePictures[name]),
    _offsetY: foot,
    _scale: 1,
    _pwidth: Math.round(height * WIDTH_SHARE[isAnimal ? 'animal' : 'upright']),
    _pheight: height,
    _hitPos: -Math.round(height / 2),
    windowScale: windowScales[name] ?? 1,
    windowOffsetY: look.layer === 'mount' ? MOUNT_WINDOW_OFFSET : 0,
  })
})

/**
 * How much larger a boss is on the map than an ordinary monster with the same picture. The bull king is not listed,
 * since he is drawn as a boss.
 */
const bossScales = new Map<number, number>([
  [figurePictures.greyWolf, 1.8],
  [figurePictures.bambooSprite, 1.6],
  [figurePictures.foxSpirit, 1.6],
  [figurePictures.caveGhost, 1.6],
  [figurePictures.stoneGolem, 1.8],
  [figurePictures.netherGolem, 1.5],
  [figurePictures.flameGolem, 1.5],
  [figurePictures.silverHorn, 1.3],
  [figurePictures.goldHorn, 1.3],
])
/** The difference between the ids of a boss's figure and of its picture. */
const BOSS_ID_OFFSET = 1000

/** Returns the figure of a boss with this picture. */
export const bossFigureId = (picture: number) =>
  bossScales.has(picture) ? picture + BOSS_ID_OFFSET : picture

/** Makes the figure of a boss. `windowScale` is its scale in windows, compared with an ordinary monster. */
export function makeBossFigure(picture: number, id: number, windowScale = 1) {
  const figure = figureRows.find(row => row.id === picture)!
  const scale = bossScales.get(picture) ?? 1
  const scaleUp = (size: number) => Math.round(size * scale)
  return filled(FigureTemplateInfo, {
    ...figure,
    id,
    _scale: scale,
    _offsetY: scaleUp(figure._offsetY),
    _pwidth: scaleUp(figure._pwidth),
    _pheight: scaleUp(figure._pheight),
    _hitPos: scaleUp(figure._hitPos),
    // Windows multiply it by the scale on the map.
    windowScale: (figure.windowScale * windowScale) / scale,
  })
}

const bossRows = [...bossScales.keys()].map(picture => makeBossFigure(picture, bossFigureId(picture)))

export default {
  figureTemplateList: [...figureRows, ...bossRows],
} satisfies Tables
