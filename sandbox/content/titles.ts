import { TitleTemplateInfo } from '../../src/data/templates/TitleTemplateList'
import { filled } from '../../src/net/wire'
import { items, titleId, titlePictures } from './ids'
import { fightOf, properties } from './properties'

export const WEEK = 7 * 86400
const PICTURE = 1
/** The tabs of the title panel. */
export const Kind = { personal: 7, event: 4, rank: 8, discovery: 9 }

interface Title {
  text: string
  /** How much it is worth beside the first rank. */
  worth: number
  time?: number
}

export function title(name: keyof typeof titlePictures, kind: number, { text, worth, time = 0 }: Title) {
  const { picture, name: shown } = titlePictures[name]
  const propertys = properties({ attack: 50 * worth, defence: 40 * worth, life: 500 * worth })
  return filled(TitleTemplateInfo, {
    id: titleId(name),
    name: shown,
    type: kind,
    time,
    fight: fightOf(propertys),
    propertys,
    descript: text,
    picPath: picture,
    quality: Math.min(6, 1 + Math.ceil(worth / 2)),
    resouceType: PICTURE,
    itemTempId: items.titleScroll,
  })
}
