import { loadAll } from '../found'
import type { World } from './World'

const functionsByFile = await loadAll<(world: World) => void>(
  import.meta.env
    ? import.meta.glob(['./features/*.ts', '!**/*.test.ts'])
    : await (await import('../folder')).filesIn(new URL('./features/', import.meta.url)),
)

/** The default function of every file in `features/`. Each registers its answers and listeners. */
export const features = [...functionsByFile.values()]
