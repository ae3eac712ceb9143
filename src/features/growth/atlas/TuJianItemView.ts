import { facade, gameData } from '../../../core/roots'
import { AnimaTypeTable } from '../../../data/AnimaTypeTable'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { DirType } from '../../../data/DirType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type {
  FashionStarTemplateInfo,
  FashionTemplateInfo,
} from '../../../data/templates/FashionTemplateList'
import { lightButton } from '../../../ui/common/light'
import { raiseFashion } from '../../../ui/common/raiseFashion'
import { showFigure } from '../../../ui/common/showFigure'
import { showLandscape } from '../../../ui/common/showLandscape'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'

const STARS = [1, 2, 3, 4, 5]
/** Cards of these types show a picture, all others a figure. */
const PICTURE_TYPES: readonly number[] = [
  CommonStaticType.style_shangGuShenBing,
  CommonStaticType.style_tianShenBaoWu,
]
const FIGURE_PLACEMENT = { x: 56, y: 10, zOrder: 10 }

/**
 * A card of the atlas. Below its stars it shows how many materials the next star takes. Once the player has them, it
 * shows the upgrade button and the gain instead.
 */
export class TuJianItemView extends QVNode {
  private readonly stars = STARS.map(star => this.find(`starIcon${star}`, QVSprite))

  constructor(private readonly template: FashionTemplateInfo) {
    super('tuJianItemView.ExportJson')
    showLandscape(this, 'bg', 'outPic/role_fasionBg.png')
    this.setTexts({ nameLabel: template.name, upBtn: getText('TuJianItemView.text1') })
    this.onPress({ upBtn: () => raiseFashion(this, template, 'upBtn') })
    this.follow(gameData.fashionInfo, EventNames.fashion_infoUpdate, ([type, templateId]) => {
      if (type === template.type && templateId === template.templateId) this.update()
    })
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.update)
    this.showPictureOrFigure()
    this.update()
  }

  private showPictureOrFigure() {
    const { type, iconPath, figureId } = this.template
    const isPicture = PICTURE_TYPES.includes(type)
    this.reveal(isPicture, 'characterImg')
    if (isPicture) {
      this.showPicture('characterImg', facade.resPath.getTuJianPath(iconPath))
      return
    }
    const figure = gameData.allTemplates.figureTemplateList.getFigure(figureId)?.getFigureTemplate()
    const scale = figure?.windowScale ?? 1
    const offsetY = figure?.windowOffsetY ?? 0
    showFigure(this, 'showView', figureId, {
      dir: DirType.bottom,
      anima: AnimaTypeTable.stand,
      isStill: true,
      scale,
      x: FIGURE_PLACEMENT.x,
      y: (FIGURE_PLACEMENT.y + offsetY) * scale,
      zOrder: FIGURE_PLACEMENT.zOrder,
    })
  }

  private update() {
    const { type, templateId, stars } = this.template
    const star = gameData.fashionInfo.getStar(type, templateId)
    const next = stars.get(star + 1)
    const [materialId = 0, needed = 0] = next?.needItems[0] ?? []
    const owned = gameData.itemInfoList.getCountByTempId(materialId)
    const canUpgrade = next !== undefined && owned >= needed
    const isMissingMaterials = next !== undefined && owned < needed
    facade.stringUtils.setQVStarListColor(this.stars, star)
    this.reveal(canUpgrade, 'upBtn', 'bg1', 'upLabel')
    this.reveal(isMissingMaterials, 'bar', 'barBg', 'countLabel')
    lightButton(this, 'upBtn', canUpgrade)
    if (!next) return
    this.showGain(stars.get(star), next)
    this.setTexts({ countLabel: `${owned}/${needed}` })
    this.find('bar', QVProgressBar).setPercent(Math.floor((owned * 100) / Math.max(1, needed)))
  }

  /** Shows how much the next star adds to the card's property. */
  private showGain(current: FashionStarTemplateInfo | undefined, next: FashionStarTemplateInfo) {
    const [property] = next.attrStr
    const gain = (property?.value ?? 0) - (current?.attrStr[0]?.value ?? 0)
    this.setTexts({ upLabel: `${PropertyType.getNameByType(property?.id ?? 0)}:+${gain}` })
  }
}
