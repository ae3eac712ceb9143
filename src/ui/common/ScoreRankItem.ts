import { RankRow } from './RankRow'

interface Score {
  rank: number
  nick: string
  score: number
}

/** A row in the score ranking of an event: rank, name and score. */
export class ScoreRankItem extends RankRow {
  constructor() {
    super('hdDaLuanDouFollowItemView.ExportJson', ['rankLabel', 'nameLabel', 'scoreLabel'])
  }

  /** Without a score the row is empty. */
  setData(score?: Score | null) {
    if (score) this.show(score.rank, score.nick, score.score)
    else this.clear()
  }
}
