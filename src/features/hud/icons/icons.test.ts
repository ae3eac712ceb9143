import { beforeEach, describe, expect, test } from 'vitest'
import { loadInterface } from '../../../../tests/support/loadInterface'
import { makeRoots } from '../../../../tests/support/roots'
import { TimeFormat } from '../../../core/CountDownUtils'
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

describe('icons', () => {
  test('an icon takes touches up to 40 points from its center, unless it is hidden or locked', () => {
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

  test('a hidden icon stays hidden when it gets a count, and its disposal leaves no picture', () => {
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

  test('an icon writes the remaining time in minutes, in hours or in days', () => {
    const icon = new MenuIcon(PICTURE)
    const write = (form: number, seconds: number) => {
      icon.setLabel()
      icon.setTime(form, seconds, BadgeStyle.onEdge)
      return icon.getLabel()
    }
    expect([
      write(TimeFormat.minutes, 3725),
      write(TimeFormat.days, 90000),
      write(TimeFormat.days, 86400),
      write(TimeFormat.days, 3725),
    ]).toEqual(['62:05', '1d', '24:00:00', '01:02:05'])
  })

  test('an icon is disposed at once when its countdown starts after the end of the event', () => {
    const icon = new MenuIcon(PICTURE)
    icon.setActType(2)
    gameData.activityIconList.addEventListener(EventNames.mainmenu_timeIconRemove, () => icon.dispose(), {})
    icon.setTime(TimeFormat.minutes, -5)
    expect([icon.isDisposed, countPictures()]).toEqual([true, 0])
  })
})

test('a gift icon hops twice after a rest, then rests again', () => {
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
