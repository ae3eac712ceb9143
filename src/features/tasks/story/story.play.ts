import { expect } from 'vitest'
import { Finger } from '../../../../tests/support/Finger'
import { play } from '../../../../tests/support/play'
import { facade } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'

const BEAST_MASTER = 50100
const STORY = 50200
const WINGS = 50310

play('a story dialog goes on by touch or by itself, and can be skipped', async game => {
  await game.enter()
  await game.step(30)
  const talks = () => game.find('jumpBtn') !== null
  const talk = (id: number) => facade.dispatcher.tell(EventNames.guide_npcTalkView, id)

  facade.tipsManager.quickTip.showScene('前方灵光闪动')
  talk(STORY)
  await game.step(30)
  await game.photograph('talk')
  // A scene tip would cover the name of the speaker.
  expect(game.texts()).not.toContain('前方灵光闪动')
  // The first touch uncovers the text, the next turns the page.
  await game.press('bg')
  await game.see('哭声就在前面，是只小竹熊！')
  await game.press('bg')
  await game.see('别怕，我来救你！')
  await game.step(30)
  await game.photograph('talk-self')
  // Another dialog replaces it before its text is uncovered, and ends by itself without a touch.
  talk(WINGS)
  await game.see('鹤羽就在前面，休想拦我！')
  await game.step(310)
  expect(talks()).toBe(false)

  talk(STORY)
  await game.press('jumpBtn')
  expect(talks()).toBe(false)

  // A dialog without a text does not open.
  talk(1)
  await game.step(2)
  expect(talks()).toBe(false)
})

play('the portrait of the previous speaker is hidden until that of the next one is loaded', async game => {
  await game.enter()
  await game.step(30)
  const isPortraitShown = () => game.find('portrait') !== null
  facade.dispatcher.tell(EventNames.guide_npcTalkView, BEAST_MASTER)
  await game.until('the portrait of the beast master', isPortraitShown)
  facade.dispatcher.tell(EventNames.guide_npcTalkView, STORY)
  expect(isPortraitShown()).toBe(false)
  await game.until('the portrait of the hunter', isPortraitShown)
})

play('the congratulation on the day’s last task closes by touch or after a countdown', async game => {
  await game.enter()
  await game.step(30)
  const congratulate = (count: number) => {
    const awards = Array.from({ length: count }, () => [100002, 5000] as const)
    facade.dispatcher.tell(EventNames.common_taskClubAndDailyUpdate, [3, awards])
    return [1, 2, 3, 4].flatMap(i => game.find(`cell${i}`)?.x ?? [])
  }
  expect(congratulate(2)).toEqual([216, 346])
  await game.see('恭喜你完成了所有的环任务')
  await game.step(20)
  await game.photograph('complete')
  await game.step(60)
  await game.see('确定 8')
  await game.press('OKBtn')
  expect(game.find('OKBtn')).toBeNull()
  expect(congratulate(6)).toEqual([86, 216, 346, 476])
  await game.step(602)
  expect(game.find('OKBtn')).toBeNull()
})

play('only an upward swipe ends the riding lesson and leads to the beast master', async game => {
  const { role } = await game.enter('云中鹤')
  await game.step(30)
  const isRiding = () => Boolean(role.self.styles[CommonStaticType.style_isHorse])
  const finger = new Finger()
  finger.down(480, 300).up(480, 500)
  await game.until('him on his mount', isRiding)
  await game.step(20)
  facade.dispatcher.tell(EventNames.open_guideRiderPanel)
  await game.until('him on foot', () => !isRiding())
  await game.step(20)
  await game.photograph('rider')
  const isTaught = () => game.find('arrow') !== null
  const swipe = (y: number) => {
    finger.down(480, 300)
    finger.move([480, 300 + y])
    finger.up(480, 300 + y)
  }
  swipe(0)
  swipe(-200)
  swipe(40)
  expect(isTaught()).toBe(true)
  swipe(60)
  expect(isTaught()).toBe(false)
  await game.until('him on his mount again', isRiding)
  await game.until('the beast master', () => game.texts().some(text => text === '培养坐骑'))
})
