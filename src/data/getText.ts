import { facade } from '../core/roots'

/** A text of the language pack by its key, with the values in its places. */
export function getText(key?: string | null, ...values: readonly unknown[]) {
  return facade.yuyanbaoManager.getYuyanbao(key, ...values)
}
