/** Keeps short texts on the device. Where the browser forbids that or is full, they live as long as the page. */
export class KeyValueStore {
  private readonly unkept = new Map<string, string>()

  constructor(private readonly getStorage: () => Storage = () => localStorage) {}

  write(key: string, value: string) {
    try {
      this.getStorage().setItem(key, value)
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
      return this.getStorage().getItem(key) ?? ''
    } catch {
      return ''
    }
  }
}
