import { ExtensionType, extensions, type GlRenderingContext, type GlTexture, TextureSource } from 'pixi.js'

/** Longer than the game keeps what nobody holds, in milliseconds. */
export const UNUSED_TIME = 180000

/**
 * A picture file. Its pixels live on the graphics card only; here it waits as the file that it was, and is unpacked
 * again when the card lost it or gave it up unused. Until that is done nothing is seen of it.
 */
export class PictureSource extends TextureSource {
  /** Counts the attempts to unpack it: only the last one counts. */
  private attempts = 0
  /** The card only keeps its place. */
  private isBlank = false

  private constructor(
    private readonly file: Blob,
    private pixels: ImageBitmap | null,
  ) {
    super({ width: pixels!.width, height: pixels!.height, autoGarbageCollect: true })
    this.uploadMethodId = 'picture'
    // Loaded ahead and not shown so far: the file is enough.
    setTimeout(() => this.autoGarbageCollect && this.dropPixels(), UNUSED_TIME)
  }

  static async open(file: Blob) {
    return new PictureSource(file, await createImageBitmap(file))
  }

  /** Whoever shows it now sees it at once. */
  get isReady() {
    return this.pixels !== null || (this.isOnCard() && !this.isBlank)
  }

  /** It will be shown soon: from now on it is ready whenever that happens. */
  wake() {
    this.autoGarbageCollect = false
    if (!this.pixels && !this.isOnCard()) void this.unpack()
  }

  /** It will not be shown for a while: the file is enough. */
  rest() {
    this.autoGarbageCollect = true
    this.attempts++
    this.dropPixels()
    if (this.isOnCard()) this.unload()
  }

  /** Gives the pixels to the graphics card. */
  upload(texture: GlTexture, gl: GlRenderingContext) {
    const { internalFormat, format, type } = texture
    this.isBlank = !this.pixels
    if (this.pixels) gl.texImage2D(gl.TEXTURE_2D, 0, internalFormat, format, type, this.pixels)
    else {
      gl.texImage2D(gl.TEXTURE_2D, 0, internalFormat, 1, 1, 0, format, type, null)
      void this.unpack()
    }
    this.dropPixels()
  }

  private isOnCard() {
    return Object.values(this._gpuData).some(Boolean)
  }

  private async unpack() {
    const attempt = ++this.attempts
    const pixels = await createImageBitmap(this.file)
    if (this.destroyed || attempt !== this.attempts) {
      pixels.close()
      return
    }
    this.pixels = pixels
    this.update()
  }

  private dropPixels() {
    this.pixels?.close()
    this.pixels = null
  }
}

extensions.add({
  extension: { type: ExtensionType.TextureUploaderWebGL, name: 'picture' },
  upload: (source: PictureSource, texture: GlTexture, gl: GlRenderingContext) => source.upload(texture, gl),
})
