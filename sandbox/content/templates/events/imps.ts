import { AwardTemplateInfo } from '../../../../src/data/templates/AwardTemplateList'
import { byRank, copper } from '../../awards'
import { eventMonsters } from '../../eventWorld'
import { items } from '../../ids'
import { rows, type Tables } from '../../rows'

const IMP_BOXES = 7
const { leafImp, furImp, stoneImp } = eventMonsters
const prizes = [copper(40000), [items.strengthStone, 10], [items.silverBox, 2]] as const

/** A box opens with so many of each kind; it holds one thing, more of it for each immortal rank. */
export default {
  awardTemplateList: rows(
    AwardTemplateInfo,
    [20, 45, 80].map((count, i) => ({
      id: IMP_BOXES * 100 + i + 1,
      type: IMP_BOXES,
      condition: [leafImp, furImp, stoneImp].map(({ id }) => `${id},${count}`).join('|'),
      awardList: byRank([[...prizes[i]!]]).flat(),
    })),
  ),
} satisfies Tables
