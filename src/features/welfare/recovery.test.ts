import { expect, test } from 'vitest'
import { ResRecoverTemplateInfo } from '../../data/templates/ResRecoverTemplateList'
import { filled } from '../../net/wire'
import { getRecovery, RecoveryMoney } from './recovery'

const DAY = filled(ResRecoverTemplateInfo, {
  goldFee: 105,
  copperFee: 50004,
  goldPrecent: 100,
  copperPrecent: 50,
  exp: 1000,
  awardList: [[7, 10]],
})

test.each([
  ['no activity, for diamonds', 0, RecoveryMoney.diamonds, 116, 1100, 11],
  ['no activity, for copper', 0, RecoveryMoney.copper, 55005, 550, 6],
  ['half of the activity, for diamonds', 70, RecoveryMoney.diamonds, 63, 600, 6],
  ['full activity, for copper', 140, RecoveryMoney.copper, 5001, 50, 1],
  ['more than full activity, for diamonds', 200, RecoveryMoney.diamonds, 11, 100, 1],
])(
  'after a day with %s the right rewards can be recovered at the right price',
  (_what, activity, money, price, experience, count) => {
    expect(getRecovery(DAY, activity, money)).toEqual({ price, experience, rewards: [[7, count]] })
  },
)
