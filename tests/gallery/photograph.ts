import { openPage } from '../engine/openPage'

/** Takes a picture of each sheet in the gallery, or only of those named. Returns the errors of the page. */
export async function photographGallery(names?: readonly string[]) {
  const { page, complaints, close } = await openPage('/tests/gallery/page.ts', { width: 1704, height: 960 })
  const ready = () => page.waitForFunction('window.sheets')
  await ready()
  for (const name of names ?? (await page.evaluate<string[]>('Object.keys(sheets)'))) {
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
