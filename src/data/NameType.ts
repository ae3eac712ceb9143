import { gameData } from '../core/roots'
import { CommonStaticType } from './CommonStaticType'
import { getText } from './getText'

const ADVANCE_NAMES: Readonly<Record<number, number>> = {
  [CommonStaticType.style_Horse]: 0,
  [CommonStaticType.style_Pet]: 1,
  [CommonStaticType.style_Wind]: 2,
  [CommonStaticType.style_Foot]: 3,
  [CommonStaticType.style_FaBao]: 4,
  [CommonStaticType.style_ZhengLing]: 5,
  [CommonStaticType.style_ShenJian]: 6,
}

const FASHION_KEYS: Readonly<Record<number, string>> = {
  [CommonStaticType.style_fashion_cloth]: 'uiPanel.typeTitle3',
  [CommonStaticType.style_fashion_horse]: 'uiPanel.typeTitle21',
  [CommonStaticType.style_fashion_pet]: 'uiPanel.typeTitle22',
  [CommonStaticType.style_fashion_wing]: 'uiPanel.typeTitle23',
}

type DigitSet = Readonly<Record<string, string>>

function digits(prefix: string, others: DigitSet): DigitSet {
  const frames = Array.from({ length: 10 }, (_, i) => [String(i), `${prefix}${i}.png`])
  return { ...Object.fromEntries(frames), ...others }
}

/** The names of ranks, careers, days and kinds; the language pack brings the lists. */
export const NameType = {
  /** Immortal ranks, from rank 1. */
  xianweiList: [] as string[],
  qualityName: [] as string[],
  /** From Monday. */
  weekList: [] as string[],
  numberList: [] as string[],
  advanceName: [] as string[],
  careerName: [] as string[],
  baoshiName: [] as string[],
  /** For the comparison with another player: groups of a heading and its rows. */
  compareNameList: [] as string[][],

  /** The pictures of number labels: by kind of label, then by character. */
  numberPathList: {
    0: digits('number/iconTip_', {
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
    101: digits('scene/bloodNum3_', { m: 'scene/bloodMiss.png', '-': 'scene/bloodPlus2.png' }),
    102: digits('scene/bloodNum2_', { '+': 'scene/bloodPlus1.png' }),
    103: digits('scene/bloodNum0_', { m: 'scene/bloodMiss.png', b: 'scene/bloodNum0_hit.png' }),
    104: digits('scene/bloodNum1_', { m: 'scene/bloodMiss.png', b: 'scene/bloodNum1_hit.png' }),
  } as Readonly<Record<number, DigitSet>>,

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
    return NameType.advanceName[ADVANCE_NAMES[style] ?? -1] ?? ''
  },

  getFashionName(style: number) {
    const key = FASHION_KEYS[style]
    return key ? getText(key) : ''
  },

  /** For labels whose ten digits are the numerals from one to ten: each digit is the numeral above it. */
  getChineseNumber(n: number) {
    if (n % 10 === 0) return Math.max(n - 1, 0)
    const tens = Math.max(Math.floor(n / 10) * 10 - 1, 0)
    return tens * 10 + (n % 10) - 1
  },

  /** The numeral as a text, for numbers below 100. */
  getChineseNumber2(n: number) {
    const numeral = (digit: number) => NameType.numberList[digit] ?? ''
    const tens = Math.floor(n / 10)
    if (tens === 0) return numeral(n)
    if (tens === 1) return `十${numeral(n % 10)}`
    return `${numeral(tens % 10)}十${numeral(n % 10)}`
  },
}
