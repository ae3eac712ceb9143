/** Files by their paths, each loaded when it is asked for: as `import.meta.glob` gives them, and `filesIn`. */
type Files = Record<string, () => Promise<unknown>>

/** The files that could not be loaded. Tests hold that there are none. */
export const broken: string[] = []

/**
 * What the files have by default, by their paths and in that order. A broken one is named and left out; the others
 * are there. A file without a default only helps its neighbours.
 */
export async function loadAll<T>(files: Files) {
  const found = new Map<string, T>()
  const paths = Object.keys(files).sort()
  const things = await Promise.all(paths.map(path => load<T>(path, files[path]!)))
  for (const [i, thing] of things.entries()) if (thing !== undefined) found.set(paths[i]!, thing)
  return found
}

async function load<T>(path: string, open: () => Promise<unknown>) {
  try {
    return ((await open()) as { default?: T }).default
  } catch (error) {
    broken.push(path)
    console.error(`${path} is broken and left out:`, error)
  }
}
