/** The file name of an icon within its folder. */
export const IconPathType = {
  item: 'icon.jpg',
  skill: 'skillIcon.png',
  buff: 'buffIcon.jpg',
} as const
