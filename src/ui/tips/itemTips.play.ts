import { expect } from 'vitest'
import { play } from '../../../tests/support/play'
import { facade, gameData } from '../../core/roots'
import { QVLabel } from '../widgets/QVLabel'

/** The widths of the text in the tip about an item, and in the window that asks for a number of items. */
const TEXT_WIDTHS = [320, 220]

play('no description of an item breaks a number at the end of a line', async game => {
  await game.enter()
  const broken: string[] = []
  for (const { description } of gameData.allTemplates.itemTemplateList.list.values()) {
    for (const width of TEXT_WIDTHS) {
      const { children } = facade.displayFactory.newRichLabel(width, description, null)
      const lines = children.map(line => (line instanceof QVLabel ? line.text : ''))
      if (lines.some((line, i) => /\d$/.test(line) && /^\d/.test(lines[i + 1] ?? '')))
        broken.push(description)
    }
  }
  expect(broken).toEqual([])
})
