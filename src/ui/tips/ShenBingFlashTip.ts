import { facade } from '../../core/roots'
import { PropertyType } from '../../data/PropertyType'
import type { FashionTemplateInfo } from '../../data/templates/FashionTemplateList'
import { QVLabel } from '../widgets/QVLabel'
import { QVPanel } from '../widgets/QVPanel'
import { QVSprite } from '../widgets/QVSprite'
import { FLASH_TIP_HEIGHT } from './FlashTip'

const STARS = [1, 2, 3, 4, 5]
const MAX_PROPERTIES = 4

/** The tooltip of a god weapon with its stars and properties, which is open while its cell is pressed. */
export class ShenBingFlashTip extends QVPanel {
  private readonly weaponIcon = this.find('weaponIcon', QVSprite)
  private weaponIconPath = ''

  constructor() {
    super('flashTip2.ExportJson')
    this.find('fightDesLabel', QVLabel).text = '战力：'
  }

  getTipHeight() {
    return FLASH_TIP_HEIGHT
  }

  /**
   * At level 0 the player does not own the weapon yet. The tip then lists the properties of the first level with
   * value 0.
   */
  setInfo({ type, name, stars }: FashionTemplateInfo, level: number) {
    this.find('markImg').visible = level <= 0
    this.find('nameLabel', QVLabel).text = name
    this.weaponIconPath = facade.resPath.getUIPath(`outPic/role_weaponIcon${type}.png`)
    facade.resourceManager.loadImageTo(this.weaponIcon, this.weaponIconPath)
    const starIcons = STARS.map(i => this.find(`starIcon${i}`, QVSprite))
    facade.stringUtils.setQVStarListColor(starIcons, level)
    const star = stars.get(level)
    this.find('fightLabel', QVLabel).text = String(star?.fightValue ?? 0)
    const properties = (star ?? stars.get(1))?.attrStr ?? []
    properties.slice(0, MAX_PROPERTIES).forEach(({ id, value }, i) => {
      this.find(`proName${i + 1}`, QVLabel).text = `${PropertyType.getNameByType(id)}：`
      this.find(`proValue${i + 1}`, QVLabel).text = String(star ? value : 0)
    })
  }

  override dispose() {
    if (this.weaponIconPath) facade.resourceManager.removeImageQuote(this.weaponIconPath, this.weaponIcon)
    this.weaponIconPath = ''
    super.dispose()
  }
}
