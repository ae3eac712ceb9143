import { packed, str } from '../../../../src/net/wire'
import type { UIDataII } from '../../../../src/ui/layout/UIDataII'
import { filesIn } from '../../../folder'
import { loadAll } from '../../../found'
import type { Product } from '../../../Product'
import { deflated } from '../../packed'

const LAYOUT_FOLDER = new URL('..', import.meta.url)

/** All layouts of the folder, by the name that the client uses for them. */
export async function readLayouts() {
  const layouts = await loadAll<UIDataII>(await filesIn(LAYOUT_FOLDER))
  return new Map([...layouts].map(([file, layout]) => [file.replace('.ts', '.ExportJson'), layout]))
}

export function packLayouts(layouts: ReadonlyMap<string, UIDataII>) {
  return deflated(out => {
    out.writeShort(layouts.size)
    for (const [name, layout] of layouts) {
      const record = packed(bytes => layout.writeTo(bytes))
      str.write(out, name)
      out.writeInt(record.length)
      for (const byte of record) out.writeByte(byte)
    }
  })
}

export const layoutFile: Product = {
  name: 'layouts',
  sources: ['sandbox/content/layouts'],
  make: async () => new Map([['GameUI/ui.data', packLayouts(await readLayouts())]]),
}
