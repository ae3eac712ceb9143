/** The z-orders in the top layer. Nodes without one, such as a flying item, lie below all of these. */
export const TopLayerOrder = {
  /** The bar behind a text field that is being edited. */
  inputBar: 96,
  inputField: 97,
  /** Short messages, notices and tooltips. */
  tip: 98,
  tutorial: 99,
  /** The congratulation on a higher immortal rank. It opens by itself, also during a tutorial. */
  newRank: 100,
  /** The cover while the client waits for the network. */
  networkCover: 101,
  memoryTest: 200,
  /** The cover while a map loads. */
  mapCover: 1000,
} as const
