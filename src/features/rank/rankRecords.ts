import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { nameStr } from '../../net/nameStr'
import { i8, i16, i32, num64, str, u8, wireRecord } from '../../net/wire'
import { styleList } from '../player/PlayerRecords'
import { withPlayerInfo, withTopRankFields } from './rankFigures'

const rankFields = wireRecord({
  /** The player's id, or the club's id in the ranking of clubs. */
  userId: num64,
  rank: u8,
  level: i16,
  career: u8,
  /** Combat power of the player, of his atlas or of his clothes, depending on the ranking. */
  fightValue: i32,
  serverId: i16,
  vipLevel: i16,
  /** The number of members in the ranking of clubs. In other rankings, the stars of the atlas or of the companion. */
  otherStage: i32,
  /** Combat power of the club or of the companion, in the rankings that compare these. */
  otherFight: i32,
  /** The player's name, or the name of the club's leader in the ranking of clubs. */
  userName: nameStr,
  /** The companion's name, in the rankings of companions. */
  petName: str,
  clubName: nameStr,
  xianWei: i32,
})

/**
 * A row of the rank window, and of the races in a server's first days. What its values mean depends on the ranking.
 */
export class RankItemInfo extends withPlayerInfo(withTopRankFields(rankFields, { styles: styleList })) {
  // The ranking of outfits sends its scores in fields that other rankings use for something else.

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

/** The player who has come highest in the demon tower; `record` is the mission that he has reached. */
export class CopyBazhuInfo extends withPlayerInfo(
  wireRecord({ nick: nameStr, record: i32, combat: i32, career: i8, styles: styleList }),
) {}

/** A row in the ranking of the melee. */
export class RankLuanDou2ItemInfo extends withPlayerInfo(
  withTopRankFields(
    wireRecord({ userId: num64, rank: i8, combat: i32, xianwei: i8, score: i32, nick: nameStr }),
    {
      styles: styleList,
    },
  ),
) {
  /** The message does not contain the career, but each career has its own weapons. */
  get career() {
    const weapon = Number(this.styles?.[CommonStaticType.style_Weapon] ?? 0)
    return gameData.allTemplates.itemTemplateList.getItem(weapon)?.needCareer ?? 0
  }
}

/** A row in the ranking of the war of kings. */
export class RankWarOfKingsItemInfo extends withPlayerInfo(
  withTopRankFields(
    wireRecord({
      rank: i8,
      userId: num64,
      serverId: i16,
      level: i16,
      career: i8,
      xianwei: i8,
      score: i32,
      combat: i32,
      /** The player's streak of kills (连斩). */
      lianZhan: i16,
      nick: nameStr,
    }),
    { styles: styleList },
  ),
) {}

/** A row in the ranking of the war of gods. `layer` is the level of the war that the player has reached. */
export class RankWuShenItemInfo extends withPlayerInfo(
  wireRecord({
    userId: num64,
    rank: i8,
    layer: i8,
    career: i8,
    xianwei: i8,
    score: i32,
    combat: i32,
    nick: nameStr,
    styles: styleList,
  }),
) {}

/** A club that has signed up for the club war. Only the first three rows contain the leader. */
export class RankJiazuWarItemInfo extends withPlayerInfo(
  withTopRankFields(wireRecord({ rank: i8, fight: i32, score: i32, playerNum: i16, clubName: nameStr }), {
    nick: nameStr,
    styles: styleList,
    career: i8,
  }),
) {}
