/**
 * What a feature keeps of each role, or of a world: made when it is first asked for, gone with its owner.
 *
 *     const gardenOf = keep((role: Role) => new Garden(role.createTime))
 */
export function keep<Owner extends object, T>(make: (owner: Owner) => T) {
  const kept = new WeakMap<Owner, { value: T }>()
  return (owner: Owner) => {
    const known = kept.get(owner) ?? { value: make(owner) }
    kept.set(owner, known)
    return known.value
  }
}
