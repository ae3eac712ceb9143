import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { FigureTemplateInfo } from '../../../src/data/templates/FigureTemplateList'
import { filled } from '../../../src/net/wire'
import { figurePictures } from '../ids'

interface Measures {
  /** From the foot to the top of the head, or of the rider's on a mount. */
  height: number
  /** How far below the middle of its frames the foot stands. */
  foot?: number
  /** In windows, where it should fill the place that is meant for it. */
  windowScale?: number
}

const { style_Cloth, style_Horse, style_Wind, style_Pet, style_monster, style_npc } = CommonStaticType

const PLAYER = { height: 135 }
const MONSTER_FRAMES = 1
const PET_FRAMES = 2

/** A figure has the number of its picture. */
function figure(
  name: keyof typeof figurePictures,
  type: number,
  { height, foot = 20, windowScale = 1 }: Measures,
  frameType = 0,
) {
  return filled(FigureTemplateInfo, {
    id: figurePictures[name],
    type,
    _path: String(figurePictures[name]),
    _offsetY: foot,
    _scale: 1,
    _pwidth: Math.round(height * 0.7),
    _pheight: height,
    _hitPos: Math.round(height / 2),
    frameType,
    windowScale,
  })
}

const monster = (name: keyof typeof figurePictures, measures: Measures) =>
  figure(name, style_monster, measures, MONSTER_FRAMES)
const pet = (name: keyof typeof figurePictures, measures: Measures) =>
  figure(name, style_Pet, measures, PET_FRAMES)

export const figureRows = [
  figure('swordsmanPlain', style_Cloth, PLAYER),
  figure('swordsmanJade', style_Cloth, PLAYER),
  figure('swordsmanCrimson', style_Cloth, PLAYER),
  figure('maidenPlain', style_Cloth, PLAYER),
  figure('maidenJade', style_Cloth, PLAYER),
  figure('maidenCrimson', style_Cloth, PLAYER),
  figure('whiteDeer', style_Horse, { height: 190, foot: 40 }),
  figure('cloudTiger', style_Horse, { height: 190, foot: 40 }),
  figure('craneWings', style_Wind, PLAYER),
  figure('flameWings', style_Wind, PLAYER),

  monster('bambooSprite', { height: 95, windowScale: 1.4 }),
  monster('greyWolf', { height: 85, windowScale: 1.4 }),
  monster('stoneGolem', { height: 150, foot: 40 }),
  monster('foxSpirit', { height: 115, windowScale: 1.2 }),
  monster('caveGhost', { height: 115, windowScale: 1.2 }),
  monster('bullKing', { height: 250, foot: 80, windowScale: 0.7 }),

  pet('littlePanda', { height: 70, windowScale: 1.6 }),
  pet('blueDragonling', { height: 85, windowScale: 1.4 }),
  pet('fireSparrow', { height: 90, windowScale: 1.4 }),

  figure('elder', style_npc, { height: 135 }),
  figure('smith', style_npc, { height: 135 }),
  figure('herbalist', style_npc, { height: 135 }),
  figure('beastMaster', style_npc, { height: 135 }),
  figure('envoy', style_npc, { height: 150 }),
]
