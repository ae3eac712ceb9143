import { expect, test } from 'vitest'
import { PayTemplateInfo, PayType } from '../../src/data/templates/PayTemplateList'
import { NOON } from '../../tests/support/noon'
import { Clock, DAY } from './Clock'
import { features } from './features'
import { mailsOf } from './mails'
import { deliverProduct } from './payments'
import { rowsOf } from './rows'
import { addVeterans } from './veterans'
import { World } from './World'

test('strength and rewards do not depend on the order in which features are loaded', () => {
  const playDays = () => {
    const world = new World(new Clock(NOON))
    const { veteran, youngerVeteran } = addVeterans(world)
    deliverProduct(veteran, rowsOf(PayTemplateInfo).find(({ payType }) => payType === PayType.diamonds)!)
    world.calendar.skipTo(world.clock.seconds + 3 * DAY)
    return [veteran, youngerVeteran].map(role => ({
      combatPower: role.self.combat,
      mails: mailsOf(role)
        .map(({ title, gifts }) => `${title}: ${gifts.join(' ')}`)
        .sort(),
    }))
  }
  const inOrder = playDays()
  features.reverse()
  expect(playDays()).toEqual(inOrder)
})
