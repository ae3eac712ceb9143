import { facade, gameData } from '../../../core/roots'
import type { FashionTemplateInfo } from '../../../data/templates/FashionTemplateList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

const STARS = [1, 2, 3, 4, 5]
/** The colour of the first five stars, see `StringUtils.setQVStarListColor`. */
const FIRST_STAR_COLOR = 1
/** The picture of a card's back. */
const BACK = '0'

/** A fairy card. Without a fairy the view shows the back of a card. */
export class TuJianYaoJingItemView extends QVNode {
  private readonly stars = STARS.map(star => this.find(`starIcon${star}`, QVSprite))
  private readonly picture = this.find('bg', QVSprite)
  private template: FashionTemplateInfo | null = null

  constructor() {
    super('yaoJingItemView.ExportJson')
    this.reveal(false, 'tipsLabel')
  }

  setData(template: FashionTemplateInfo | null | undefined) {
    this.template = template ?? null
    const path = facade.resPath.getTuJianYaoJingPath(template?.iconPath ?? BACK)
    if (template) this.reveal(false, 'tipsLabel')
    // The text belongs on the back of the card, so it appears when that picture is loaded.
    this.showPicture(this.picture, path, () => this.reveal(!this.template, 'tipsLabel'))
    this.reveal(Boolean(template), ...STARS.map(star => `starIcon${star}`))
    this.setPopIcon(false)
    this.updateView()
  }

  /** The card is grey until the player owns it. */
  updateView() {
    const { template } = this
    const star = template ? gameData.fashionInfo.getStar(template.type, template.templateId) : 0
    this.grey(template !== null && star === 0, 'bg')
    facade.stringUtils.setQVStarListColor(this.stars, star, FIRST_STAR_COLOR)
  }

  setPopIcon(isShown: boolean) {
    this.reveal(isShown, 'popIcon')
  }
}
