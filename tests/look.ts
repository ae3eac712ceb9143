import { relative } from 'node:path'
import { openPage } from './engine/openPage'

/**
 * `npx tsx tests/look.ts shots/alert.ts shots/alert.png 1136 640` photographs what the default function of a file
 * shows, without a login and from the sources as they are. The interface's frames and layouts are loaded. Whatever
 * lies in `shots/` stays out of the repository.
 */
const [file, picture = 'shots/look.png', width = 1136, height = 640] = process.argv.slice(2)
if (!file) throw new Error('Which file shows the panel?')

/** For what comes a moment later: cells, pictures from files. */
const PATIENCE = 800

const { page, complaints, close } = await openPage('/tests/support/panelPage.ts', {
  width: Number(width),
  height: Number(height),
})
await page.waitForFunction('window.show')
await page.evaluate(`show('/${relative('.', file)}')`)
await page.waitForTimeout(PATIENCE)
await page.screenshot({ path: picture })
for (const complaint of complaints) console.error(complaint)
await close()
