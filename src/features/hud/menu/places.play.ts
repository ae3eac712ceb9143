import { expect } from 'vitest'
import { maps } from '../../../../sandbox/content/ids'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { TimedEvent } from '../../../data/TimedEvent'
import type { Node } from '../../../engine/Node'
import { MenuIcon } from '../icons/MenuIcon'
import type { SceneChatView } from '../SceneChatView'

const PORTRAIT = { width: 240, height: 100 }
/** Pictures may overlap by so many points. */
const TOUCH = 2

/** The areas of the player's portrait, the newest chat line and all icons that can be pressed, by their centres. */
function listPlaces(driver: MenuDriver) {
  const { icons } = driver.menu
  const named = icons.names().flatMap(name => icons.get(name) ?? [])
  const all = new Set([...named, ...icons.rows.top.list, ...icons.rows.events.list])
  const places = [...all]
    .filter(icon => icon.isMouseOver(icon))
    .map(icon => {
      const { width, height, scaleX, scaleY }: Node = Reflect.get(icon, 'picture')
      return { x: icon.x, y: icon.y, width: width * Math.abs(scaleX), height: height * Math.abs(scaleY) }
    })
  const portrait = { ...PORTRAIT, x: PORTRAIT.width / 2, y: gameData.winHeight - PORTRAIT.height / 2 }
  const { chatView } = driver.menu
  return [portrait, ...(chatView.isShown() ? [findChatBoard(chatView)] : []), ...places]
}

function findChatBoard(chatView: SceneChatView) {
  const { x, y, width, height } = chatView.children[0]!.getSceneBox()
  return { x: x + width / 2, y: y + height / 2, width, height }
}

function findClashes(driver: MenuDriver) {
  const places = listPlaces(driver)
  expect(places.length).toBeGreaterThan(15)
  return places.flatMap((one, i) =>
    places.slice(i + 1).filter(other => {
      const across = (one.width + other.width) / 2 - Math.abs(one.x - other.x)
      const down = (one.height + other.height) / 2 - Math.abs(one.y - other.y)
      return across > TOUCH && down > TOUCH
    }),
  )
}

for (const width of [960, 1386]) {
  play(
    `no icon overlaps an icon, the portrait or the chat line in a window ${width} points wide`,
    async game => {
      gameData.winWidth = width
      await game.enter('云中鹤')
      const driver = new MenuDriver(game)
      game.world.calendar.skipToEvent(TimedEvent.treasureHunt)
      await game.step(300)
      gameData.mailItemList.tell(EventNames.mainmenu_mailBtn, 3)
      await driver.press('fold')
      await game.step(40)
      expect(findClashes(driver)).toEqual([])
      // In the narrow window the lower row would cover the chat line
      expect(driver.menu.chatView.isShown()).toBe(width > 960)

      await driver.flyTo(maps.valley.id)
      expect(findClashes(driver)).toEqual([])
      await game.touch(PORTRAIT.width / 2, gameData.winHeight - PORTRAIT.height / 2)
      expect(findClashes(driver)).toEqual([])
    },
  )
}

play('an icon that is added to the lower row is folded away with the others', async game => {
  await game.enter('云中鹤')
  const driver = new MenuDriver(game)
  const { icons } = driver.menu
  const { list } = icons.rows.lower
  icons.add('returnGift', new MenuIcon('sceneIcon/mainmenu_btn34.png'), 'lower')
  const countSeen = () => list.filter(({ x }) => x < gameData.winWidth + 36).length
  for (const seen of [0, list.length, 0]) {
    expect(countSeen()).toBe(seen)
    await driver.press('fold')
    await game.step(30)
  }
})
