/** Files by their paths, each loaded when it is asked for: `import.meta.glob` gives them, and `filesBelow`. */
type Files = Record<string, () => Promise<unknown>>

/** The files that could not be loaded, and why. A test holds that there are none. */
export const broken: string[] = []

/**
 * What the files of a folder have by default, in the order of their names. A broken one is named and left out; the
 * others are there. A file without a default only helps its neighbours.
 */
export async function loadAll<T>(files: Files): Promise<T[]> {
  const found = await Promise.all(
    Object.keys(files)
      .sort()
      .map(path => load<T>(path, files[path]!)),
  )
  return found.filter(thing => thing !== undefined)
}

async function load<T>(path: string, open: () => Promise<unknown>) {
  try {
    return ((await open()) as { default?: T }).default
  } catch (error) {
    broken.push(path)
    console.error(`${path} is broken and left out:`, error)
  }
}
