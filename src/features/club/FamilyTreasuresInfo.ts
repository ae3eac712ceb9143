import { EventDispatcher } from '../../core/EventDispatcher'

/** Treasures that a club digs for. */
export class FamilyTreasuresInfo extends EventDispatcher {
  updatePopState(_treasure: number) {}
  clearData() {}
}
