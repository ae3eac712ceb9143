import { beforeEach, describe, expect, test } from 'vitest'
import { loadInterface } from '../../../../tests/support/loadInterface'
import { makeRoots } from '../../../../tests/support/roots'
import { TimeForm } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { engine } from '../../../engine/engine'
import { MenuGiftIcon } from './MenuGiftIcon'
import { BadgeStyle, MenuIcon } from './MenuIcon'
import { MenuNumIcon } from './MenuNumIcon'

const PICTURE = 'sceneIcon/ui_chargeIcon.png'

beforeEach(async () => {
  makeRoots()
  await loadInterface()
})

const countPictures = () =>
  facade.layerManager.mainMenuContainer.children.filter(({ visible }) => visible).length

describe('an icon', () => {
  test('is hit up to forty points from its middle, while it can be seen', () => {
    const icon = new MenuIcon(PICTURE)
    icon.move(100, 100)
    const isHit = (x: number, y: number) => icon.isMouseOver({ x, y })
    expect([isHit(140, 60), isHit(141, 100), isHit(100, 59)]).toEqual([true, false, false])
    icon.hideIcon()
    expect(isHit(100, 100)).toBe(false)
    icon.showIcon()
    icon.setIsOpen(false, 30)
    expect([isHit(100, 100), icon.getLabel()]).toEqual([false, '30l'])
  })

  test('shows what came while it was hidden only with itself, and leaves nothing behind', () => {
    const icon = new MenuNumIcon(PICTURE)
    icon.hideIcon()
    icon.setShowNumPop(12)
    expect([countPictures(), icon.getCount()]).toEqual([0, 12])
    icon.showIcon()
    expect(countPictures()).toBe(3)
    icon.setShowNumPop(0)
    expect(countPictures()).toBe(1)
    icon.dispose()
    expect(countPictures()).toBe(0)
  })

  test('writes what is left of its time', () => {
    const icon = new MenuIcon(PICTURE)
    const write = (form: number, seconds: number) => {
      icon.setLabel()
      icon.setTime(form, seconds, BadgeStyle.onEdge)
      return icon.getLabel()
    }
    expect([
      write(TimeForm.minutes, 3725),
      write(TimeForm.days, 90000),
      write(TimeForm.days, 86400),
      write(TimeForm.days, 3725),
    ]).toEqual(['62:05', '1d', '24:00:00', '01:02:05'])
  })

  test('whose event is over already may be gone when its time has been told', () => {
    const icon = new MenuIcon(PICTURE)
    icon.setActType(2)
    gameData.activityIconList.addEventListener(EventNames.mainmenu_timeIconRemove, () => icon.dispose(), {})
    icon.setTime(TimeForm.minutes, -5)
    expect([icon.isDisposed, countPictures()]).toEqual([true, 0])
  })
})

test('a gift hops twice, and rests', () => {
  const icon = new MenuGiftIcon(PICTURE)
  icon.move(100, 100)
  icon.setFloat(true, 1)
  const picture = facade.layerManager.mainMenuContainer.children[0]!
  const heights = new Set<number>()
  for (let frame = 0; frame < 59; frame++) engine.step()
  expect(picture.y).toBe(100)
  for (let frame = 0; frame < 64; frame++) {
    engine.step()
    heights.add(picture.y)
  }
  expect([Math.max(...heights), Math.min(...heights), picture.y]).toEqual([107, 99, 99])
  for (let frame = 0; frame < 50; frame++) engine.step()
  expect(picture.y).toBe(99)
})
