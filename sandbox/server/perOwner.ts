/**
 * Attaches data to a role, a world or another object. It is created when it is first used, and disappears with its
 * owner.
 *
 *     const gardenOf = perOwner((role: Role) => new Garden(role.createTime))
 */
export function perOwner<Owner extends object, T>(make: (owner: Owner) => T) {
  const values = new WeakMap<Owner, { value: T }>()
  return (owner: Owner) => {
    const entry = values.get(owner) ?? { value: make(owner) }
    values.set(owner, entry)
    return entry.value
  }
}
