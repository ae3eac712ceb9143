import { facade, gameData } from '../../core/roots'
import { engine } from '../../engine/engine'

/** The time that the player needs to read a new price, in milliseconds. */
const MIN_READING_TIME = 400

/**
 * Remembers on the device which questions the player has switched off for today. A day ends at midnight of the server.
 * The properties are the keys under which this is stored.
 */
export class NoAlertUtils {
  readonly SPEAKER = 'alert_speaker' // unused
  readonly ITEMSELL = 'alert_itemSell' // selling a rare item
  readonly PERSONBOSS = 'alert_personBoss' // paying for a fight with a personal boss
  readonly JIAZUWARGUWU = 'alert_jiazuWarGuwu' // paying for an encouragement in the club war
  readonly DOUSHENFIGHT = 'alert_doushenFight' // a duel
  readonly COPLATETASK = 'alert_complatetask' // paying to finish the tasks of the daily activity
  readonly DOUSHENADDTIME = 'alert_doushenAddTime' // paying for a further duel
  readonly TGHJ_OPENTIME = 'alert_tghjOpenTime' // paying to open a box of the illusion palace once more
  readonly ADVANCE_UP = 'alert_advanceUp' // paying to upgrade a companion
  readonly LUCKYTREASURE1 = 'alert_luckytreasure1' // unused
  readonly LUCKYTREASURE10 = 'alert_luckytreasure10' // unused
  readonly TGXS_OPENTIME = 'alert_tgxsOpenTime' // paying for another boss of a bounty
  readonly HOME_PLANT = 'home_plant_seed' // paying to plant seeds
  readonly HOME_PLANT_SPEED = 'home_plant_speed' // paying to let crops ripen
  readonly HOME_HUNT = 'home_hunt' // paying for a hunt with a pet
  readonly HOME_HUNT_SPEED = 'home_hunt_speed' // paying to finish a hunt
  readonly SHENJIANG_BOSS = 'shenjiang_boss' // paying for another divine general, or for a fight with him
  readonly LIEMO_REFRESH = 'liemo_refresh' // paying for other goods in the demon hunt

  /** When the price behind a question last changed, by the question's key. */
  private readonly changedAt = new Map<string, number>()

  /** Whether the question must be asked. An invalid value in the storage is ignored. */
  getIsShow(key: string) {
    const switchedOff = Number.parseInt(facade.sdk.readKV(getAccountKey(key)) ?? '', 10)
    if (!switchedOff) return true
    const { serverTime } = gameData
    return serverTime.getBetweenTimeDay(switchedOff, serverTime.getSystemTimeSec()) !== 0
  }

  /**
   * Whether a switched-off question agrees now. It does not while the player cannot have read the price yet, as for the
   * second tap of a double tap.
   */
  agree(key: string) {
    const changedAt = this.changedAt.get(key) ?? Number.NEGATIVE_INFINITY
    if (engine.now() - changedAt < MIN_READING_TIME) return false
    this.startReading(key)
    return true
  }

  /** Called when a purchase, even a free one, may have changed the price that the question asks for. */
  startReading(key: string) {
    this.changedAt.set(key, engine.now())
  }

  /** Switches the question off until midnight. */
  setNotShow(key: string) {
    facade.sdk.writeKV(getAccountKey(key), String(gameData.serverTime.getSystemTimeSec()))
  }
}

/** Several accounts can use the same phone, so each has its own keys. */
function getAccountKey(key: string) {
  return `${key}_${gameData.accountInfo.userName}`
}
