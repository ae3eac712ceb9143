import { QVSprite } from './QVSprite'

/** A picture with a state that its owner may ask for; touches are switched by `setTouchEnabled`. */
export class QVButton extends QVSprite {
  private enabled = true

  getEnabled() {
    return this.enabled
  }

  setEnabled(value: boolean) {
    this.enabled = value
  }
}
