import { openPage } from '../engine/openPage'

/** Takes pictures of these sheets of the gallery, or of all without names. Returns the errors of the page. */
export async function photographGallery(names: readonly string[]) {
  const { page, complaints, close } = await openPage('/tests/gallery/page.ts', { width: 1704, height: 960 })
  const ready = () => page.waitForFunction('window.sheets')
  await ready()
  const allNames = await page.evaluate<string[]>('Object.keys(sheets)')
  for (const name of names.length > 0 ? names : allNames) {
    await page.evaluate(`sheets.${name}()`)
    await page.waitForTimeout(100)
    await page.screenshot({ path: `shots/${name}.png` })
    console.log(`shots/${name}.png`)
    await page.reload()
    await ready()
  }
  await close()
  return complaints
}
