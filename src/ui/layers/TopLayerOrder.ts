/**
 * The z-orders in the top layer. Nodes without one, such as a flying item, lie below all of these. The whole numbers are
 * fixed, so what was added later lies between them.
 */
export const TopLayerOrder = {
  /** The bar behind a text field that is being edited. */
  inputBar: 96,
  inputField: 97,
  /** Notices, scene tips and tooltips. */
  tip: 98,
  tutorial: 99,
  /** What the player has just got or done. Most tutorials begin at that moment, and would darken it. */
  quickTip: 99.1,
  /** The congratulation on a higher immortal rank. It opens by itself, also during a tutorial. */
  newRank: 99.2,
  /** The cover while the client waits for the network. */
  networkCover: 100,
  memoryTest: 200,
  /** The cover while a map loads. */
  mapCover: 1000,
} as const
