import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { OpacityEffect } from '../../../ui/common/OpacityEffect'
import { MenuIcon } from './MenuIcon'

const AT_REST = 'icon/ui_hangupBtn.png'
const FIGHTING = 'icon/ui_hanguping.png'
const EFFECT_SCALE = 0.85
/** Of 255, a frame. */
const FADING = -5

/** Switches automatic fighting. It shows what the scene says, not what was pressed. */
export class MenuAfkIcon extends MenuIcon {
  private isAfk = false

  constructor() {
    super(AT_REST)
  }

  setAfk(value: boolean) {
    if (value === this.isAfk) return
    this.isAfk = value
    this.changeImage(value ? FIGHTING : AT_REST)
    this.setEffect(value)
  }

  getAfk() {
    return this.isAfk
  }

  override createEffect() {
    const effect = new OpacityEffect('effect/effect_13.png', FADING)
    effect.setScale(EFFECT_SCALE)
    return effect
  }

  override doClick() {
    facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, !this.isAfk)
  }
}
