import { NewlyGuideTemplateInfo } from '../../../../src/data/templates/NewlyGuideTemplateList'
import { npcs } from '../../ids'
import { rows, type Tables } from '../../rows'

/** Walking to an NPC. */
const WALK = 3

/** The first steps follow the opening talk and the welcome gift. */
const newlyGuideRows = rows(NewlyGuideTemplateInfo, [
  { id: 53, x: 480, y: 320, callbackType: WALK, param: [npcs.elder.id] },
  { id: 54, x: 480, y: 320, callbackType: WALK, param: [npcs.elder.id] },
])

export default { newlyGuideTemplateList: newlyGuideRows } satisfies Tables
