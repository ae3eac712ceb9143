import { NpcTemplateInfo } from '../../../../src/data/templates/NpcTemplateList'
import { companions } from '../../companions'
import { CAVE_COPY, maps, npcs, sounds } from '../../ids'
import { cityPlaces, valleyPlaces } from '../../places'
import { rows, type Tables } from '../../rows'
import { addText } from '../../texts/descriptions'
import { talks } from '../../texts/talks'
import { enterCopy, openPanel, pages, showTalk } from '../../triggers'

const FACING_LOWER_RIGHT = 1
const FACING_LOWER_LEFT = 2

type Offset = readonly [x: number, y: number]

const standBeside = (place: Person['place'], offsets: readonly Offset[]) =>
  offsets.map(([x, y]) => ({ x: place.x + x, y: place.y + y }))

interface Person extends Partial<NpcTemplateInfo> {
  place: { x: number; y: number }
  dialog: string
  chat: string[]
}

const people: Record<keyof typeof npcs, Person> = {
  elder: {
    place: cityPlaces.elder,
    face: FACING_LOWER_RIGHT,
    funcName: '仙途指引',
    dialog: '天地有灵，万物可仙。年轻人，你既入青云，便随老夫走上一程吧。',
    chat: ['修仙之路，贵在持之以恒。', '今日紫气东来，必有贵客。'],
    triggers: [
      openPanel('popupActivePanel', { caption: '今日活动' }),
      openPanel('popupXianYuanPanel', { caption: '缔结仙缘' }),
      openPanel('popupOathPanel', { caption: '义结金兰' }),
      showTalk(talks.city, '听讲古'),
    ],
  },
  smith: {
    place: cityPlaces.smith,
    face: FACING_LOWER_RIGHT,
    funcName: '装备强化',
    dialog: '好铁要千锤百炼，好剑要遇对主人。拿来瞧瞧，我替你再淬一回火！',
    chat: ['叮——当！', '这炉火候正好。'],
    triggers: [
      openPanel('popupQianghuaPanel', { caption: '强化装备' }),
      openPanel('popupBaoshiPanel', { caption: '镶嵌宝石' }),
      openPanel('popupRongLuPanel', { caption: '熔炼装备' }),
    ],
  },
  herbalist: {
    place: cityPlaces.herbalist,
    face: FACING_LOWER_LEFT,
    funcName: '灵草仙丹',
    dialog: '谷中的灵草又开花了，我正要炼一炉新丹。你可要瞧瞧？',
    chat: ['这味药要用晨露来煎。', '莫要小看路边的小草。'],
    triggers: [
      openPanel('popupShopPanel', { caption: '看看丹药' }),
      openPanel('popupWelfarePanel', { page: pages.welfare.gifts, caption: '专属礼包' }),
      openPanel('popupHome', { caption: '前往仙园' }),
    ],
  },
  envoy: {
    place: cityPlaces.envoy,
    face: FACING_LOWER_RIGHT,
    funcName: '副本传送',
    dialog: '云海之上，另有洞天。仙友想去何处历练？',
    chat: ['幽冥洞中妖气又重了几分。', '结伴同行，方能走得更远。'],
    triggers: [
      enterCopy(CAVE_COPY, '清剿幽冥洞'),
      openPanel('popupCopyPanel', { caption: '挑战副本' }),
      openPanel('popupCopyPanel', { page: pages.copies.bonds, caption: '仙缘与结义' }),
      openPanel('popupPersonBossPanel', { caption: '挑战BOSS' }),
      openPanel('popupWarPanel', { caption: '参加战场' }),
    ],
  },
  hunter: {
    place: valleyPlaces.hunter,
    face: FACING_LOWER_RIGHT,
    funcName: '谷中猎户',
    dialog: '往东走是竹林，再往里就是狼窝。小心些，最深处住着一只九尾狐。',
    chat: ['嘘——别惊了林子里的狼。', '昨夜又听见狐狸哭了。'],
  },
  beastMaster: {
    place: cityPlaces.beastMaster,
    // Between the fences of the stables, or behind them
    standPoints: standBeside(cityPlaces.beastMaster, [
      [-140, -15],
      [-140, 45],
      [-200, 15],
      [-140, -130],
    ]),
    face: FACING_LOWER_RIGHT,
    funcName: '坐骑仙宠',
    dialog: '万兽有灵。你待它以诚，它便载你踏云而行。',
    chat: ['乖，今天多吃些。', '云虎昨晚又偷跑出去了。'],
    triggers: [
      openPanel('popupWaiguanPanel', { page: companions.mount.page, caption: '培养坐骑' }),
      openPanel('popupWaiguanPanel', { page: companions.pet.page, caption: '培养仙宠' }),
    ],
  },
}

/**
 * Where players stand to talk to an NPC: so far to the left that the window does not cover the NPC. On a tablet it
 * reaches beyond the middle of the screen, where the player is.
 */
const TALKING_PLACES: readonly Offset[] = [
  [-140, -60],
  [-140, 0],
  [-140, 60],
  [-140, 120],
]

const npcRows = rows(
  NpcTemplateInfo,
  (Object.keys(npcs) as (keyof typeof npcs)[]).map(key => {
    const { id, name, picture } = npcs[key]
    const { place, dialog, chat, ...row } = people[key]
    return {
      templateId: id,
      name,
      mapId: key === 'hunter' ? maps.valley.id : maps.city.id,
      sceneX: place.x,
      sceneY: place.y,
      standPoints: standBeside(place, TALKING_PLACES),
      figureId: picture,
      dialogKey: addText(`npc${id}`, dialog),
      chatList: chat,
      sound: sounds[`${key}Voice`],
      ...row,
    }
  }),
)

export default {
  npcTemplateList: npcRows,
} satisfies Tables
