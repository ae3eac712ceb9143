import { expect, vi } from 'vitest'
import { companionEquipId } from '../../../../sandbox/content/ids'
import { rowsOf } from '../../../../sandbox/server/rows'
import { starsOf } from '../../../../sandbox/server/stars'
import { Finger } from '../../../../tests/support/Finger'
import { play } from '../../../../tests/support/play'
import { facade } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { OpenActivityTemplateInfo } from '../../../data/templates/OpenActivityTemplateList'

const { style_Horse } = CommonStaticType
/** The activity type of the appearance rush. */
const RUSH = 30
const SADDLE = companionEquipId('mount', 1)

play('a player who upgrades his mount in time can claim the reward of the appearance rush', async game => {
  game.world.calendar.setServerDay(1)
  const player = await game.enter('云中鹤')
  const saddles = () => player.role.inventory.count(SADDLE)
  const before = saddles()
  const setMountStars = (stars: number) => {
    starsOf(player.role).set(style_Horse, stars)
    game.world.actionDone.emit(player, 'star', style_Horse, 1)
  }
  setMountStars(9)
  const open = () => facade.dispatcher.tell(EventNames.panel_open_waiXingChongJie)
  open()
  await game.see('坐骑进阶到二阶5星')
  await game.step(60)
  await game.photograph('rush')
  expect(game.texts()).toContain('我要进阶')
  setMountStars(10)
  await game.step(5)
  await game.see('领取奖励')
  const tips = vi.spyOn(facade.tipsManager.quickTip, 'show')
  await game.press('getBtn')
  expect(tips).not.toHaveBeenCalledWith('领取成功')
  new Finger().press(game.find('getBtn')!)
  await game.see('已领取')
  expect(tips).toHaveBeenCalledWith('领取成功')
  await game.photograph('rush-claimed')
  expect(saddles() - before).toBe(1)
  await game.step(120)
  await game.press('getBtn')
  await game.see('奖励已经领取')
  // The rush lasts for two days.
  await game.skip(13)
  await game.step(10)
  expect(game.texts()).toContain('已领取')
  await game.skip(24)
  await game.until('the end of the rush', () => !game.texts().includes('已领取'))
  open()
  await game.see('仙宠进阶到')
})

play('the panel of the appearance rush closes at its end, even in a hidden browser tab', async game => {
  const ends = rowsOf(OpenActivityTemplateInfo)
    .filter(({ showType }) => showType === RUSH)
    .map(({ openServerEnd }) => openServerEnd)
  game.world.calendar.setServerDay(Math.max(...ends) - 1)
  await game.enter('云中鹤')
  facade.dispatcher.tell(EventNames.panel_open_waiXingChongJie)
  await game.see('飞羽进阶到')
  await game.skip(13)
  expect(game.find('awardName')).toBeNull()
})
