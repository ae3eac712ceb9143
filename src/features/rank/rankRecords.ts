import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { nameText } from '../../net/nameText'
import { i8, i16, i32, num64, str, u8, wireRecord } from '../../net/wire'
import { styleList } from '../player/PlayerRecords'
import { figured, withTopFields } from './rankFigures'

const rankFields = wireRecord({
  /** Of the player, in the ranking of clubs the club's. */
  userId: num64,
  rank: u8,
  level: i16,
  career: u8,
  /** What players, the atlas and clothes are ranked by. */
  fightValue: i32,
  serverId: i16,
  vipLevel: i16,
  /** Members of the club, stars of the atlas or of the advance system. */
  otherStage: i32,
  /** Strength of the club or of the advance system. */
  otherFight: i32,
  /** In the ranking of clubs the leader's. */
  userName: nameText,
  /** What the player has of the ranked advance system. */
  petName: str,
  clubName: nameText,
  xianWei: i32,
})

/** A row of the rank window and of the races. What its values say depends on the ranking. */
export class RankItemInfo extends figured(withTopFields(rankFields, { styles: styleList })) {
  // The scores in the ranking of fashions

  get riderValue() {
    return this.otherFight
  }

  get petValue() {
    return this.otherStage
  }

  get wingValue() {
    return this.xianWei
  }

  get fashionValue() {
    return this.fightValue
  }
}

/** Who has come highest in the demon tower, and the mission that he has reached. */
export class CopyBazhuInfo extends figured(
  wireRecord({ nick: nameText, record: i32, combat: i32, career: i8, styles: styleList }),
) {}

/** A place in the melee. */
export class RankLuanDou2ItemInfo extends figured(
  withTopFields(
    wireRecord({ userId: num64, rank: i8, combat: i32, xianwei: i8, score: i32, nick: nameText }),
    {
      styles: styleList,
    },
  ),
) {
  /** Nobody tells it, but each career has weapons of its own. */
  get career() {
    const weapon = Number(this.styles?.[CommonStaticType.style_Weapon] ?? 0)
    return gameData.allTemplates.itemTemplateList.getItem(weapon)?.needCareer ?? 0
  }
}

export class RankWarOfKingsItemInfo extends figured(
  withTopFields(
    wireRecord({
      rank: i8,
      userId: num64,
      serverId: i16,
      level: i16,
      career: i8,
      xianwei: i8,
      score: i32,
      combat: i32,
      lianZhan: i16,
      nick: nameText,
    }),
    { styles: styleList },
  ),
) {}

/** A place in a layer of the war of gods. */
export class RankWuShenItemInfo extends figured(
  wireRecord({
    userId: num64,
    rank: i8,
    layer: i8,
    career: i8,
    xianwei: i8,
    score: i32,
    combat: i32,
    nick: nameText,
    styles: styleList,
  }),
) {}

/** A club that has signed up for the war of clubs; of the first three the leader is known. */
export class RankJiazuWarItemInfo extends figured(
  withTopFields(wireRecord({ rank: i8, fight: i32, score: i32, playerNum: i16, clubName: nameText }), {
    nick: nameText,
    styles: styleList,
    career: i8,
  }),
) {}
