import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { fileServer } from '../../sandbox/server/fileServer'
import { launchBrowser } from '../support/launchBrowser'
import { needContent } from '../support/needContent'
import { bundlePlay } from './bundlePlay'

/** How long a page may take for a command. A busy machine is slow. */
const COMMAND_TIMEOUT_MS = 120_000

interface PlayPage {
  width: number
  height: number
  /** Pixels of the screen for each pixel of the page. */
  density?: number
  takePicture?(name: string): Promise<unknown>
}

/** Starts a browser whose pages can run the plays of a file, with the client and its server in the same page. */
export async function openPlay(file: string, complain: (text: string) => void) {
  needContent()
  const [{ files, locate }, browser] = await Promise.all([bundlePlay(file), launchBrowser()])
  const server = createServer(fileServer(files))
  await new Promise<void>(started => server.listen(0, '127.0.0.1', started))
  const { port } = server.address() as AddressInfo

  const openPage = async ({ width, height, density = 1, takePicture = async () => {} }: PlayPage) => {
    const viewport = { width, height }
    const page = await browser.newPage({ viewport, deviceScaleFactor: density, bypassCSP: true })
    page.setDefaultTimeout(COMMAND_TIMEOUT_MS)
    page.on('pageerror', error => complain(locate(error.stack ?? error.message)))
    page.on('console', message => {
      const isOwnMessage = !message.text().includes('GL Driver Message')
      if (isOwnMessage && ['error', 'warning'].includes(message.type())) complain(locate(message.text()))
    })
    await page.exposeFunction('takePicture', takePicture)
    await page.addInitScript('onerror = onunhandledrejection = () => { isLoaded = true }')
    /** Loads the page anew, and waits until it knows its tests. */
    const load = async () => {
      await page.goto(`http://127.0.0.1:${port}/`)
      // This polls by time, because `Canvas` has replaced the page's animation frames.
      await page.waitForFunction('window.isLoaded', undefined, { polling: 50 })
    }
    /** Calls a function of the page and returns its result. */
    const call = async <T>(name: string, ...args: unknown[]) => {
      try {
        return await page.evaluate<T>(`${name}(...${JSON.stringify(args)})`)
      } catch (error) {
        complain(locate((error as Error).stack ?? ''))
      }
    }
    return { page, load, call }
  }

  const close = async () => {
    await browser.close()
    server.close()
  }
  return { openPage, close }
}

export type Play = Awaited<ReturnType<typeof openPlay>>
