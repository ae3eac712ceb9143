/**
 * Keeps short texts on the device. Each tab reads what it wrote itself first, since somebody else may play in another
 * one. Where the browser forbids that or is full, they live as long as the page.
 */
export class KeyValueStore {
  private readonly unkept = new Map<string, string>()

  constructor(
    private readonly getDevice: () => Storage = () => localStorage,
    private readonly getTab: () => Storage = () => sessionStorage,
  ) {}

  write(key: string, value: string) {
    try {
      this.getDevice().setItem(key, value)
      this.getTab().setItem(key, value)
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
      return this.getTab().getItem(key) ?? this.getDevice().getItem(key) ?? ''
    } catch {
      return ''
    }
  }
}
