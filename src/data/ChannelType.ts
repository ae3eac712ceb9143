/** Chat channels. `channelShowType` lists the channels that each tab of the chat panel shows. */
export const ChannelType = {
  world: 1,
  club: 3,
  speaker: 6,
  system: 99,
  privat: 100,
  systemNotice: 901,
  worldNotice: 902,
  clubNotice: 903,

  channelList: [1, 3, 99] as readonly number[],
  channelShowType: [[1, 6, 901, 902], [3, 903], [99]] as readonly (readonly number[])[],
} as const
