/** Files by their path, each with a function that imports it, as `import.meta.glob` and `filesIn` return them. */
type Files = Record<string, () => Promise<unknown>>

/** Paths of the files that could not be loaded. Tests check that there are none. */
export const brokenFiles: string[] = []

/**
 * Imports the files and returns their default exports by path, sorted by path. A file that fails to load is reported
 * and left out. A file without a default export is left out, too: other files import its helpers.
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
    brokenFiles.push(path)
    console.error(`${path} is broken and left out:`, error)
  }
}
