import { i8, i32, list, record, u8, wireRecord } from '../../net/wire'

export class SweepItem extends wireRecord({
  templateId: i32,
  count: i32,
  // Two bytes of unknown meaning.
  first: u8,
  second: u8,
}) {}

/** The rewards of a sweep: the copy was cleared without playing it. */
export class CopySweepInfo extends wireRecord({
  itemList: list(i8, record(SweepItem)),
  copyId: i32,
  missionId: i32,
}) {}
