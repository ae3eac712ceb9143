import { facade, gameData } from '../../core/roots'

/**
 * Remembers on the device which questions the player has switched off for today. A day ends at midnight of the server.
 * The properties are the keys under which this is stored.
 */
export class NoAlertUtils {
  readonly SPEAKER = 'alert_speaker'
  readonly ITEMSELL = 'alert_itemSell'
  readonly PERSONBOSS = 'alert_personBoss'
  readonly JIAZUWARGUWU = 'alert_jiazuWarGuwu'
  readonly DOUSHENFIGHT = 'alert_doushenFight'
  readonly COPLATETASK = 'alert_complatetask'
  readonly DOUSHENADDTIME = 'alert_doushenAddTime'
  readonly TGHJ_OPENTIME = 'alert_tghjOpenTime'
  readonly ADVANCE_UP = 'alert_advanceUp'
  readonly LUCKYTREASURE1 = 'alert_luckytreasure1'
  readonly LUCKYTREASURE10 = 'alert_luckytreasure10'
  readonly TGXS_OPENTIME = 'alert_tgxsOpenTime'
  readonly HOME_PLANT = 'home_plant_seed'
  readonly HOME_PLANT_SPEED = 'home_plant_speed'
  readonly HOME_HUNT = 'home_hunt'
  readonly HOME_HUNT_SPEED = 'home_hunt_speed'
  readonly SHENJIANG_BOSS = 'shenjiang_boss'
  readonly LIEMO_REFRESH = 'liemo_refresh'

  /** Whether the question must be asked. An invalid value in the storage is ignored. */
  getIsShow(key: string) {
    const switchedOff = Number.parseInt(facade.sdk.readKV(accountKey(key)) ?? '', 10)
    if (!switchedOff) return true
    const { serverTime } = gameData
    return serverTime.getBetweenTimeDay(switchedOff, serverTime.getSystemTimeSec()) !== 0
  }

  setNotShow(key: string) {
    facade.sdk.writeKV(accountKey(key), String(gameData.serverTime.getSystemTimeSec()))
  }
}

/** Several accounts can use the same phone, so each has its own keys. */
function accountKey(key: string) {
  return `${key}_${gameData.accountInfo.userName}`
}
