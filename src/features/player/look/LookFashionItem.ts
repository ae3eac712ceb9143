import { gameData } from '../../../core/roots'
import { AnimaTypeTable } from '../../../data/AnimaTypeTable'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { getText } from '../../../data/getText'
import type { FashionTemplateInfo } from '../../../data/templates/FashionTemplateList'
import { lightStars } from '../../../ui/common/lightStars'
import { type FigureOptions, showFigure } from '../../../ui/common/showFigure'
import { QVNode } from '../../../ui/widgets/QVNode'

const { style_fashion_cloth, style_fashion_horse, style_fashion_wing, style_fashion_pet } = CommonStaticType
const { playerStand1, playerStand2, stand } = AnimaTypeTable

/** Calculates how a figure is placed on its card, from the scale and offset that its template has for windows. */
type FigurePlacement = (windowScale: number, windowOffsetY: number) => FigureOptions

/** By fashion type. */
const FIGURE_PLACEMENTS: Readonly<Record<number, FigurePlacement>> = {
  [style_fashion_horse]: (windowScale, offsetY) => {
    const scale = windowScale * 0.7
    return { anima: playerStand2, scale, x: 16, y: (42 + offsetY) * scale }
  },
  [style_fashion_wing]: (scale, offsetY) => ({
    anima: playerStand2,
    scale,
    x: 50 * scale,
    y: (-56 + offsetY) * scale,
  }),
  [style_fashion_pet]: (windowScale, offsetY) => {
    const scale = windowScale * 0.8
    return { anima: stand, scale, x: 10, y: (-20 + offsetY) * scale }
  },
  [style_fashion_cloth]: scale => ({ anima: playerStand1, scale, x: 12 * scale, y: -12 * scale }),
}

/** The card of a fashion in the window of another player. It is marked if he does not own the fashion. */
export class LookFashionItem extends QVNode {
  constructor() {
    super('lookFantacyClothItem.ExportJson')
    this.showPicture('imgBg', 'outPic/role_fasionBg.png')
    this.showPicture('imgMestry', 'outPic/ui_wenHaoIcon.png')
  }

  /** Without a template the card announces a fashion that is still to come. */
  setData(type: number, template: FashionTemplateInfo | undefined) {
    const star = template ? (gameData.lookInfo.getFashionInfo(type, template.templateId)?.star ?? 0) : 0
    this.reveal(template !== undefined, 'combatNum', 'fightBg', 'labName', 'starView')
    this.reveal(template !== undefined && star === 0, 'imgNoGet')
    this.reveal(!template, 'imgMestry')
    this.setTexts({
      labName: template?.name,
      combatNum: template?.stars.get(Math.max(1, star))?.fightValue ?? 0,
      labFight: template && getText('common.fightTip2'),
      waitLabel: template ? '' : getText('HuanZhuangItemView.text1'),
    })
    lightStars(this, 'starView/start', star)
    this.showCharacter(type, template?.figureId ?? null)
  }

  private showCharacter(type: number, figureId: number | null) {
    const figure = gameData.allTemplates.figureTemplateList.getFigure(figureId ?? 0)?.getFigureTemplate()
    const options = FIGURE_PLACEMENTS[type]?.(figure?.windowScale ?? 1, figure?.windowOffsetY ?? 0)
    showFigure(this, 'layer', options ? figureId : null, options)
  }
}
