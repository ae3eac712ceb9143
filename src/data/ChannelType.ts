/** Chat channels. */
export const ChannelType = {
  world: 1,
  club: 3,
  speaker: 6, // a loudspeaker message to all players
  system: 99,
  privat: 100, // a message to a friend
  systemNotice: 901,
  worldNotice: 902,
  clubNotice: 903,

  /** The tabs of the chat panel, each by its main channel. */
  channelList: [1, 3, 99] as readonly number[],
  /** The channels that each tab of `channelList` shows. */
  channelShowType: [[1, 6, 901, 902], [3, 903], [99]] as readonly (readonly number[])[],
} as const
