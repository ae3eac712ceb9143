import { expect, vi } from 'vitest'
import { fashions } from '../../../sandbox/content/ids'
import { Finger } from '../../../tests/support/Finger'
import type { Game } from '../../../tests/support/Game'
import { play } from '../../../tests/support/play'
import { facade } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { PanelTabType } from '../../data/PanelTabType'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { PlayerStyleRecord } from '../../scene/messages/sceneRecords'
import type { QVCheckBox } from '../../ui/widgets/QVCheckBox'
import type { QVTileContainer } from '../../ui/widgets/QVTileContainer'

const { style_Horse: MOUNT, style_fashion_horse: MOUNT_SKIN } = CommonStaticType
const { advance, huaXing_rider } = PanelTabType

const rowsOf = (game: Game) => {
  const list = game.find<QVTileContainer>('btnListView__1')!
  return [0, 1].map(i => list.getItemByIndex(i)!)
}
const ticks = (game: Game) =>
  rowsOf(game).map(row => (row.getChildByName('checkBox') as QVCheckBox).getSelected())
const tick = async (game: Game, row: number) => {
  new Finger().press(rowsOf(game)[row]!.getChildByName('checkBoxBtn')!)
  await game.step(30)
}

play('the look that is marked as worn is the one that other players see', async game => {
  await game.enter('云中鹤')
  const witness = game.addGuest('甲', { level: 65 })
  /** The star of the mount's worn stage and its skin, as another player receives them. */
  const seen = () => {
    const news = witness.hear(ProtocolCodes.PLAYER_STYLE_UPDATE)
    const { styles } = new PlayerStyleRecord().readFrom(news.at(-1)!)
    return [styles[MOUNT], styles[MOUNT_SKIN] ?? 0]
  }
  await game.openTab(advance)
  await game.press('leftBtn')
  await game.pressText('骑乘')
  await game.see('骑乘中')
  expect(seen()).toEqual([15, 0])

  await game.pressText('幻骑')
  await game.step(30)
  await game.photograph('skins-mount')
  expect(ticks(game)).toEqual([false, false])
  await tick(game, 0)
  expect(seen()).toEqual([20, fashions.deer])
  expect(ticks(game)).toEqual([true, false])
  await game.pressText('外观')
  expect(game.texts()).not.toContain('骑乘中')

  await game.pressText('幻骑')
  await tick(game, 0)
  expect(seen()).toEqual([20, 0])
  expect(ticks(game)).toEqual([false, false])
  // Without a skin the mount wears its current stage again.
  await game.pressText('外观')
  await game.press('rightBtn')
  await game.see('骑乘中')

  await game.pressText('幻骑')
  await tick(game, 0)
  const lostRequest = vi.spyOn(facade.messageManager, 'send').mockImplementation(() => {})
  await tick(game, 0)
  lostRequest.mockRestore()
  // The request to take the skin off never reached the server.
  expect(seen()).toEqual([20, fashions.deer])
  expect(ticks(game)).toEqual([true, false])
})

play('mounts, pets and wings with a skin stand in the light on the ground', async game => {
  await game.enter('云中鹤')
  for (const tab of ['幻宠', '幻羽', '幻骑']) {
    await game.openTab(huaXing_rider)
    await game.pressText(tab)
    await game.step(120)
    await game.photograph(`skins-${tab}`)
    expect({ tab, isLit: isLit(game) }).toEqual({ tab, isLit: true })
  }
})

/** Whether the figure stands in the light on the ground, and not beside it. */
function isLit(game: Game) {
  const [light, figure] = game.find('show_panel')!.children
  const { width, height } = light!
  const [left, right] = [0, width].map(x => light!.toScene({ x, y: height / 2 }))
  const foot = figure!.toScene({ x: 0, y: 0 })
  return Math.abs(foot.x - (left!.x + right!.x) / 2) < 30 && Math.abs(foot.y - left!.y) < height / 2
}
