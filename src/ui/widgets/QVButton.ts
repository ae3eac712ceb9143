import { QVSprite } from './QVSprite'

/** A picture with an `enabled` flag. The flag is only stored: touches are switched off by `setTouchEnabled`. */
export class QVButton extends QVSprite {
  private enabled = true

  getEnabled() {
    return this.enabled
  }

  setEnabled(value: boolean) {
    this.enabled = value
  }
}
