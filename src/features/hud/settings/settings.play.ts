import { expect, vi } from 'vitest'
import { listAllButtons } from '../../../../tests/support/buttons'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { AlertKind } from '../../../data/AlertKind'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import { TimedEvent } from '../../../data/TimedEvent'
import { engine } from '../../../engine/engine'
import { PlayerMenuType } from '../../../ui/tips/PlayerMenuTip'
import type { QVLabel } from '../../../ui/widgets/QVLabel'
import { GameSetting, SettingKey } from '../GameSetting'

play('music and other players stay switched off after the next start', async game => {
  await game.enter('云中鹤')
  const driver = new MenuDriver(game)
  await driver.press('set')
  await game.see('音乐音效')
  await game.step(30)
  await game.photograph('settings')
  // Not every platform gives the player an id
  expect(game.texts()).not.toContain('您的ID:')
  expect(facade.sdk.readKV('isPlayMusic')).toBe('')
  await game.pressText('音乐音效')
  await game.pressText('附近玩家')
  const { scenePlayerList } = driver.scene.sceneInfo
  const isShown = () =>
    [...scenePlayerList.getPlayers().values()].filter(player => driver.scene.getView(player)?.isShown())
  await game.until('a square without strangers', () => isShown().length === 1)
  expect(isShown()).toEqual([scenePlayerList.selfPlayer])

  // The next start reads the settings before any sound plays
  const playEffect = vi.spyOn(engine.audio, 'playEffect')
  const next = new GameSetting()
  expect([next.isPlayMusic, next.showOtherPlayer, next.tongzhiList]).toEqual([
    false,
    false,
    [true, true, true, true, true, true],
  ])
  facade.soundManager.playSound(facade.soundManager.BTN)
  await game.step(10)
  expect(playEffect).not.toHaveBeenCalled()

  await game.pressText('音乐音效')
  await game.pressText('附近玩家')
  await game.until('the strangers', () => isShown().length > 1)
  await game.press('closeBtn')
})

play('tabs, the close button and the buttons of questions make the sound of a click', async game => {
  await game.enter('云中鹤')
  const playSound = vi.spyOn(facade.soundManager, 'playSound')
  const pressAndCount = async (press: () => Promise<unknown>) => {
    playSound.mockClear()
    await press()
    return playSound.mock.calls.filter(([id]) => id === facade.soundManager.BTN).length
  }
  await game.openTab(PanelTabType.advance)
  const clicks = [
    await pressAndCount(() => game.pressText('仙宠')),
    await pressAndCount(() => game.pressText('幻骑')),
    await pressAndCount(() => game.press('closeBtn')),
  ]
  gameData.getAlert().show(AlertKind.okOrCancel, '出售吗？', 'alert_itemSell')
  clicks.push(await pressAndCount(() => game.press('checkBox')))
  clicks.push(await pressAndCount(() => game.pressText('取消')))
  expect(clicks).toEqual([1, 1, 1, 1, 1])
})

play('the buttons of modal tips make the sound of a click', async game => {
  await game.enter('云中鹤')
  const { tipsManager, layerManager, soundManager } = facade
  const playSound = vi.spyOn(soundManager, 'playSound')
  const stranger = { ...gameData.selfPlayerInfo!, userId: 1 }
  const openTips = [
    () => tipsManager.showStringTip('规则'),
    () => tipsManager.showFaceTip({ x: 580, y: 82 }),
    () => tipsManager.showPlayerMenuTip(PlayerMenuType.stranger, stranger, { x: 300, y: 300 }),
  ]
  for (const [i, open] of openTips.entries()) {
    open()
    await game.press(listAllButtons(layerManager.panelLayer.children.at(-1)!)[0]!)
    expect(playSound).toHaveBeenCalledTimes(i + 1)
  }
})

play('dragging the list of notifications presses none of its switches', async game => {
  await game.enter('云中鹤')
  await new MenuDriver(game).press('set')
  await game.pressText('修仙之路副本挑战满次数通知')
  expect(gameData.gameSetting.tongzhiList[0]).toBe(false)
  const { x, y } = game.find('listView__1')!.toScene({ x: 300, y: 40 })
  engine.touches.endTapSeries()
  engine.touches.began(1, { x, y })
  for (let way = 10; way <= 120; way += 10) {
    engine.touches.moved(1, { x, y: y + way })
    await game.step()
  }
  engine.touches.ended(1, { x, y: y + 120 })
  await game.step(60)
  expect(gameData.gameSetting.tongzhiList).toEqual([false, true, true, true, true, true])
  await game.photograph('settings-end')
  facade.sdk.writeKV('xiuxianzhilu', 'true')
})

play('a message to the game masters is sent once, and kept while there is no connection', async game => {
  await game.enter('云中鹤')
  const sent: string[] = []
  const { accountMessageSender: sender, messageManager } = facade
  vi.spyOn(sender, 'sendGMBug').mockImplementation((type, content) => sent.push(`${type} ${content}`))
  await new MenuDriver(game).press('set')
  await game.press('contactGMBtn')
  await game.press('sendBtn')
  await game.see('发送的内容不能为空')
  await game.pressText('充值问题')
  await game.pressText('充值问题')
  await game.press('layer')
  await game.write('石像挡住了去路')
  await game.see('石像挡住了去路')
  await game.photograph('gm')
  const connection = vi.spyOn(messageManager, 'isConnect').mockReturnValue(false)
  await game.press('sendBtn')
  const getText = () => game.find<QVLabel>('detailLabel')!.text
  expect([sent, getText()]).toEqual([[], '石像挡住了去路'])
  connection.mockRestore()
  await game.press('sendBtn')
  await game.see('发送成功')
  expect(sent).toEqual(['2 石像挡住了去路'])
  expect(getText()).toBe('请输入内容')
})

play('the congratulation on a higher rank stays open until the player presses its button', async game => {
  await game.enter('云中鹤')
  facade.dispatcher.tell(EventNames.open_xianWeiUpLevelPanel, 4)
  await game.see('恭喜你获得参与更高难度')
  await game.step(30)
  await game.photograph('rank-up')
  await game.press('OKBtn_Copy0')
  expect(game.texts().some(text => text.includes('恭喜你获得'))).toBe(false)
})

play('an opponent in a duel is visible although other players are switched off', async game => {
  const { hero } = await game.enter('云中鹤')
  const { scenePlayerController } = new MenuDriver(game).scene
  const listOthers = () => [...(hero!.zone?.heroes ?? [])].filter(other => other !== hero)
  const listSeen = () => listOthers().filter(({ id }) => scenePlayerController.getPlayer(id)?.isShown())
  await game.until('passers-by', () => listSeen().length > 0)
  gameData.gameSetting.changeSet(SettingKey.players, false)
  await game.until('nobody', () => listSeen().length === 0)
  game.world.calendar.skipToEvent(TimedEvent.kings)
  await game.step(10)
  facade.dispatcher.tell(EventNames.war_showWOKMatchPanel)
  await game.until('the duel', () => (hero!.zone?.copyId ?? 0) > 0 && listOthers().length === 1)
  await game.arrive()
  await game.until('his foe', () => listSeen().length === 1)
  expect(listSeen()[0]!.isShielded).toBe(true)
  await game.photograph('shielded-foe')
})
