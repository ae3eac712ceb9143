import { gameData } from '../../../core/roots'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

interface SwitchOptions {
  layout: string
  /** The x of the knob for a setting that is on. */
  knobOn: number
  /** The x of the knob for a setting that is off. */
  knobOff: number
  /** For a switch in a list, which can be dragged without pressing the switch. */
  isInList: boolean
}

/** A setting with a sliding knob. A touch changes and stores the setting at once. */
class SettingSwitch extends QVNode {
  private readonly slider = this.find('slider', QVSprite)

  constructor(
    private readonly key: string,
    name: string,
    private readonly options: SwitchOptions,
  ) {
    super(options.layout)
    this.setTexts({ nameLabel: name })
    if (options.isInList) this.onPressInList({ clickImg: this.toggle })
    else this.onPress({ clickImg: this.toggle })
    this.showValue()
  }

  private toggle() {
    gameData.gameSetting.changeSet(this.key, !gameData.gameSetting.getValue(this.key))
    this.showValue()
  }

  private showValue() {
    const isOn = gameData.gameSetting.getValue(this.key)
    this.slider.x = isOn ? this.options.knobOn : this.options.knobOff
    this.slider.setFrame(`btn/ui_keyBtn_${isOn ? 'open' : 'close'}.png`)
  }
}

/** A switch with a place of its own in the panel. */
export class SetShortItem extends SettingSwitch {
  constructor(key: string, name: string) {
    super(key, name, { layout: 'settingItemToggle.ExportJson', knobOn: 265, knobOff: 218, isInList: false })
  }
}

/** A switch in the list of notifications. */
export class SetLongItem extends SettingSwitch {
  constructor(key: string, name: string) {
    super(key, name, { layout: 'settingItemToggle2.ExportJson', knobOn: 589, knobOff: 543, isInList: true })
  }
}
