import { gameData } from '../../../core/roots'
import { AnimaTypeTable } from '../../../data/AnimaTypeTable'
import { showEffect } from '../../../ui/common/showEffect'
import { showFigure } from '../../../ui/common/showFigure'
import type { QVNode } from '../../../ui/widgets/QVNode'

/** The figure of the clothes, by career. */
const CLOTHES_FIGURE_IDS: Readonly<Record<number, number>> = { 1: 110801, 2: 120801 }
const PHANTOM_PET_FIGURE_ID = 8065
/** Makes the weapon fit between two lines of text. */
const WEAPON_SCALE = 0.66
const Z_ORDER = { halo: 8, figure: 10, weapon: 15 }

/** The x positions of two of the prizes, which differ from window to window. */
interface PrizePositions {
  clothesX: number
  petX: number
}

/** Shows the prizes for a server's first payments in "layer1" to "layer3": a god weapon, clothes and a phantom pet. */
export function showFirstPrizes(owner: QVNode, { clothesX, petX }: PrizePositions) {
  const { SHENBING_EFFECT1 } = gameData.allTemplates.effectTemplateList
  showEffect(owner, 'layer1', SHENBING_EFFECT1, { x: 20, y: 36, scale: WEAPON_SCALE, zOrder: Z_ORDER.weapon })
  const clothes = CLOTHES_FIGURE_IDS[gameData.selfPlayerInfo!.career] ?? CLOTHES_FIGURE_IDS[1]!
  showFigure(owner, 'layer2', clothes, {
    anima: AnimaTypeTable.playerStand1,
    x: clothesX,
    y: 40,
    scale: 1.2,
    zOrder: Z_ORDER.figure,
  })
  showFigure(owner, 'layer3', PHANTOM_PET_FIGURE_ID, { x: petX, y: 60, zOrder: Z_ORDER.figure })
}

/** Draws a halo behind each of the three prizes. */
export function showHalos(owner: QVNode, { x }: { x: number }) {
  const { CHARACTER_BG_EFFECT } = gameData.allTemplates.effectTemplateList
  for (const layer of ['layer1', 'layer2', 'layer3']) {
    showEffect(owner, layer, CHARACTER_BG_EFFECT, { x, y: 8, zOrder: Z_ORDER.halo })
  }
}
