import { facade } from '../core/roots'
import type { TEXTS } from './texts'

/**
 * Checks text keys at compile time: a key must exist in `texts.ts`, and a template string must match at least one key.
 */
type TextKey<Key extends string> =
  Extract<keyof typeof TEXTS, Key> extends never ? `texts.ts has no "${Key}"` : Key

/** A text of the language pack, with the values in its placeholders. */
export function getText<Key extends string>(key?: TextKey<Key> | null, ...values: readonly unknown[]) {
  return facade.yuyanbaoManager.getYuyanbao(key, ...values)
}
