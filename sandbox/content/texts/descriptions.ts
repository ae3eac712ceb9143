/** All texts of the description file, by key. */
export const descriptions = new Map<string, string>()

/** Adds a text to the description file, and returns its key for the table row that shows it. */
export function addText(key: string | number, text: string) {
  const id = String(key)
  if (descriptions.has(id)) throw new Error(`two descriptions for ${id}`)
  descriptions.set(id, text.replaceAll('\n', '\\n'))
  return id
}
