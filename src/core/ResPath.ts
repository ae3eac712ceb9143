import { CommonStaticType } from '../data/CommonStaticType'
import { facade } from './roots'

const UI_ROOT = 'res/GameUI/'
/** The first ones are everybody's, the others belong to a feature each. */
const MAX_ATLASES = 16

const FOLDER_BY_FIGURE_KIND: Readonly<Record<number, string>> = {
  [CommonStaticType.style_Cloth]: 'player',
  [CommonStaticType.style_Weapon]: 'player',
  [CommonStaticType.style_Horse]: 'player',
  [CommonStaticType.style_Wind]: 'player',
  [CommonStaticType.style_player]: 'player',
  [CommonStaticType.style_monster]: 'monster',
  [CommonStaticType.style_Pet]: 'pet',
  [CommonStaticType.style_npc]: 'npc',
}

const MONEY_FRAME_BY_PRICE_TYPE: Readonly<Record<number, string>> = {
  1: 'icon/ui_moneyIcon1.png',
  2: 'icon/ui_moneyIcon10.png',
  3: 'icon/ui_moneyIcon2.png',
  6: 'icon/ui_moneyIcon3.png',
}

/** Turns names and ids into the paths of shipped files. Those without an extension get it from the caller. */
export class ResPath {
  getUIDataPath() {
    return `${UI_ROOT}ui.data`
  }

  getUIRoot() {
    return UI_ROOT
  }

  getTemplatePath() {
    return 'res/data/wubo5.txt'
  }

  getDescriptPath() {
    return 'res/data/descriptC.txt'
  }

  /** The picture of an interface atlas; its frame list lies beside it. The first has what the login shows. */
  getUIPlistPath(index = 0) {
    return `${UI_ROOT}luaGameUI${index}.png`
  }

  /** All that were shipped. */
  getUIPlistPaths() {
    return Array.from({ length: MAX_ATLASES }, (_, index) => this.getUIPlistPath(index)).filter(path =>
      facade.displayFactory.isFileExist(path),
    )
  }

  getUIPath(path: string) {
    return UI_ROOT + path
  }

  getEffectPath(path: string) {
    return `res/imgs/effects/${path}`
  }

  /** The frame name of one picture of an effect. */
  getEffectPicPath(path: string, index: number) {
    return `7_${path}_${1000 + index}`
  }

  getMusicPath(id: string | number) {
    return `res/music/${id}.mp3`
  }

  getAnimation(name: string) {
    return `res/imgs/animas/${name}/${name}`
  }

  getPathBySourceType(sourceType: number) {
    return FOLDER_BY_FIGURE_KIND[sourceType] ?? ''
  }

  getCharacterPath(sourceType: number, path: string | number) {
    return `res/imgs/${this.getPathBySourceType(sourceType)}/${path}`
  }

  getMapConfigPath(path: string) {
    return `res/imgs/map/${path}.txt`
  }

  getMapPiecePath(path: string, row: number, col: number) {
    return `res/imgs/map/${path}/${row}_${col}.jpg`
  }

  /** `type` is a file name of the icon path types. */
  getIconPath(path: string, type: string) {
    return `res/imgs/goods/${path}/${type}`
  }

  getTuJianPath(path: string) {
    return `res/imgs/tuJian/${path}.png`
  }

  getTuJianYaoJingPath(path: string) {
    return `res/imgs/yaoJing/${path}.png`
  }

  /** The frame of a price's money icon; not every kind has one. */
  getMoneyPathByType(priceType: number): string | undefined {
    return MONEY_FRAME_BY_PRICE_TYPE[priceType]
  }

  /** A picture that each platform may have its own of. */
  getPlatFromPath(sources: string | null | undefined, path: string) {
    return `res/imgs/platForm/${sources || 'default'}/${path}`
  }

  getMonsterHead(path: string) {
    return `res/imgs/monsterhead/${path}.png`
  }

  getTilteImgPath(picPath: string) {
    return `res/imgs/title/${picPath}.png`
  }

  getSkillIconPath(path: string | number) {
    return `res/imgs/skillIcon/${path}.png`
  }

  /** Talking and collecting have no picture on the skill button. */
  getSkillNpcPath() {
    return ''
  }

  getSkillCollectPath() {
    return ''
  }

  getJiazuWarWalkIconPath() {
    return this.getSkillIconPath(902)
  }
}
