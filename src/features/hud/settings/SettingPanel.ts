import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { NOTIFICATION_KEYS, SettingKey } from '../GameSetting'
import type { ScenePanelController } from '../ScenePanelController'
import { SetLongItem, SetShortItem } from './SettingSwitch'

const SWITCH_Z_ORDER = 9
const ROW_SIZE = [631, 63] as const

/** Switches for sound, other players and notifications, and buttons for support, logout and a player who is stuck. */
export class SettingPanel extends QVPanel {
  constructor(controller: ScenePanelController) {
    super('settingPanel.ExportJson', { closesWithMap: true })
    const music = new SetShortItem(SettingKey.music, getText('SettingPanel.text7'))
    const players = new SetShortItem(SettingKey.players, getText('SettingPanel.text8'))
    this.addOwn(music, SWITCH_Z_ORDER).setPosition(40, 375)
    this.addOwn(players, SWITCH_Z_ORDER).setPosition(360, 375)
    const id = gameData.selfPlayerInfo?.shortAccount
    this.setTexts({ idLabel: id && `您的ID:${id}` })
    new RowList(this, 'listView__1', {
      size: ROW_SIZE,
      make: (key: string, index) => new SetLongItem(key, getText(`SettingPanel.text${index + 1}`)),
    }).show(NOTIFICATION_KEYS)
    this.onPress({
      closeBtn: this.dispose,
      contactGMBtn: () => controller.showGmPanel(),
      resetBtn: this.getUnstuck,
      changeIdBtn: () => facade.sdk.logout(),
    })
  }

  /** Leaves the copy, or teleports to the city from any other map. */
  private getUnstuck() {
    if (gameData.copyInfo.currentId > 0) facade.copyTester.exitCopy()
    else facade.dispatcher.tell(EventNames.trigger_flyToMap, gameData.allTemplates.mapTemplateList.CITY_ID)
  }
}
