const withCommas = (words: string) => words.replaceAll(' ', ',')

/** Words that player names must not contain. A lower-case "gm" would also forbid names like "mengmeng". */
const nameWords = '系统 官方 客服 管理员 GM Gm 版主 公告'

/**
 * Patterns that are masked in chat: insults, cheats, trade with accounts, payments, and contacts outside the game. The
 * client reads exactly five lists.
 */
const chatWords = [
  '傻瓜 傻子 笨蛋 混蛋 王八蛋 滚蛋',
  '外挂 脚本 私服 代练 刷钻',
  '卖号 买号 租号',
  '充值返利 低价钻石 线下交易',
  '加[Vv微]信? 加群 加[Qq]+',
]

/** Code points of control characters, and of characters that reverse or hide text. */
const forbiddenCodes = '0-9 11-31 127-159 8203-8207 8232-8238 65279'

/** Only VIP players may write these words. */
const vipOnlyWords = 'www http'

/** A chat text with one of these words is not sent at all. */
const refusedWords = '盗号 木马'

/** The lists in the order in which the client reads them. */
export const wordFilters = [
  withCommas(nameWords),
  ...chatWords.map(withCommas),
  withCommas(forbiddenCodes),
  withCommas(vipOnlyWords),
  withCommas(refusedWords),
]
