import { gameData } from '../../../core/roots'
import { type Anima, AnimaTypeTable } from '../../../data/AnimaTypeTable'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { getText } from '../../../data/getText'
import type { FashionTemplateInfo } from '../../../data/templates/FashionTemplateList'
import { showFigure } from '../../../ui/common/showFigure'
import { showLandscape } from '../../../ui/common/showLandscape'
import { QVNode } from '../../../ui/widgets/QVNode'

const { style_fashion_cloth, style_fashion_horse, style_fashion_wing, style_fashion_pet } = CommonStaticType
const { playerStand1, playerStand2, stand } = AnimaTypeTable

interface Stand {
  anima: Anima
  size: number
  x: number
  y: number
}

/** How each type of outfit stands on its card. Y, and for clothes also x, is multiplied by the figure's scale. */
const STANDS: Readonly<Record<number, Stand>> = {
  [style_fashion_horse]: { anima: playerStand2, size: 0.6, x: 56, y: 74 },
  [style_fashion_wing]: { anima: playerStand2, size: 0.72, x: 92, y: -29 },
  [style_fashion_pet]: { anima: stand, size: 0.8, x: 55, y: 20 },
  [style_fashion_cloth]: { anima: playerStand1, size: 1, x: 56, y: 30 },
}

/** A card for one piece of an outfit set, which may be missing: then the card says "coming soon". */
export class HuanZhuangItemView extends QVNode {
  constructor(piece: Pick<FashionTemplateInfo, 'type' | 'templateId'> | undefined) {
    super('huanZhuangItemView.ExportJson')
    showLandscape(this, 'bg', 'outPic/role_fasionBg.png')
    this.reveal(!piece, 'nothingImg')
    if (!piece) {
      this.showPicture('nothingImg', 'outPic/ui_wenHaoIcon.png')
      this.setTexts({ nameLabel: getText('HuanZhuangItemView.text1') })
      return
    }
    const { type, templateId } = piece
    const template = gameData.allTemplates.fashionTemplateList.getFashion(templateId)
    const isOwned = gameData.fashionInfo.getStar(type, templateId) > 0
    this.setTexts({
      nameLabel: template?.name,
      hasGotLabel: isOwned ? '' : getText('HuanZhuangItemView.text2'),
    })
    if (template) this.showOutfitFigure(type, template.figureId)
  }

  private showOutfitFigure(type: number, figureId: number) {
    const stand = STANDS[type]
    if (!stand) return
    const figure = gameData.allTemplates.figureTemplateList.getFigure(figureId)?.getFigureTemplate()
    const { anima, size, x, y } = stand
    const scale = (figure?.windowScale ?? 1) * size
    const offsetY = figure?.windowOffsetY ?? 0
    const isCloth = type === style_fashion_cloth
    showFigure(this, 'showView', figureId, {
      anima,
      scale,
      x: isCloth ? x * scale : x,
      y: (isCloth ? y : y + offsetY) * scale,
    })
  }
}
