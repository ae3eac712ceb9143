import { CommonStaticType } from '../data/CommonStaticType'
import { facade } from './roots'

const UI_ROOT = 'res/GameUI/'
/** The interface has up to this many texture atlases: some are shared, each of the others belongs to one feature. */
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
  1: 'icon/ui_moneyIcon1.png', // diamonds
  2: 'icon/ui_moneyIcon10.png', // bound diamonds
  3: 'icon/ui_moneyIcon2.png', // copper
  6: 'icon/ui_moneyIcon3.png', // honour
}

/** Builds the paths of the game's files from names and ids. Where a path has no extension, the caller appends it. */
export class ResPath {
  getUIDataPath() {
    return `${UI_ROOT}ui.data`
  }

  getUIRoot() {
    return UI_ROOT
  }

  /** The file with the template tables. */
  getTemplatePath() {
    return 'res/data/wubo5.txt'
  }

  /** The file with the longer texts (`DescriptTable`). */
  getDescriptPath() {
    return 'res/data/descriptC.txt'
  }

  /**
   * The picture of one of the interface's texture atlases. Its frame list (.plist) lies beside it. The login screen
   * needs only number 0.
   */
  getUIPlistPath(index = 0) {
    return `${UI_ROOT}luaGameUI${index}.png`
  }

  /** The pictures of the interface's texture atlases that this build contains. */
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

  /** An armature: a figure that is animated by its bones. */
  getAnimation(name: string) {
    return `res/imgs/animas/${name}/${name}`
  }

  /** The folder of a kind of figure (`style_` in `CommonStaticType`). */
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

  /** The picture on a card of the atlas. */
  getTuJianPath(path: string) {
    return `res/imgs/tuJian/${path}.png`
  }

  /** The picture on a fairy card of the atlas. */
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

  /** The picture of a title that players display. */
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

  /** The icon of the skill button with which a player delivers a crystal in the club war. */
  getJiazuWarWalkIconPath() {
    return this.getSkillIconPath(902)
  }
}
