/** Who plays, and where: in another tab it may be somebody else, and each comes back as himself. */
const OF_TAB: readonly string[] = ['SAVELOGINNAME', 'SAVELOCALSERVER']

/** Keeps short texts on the device. Where the browser forbids that or is full, they live as long as the page. */
export class KeyValueStore {
  private readonly unkept = new Map<string, string>()

  constructor(
    private readonly getDevice: () => Storage = () => localStorage,
    private readonly getTab: () => Storage = () => sessionStorage,
  ) {}

  write(key: string, value: string) {
    try {
      if (OF_TAB.includes(key)) this.getTab().setItem(key, value)
      this.getDevice().setItem(key, value)
      this.unkept.delete(key)
    } catch (error) {
      this.unkept.set(key, value)
      console.warn(`"${key}" is forgotten when the page closes: ${error}`)
    }
  }

  read(key: string) {
    const unkept = this.unkept.get(key)
    if (unkept !== undefined) return unkept
    try {
      const ofTab = OF_TAB.includes(key) ? this.getTab().getItem(key) : null
      return ofTab ?? this.getDevice().getItem(key) ?? ''
    } catch {
      return ''
    }
  }
}
