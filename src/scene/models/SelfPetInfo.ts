import { ColorType } from '../../data/ColorType'
import type { Color } from '../../engine/geometry'
import { PetInfo } from './PetInfo'

/** The local player's pet. */
export class SelfPetInfo extends PetInfo {
  override getNameColor(): Readonly<Color> {
    return ColorType.yellow
  }
}
