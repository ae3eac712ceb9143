import { filled, i8, i16, i32, wireRecord } from '../net/wire'

/** A property of a piece of equipment that can be re-rolled. */
export class RollPropertyInfo extends wireRecord({
  star: i8,
  id: i16,
  value: { ...i32, initial: () => -1 },
  quality: i8,
}) {
  getClone() {
    const { star, id, value, quality } = this
    return filled(RollPropertyInfo, { star, id, value, quality })
  }
}
