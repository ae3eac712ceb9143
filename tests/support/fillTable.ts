import type { TemplateList } from '../../src/data/templates/TemplateList'
import { ByteArray } from '../../src/net/ByteArray'
import { packed, type WireRecord } from '../../src/net/wire'

/** Fills a template table with rows, which are written and read in the format of the template file. */
export function fillTable<L extends TemplateList>(table: L, rows: readonly Pick<WireRecord, 'writeTo'>[]) {
  const section = new ByteArray()
  section.initFromBytes(
    packed(out => {
      out.writeInt(rows.length)
      for (const row of rows) row.writeTo(out)
    }),
  )
  table.init(section)
  while (!table.parseComplete) table.parse()
  return table
}
