import { loadAll } from '../found'
import type { World } from './World'

const files = await loadAll<(world: World) => void>(
  import.meta.env
    ? import.meta.glob(['./features/*.ts', '!**/*.test.ts'])
    : await (await import('../folder')).filesIn(new URL('./features/', import.meta.url)),
)

/** Every file directly in `features/`: each registers what it answers and what it listens to. */
export const features = [...files.values()]
