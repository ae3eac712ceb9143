import { readdir } from 'node:fs/promises'

/**
 * Finds the `*.ts` files of a folder and returns them by path, each with a function that imports it. Code that Vite
 * bundles uses `import.meta.glob` instead. With a depth of 2 it returns the files of the folder's subfolders. The URL
 * of the folder ends with a slash.
 */
export async function filesIn(folder: string | URL, depth = 1) {
  const paths = (await readdir(new URL(folder), { recursive: true })).map(path => path.replaceAll('\\', '/'))
  const isWanted = (path: string) =>
    path.endsWith('.ts') && !path.endsWith('.test.ts') && path.split('/').length === depth
  return Object.fromEntries(
    paths.filter(isWanted).map(path => [path, () => import(new URL(path, folder).href)]),
  )
}
