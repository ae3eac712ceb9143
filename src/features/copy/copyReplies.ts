import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { ResettableCopy } from '../../data/templates/CopyTemplateList'
import type { ByteArray } from '../../net/ByteArray'
import type { CopyResets } from './CopyResets'
import { CopySweepInfo } from './CopySweepInfo'
import * as messages from './copyMessages'
import { TeamCopyInfo } from './TeamCopyInfo'
import { XiuxianCopyInfo } from './XiuxianCopyInfo'

/** Tips by refusal code. A result above `MAX_REFUSAL_CODE` is the id of the copy that the player enters. */
const REFUSAL_TEXTS: Readonly<Record<number, string>> = {
  2: '战场人数已满',
  3: '所在战场已经结束',
  4: '由于没有对手已直接获胜',
  5: '今天你已参与过该活动',
  6: '生命数已用完!',
  7: '活动未开启!',
}
const TOO_EARLY_CODE = 1
const MAX_REFUSAL_CODE = 7

/** The value of `guideCopyId` with which the tutorial skips the next result window, whichever copy it belongs to. */
const ANY_COPY = 99

/** Registers the handlers for all messages about copies and bosses. */
export function addCopyReplyHandlers() {
  addEntryHandlers()
  addProgressHandlers()
  addRunHandlers()
  addBossHandlers()
}

// ---- entering and leaving

function addEntryHandlers() {
  const { messageManager, dispatcher } = facade
  messageManager.addSocketHandler(ProtocolCodes.COPY_ENTER, copyEnterReturn)
  messageManager.addSocketHandler(ProtocolCodes.COPY_EXIT, copyExitReturn)
  messageManager.addSocketHandler(ProtocolCodes.COPY_EXIT_PANEL, copyExitPanelReturn)
  messageManager.addSocketHandler(ProtocolCodes.COPY_FINISH, () => dispatcher.tell(EventNames.copy_finish))
  messageManager.addSocketHandler(ProtocolCodes.COPY_SWEEP_COMPLATE, sweepComplateReturn)
}

/** The answer to a request to enter a copy. It arrives before the copy's map. */
function copyEnterReturn(bytes: ByteArray) {
  const result = bytes.readInt()
  const addedEntries = bytes.readByte()
  if (result <= MAX_REFUSAL_CODE) {
    const waitSeconds = result === TOO_EARLY_CODE ? bytes.readInt() : 0
    handleRefusal(result, waitSeconds)
    return
  }
  const copyId = result
  const missionId = bytes.readInt()
  gameData.copyInfo.setCopyId(copyId, missionId)
  // Must come after `setCopyId`: it prepares the timed event to which the current copy belongs.
  gameData.warDatas.setCopyIdComplete()
  if (addedEntries > 0) countEntries(copyId, addedEntries)
}

function handleRefusal(code: number, waitSeconds: number) {
  const text = code === TOO_EARLY_CODE ? getText('CopyTester.text6', waitSeconds) : REFUSAL_TEXTS[code]
  if (text) facade.tipsManager.quickTip.show(text)
  gameData.guideCopyId = 0
  facade.dispatcher.tell(EventNames.copy_enterRefused)
}

/** All club expeditions share the entry counter of the first one. */
function countEntries(copyId: number, addedEntries: number) {
  const { clubExpeditionCopyList } = gameData.allTemplates.copyTemplateList
  const countedId = clubExpeditionCopyList.includes(copyId) ? clubExpeditionCopyList[0]! : copyId
  gameData.statInfo.addCopyEnterCount(countedId, addedEntries)
}

function copyExitReturn(bytes: ByteArray) {
  const copyId = bytes.readInt()
  gameData.copyInfo.lastId = copyId
  gameData.copyInfo.clearCopyId()
  gameData.warDatas.clearCopyId()
  facade.dispatcher.tell(EventNames.copy_exit, copyId)
}

/** The result window reads the rest of the message, whose format depends on the copy. */
function copyExitPanelReturn(bytes: ByteArray) {
  const copyId = bytes.readInt()
  const { NEWLY_COPYIDLIST, ZUOYAO_COPYID } = gameData.allTemplates.copyTemplateList
  // The tutorial copies and the imp hunt show their rewards in their own panels.
  const hasResultWindow = !NEWLY_COPYIDLIST.includes(copyId) && copyId !== ZUOYAO_COPYID
  if (!hasResultWindow) return
  const isSkippedByTutorial = gameData.guideCopyId === ANY_COPY || gameData.guideCopyId === copyId
  if (isSkippedByTutorial) gameData.guideCopyId = 0
  else facade.dispatcher.tell(EventNames.copy_showComplatePanel, [copyId, bytes])
}

function sweepComplateReturn(bytes: ByteArray) {
  const sweep = new CopySweepInfo().readFrom(bytes)
  gameData.statInfo.addCopyEnterCount(sweep.copyId, 1)
  gameData.copyInfo.sweepComplate(sweep)
}

// ---- entries, won missions, awards and resets

function addProgressHandlers() {
  const { messageManager } = facade
  const { copyInfo, statInfo } = gameData
  messageManager.addSocketHandler(ProtocolCodes.COPY_INFO_UPDATE, bytes => statInfo.initCopyList(bytes))
  messageManager.hear(messages.copyEntriesReply, ({ copyId, entries, revertTime }) =>
    statInfo.setCopyEnterCount(copyId, entries, revertTime),
  )
  messageManager.hear(messages.bestMissionReply, ({ copyId, best, bestToday }) =>
    statInfo.setCopyMission(copyId, best, bestToday),
  )
  messageManager.hear(messages.copyAwardsReply, ({ copies }) => {
    for (const state of copies) copyInfo.setCopyAwardState(state)
  })
  messageManager.hear(messages.copyResetsReply, ({ kinds }) => copyRestInfoReturn(kinds))
  messageManager.hear(messages.resetCopyReply, ({ copies }) => {
    for (const { copyId, left } of copies) setGeneralResetsLeft(copyId, left)
  })
}

/** The server has sent how often copies can still be reset today. */
function copyRestInfoReturn(kinds: readonly CopyResets[]) {
  const { TONGTIAN_COPYID } = gameData.allTemplates.copyTemplateList
  for (const kind of kinds) {
    if (kind.type === ResettableCopy.divineGenerals) gameData.bossItemList.setGodBosses(kind)
    if (kind.type === ResettableCopy.skyTower) gameData.statInfo.setCopyReset(TONGTIAN_COPYID, kind.left)
  }
  facade.dispatcher.tell(EventNames.copy_reset)
}

/** Ignores the sky tower, whose resets come with `copyResetsReply`. */
function setGeneralResetsLeft(copyId: number, left: number) {
  if (copyId === gameData.allTemplates.copyTemplateList.TONGTIAN_COPYID) return
  gameData.bossItemList.godBossRestNumList.set(copyId, left)
  gameData.bossItemList.infoReset()
}

// ---- the current run

function addRunHandlers() {
  const { messageManager } = facade
  const { copyInfo } = gameData
  messageManager.hear(messages.wavesReply, ({ copyId, wave, totalWaves, leftTime, exp, copper }) => {
    const run = copyInfo.currentCopyInfo
    if (run?.copyId !== copyId) return
    run.updateWave(wave, totalWaves)
    run.updateTime(leftTime, 0)
    Object.assign(run, { exp, copper })
  })
  messageManager.hear(messages.monstersReply, ({ left, total }) =>
    copyInfo.currentCopyInfo?.updateMonster(left, total),
  )
  messageManager.hear(messages.timeReply, ({ left, total }) =>
    copyInfo.currentCopyInfo?.updateTime(left, total),
  )
  messageManager.hear(messages.starsReply, ({ stars }) => {
    const run = copyInfo.currentCopyInfo
    if (run instanceof XiuxianCopyInfo) run.currentStar = stars
  })
  messageManager.hear(messages.guardCopyReply, ({ npcHp, members }) => {
    const run = copyInfo.getCopyInfo(gameData.allTemplates.copyTemplateList.SHOUHU_COPYID)
    if (!(run instanceof TeamCopyInfo)) return
    run.setNpcHp(npcHp)
    run.setTeamInfo(members)
  })
}

// ---- bosses

function addBossHandlers() {
  const { messageManager } = facade
  const { bossItemList, copyInfo } = gameData
  const { worldBossInfo } = copyInfo
  messageManager.addSocketHandler(ProtocolCodes.BOSS_UPDATE, bytes => bossItemList.init(bytes))
  messageManager.addSocketHandler(ProtocolCodes.BOSS_HURT_UPFATE, bytes =>
    worldBossInfo.setDamageRankInfo(bytes),
  )
  messageManager.addSocketHandler(ProtocolCodes.BOSS_SELFDAMAGE_UPDATE, bytes =>
    worldBossInfo.setSelfDamageInfo(bytes),
  )
  messageManager.addSocketHandler(ProtocolCodes.COPY_PERSONBOSS_INFO, bytes =>
    bossItemList.setPersonBossInfo(bytes),
  )
  messageManager.addSocketHandler(ProtocolCodes.XUANSHANG_INFO, bytes => bossItemList.setXuanshangInfo(bytes))
}
