/** One part of what the client loads; it is made anew only when one of its sources has changed. */
export interface Product {
  name: string
  /** Files and folders that it is made from, relative to the repository. */
  sources: string[]
  /** What else decides how it comes out. */
  given?: unknown
  /** The files by their path below `res/`. */
  make(): Promise<Map<string, Uint8Array>>
}
