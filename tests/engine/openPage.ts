import type { AddressInfo } from 'node:net'
import type { Browser, Page } from 'playwright-core'
import { createServer } from 'vite'
import { launchBrowser } from '../support/launchBrowser'

export interface OpenPage {
  page: Page
  /** The errors and warnings that the page logged, and the errors that it threw. */
  complaints: string[]
  close(): Promise<void>
}

export interface PageOptions {
  width?: number
  height?: number
  /** Pixels of the screen for each pixel of the page. */
  density?: number
  hasTouch?: boolean
}

/** Opens a browser page that runs a script of the tests. The scripts are served from the sources. */
export async function openPage(script: string, options: PageOptions = {}): Promise<OpenPage> {
  const server = await servePage(script)
  let browser: Browser | null = null
  const close = async () => {
    await browser?.close()
    await server.close()
  }
  try {
    browser = await launchBrowser()
    const page = await preparePage(browser, options)
    const complaints: string[] = []
    page.on('console', message => {
      if (['error', 'warning'].includes(message.type())) complaints.push(message.text())
    })
    page.on('pageerror', error => complaints.push(error.stack ?? error.message))
    const { port } = server.httpServer!.address() as AddressInfo
    await page.goto(`http://127.0.0.1:${port}/page`)
    return { page, complaints, close }
  } catch (error) {
    await close()
    throw error
  }
}

async function preparePage(browser: Browser, { width, height, density, hasTouch }: PageOptions) {
  const context = await browser.newContext({
    viewport: { width: width ?? 1136, height: height ?? 640 },
    deviceScaleFactor: density ?? 1,
    hasTouch: hasTouch ?? false,
  })
  const page = await context.newPage()
  // The sources are loaded one by one, and drawn without a graphics card, which takes long on a busy machine.
  page.setDefaultTimeout(120_000)
  return page
}

/** Starts a server that has the sources, and at /page an empty page with the script. */
async function servePage(script: string) {
  const html = `<!doctype html><meta charset="utf-8"><link rel="icon" href="data:,">
<style>html, body, #game { margin: 0; height: 100%; overflow: hidden }</style>
<div id="game"></div><script type="module" src="${script}"></script>`
  const server = await createServer({
    configFile: false,
    logLevel: 'error',
    server: {
      host: '127.0.0.1',
      port: 0,
      hmr: false,
      watch: null,
      // Browsers give precise clocks only to pages with these headers.
      headers: {
        'Cross-Origin-Opener-Policy': 'same-origin',
        'Cross-Origin-Embedder-Policy': 'require-corp',
      },
    },
    cacheDir: '.cache/vite-pages',
    plugins: [
      {
        name: 'page',
        configureServer: ({ middlewares, transformIndexHtml }) => {
          middlewares.use('/page', (_request, response) => {
            response.setHeader('Content-Type', 'text/html')
            void transformIndexHtml('/page', html).then(text => response.end(text))
          })
        },
      },
    ],
  })
  return server.listen()
}
