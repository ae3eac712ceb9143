/** Every text of the description file by its key. */
export const descriptions = new Map<string, string>()

/** Writes a text down beside the row that names it; gives back the key. */
export function describe(key: string | number, text: string) {
  const id = String(key)
  if (descriptions.has(id)) throw new Error(`two descriptions for ${id}`)
  descriptions.set(id, text.replaceAll('\n', '\\n'))
  return id
}
