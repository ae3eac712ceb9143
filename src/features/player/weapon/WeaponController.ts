import { facade } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { WeaponPotPanel } from './WeaponPotPanel'
import { WeaponSoulPanel } from './WeaponSoulPanel'
import { WeaponStonePanel } from './WeaponStonePanel'
import { WeaponStrengthenPanel } from './WeaponStrengthenPanel'

/** Opens the tabs of the equipment window: god weapons, strengthening, gems, weapon soul and furnace. */
export class WeaponController extends TabController {
  protected readonly tabs = {
    [PanelTabType.weaponGod]: () => facade.panels.make('GodWeaponPanel', this),
    [PanelTabType.weaponStrength]: () => new WeaponStrengthenPanel(),
    [PanelTabType.weaponStone]: () => new WeaponStonePanel(),
    [PanelTabType.weaponSoul]: () => new WeaponSoulPanel(),
    [PanelTabType.weaponPot]: () => new WeaponPotPanel(),
  }
}
