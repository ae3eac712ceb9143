const list = (words: string) => words.replaceAll(' ', ',')

/** Names that only the game's own people may carry. Small letters would forbid every "mengmeng". */
const nameWords = '系统 官方 客服 管理员 GM Gm 版主 公告'

/** Patterns that are masked in chat: insults, cheating, trade with accounts, money, and contacts outside the game. */
const chatWords = [
  '傻瓜 傻子 笨蛋 混蛋 王八蛋 滚蛋',
  '外挂 脚本 私服 代练 刷钻',
  '卖号 买号 租号',
  '充值返利 低价钻石 线下交易',
  '加[Vv微]信? 加群 加[Qq]+',
]

/** Control signs and those that turn or hide a text. */
const forbiddenCodes = '0-9 11-31 127-159 8203-8207 8232-8238 65279'

/** Only those whom the game knows well may write these. */
const newcomerWords = 'www http'

/** With these a text is not sent at all. */
const refusedWords = '盗号 木马'

/** The lists of the file's section. */
export const wordFilters = [
  list(nameWords),
  ...chatWords.map(list),
  list(forbiddenCodes),
  list(newcomerWords),
  list(refusedWords),
]
