import { facade } from '../core/roots'
import type { TEXTS } from './texts'

/** One that is written down must be there; of one that is put together, some key must fit. */
type TextKey<Key extends string> =
  Extract<keyof typeof TEXTS, Key> extends never ? `texts.ts has no "${Key}"` : Key

/** A text of the language pack by its key, with the values in its places. */
export function getText<Key extends string>(key?: TextKey<Key> | null, ...values: readonly unknown[]) {
  return facade.yuyanbaoManager.getYuyanbao(key, ...values)
}
