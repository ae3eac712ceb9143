import { RankRow } from './RankRow'

interface Score {
  rank: number
  nick: string
  score: number
}

/** A row of the scores of an event. */
export class ScoreRankItem extends RankRow {
  constructor() {
    super('hdDaLuanDouFollowItemView.ExportJson', ['rankLabel', 'nameLabel', 'scoreLabel'])
  }

  /** Nobody empties the row. */
  setData(score?: Score | null) {
    if (score) this.show(score.rank, score.nick, score.score)
    else this.clear()
  }
}
