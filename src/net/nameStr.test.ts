import { expect, test } from 'vitest'
import { BasicPlayerRecord } from '../features/player/PlayerRecords'
import { ByteArray } from './ByteArray'
import { filled, packed } from './wire'

test.each([
  ['听雪 楼主', '听雪 楼主'],
  ['云\n\r\n\u2028霞', '云 霞'],
  [`云${'\u3164'.repeat(9)}霞`, '云 霞'],
  [`e${'\u0301'.repeat(30)}`, 'e\u0301\u0301'],
])('the name %j is read as %j', (nick, line) => {
  const bytes = new ByteArray()
  bytes.initFromBytes(packed(out => filled(BasicPlayerRecord, { nick }).writeTo(out)))
  expect(new BasicPlayerRecord().readFrom(bytes).nick).toBe(line)
})
