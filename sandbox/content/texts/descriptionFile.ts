import type { Product } from '../../Product'
import { deflated } from '../packed'
import { descriptions } from './describe'
// Rows write their descriptions down as they are made.
import '../templates/tables'
import './explanations'
import './talks'

export const descriptionFile: Product = {
  name: 'descriptions',
  sources: ['sandbox/content'],
  async make() {
    const file = deflated(out => {
      out.writeInt(descriptions.size)
      // By their keys: which of the rows' files is read first differs from one build to the next.
      for (const [key, text] of [...descriptions].sort()) {
        out.writeString(key)
        out.writeString(text)
      }
    })
    return new Map([['data/descriptC.txt', file]])
  },
}
