import { type FileDevice, OutOfReach } from './Files'
import { PictureSource } from './PictureSource'

/** The build writes it: the paths of all shipped files. */
const LIST = 'res/files.json'

/** Shipped files from the web server that served the page. */
export class WebFiles implements FileDevice {
  private constructor(private readonly shipped: ReadonlySet<string> | null) {}

  static async open() {
    try {
      const bytes = await download(LIST)
      return new WebFiles(new Set(JSON.parse(new TextDecoder().decode(bytes)) as string[]))
    } catch (error) {
      console.error(`${LIST} cannot be loaded, so every file is taken to exist:`, error)
      return new WebFiles(null)
    }
  }

  read(path: string) {
    return download(path)
  }

  exists(path: string) {
    return this.shipped?.has(path) ?? true
  }

  decode(bytes: Uint8Array) {
    return PictureSource.open(new Blob([bytes as Uint8Array<ArrayBuffer>]))
  }
}

async function download(path: string) {
  const answer = await fetch(path).catch((error: Error) => {
    throw new OutOfReach(error.message)
  })
  const reason = `the server answers ${answer.status}`
  if (answer.status >= 500) throw new OutOfReach(reason)
  if (!answer.ok) throw new Error(reason)
  return new Uint8Array(await answer.arrayBuffer())
}
