import { gameData } from '../../../core/roots'
import { AnimaTypeTable } from '../../../data/AnimaTypeTable'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { getText } from '../../../data/getText'
import type { FashionTemplateInfo } from '../../../data/templates/FashionTemplateList'
import { lightStars } from '../../../ui/common/lightStars'
import { type FigureOptions, showFigure } from '../../../ui/common/showFigure'
import { showLandscape } from '../../../ui/common/showLandscape'
import { QVNode } from '../../../ui/widgets/QVNode'

const { style_fashion_cloth, style_fashion_horse, style_fashion_wing, style_fashion_pet } = CommonStaticType
const { playerStand1, playerStand2, stand } = AnimaTypeTable

/** Returns the place of a figure on its card. The outfit's template gives the scale and the offset for windows. */
type FigurePlacement = (windowScale: number, windowOffsetY: number) => FigureOptions

/** How to place figures, by outfit type. */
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

/** The card of an outfit in the window of another player. It is marked if he does not own the outfit. */
export class LookFashionItem extends QVNode {
  constructor() {
    super('lookFantacyClothItem.ExportJson')
    showLandscape(this, 'imgBg', 'outPic/role_fasionBg.png')
    this.showPicture('imgMestry', 'outPic/ui_wenHaoIcon.png')
  }

  /** Without a template the card announces an outfit that is still to come. */
  setData(type: number, template: FashionTemplateInfo | undefined) {
    this.reveal(template !== undefined, 'combatNum', 'fightBg', 'labName', 'starView')
    this.reveal(!template, 'imgMestry')
    if (template) this.showOutfit(type, template)
    else this.showComingSoon()
  }

  private showOutfit(type: number, { templateId, name, stars, figureId }: FashionTemplateInfo) {
    const star = gameData.lookInfo.getFashionInfo(type, templateId)?.star ?? 0
    const isOwned = star > 0
    // An outfit that the player does not own is shown with the combat power of its first star.
    const shownStar = stars.get(isOwned ? star : 1)
    this.reveal(!isOwned, 'imgNoGet')
    this.setTexts({
      labName: name,
      labFight: getText('common.fightTip2'),
      combatNum: shownStar?.fightValue ?? 0,
      waitLabel: '',
    })
    lightStars(this, 'starView/start', star)
    this.showCharacter(type, figureId)
  }

  private showComingSoon() {
    this.reveal(false, 'imgNoGet')
    this.setTexts({ labFight: '', waitLabel: getText('HuanZhuangItemView.text1') })
    showFigure(this, 'layer', null)
  }

  private showCharacter(type: number, figureId: number) {
    const figure = gameData.allTemplates.figureTemplateList.getFigure(figureId)?.getFigureTemplate()
    const getPlacement = FIGURE_PLACEMENTS[type]!
    const placement = getPlacement(figure?.windowScale ?? 1, figure?.windowOffsetY ?? 0)
    showFigure(this, 'layer', figureId, placement)
  }
}
