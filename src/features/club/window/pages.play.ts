import { expect } from 'vitest'
import { countLiveObjects, listLeaks } from '../../../../tests/support/countLiveObjects'
import { Finger } from '../../../../tests/support/Finger'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { ModuleIds } from '../../../data/ModuleIds'
import { PanelTabType } from '../../../data/PanelTabType'
import type { TabModule } from '../../../ui/layers/TabModule'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ClubController } from './ClubController'

const { sheJiao_club: CLUB } = PanelTabType
/** The main button of each page. */
const buttons = ['coppeyBtn__1', 'conditionBtn', 'OKBtn__1', 'boxIcon', 'OKBtn__1', 'upBtn__1']
/** Frames until all features have put their icons into the menu over the map. */
const LAST_ICONS = 200

play('opening and closing each club page fifty times leaves no objects behind', async game => {
  const { hero } = await game.enter('云中鹤')
  await game.step(LAST_ICONS)
  // All other characters leave, so that the count of objects does not change by itself.
  for (const other of [...hero!.zone!.heroes]) if (other !== hero) hero!.zone!.leave(other)
  const visit = async (page: number) => {
    await game.openTab(CLUB, page)
    await game.step(2)
    facade.layerManager.uiPanelContainer!.close()
    await game.step(2)
  }
  for (const [i] of buttons.entries()) {
    await visit(i + 1)
    await game.step(60)
    const before = countLiveObjects()
    for (let times = 0; times < 50; times++) await visit(i + 1)
    // Some requests of the closed pages are still pending. Their objects are removed when the server answers.
    await game.until('no new objects', () => listLeaks(before).length === 0)
  }
})

play('windows above a club page close with it, and leave no objects behind', async game => {
  const { hero } = await game.enter('云中鹤')
  await game.step(LAST_ICONS)
  for (const other of [...hero!.zone!.heroes]) if (other !== hero) hero!.zone!.leave(other)
  await game.openTab(CLUB)
  const { controller } = facade.moduleManager.getModule(ModuleIds.club) as TabModule<ClubController>
  const { layerManager } = facade
  const isOpen = () => layerManager.panelLayer.children.some(child => child instanceof QVPanel)
  const visit = async (show: () => unknown) => {
    await game.openTab(CLUB)
    show()
    await game.step(2)
    expect(isOpen()).toBe(true)
    layerManager.onSceneChange()
    await game.step(2)
    expect(isOpen()).toBe(false)
  }
  for (const show of [
    () => controller.showRequteInfoView(),
    () => controller.showClubExpeditionRestView(0),
    () => controller.showClubBossRankView(),
    () => controller.showCreationView(),
  ]) {
    await visit(show)
    await game.step(60)
    const before = countLiveObjects()
    for (let times = 0; times < 50; times++) await visit(show)
    await game.until('no new objects', () => listLeaks(before).length === 0)
  }
})

play('a reply that was pending at the logout does not reach the next role', async game => {
  for (const [i, button] of buttons.entries()) {
    await game.enter('云中鹤')
    await game.openTab(CLUB, i + 1)
    await game.step(20)
    new Finger().press(game.find(button)!)
    facade.sdk.logout()
    await game.until('the logout', () => game.world.players.size === 0)
    await game.enter('听雪楼主')
    await game.step(20)
    const { clubInfo, selfPlayerInfo } = gameData
    expect(selfPlayerInfo!.clubName).toBe('')
    expect(clubInfo).toMatchObject({
      id: 0,
      myJob: 0,
      members: [],
      applys: [],
      xinFaLevel: 0,
      clubBossState: 0,
    })
    expect(game.texts()).not.toContain('家族说明')
    facade.sdk.logout()
    await game.until('the logout', () => game.world.players.size === 0)
  }
})
