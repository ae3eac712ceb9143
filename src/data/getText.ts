import { facade } from '../core/roots'
import type { TEXTS } from './texts'

/** A key that is written down must have its text; of one that is put together, some text must fit. */
type Known<Key extends string> = Extract<keyof typeof TEXTS, Key> extends never ? never : Key

/** A text of the language pack by its key, with the values in its places. */
export function getText<Key extends string>(key?: (Key & Known<Key>) | null, ...values: readonly unknown[]) {
  return facade.yuyanbaoManager.getYuyanbao(key, ...values)
}
