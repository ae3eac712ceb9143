import { gameData } from '../core/roots'
import { CommonStaticType } from './CommonStaticType'
import { getText } from './getText'

/** The index of each companion's name in `advanceName`. */
const COMPANION_NAME_INDEX: Readonly<Record<number, number>> = {
  [CommonStaticType.style_Horse]: 0,
  [CommonStaticType.style_Pet]: 1,
  [CommonStaticType.style_Wind]: 2,
  [CommonStaticType.style_Foot]: 3,
  [CommonStaticType.style_FaBao]: 4,
  [CommonStaticType.style_ZhengLing]: 5,
  [CommonStaticType.style_ShenJian]: 6,
}

const FASHION_NAME_KEYS: Readonly<Record<number, string>> = {
  [CommonStaticType.style_fashion_cloth]: 'uiPanel.typeTitle3',
  [CommonStaticType.style_fashion_horse]: 'uiPanel.typeTitle21',
  [CommonStaticType.style_fashion_pet]: 'uiPanel.typeTitle22',
  [CommonStaticType.style_fashion_wing]: 'uiPanel.typeTitle23',
}

/** The frame name of each character of a number label. */
type CharFrames = Readonly<Record<string, string>>

function digitFrames(prefix: string, others: CharFrames): CharFrames {
  const frames = Array.from({ length: 10 }, (_, i) => [String(i), `${prefix}${i}.png`])
  return { ...Object.fromEntries(frames), ...others }
}

/** Names of immortal ranks, careers, weekdays, companions and gems, and the pictures of number labels. */
export const NameType = {
  // The language pack fills these lists
  /** Immortal ranks, from rank 1. */
  xianweiList: [] as string[],
  qualityName: [] as string[],
  /** Weekdays, beginning with Monday. */
  weekList: [] as string[],
  numberList: [] as string[],
  advanceName: [] as string[],
  careerName: [] as string[],
  baoshiName: [] as string[],
  /** The labels of the comparison with another player. Each group is a heading, followed by its rows. */
  compareNameList: [] as string[][],

  /** The pictures of number labels, by kind of label and character. Kind 0 is for panels, the others are for fights. */
  numberPathList: {
    0: digitFrames('number/iconTip_', {
      ':': 'number/iconTip_time.png',
      d: 'number/iconTip_day.png',
      o: 'number/iconTip_open.png',
      a: 'number/iconTip_canAccept.png',
      l: 'number/iconTip_levelopen.png',
      s: 'number/iconTip_secopen.png',
      '.': 'number/iconTip_dot.png',
      万: 'number/iconTip_wan.png',
      X: 'number/iconTip_x.png',
      x: 'number/iconTip_x.png',
    }),
    // Damage that the player takes, and healing
    101: digitFrames('scene/bloodNum3_', { m: 'scene/bloodMiss.png', '-': 'scene/bloodPlus2.png' }),
    102: digitFrames('scene/bloodNum2_', { '+': 'scene/bloodPlus1.png' }),
    // Damage that the player deals, and that of his pet. "m" is a miss, "b" stands before a critical hit
    103: digitFrames('scene/bloodNum0_', { m: 'scene/bloodMiss.png', b: 'scene/bloodNum0_hit.png' }),
    104: digitFrames('scene/bloodNum1_', { m: 'scene/bloodMiss.png', b: 'scene/bloodNum1_hit.png' }),
  } as Readonly<Record<number, CharFrames>>,

  getXianweiName(xianwei = 1) {
    return NameType.xianweiList[Math.max(xianwei, 1) - 1] ?? ''
  },

  getSelfXianweiName() {
    return NameType.getXianweiName(gameData.selfPlayerInfo?.xianwei)
  },

  getCareerName(career = 0) {
    return NameType.careerName[career - 1] ?? ''
  },

  getWeekName(day: number) {
    return NameType.weekList[day] ?? ''
  },

  getAdvanceName(style: number) {
    return NameType.advanceName[COMPANION_NAME_INDEX[style] ?? -1] ?? ''
  },

  getFashionName(style: number) {
    const key = FASHION_NAME_KEYS[style]
    return key ? getText(key) : ''
  },

  /**
   * For number labels that draw the digits 0 to 9 as 一 to 十: the digits that read as `n` there. For 15 these are 94,
   * drawn as 十五.
   */
  getChineseNumber(n: number) {
    if (n % 10 === 0) return Math.max(n - 1, 0)
    const tens = Math.max(Math.floor(n / 10) * 10 - 1, 0)
    return tens * 10 + (n % 10) - 1
  },

  /** A number below 100 as a Chinese text. */
  getChineseNumber2(n: number) {
    const numeral = (digit: number) => NameType.numberList[digit] ?? ''
    const tens = Math.floor(n / 10)
    if (tens === 0) return numeral(n)
    if (tens === 1) return `十${numeral(n % 10)}`
    return `${numeral(tens % 10)}十${numeral(n % 10)}`
  },
}
