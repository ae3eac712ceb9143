import { firstIds } from '../content/ids'
import { filesIn } from '../folder'
import { loadAll } from '../found'
import type { Product } from '../Product'
import { COMMON_ATLAS_COUNT } from './interface/atlases'
import { type Paintings, productsOf } from './paintings'
import { workerProduct } from './workerProduct'

const features = Object.keys(firstIds)

/** Each feature has an atlas of its own. Its number comes from the feature's place in `firstIds`. */
async function frameAtlases(): Promise<Product[]> {
  const files = Object.keys(await filesIn(new URL('frames/', import.meta.url)))
  return files.map(file => {
    const feature = file.replace('.ts', '')
    const place = features.indexOf(feature)
    if (place < 0) throw new Error(`sandbox/art/frames/${file} is named after no feature`)
    const module = `frames/${feature}`
    const path = `GameUI/luaGameUI${COMMON_ATLAS_COUNT + place}.png`
    const atlas = workerProduct(module, 'interface/featureFrames', 'makeFeatureFrames', path, module)
    return { ...atlas, sources: [...atlas.sources, `sandbox/art/${module}.ts`] }
  })
}

async function panelPictures(): Promise<Product[]> {
  const tables = await loadAll<Paintings>(await filesIn(new URL('panels/', import.meta.url)))
  return [...tables.values()].flatMap(productsOf)
}

/** The frames and pictures that only one feature shows, found in the folders `frames/` and `panels/`. */
export const featureArt: readonly Product[] = [...(await frameAtlases()), ...(await panelPictures())]
