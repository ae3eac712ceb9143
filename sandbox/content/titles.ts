import { TitleTemplateInfo } from '../../src/data/templates/TitleTemplateList'
import { filled } from '../../src/net/wire'
import { items, titleId, titlePictures } from './ids'
import { fightOf, properties } from './properties'

export const WEEK_SECONDS = 7 * 86400
/** The `resouceType` of titles that are pictures, not texts. */
const SHOWN_AS_PICTURE = 1
/** The tabs of the title panel, as the client numbers them. */
export const TitleTab = { personal: 7, event: 4, rank: 8, discovery: 9 }

interface Title {
  /** Tells players how to get the title. */
  text: string
  propertyFactor: number
  /** How long a player keeps the title, in seconds; 0 is for ever. */
  time?: number
}

export function titleRow(
  name: keyof typeof titlePictures,
  tab: number,
  { text, propertyFactor, time = 0 }: Title,
) {
  const { picture, name: shown } = titlePictures[name]
  const propertys = properties({
    attack: 50 * propertyFactor,
    defence: 40 * propertyFactor,
    life: 500 * propertyFactor,
  })
  return filled(TitleTemplateInfo, {
    id: titleId(name),
    name: shown,
    type: tab,
    time,
    fight: fightOf(propertys),
    propertys,
    descript: text,
    picPath: picture,
    quality: Math.min(6, 1 + Math.ceil(propertyFactor / 2)),
    resouceType: SHOWN_AS_PICTURE,
    itemTempId: items.titleScroll,
  })
}
