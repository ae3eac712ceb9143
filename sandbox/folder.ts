import { readdir } from 'node:fs/promises'

/** The scripts directly in a folder, for whoever is not bundled by Vite. */
export async function filesIn(folder: URL) {
  const names = (await readdir(folder)).filter(name => name.endsWith('.ts') && !name.endsWith('.test.ts'))
  return Object.fromEntries(names.map(name => [`./${name}`, () => import(new URL(name, folder).href)]))
}
