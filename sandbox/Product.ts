/**
 * One part of the client's content, for instance a picture or a map. The build makes it again only when it has changed.
 */
export interface Product {
  name: string
  /** Files and folders from which the product is made, relative to the repository. */
  sources: string[]
  /** Anything else that decides the result. Functions in it are compared by their source text. */
  parameters?: unknown
  /** Returns the files by their path below `res/`. */
  make(): Promise<Map<string, Uint8Array>>
}
