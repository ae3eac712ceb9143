import { CommonStaticType } from '../../../../src/data/CommonStaticType'
import { PropertyType } from '../../../../src/data/PropertyType'
import { TuJianTemplateInfo } from '../../../../src/data/templates/TuJianTemplateList'
import { fashionRow, type Look } from '../../fashions'
import {
  atlasPictures,
  effects,
  fairyPictures,
  fashions,
  figurePictures,
  icons,
  items,
  monsters,
  soulStoneId,
} from '../../ids'
import { rows, type Tables } from '../../rows'
import { openPanel } from '../../triggers'

const {
  style_fashion_cloth: CLOTH,
  style_fashion_horse: MOUNT,
  style_fashion_wing: WING,
  style_fashion_pet: PET,
  style_fashion_faBao: TREASURE,
  style_fashion_zhengLing: SPIRIT,
  style_fashion_shenJian: SWORD,
  style_fashion_foot: FOOT,
} = CommonStaticType

const companionOutfits = [
  fashionRow(fashions.deer, MOUNT, {
    name: '碧落灵鹿',
    icon: icons.deerSkin,
    figure: figurePictures.jadeDeer,
  }),
  fashionRow(fashions.tiger, MOUNT, {
    name: '云霄白虎',
    icon: icons.tigerSkin,
    figure: figurePictures.cloudTiger,
    propertyFactor: 2,
  }),
  fashionRow(fashions.crane, WING, {
    name: '仙鹤羽',
    icon: icons.wingFeather,
    figure: figurePictures.jadeWings,
  }),
  fashionRow(fashions.phoenix, WING, {
    name: '焚天凤羽',
    icon: icons.phoenixSkin,
    figure: figurePictures.flameWings,
    propertyFactor: 2,
  }),
  fashionRow(fashions.dragonling, PET, {
    name: '碧水小龙',
    icon: icons.dragonSkin,
    figure: figurePictures.blueDragonling,
  }),
  fashionRow(fashions.sparrow, PET, {
    name: '朱雀雏',
    icon: icons.sparrowSkin,
    figure: figurePictures.fireSparrow,
    propertyFactor: 2,
  }),
  fashionRow(fashions.monkeyKing, PET, {
    name: '齐天大圣',
    icon: icons.monkeySoul,
    figure: figurePictures.monkeyKing,
    item: items.monkeySoul,
    propertyFactor: 4,
  }),
  fashionRow(fashions.gourd, TREASURE, {
    name: '七宝葫芦',
    icon: icons.treasureGourd,
    figure: effects.treasures[2],
  }),
  fashionRow(fashions.runes, SPIRIT, {
    name: '八荒阵',
    icon: icons.spiritDisc,
    figure: effects.arraySpirits[2],
  }),
  fashionRow(fashions.frostSword, SWORD, {
    name: '寒霜剑影',
    icon: icons.bladeEdge,
    figure: effects.divineSwords[2],
  }),
  fashionRow(fashions.lotusSteps, FOOT, {
    name: '莲影仙踪',
    icon: icons.footLotus,
    figure: effects.footPrints[2],
  }),
]

/** The type of a god weapon determines the effects of the skills that a character uses with it. */
const godWeapons = (
  [
    ['金箍棒', figurePictures.godCudgel],
    ['火云刀', figurePictures.godBlade],
    ['开天斧', figurePictures.godAxe],
  ] as const
).map(([name, figure], i) =>
  fashionRow(fashions.godWeapons[i], i + 1, {
    name,
    icon: icons.godIron,
    figure,
    item: items.godIron,
    propertyFactor: 4,
    whereToGet: openPanel('popupPersonBossPanel', { caption: '挑战BOSS' }),
  }),
)

/** Each card of the atlas has soul stones of its own, which pay for its stars. */
const atlasCard = (templateId: number, type: number, look: Look) =>
  fashionRow(templateId, type, {
    item: soulStoneId(templateId),
    pieces: 1,
    whereToGet: openPanel('popupShenjiangBossPanel', { caption: '挑战神将' }),
    ...look,
  })

const monsterCards = (type: number, kinds: readonly { name: string; picture: number }[]) =>
  kinds.map(({ name, picture }, i) =>
    atlasCard(type * 10 + i, type, { name, icon: icons.ticket, figure: picture, propertyFactor: i + 1 }),
  )

const pictureCards = (type: number, names: readonly string[], pictures: readonly string[]) =>
  names.map((name, i) => atlasCard(type * 10 + i, type, { name, icon: pictures[i], propertyFactor: i + 2 }))

const { style_shenJiang, style_moWang, style_xianZun, style_shangGuShenBing, style_tianShenBaoWu } =
  CommonStaticType

export const atlasCards = [
  ...monsterCards(style_shenJiang, [
    monsters.caveGolem,
    monsters.stoneGolem,
    monsters.foxSpirit,
    monsters.clubBoss1,
    monsters.clubBoss2,
    monsters.fairy,
  ]),
  ...monsterCards(style_moWang, [monsters.greyWolf, monsters.caveGhost, monsters.bullKing]),
  ...monsterCards(style_xianZun, [monsters.bambooSprite, monsters.foxQueen]),
  ...pictureCards(style_shangGuShenBing, ['盘古斧', '射日弓', '东皇钟'], atlasPictures.weapons),
  ...pictureCards(style_tianShenBaoWu, ['昆仑镜', '星辰幡', '宝莲灯'], atlasPictures.treasures),
]

const FAIRIES = ['花妖', '水灵', '月仙', '雪女', '火凤', '风灵', '雷姬', '星娥', '云裳']

export const fairies = FAIRIES.map((name, i) =>
  atlasCard(CommonStaticType.style_tuJianYaoJing * 10 + i, CommonStaticType.style_tuJianYaoJing, {
    name,
    icon: fairyPictures[i + 1],
    propertyFactor: i + 1,
    whereToGet: openPanel('popupYaoJing', { caption: '每日首充' }),
  }),
)

/**
 * The bonuses of an atlas page or of an outfit set. For a page, a threshold is the number of stars that every card
 * needs. For a set, it is the number of pieces that the player needs.
 */
const bonusSteps = (thresholds: readonly number[], propertyId: number, value: number) =>
  thresholds.map((threshold, i) => [threshold, propertyId, value * (i + 1)])

const atlasRows = rows(TuJianTemplateInfo, [
  ...['神将', '魔王', '仙尊', '上古神兵', '天神宝物'].map((name, i) => ({
    id: style_shenJiang + i,
    type: 1,
    name,
    iconPath: atlasPictures.tabs[i],
    propertyList: bonusSteps([1, 3, 5, 10], PropertyType.PU_GONG, 200),
    deploy: [openPanel('popupShenjiangBossPanel', { caption: '挑战神将' })],
  })),
  {
    id: 1,
    type: 2,
    name: '碧落',
    iconPath: atlasPictures.tabs[5],
    fashionIdList: [
      [CLOTH, fashions.jadeRobe, fashions.jadeDress],
      [MOUNT, fashions.deer, fashions.deer],
      [WING, fashions.crane, fashions.crane],
      [PET, fashions.dragonling, fashions.dragonling],
    ],
    propertyList: bonusSteps([1, 2, 4], PropertyType.SHENG_MING, 1000),
    deploy: [openPanel('popupShopPanel', { caption: '前往商城' })],
  },
  {
    id: 2,
    type: 2,
    name: '焚天',
    iconPath: atlasPictures.tabs[6],
    fashionIdList: [
      [CLOTH, fashions.crimsonRobe, fashions.crimsonDress],
      [MOUNT, fashions.tiger, fashions.tiger],
      [WING, fashions.phoenix, fashions.phoenix],
      [PET, fashions.sparrow, fashions.sparrow],
    ],
    propertyList: bonusSteps([1, 2, 4], PropertyType.PU_GONG, 300),
    deploy: [openPanel('popupShopPanel', { caption: '前往商城' })],
  },
])

export default {
  fashionTemplateList: [...companionOutfits, ...godWeapons, ...atlasCards, ...fairies],
  tuJianTemplateList: atlasRows,
} satisfies Tables
