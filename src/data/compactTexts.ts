import { facade } from '../core/roots'
import type { ByteArray } from '../net/ByteArray'
import type { Codec } from '../net/wire'
import type { PropertyValue } from './PropertyValue'

/**
 * A list that template rows store as a text such as "101,3|102,1": "|" separates the entries, "," the values of an
 * entry.
 */
function compactList<T>(split: (text: string) => T[], join: (values: T[]) => string): Codec<T[]> {
  return {
    read: (bytes: ByteArray) => split(bytes.readString()),
    write: (bytes, values) => bytes.writeString(join(values)),
    initial: () => [],
  }
}

const joinItemList = (entries: readonly (readonly (number | string)[])[]) =>
  entries.map(entry => entry.join(',')).join('|')

/** Entries of numbers, mostly an item template id and a count. */
export const itemList = compactList<number[]>(
  text => facade.stringUtils.strItemSplitToInts(text),
  joinItemList,
)

/** Several lists like `itemList`, joined into one text by a separator. */
export const itemLists = (separator: ';' | '#') =>
  compactList<number[][]>(
    text => text.split(separator).map(part => facade.stringUtils.strItemSplitToInts(part)),
    lists => lists.map(joinItemList).join(separator),
  )

/** Entries of texts, such as a name and an amount: "剑,3|盾,1". */
export const textGroupList = compactList<string[]>(
  text => facade.stringUtils.strItemSplitToStrs(text),
  joinItemList,
)

export const numberList = compactList<number>(
  text => facade.stringUtils.strSplitToInts(text, ','),
  values => values.join(','),
)

/** A text of digits, each of which is a number of its own. */
export const digitList = compactList<number>(
  text => facade.stringUtils.strSplitToInts(text, ''),
  values => values.join(''),
)

export const propertyList = compactList<PropertyValue>(
  text => facade.stringUtils.strSplitToPropertys(text),
  values => joinItemList(values.map(({ id, value }) => [id, value])),
)

export const pointList = compactList<{ x: number; y: number }>(
  text => facade.stringUtils.strSplitToPoints(text),
  points => joinItemList(points.map(({ x, y }) => [x, y])),
)
