import { AwardTemplateInfo, AwardType } from '../../../../src/data/templates/AwardTemplateList'
import { byImmortalRank, copper } from '../../awards'
import { eventMonsters } from '../../eventWorld'
import { items } from '../../ids'
import { rows, type Tables } from '../../rows'

const { leafImp, furImp, stoneImp } = eventMonsters
const boxPrizes = [copper(40000), [items.strengthStone, 10], [items.silverBox, 2]] as const

/**
 * The boxes of the imp hunt. Each opens when the player has caught enough imps of every kind, and contains more for
 * higher immortal ranks.
 */
export default {
  awardTemplateList: rows(
    AwardTemplateInfo,
    [20, 45, 80].map((count, i) => ({
      id: AwardType.impHunt * 100 + i + 1,
      type: AwardType.impHunt,
      condition: [leafImp, furImp, stoneImp].map(({ id }) => `${id},${count}`).join('|'),
      awardList: byImmortalRank([[...boxPrizes[i]!]]).flat(),
    })),
  ),
} satisfies Tables
