import { gameData } from '../core/roots'
import type { DropInfo } from './models/DropInfo'

/** Judges what the own player may pick up. */
export class PickupTester {
  /** Each of his bags needs a free place, whatever it is. Nobody is told why not. */
  canPickup(drop: DropInfo, _showTip = false) {
    return drop.canPick() && gameData.itemInfoList.getHasPos(1)
  }
}
