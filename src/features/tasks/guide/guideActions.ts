import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType as Tab } from '../../../data/PanelTabType'
import { isEntering } from '../../../ui/common/enterOnce'
import { walkToNpc } from '../triggers/walkToNpc'

interface GuideAction {
  /**
   * In a larger window, the button keeps its distance to this corner. By default it keeps the distance to the centre.
   */
  corner?: 'topLeft' | 'bottomRight'
  /** Does what the button of this step would do. Receives the first parameter of the step. */
  act?: (param: number) => unknown
}

/** The type of a step that waits for a time and then ends by itself. */
export const WAIT_STEP_TYPE = 999

/** The value of `guideCopyId` that skips the next result window of any copy. */
const ANY_COPY = 99

/** What the steps of the tutorial do for the player, by the `callbackType` in the step's table row. */
export const guideActions: Readonly<Record<number, GuideAction>> = {
  3: {
    act(npcId) {
      closeWindow()
      // A panel that waits for an answer of the server may still be open.
      facade.dispatcher.tell(EventNames.common_closeOtherPanel)
      if (npcId > 0) walkToNpc(npcId)
    },
  },
  4: {
    act(taskId) {
      closeWindow()
      if (taskId > 0) facade.selfDataMessageSender.sendTaskAccept(taskId)
    },
  },
  101: {
    corner: 'topLeft',
    // Folds the main menu, and unfolds it again.
    act() {
      facade.dispatcher.tell(EventNames.mainmenu_headClick, true)
      facade.dispatcher.tell(EventNames.mainmenu_headClick, false)
    },
  },
  203: { corner: 'bottomRight', act: () => openTab(Tab.weaponTabGroup) },
  204: { corner: 'bottomRight', act: () => openTab(Tab.waiGuanTab) },
  205: { corner: 'bottomRight', act: () => openTab(Tab.copyTab) },
  401: {
    act: page => {
      if (page > 0) facade.dispatcher.tell(EventNames.common_changeTabIndex, page - 1)
    },
  },
  402: { act: () => openTab(Tab.bossTab, Tab.boss_person) },
  403: { act: () => openTab(Tab.weaponTabGroup, Tab.weaponStrength) },
  404: { act: () => openTab(Tab.weaponTabGroup, Tab.weaponSoul) },
  501: { act: () => facade.dispatcher.tell(EventNames.guide_advanceUp) },
  503: { act: () => facade.dispatcher.tell(EventNames.guide_strength) },
  505: {
    act: () =>
      enterCopy(EventNames.guide_enterXiuXianCopy, gameData.allTemplates.copyTemplateList.XIUXIAN_COPYID),
  },
  602: {
    act: () =>
      enterCopy(EventNames.guide_enterCaiLiaoCopy, gameData.allTemplates.copyTemplateList.CAILIAO_COPYID),
  },
  604: { corner: 'bottomRight', act: () => facade.dispatcher.tell(EventNames.mainmenu_foldBtn, false) },
  607: { corner: 'bottomRight', act: () => openTab(Tab.bossTab) },
  608: { act: () => enterCopy(EventNames.guide_challengePersonBoss, ANY_COPY) },
  705: { act: () => facade.dispatcher.tell(EventNames.guide_wuHunLevelUp) },
  706: { act: () => facade.dispatcher.tell(EventNames.guide_openRiderEquip) },
  707: { act: () => facade.dispatcher.tell(EventNames.guide_equipRiderEquip) },
  708: { act: () => facade.tipsManager.hide() },
  801: { act: () => facade.dispatcher.tell(EventNames.guide_openEquipBag) },
  802: { act: showTipOfFirstEquipment },
  803: { act: () => facade.dispatcher.tell(EventNames.guide_clickXiLianBtn) },
  804: { act: () => facade.dispatcher.tell(EventNames.guide_confirmXiLianPro) },
  805: { act: () => facade.dispatcher.tell(EventNames.guide_closeXiLianPanel) },
  806: { corner: 'bottomRight', act: () => openTab(Tab.tabGroup1) },
  807: { act: () => facade.dispatcher.tell(EventNames.guide_confirmXiLianAgain) },
  997: { corner: 'topLeft', act: () => facade.dispatcher.tell(EventNames.guide_doTask) },
  998: { corner: 'bottomRight', act: () => facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, true) },
}

/**
 * Makes the open panel enter a copy, and skips the result window of that copy. If the copy is closed or costs diamonds
 * by now, the panel does not enter, and no result window is skipped.
 */
function enterCopy(event: number, copyId: number) {
  facade.dispatcher.tell(event)
  if (isEntering()) gameData.guideCopyId = copyId
}

function openTab(group: readonly number[], tab?: number) {
  facade.layerManager.uiPanelContainer?.initTabs(group, tab)
}

function closeWindow() {
  facade.layerManager.uiPanelContainer?.close()
}

function showTipOfFirstEquipment() {
  const [item] = gameData.itemInfoList.bagTypeList[CommonStaticType.bagType_bagEquip] ?? []
  if (item && CategoryType.isEquip(item.template?.categoryId ?? 0)) facade.tipsManager.showBagItemTip(item)
}
