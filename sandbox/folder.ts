import { readdir } from 'node:fs/promises'

/**
 * What `import.meta.glob` gives for `*.ts`, or with a depth of 2 for folders of them, to whoever is not bundled by
 * Vite. The folder is a URL that ends with a slash.
 */
export async function filesIn(folder: string | URL, depth = 1) {
  const paths = (await readdir(new URL(folder), { recursive: true })).map(path => path.replaceAll('\\', '/'))
  const isWanted = (path: string) =>
    path.endsWith('.ts') && !path.endsWith('.test.ts') && path.split('/').length === depth
  return Object.fromEntries(
    paths.filter(isWanted).map(path => [path, () => import(new URL(path, folder).href)]),
  )
}
