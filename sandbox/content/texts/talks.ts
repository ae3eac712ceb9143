import { monsters, npcs } from '../ids'
import { addText } from './descriptions'

/** The portrait and the name of a speaker. Both are '0' for the player. */
type Speaker = { picture: number | string; name: string }

const player: Speaker = { picture: '0', name: '0' }
const { elder, beastMaster, smith, herbalist, envoy, hunter } = npcs
const { bullKing, foxQueen, caveGhost } = monsters

/** Adds a dialog of several pages. The text under `id` lists the speaker and the text key of each page. */
function addTalk(id: number, ...pages: [speaker: Speaker, words: string][]) {
  const list = pages.map(
    ([{ picture, name }, words], i) => `${picture},${name},${addText(`talk${id}_${i + 1}`, words)}`,
  )
  addText(id, list.join('|'))
}

// Dialogs in the newcomers' copies, in which the player wins his seven companions

addTalk(
  50100,
  [beastMaster, '你来得正好！灵鹿就困在洞里，妖兽成群，我近不得身。'],
  [player, '先生放心，这些小妖还拦不住我！'],
  [beastMaster, '它与你有缘。救下它，带它回青云城来！'],
)
addTalk(50200, [hunter, '哭声就在前面，是只小竹熊！'], [player, '别怕，我来救你！'])
addTalk(50220, [hunter, '它就躲在那丛晶石后面。赶走竹灵，便能救它出来！'])
addTalk(50300, [foxQueen, '又是你！上回是我大意，这狐洞可由不得你来去！'], [player, '把偷走的鹤羽还来！'])
addTalk(50310, [player, '鹤羽就在前面，休想拦我！'])
addTalk(50400, [envoy, '幽冥路险，唯有心诚之人，步步生莲。'], [player, '那我便一步一步走过去。'])
addTalk(50410, [envoy, '好。你走过的地方，自会留下印记。'])
addTalk(50500, [herbalist, '师父的葫芦被封在洞中，只有灵草能解开封印。'], [player, '我这就去采。'])
addTalk(50520, [herbalist, '灵草起作用了！当心，护宝的石将军醒了！'])
addTalk(50600, [caveGhost, '嘿嘿……进了这迷阵，就别想出去……'], [player, '阵由心生，破！'])
addTalk(50610, [player, '阵中的灵光……它在回应我。'])
addTalk(50700, [smith, '剑已铸成，只差一场恶战来开锋。'], [bullKing, '哈哈哈！正好拿你祭我的斧头！'])
addTalk(50710, [smith, '听，剑鸣不止，就差这最后一战！'], [player, '牛魔王，放马过来！'])

/** The ids of dialogs that an NPC offers with a button. */
export const talks = { city: 51000 }

addTalk(
  talks.city,
  [elder, '三百年前，这里只有一片云。有位仙人把剑插进云里，便生出一座城。'],
  [player, '那把剑，如今还在么？'],
  [elder, '在，也不在。广场上的太极台，便是剑柄。'],
)
