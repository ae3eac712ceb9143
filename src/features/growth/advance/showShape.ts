import { gameData } from '../../../core/roots'
import { type Anima, AnimaTypeTable } from '../../../data/AnimaTypeTable'
import { CommonStaticType } from '../../../data/CommonStaticType'
import type { AdvanceStageInfo } from '../../../data/templates/AdvanceTemplateList'
import { FootShowEffect } from '../../../render/FootShowEffect'
import { showEffect } from '../../../ui/common/showEffect'
import { showFigure } from '../../../ui/common/showFigure'
import type { Disposable } from '../../../ui/widgets/Belongings'
import type { QVNode } from '../../../ui/widgets/QVNode'

const { playerStand2, stand } = AnimaTypeTable

interface Stand {
  x: number
  y: number
  anima: Anima
}

/** Mounts, pets and wings are shown as figures. Their y is multiplied by the figure's scale. */
const FIGURES: Readonly<Record<number, Stand>> = {
  [CommonStaticType.style_Horse]: { x: 156, y: 83, anima: playerStand2 },
  [CommonStaticType.style_Pet]: { x: 165, y: 70, anima: stand },
  [CommonStaticType.style_Wind]: { x: 166, y: 47, anima: playerStand2 },
}
/** Magic treasures, spirits and swords are shown as effects. */
const EFFECTS: Readonly<Record<number, { x: number; y: number }>> = {
  [CommonStaticType.style_FaBao]: { x: 164, y: 120 },
  [CommonStaticType.style_ZhengLing]: { x: 164, y: 160 },
  [CommonStaticType.style_ShenJian]: { x: 164, y: 110 },
}
const FOOTPRINTS_POSITION = { x: 24, y: 120 }

/**
 * Shows the shape of a companion's stage. The caller must dispose of the returned effect before it shows another shape;
 * figures need no disposal.
 */
export function showShape(
  owner: QVNode,
  name: string,
  type: number,
  { figureId }: AdvanceStageInfo,
  star: number,
): Disposable | null {
  const figure = FIGURES[type]
  if (figure) {
    const row = gameData.allTemplates.figureTemplateList.getFigure(figureId)?.getFigureTemplate()
    const scale = row?.windowScale ?? 1
    const y = (figure.y + (row?.windowOffsetY ?? 0)) * scale
    showFigure(owner, name, figureId, { anima: figure.anima, x: figure.x, y, scale, zOrder: 1 })
    return null
  }
  const effect = EFFECTS[type]
  if (effect) return showEffect(owner, name, figureId, { ...effect, zOrder: 1 })
  const steps = owner.put(name, new FootShowEffect(star), 1)
  steps.setPosition(FOOTPRINTS_POSITION.x, FOOTPRINTS_POSITION.y)
  return steps
}
