import { existsSync } from 'node:fs'

/** Drawing everything anew takes too long to happen inside a test. */
export function needContent() {
  if (!existsSync('public/res/files.json'))
    throw new Error('There is no content to play with: npm run content')
}
