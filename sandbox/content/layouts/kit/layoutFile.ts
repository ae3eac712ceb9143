import { readdir } from 'node:fs/promises'
import { packed, str } from '../../../../src/net/wire'
import type { UIDataII } from '../../../../src/ui/layout/UIDataII'
import type { Product } from '../../../Product'
import { deflated } from '../../packed'

const FOLDER = new URL('..', import.meta.url)

/** Every layout of the folder, by the name under which the client asks for it. */
export async function readLayouts() {
  const files = (await readdir(FOLDER)).filter(file => file.endsWith('.ts')).sort()
  const layouts = await Promise.all(
    files.map(async file => {
      const { default: layout } = (await import(new URL(file, FOLDER).href)) as { default: UIDataII }
      return [file.replace('.ts', '.ExportJson'), layout] as const
    }),
  )
  return new Map(layouts)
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
