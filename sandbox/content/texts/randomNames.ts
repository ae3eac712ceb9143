const surnames =
  '李 王 张 刘 陈 杨 赵 周 吴 徐 孙 马 朱 胡 林 何 高 梁 宋 唐 许 韩 冯 萧 程 沈 叶 苏 卢 陆 白 江 顾 柳 秦 楚 云 风 洛 凌 ' +
  '慕容 上官 司徒 欧阳 独孤 南宫 东方 诸葛 轩辕 令狐'

/** First names of swordsmen. */
const maleNames =
  '清风 知远 长风 青云 天行 剑心 子墨 凌霄 无痕 惊鸿 承影 破军 沧海 寒江 玄策 星河 孤舟 清尘 飞羽 问天 ' +
  '听雨 凌风 少卿 云起 逸尘 长歌 千山 折柳 归尘 望舒 昊天 景行 怀瑾 明轩 远山 扶摇'

/** First names of maidens. */
const femaleNames =
  '若兰 灵犀 紫烟 芷若 清月 婉儿 如雪 初晴 采薇 疏影 暗香 红袖 素心 凝霜 飞雪 碧落 落英 轻舞 沐雪 含烟 ' +
  '映月 听荷 晚晴 月瑶 青鸾 琉璃 锦瑟 挽歌 幽兰 云裳 梦蝶 惜春 霓裳 采苓 静姝 子衿'

/** The lists from which the client draws a random name, each separated by commas. */
export const randomNames = [surnames, maleNames, femaleNames].map(list => list.replaceAll(' ', ','))
