import { FigureTemplateInfo } from '../../../../src/data/templates/FigureTemplateList'
import { filled } from '../../../../src/net/wire'
import { figurePictures } from '../../ids'
import type { Tables } from '../../rows'
import { figureRows } from '../world/figures'

/** Mounts, wings and a pet that the client shows as prizes. Their ids are hard-coded there. */
const prizes: Readonly<Record<number, number>> = {
  3012: figurePictures.goldenDeer,
  3013: figurePictures.cloudTiger,
  5012: figurePictures.flameWings,
  8065: figurePictures.monkeyKing,
}

export default {
  figureTemplateList: Object.entries(prizes).map(([id, picture]) =>
    filled(FigureTemplateInfo, { ...figureRows.find(row => row.id === picture), id: Number(id) }),
  ),
} satisfies Tables
