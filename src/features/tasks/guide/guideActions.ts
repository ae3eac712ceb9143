import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType as Tab } from '../../../data/PanelTabType'
import { isEntering } from '../../../ui/common/enterOnce'
import { walkToNpc } from '../triggers/walkToNpc'

interface GuideAction {
  /** The corner to which the place keeps its distance on every window; otherwise it keeps it to the middle. */
  corner?: 'topLeft' | 'bottomRight'
  /** With the step's first parameter. */
  act?: (param: number) => unknown
}

/** Waits and goes on by itself. */
export const WAIT = 999

/** The result of the next copy that the player leaves is not shown; this is any copy. */
const ANY_COPY = 99

/** What a step does for the player, by its kind. */
export const guideActions: Readonly<Record<number, GuideAction>> = {
  3: {
    act(npcId) {
      closeWindow()
      // On a slow line one still waits for its answer.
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
    act() {
      facade.dispatcher.tell(EventNames.mainmenu_headClick, true)
      facade.dispatcher.tell(EventNames.mainmenu_headClick, false)
    },
  },
  203: { corner: 'bottomRight', act: () => open(Tab.weaponTabGroup) },
  204: { corner: 'bottomRight', act: () => open(Tab.waiGuanTab) },
  205: { corner: 'bottomRight', act: () => open(Tab.copyTab) },
  401: {
    act: page => {
      if (page > 0) facade.dispatcher.tell(EventNames.common_changeTabIndex, page - 1)
    },
  },
  402: { act: () => open(Tab.bossTab, Tab.boss_person) },
  403: { act: () => open(Tab.weaponTabGroup, Tab.weaponStrength) },
  404: { act: () => open(Tab.weaponTabGroup, Tab.weaponSoul) },
  501: { act: () => facade.dispatcher.tell(EventNames.guide_advanceUp) },
  503: { act: () => facade.dispatcher.tell(EventNames.guide_strength) },
  505: {
    act: () => lead(EventNames.guide_enterXiuXianCopy, gameData.allTemplates.copyTemplateList.XIUXIAN_COPYID),
  },
  602: {
    act: () => lead(EventNames.guide_enterCaiLiaoCopy, gameData.allTemplates.copyTemplateList.CAILIAO_COPYID),
  },
  604: { corner: 'bottomRight', act: () => facade.dispatcher.tell(EventNames.mainmenu_foldBtn, false) },
  607: { corner: 'bottomRight', act: () => open(Tab.bossTab) },
  608: { act: () => lead(EventNames.guide_challengePersonBoss, ANY_COPY) },
  705: { act: () => facade.dispatcher.tell(EventNames.guide_wuHunLevelUp) },
  706: { act: () => facade.dispatcher.tell(EventNames.guide_openRiderEquip) },
  707: { act: () => facade.dispatcher.tell(EventNames.guide_equipRiderEquip) },
  708: { act: () => facade.tipsManager.hide() },
  801: { act: () => facade.dispatcher.tell(EventNames.guide_openEquipBag) },
  802: { act: showFirstEquipment },
  803: { act: () => facade.dispatcher.tell(EventNames.guide_clickXiLianBtn) },
  804: { act: () => facade.dispatcher.tell(EventNames.guide_confirmXiLianPro) },
  805: { act: () => facade.dispatcher.tell(EventNames.guide_closeXiLianPanel) },
  806: { corner: 'bottomRight', act: () => open(Tab.tabGroup1) },
  807: { act: () => facade.dispatcher.tell(EventNames.guide_confirmXiLianAgain) },
  997: { corner: 'topLeft', act: () => facade.dispatcher.tell(EventNames.guide_doTask) },
  998: { corner: 'bottomRight', act: () => facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, true) },
}

/** Into a copy. Where the way is closed, or costs something by now, he reads the result of the next one. */
function lead(event: number, copyId: number) {
  facade.dispatcher.tell(event)
  if (isEntering()) gameData.guideCopyId = copyId
}

function open(group: readonly number[], tab?: number) {
  facade.layerManager.uiPanelContainer?.initTabs(group, tab)
}

function closeWindow() {
  facade.layerManager.uiPanelContainer?.close()
}

function showFirstEquipment() {
  const [item] = gameData.itemInfoList.bagTypeList[CommonStaticType.bagType_bagEquip] ?? []
  if (item && CategoryType.isEquip(item.template?.categoryId ?? 0)) facade.tipsManager.showBagItemTip(item)
}
