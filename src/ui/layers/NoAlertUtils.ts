import { facade, gameData } from '../../core/roots'

/** Which questions the player has switched off until the server's next day, by the keys of the phone's store. */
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

  /** Whether the question is to be asked. What the store holds and is no time counts as nothing. */
  getIsShow(key: string) {
    const switchedOff = Number.parseInt(facade.sdk.readKV(ownKey(key)) ?? '', 10)
    if (!switchedOff) return true
    const { serverTime } = gameData
    return serverTime.getBetweenTimeDay(switchedOff, serverTime.getSystemTimeSec()) !== 0
  }

  setNotShow(key: string) {
    facade.sdk.writeKV(ownKey(key), String(gameData.serverTime.getSystemTimeSec()))
  }
}

/** A phone has several players, and nobody agrees for another one. */
function ownKey(key: string) {
  return `${key}_${gameData.accountInfo.userName}`
}
