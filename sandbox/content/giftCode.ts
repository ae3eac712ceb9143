/** The code that the update notice gives away. */
export const GIFT_CODE = 'QINGYUN2030'
