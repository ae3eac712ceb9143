import { facade } from '../core/roots'
import type { ByteArray } from '../net/ByteArray'
import type { Codec } from '../net/wire'
import type { PropertyValue } from './PropertyValue'

/**
 * Lists that travel as a text inside a template row: "|" stands between entries, "," inside one. Rows that
 * hold several such lists cut them apart at ";" or "#" themselves.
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

/** Groups of numbers, mostly an item template id and a count. */
export const itemList = compactList<number[]>(
  text => facade.stringUtils.strItemSplitToInts(text),
  joinItemList,
)

/** Several such lists in one text. */
export const itemLists = (separator: ';' | '#') =>
  compactList<number[][]>(
    text => text.split(separator).map(part => facade.stringUtils.strItemSplitToInts(part)),
    lists => lists.map(joinItemList).join(separator),
  )

export const textGroupList = compactList<string[]>(
  text => facade.stringUtils.strItemSplitToStrs(text),
  joinItemList,
)

export const numberList = compactList<number>(
  text => facade.stringUtils.strSplitToInts(text, ','),
  values => values.join(','),
)

/** A number for each digit of the text. */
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
