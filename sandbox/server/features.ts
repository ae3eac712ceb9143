import { loadAll } from '../found'
import type { World } from './World'

/** Every file directly in `features/`: each registers what it answers and what it listens to. */
export const features = await loadAll<(world: World) => void>(
  import.meta.env
    ? import.meta.glob(['./features/*.ts', '!**/*.test.ts'])
    : await (await import('../folder')).filesIn(new URL('./features/', import.meta.url)),
)
