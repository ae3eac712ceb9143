import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { OpacityEffect } from '../../../ui/common/OpacityEffect'
import { MenuIcon } from './MenuIcon'

const IDLE_FRAME = 'icon/ui_hangupBtn.png'
const FIGHTING_FRAME = 'icon/ui_hanguping.png'
const EFFECT_SCALE = 0.85
/** Change of the effect's opacity, on a scale from 0 to 255. */
const FADE_PER_FRAME = -5

/** Switches automatic fighting on and off. It changes its look only when the scene confirms the switch. */
export class MenuAfkIcon extends MenuIcon {
  private isFighting = false

  constructor() {
    super(IDLE_FRAME)
  }

  /** Shows whether automatic fighting is on. */
  setAfk(value: boolean) {
    if (value === this.isFighting) return
    this.isFighting = value
    this.changeImage(value ? FIGHTING_FRAME : IDLE_FRAME)
    this.setEffect(value)
  }

  getAfk() {
    return this.isFighting
  }

  override createEffect() {
    const effect = new OpacityEffect('effect/effect_13.png', FADE_PER_FRAME)
    effect.setScale(EFFECT_SCALE)
    return effect
  }

  override doClick() {
    facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, !this.isFighting)
  }
}
