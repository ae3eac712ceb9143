import { facade, gameData } from '../../../core/roots'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { MenuIcon } from './MenuIcon'

const SECOND = 60
/** In points. */
const HIGHEST = 6
/** Up and down twice, and then it rests. */
const TURNS = 3
const LIGHT_ORDER = 6

/** An icon that hops now and then, so that nobody overlooks it. */
export class MenuGiftIcon extends MenuIcon {
  private light: QVNode | null = null
  private floating: Disposable | null = null
  private restFrames = 0
  private frames = 0
  private turns = 0
  private step = 1
  private offsetY = 0

  /** A second light, which is out while the icon hops. */
  setEffect2(value: boolean) {
    if (value === (this.light !== null)) return
    if (this.light) {
      this.light = this.detach(this.light)
      return
    }
    const { GIFT_ICON_EFFECT } = gameData.allTemplates.effectTemplateList
    this.light = new QVNode()
    const effect = facade.effectManager.setEffect(GIFT_ICON_EFFECT, false, null, this.light, false)
    if (effect) this.light.own(effect)
    this.attach(this.light, facade.layerManager.mainMenuBgContainer, LIGHT_ORDER, { x: 4, y: -5 })
  }

  /** Hops, and rests for so many seconds in between. */
  setFloat(isOn: boolean, restSeconds: number, isShowEffect?: boolean) {
    this.restFrames = restSeconds * SECOND
    this.floating = this.belongings.drop(this.floating)
    if (!isOn) return
    if (isShowEffect !== undefined) this.setEffect2(isShowEffect)
    this.floating = this.belongings.eachFrame(this.tick)
  }

  /** A point each second frame, once it has rested. */
  tick() {
    this.frames++
    if (this.frames < this.restFrames || this.frames % 2 !== 0) return
    this.offsetY += this.step
    if (this.offsetY < 0 || this.offsetY > HIGHEST) this.turn()
    this.shift(this.picture, 0, this.offsetY)
  }

  private turn() {
    this.step = -this.step
    this.turns++
    const isOver = this.step > 0 && this.turns > TURNS
    if (isOver) this.turns = this.frames = 0
    for (const effect of this.light?.children ?? []) effect.visible = isOver
  }
}
