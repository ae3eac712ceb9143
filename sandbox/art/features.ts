import { firstIds } from '../content/ids'
import { filesIn } from '../folder'
import { loadAll } from '../found'
import type { Product } from '../Product'
import { drawn } from './drawn'
import { COMMON_ATLASES } from './interface/atlases'
import { type Paintings, productsOf } from './paintings'

const features = Object.keys(firstIds)

/** A feature's frames lie in an atlas of their own, which has the feature's number. */
async function frames(): Promise<Product[]> {
  const files = Object.keys(await filesIn(new URL('frames/', import.meta.url)))
  return files.map(file => {
    const feature = file.replace('.ts', '')
    const place = features.indexOf(feature)
    if (place < 0) throw new Error(`sandbox/art/frames/${file} is named after no feature`)
    const module = `frames/${feature}`
    const path = `GameUI/luaGameUI${COMMON_ATLASES + place}.png`
    const atlas = drawn(module, 'interface/featureFrames', 'makeFeatureFrames', path, module)
    return { ...atlas, sources: [...atlas.sources, `sandbox/art/${module}.ts`] }
  })
}

async function paintings(): Promise<Product[]> {
  const tables = await loadAll<Paintings>(await filesIn(new URL('panels/', import.meta.url)))
  return [...tables.values()].flatMap(productsOf)
}

/** What the features draw for themselves, found by its folders. */
export const featureArt: readonly Product[] = [...(await frames()), ...(await paintings())]
