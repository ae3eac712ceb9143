/** Account and server are also stored for each tab, so that two tabs can play different accounts. */
const KEYS_PER_TAB: readonly string[] = ['SAVELOGINNAME', 'SAVELOCALSERVER']

/** Stores short texts in the browser. If its storage is full or forbidden, they are kept until the page closes. */
export class KeyValueStore {
  /** Values that the browser could not store. */
  private readonly unsaved = new Map<string, string>()

  constructor(
    private readonly getSharedStorage: () => Storage = () => localStorage,
    private readonly getTabStorage: () => Storage = () => sessionStorage,
  ) {}

  write(key: string, value: string) {
    try {
      if (KEYS_PER_TAB.includes(key)) this.getTabStorage().setItem(key, value)
      this.getSharedStorage().setItem(key, value)
      this.unsaved.delete(key)
    } catch (error) {
      this.unsaved.set(key, value)
      console.warn(`"${key}" is forgotten when the page closes: ${error}`)
    }
  }

  read(key: string) {
    const unsavedValue = this.unsaved.get(key)
    if (unsavedValue !== undefined) return unsavedValue
    try {
      const valueOfTab = KEYS_PER_TAB.includes(key) ? this.getTabStorage().getItem(key) : null
      return valueOfTab ?? this.getSharedStorage().getItem(key) ?? ''
    } catch {
      return ''
    }
  }
}
