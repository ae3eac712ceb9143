import { existsSync } from 'node:fs'

/** Fails if the game's content is not built yet. Building it takes too long for a test. */
export function needContent() {
  if (!existsSync('public/res/files.json'))
    throw new Error('There is no content to play with: npm run content')
}
