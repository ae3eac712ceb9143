/** Returns the texts without the known ones. If a text occurs several times, each known text removes it only once. */
export function removeOnce(texts: readonly string[], knownTexts: readonly string[]) {
  const known = [...knownTexts]
  return texts.filter(text => {
    const index = known.indexOf(text)
    if (index >= 0) known.splice(index, 1)
    return index < 0
  })
}
