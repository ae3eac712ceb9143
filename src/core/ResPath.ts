import { CommonStaticType } from '../data/CommonStaticType'
import { facade } from './roots'

const UI_ROOT = 'res/GameUI/'
/** The interface has up to this many atlases: some are shared, each of the others belongs to one feature. */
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

/** Builds the paths of the game's files from names and ids. Where a path has no extension, the caller appends it. */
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

  /** The picture of an interface atlas. Its frame list (.plist) lies beside it. The login screen needs only atlas 0. */
  getUIPlistPath(index = 0) {
    return `${UI_ROOT}luaGameUI${index}.png`
  }

  /** The interface atlases that this build contains. */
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

  /** The frame name of an effect's picture, without extension. */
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

  /** `type` is one of `IconPathType`. */
  getIconPath(path: string, type: string) {
    return `res/imgs/goods/${path}/${type}`
  }

  getTuJianPath(path: string) {
    return `res/imgs/tuJian/${path}.png`
  }

  getTuJianYaoJingPath(path: string) {
    return `res/imgs/yaoJing/${path}.png`
  }

  /** The frame name of a currency's icon. Some currencies have none. */
  getMoneyPathByType(priceType: number): string | undefined {
    return MONEY_FRAME_BY_PRICE_TYPE[priceType]
  }

  /** A picture that differs between the platforms on which the game is published, such as the login background. */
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

  /** The skill button shows no icon while it is used for talking or collecting. */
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
