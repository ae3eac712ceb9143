import { gameData } from '../../../core/roots'
import { MoneyView } from '../../../ui/common/MoneyView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { GodWeaponItemView } from './GodWeaponItemView'

const COLUMN_WIDTH = 295

/** The three god weapons (神兵), side by side. */
export class GodWeaponPanel extends QVPanel {
  constructor(_controller: unknown) {
    super('weaponGodPanel.ExportJson')
    this.put('moneyLayer', new MoneyView())
    gameData.furnaceInfo.GOD_WEAPON_TYPE.forEach((type, i) => {
      this.put('weaponLayer', new GodWeaponItemView(type)).x = COLUMN_WIDTH * i
    })
  }
}
