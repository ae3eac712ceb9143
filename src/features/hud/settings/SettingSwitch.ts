import { gameData } from '../../../core/roots'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

/** Where the knob stands when it is on, and when it is off. */
type Places = readonly [on: number, off: number]

/** A setting with a knob that slides. A touch changes it at once, and for good. */
class SettingSwitch extends QVNode {
  private readonly slider = this.find('slider', QVSprite)

  constructor(
    layoutName: string,
    private readonly key: string,
    name: string,
    private readonly places: Places,
    isInList: boolean,
  ) {
    super(layoutName)
    this.setTexts({ nameLabel: name })
    this.onPress({ clickImg: this.change }, isInList)
    this.showValue()
  }

  private change() {
    gameData.gameSetting.changeSet(this.key, !gameData.gameSetting.getValue(this.key))
    this.showValue()
  }

  private showValue() {
    const isOn = gameData.gameSetting.getValue(this.key)
    this.slider.x = this.places[isOn ? 0 : 1]
    this.slider.setFrame(`btn/ui_keyBtn_${isOn ? 'open' : 'close'}.png`)
  }
}

export class SetShortItem extends SettingSwitch {
  constructor(key: string, name: string) {
    super('settingItemToggle.ExportJson', key, name, [265, 218], false)
  }
}

/** One that stands in a list: a finger that drags the list changes nothing. */
export class SetLongItem extends SettingSwitch {
  constructor(key: string, name: string) {
    super('settingItemToggle2.ExportJson', key, name, [589, 543], true)
  }
}
