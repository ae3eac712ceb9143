import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import type { Tables } from '../../rows'
import { openPanel } from '../../steps'
import { thing } from '../../things'

export default {
  itemTemplateList: [
    thing(items.bountyTicket, CategoryType.ACTIVITY, '悬赏令', icons.ticket, '天宫悬赏的凭证。', {
      quality: 3,
      use: openPanel('popupTGXSPanel'),
    }),
  ],
} satisfies Tables
