/** What the picture of an icon is called inside its folder. */
export const IconPathType = {
  item: 'icon.jpg',
  skill: 'skillIcon.png',
  buff: 'buffIcon.jpg',
} as const
