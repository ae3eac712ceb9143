import type { Product } from '../../Product'
import { deflated } from '../packed'
import { descriptions } from './descriptions'
// These modules add their texts when they are loaded.
import '../templates/tables'
import './explanations'
import './talks'

export const descriptionFile: Product = {
  name: 'descriptions',
  sources: ['sandbox/content'],
  async make() {
    const file = deflated(out => {
      out.writeInt(descriptions.size)
      // Sorted, because the modules are loaded in a different order in each build.
      for (const [key, text] of [...descriptions].sort()) {
        out.writeString(key)
        out.writeString(text)
      }
    })
    return new Map([['data/descriptC.txt', file]])
  },
}
