import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

test('boot.js can be read by browsers that are too old for the game', () => {
  const script = readFileSync('public/boot.js', 'utf8')
  const newer = /=>|`|\?\.|\?\?|\.{3}|,\s*\)|\b(const|let|class|async|await|of)\b/
  expect(script.replace(/\/\/.*/g, '').match(newer)).toBeNull()
})
