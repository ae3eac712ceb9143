import { facade } from '../../core/roots'
import { PropertyType } from '../../data/PropertyType'
import type { FashionTemplateInfo } from '../../data/templates/FashionTemplateList'
import { QVPanel } from '../widgets/QVPanel'
import { QVSprite } from '../widgets/QVSprite'
import { FLASH_TIP_HEIGHT } from './FlashTip'

const STAR_NUMBERS = [1, 2, 3, 4, 5]
const MAX_PROPERTIES = 4

/** The tooltip of a god weapon with its stars and properties, which is open while its cell is pressed. */
export class ShenBingFlashTip extends QVPanel {
  constructor() {
    super('flashTip2.ExportJson')
    this.setTexts({ fightDesLabel: '战力：' })
  }

  getTipHeight() {
    return FLASH_TIP_HEIGHT
  }

  /**
   * At level 0 the player does not own the weapon yet. The tip then lists the properties of the first level with
   * value 0.
   */
  setInfo({ type, name, stars }: FashionTemplateInfo, level: number) {
    const star = stars.get(level)
    const properties = (star ?? stars.get(1))?.attrStr ?? []
    this.reveal(level <= 0, 'markImg')
    this.showPicture('weaponIcon', `outPic/role_weaponIcon${type}.png`)
    this.setTexts({ nameLabel: name, fightLabel: star?.fightValue ?? 0 })
    const starIcons = STAR_NUMBERS.map(i => this.find(`starIcon${i}`, QVSprite))
    facade.stringUtils.setQVStarListColor(starIcons, level)
    properties.slice(0, MAX_PROPERTIES).forEach(({ id, value }, i) => {
      this.setTexts({
        [`proName${i + 1}`]: `${PropertyType.getNameByType(id)}：`,
        [`proValue${i + 1}`]: star ? value : 0,
      })
    })
  }
}
