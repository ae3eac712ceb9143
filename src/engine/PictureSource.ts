import { ExtensionType, extensions, type GlRenderingContext, type GlTexture, TextureSource } from 'pixi.js'

/** Pixels that were not drawn for this long are freed. The game removes pictures without references sooner. */
export const MAX_UNUSED_MS = 180000

/**
 * The texture of a picture file. Its pixels exist only on the GPU; main memory keeps the compressed file. If the GPU
 * has lost or freed the pixels, the file is decoded again, and the picture is invisible until that is done.
 */
export class PictureSource extends TextureSource {
  /** Grows with each decoding, so that the result of an outdated one can be ignored. */
  private decodeCount = 0
  /** Whether the GPU has only an empty texture while the file is decoded. */
  private hasEmptyTexture = false

  private constructor(
    private readonly file: Blob,
    private pixels: ImageBitmap | null,
  ) {
    super({ width: pixels!.width, height: pixels!.height, autoGarbageCollect: true })
    this.uploadMethodId = 'picture'
    // A picture that was loaded ahead and not shown since is kept as a file only.
    setTimeout(() => this.autoGarbageCollect && this.dropPixels(), MAX_UNUSED_MS)
  }

  static async open(file: Blob) {
    return new PictureSource(file, await createImageBitmap(file))
  }

  /** Whether the picture would be visible at once. */
  get isReady() {
    return this.pixels !== null || (this.isOnGpu() && !this.hasEmptyTexture)
  }

  /** Keeps the pixels of a picture that will be shown soon, and decodes them if necessary. */
  keepDecoded() {
    this.autoGarbageCollect = false
    if (!this.pixels && !this.isOnGpu()) void this.decode()
  }

  /** Frees the pixels of a picture that will not be shown for a while. */
  keepOnlyFile() {
    this.autoGarbageCollect = true
    this.decodeCount++
    this.dropPixels()
    if (this.isOnGpu()) this.unload()
  }

  /** Sends the pixels to the GPU, or an empty texture until they are decoded. */
  upload(texture: GlTexture, gl: GlRenderingContext) {
    const { internalFormat, format, type } = texture
    const { pixels } = this
    this.hasEmptyTexture = pixels === null
    if (pixels) {
      gl.texImage2D(gl.TEXTURE_2D, 0, internalFormat, format, type, pixels)
      this.dropPixels()
    } else {
      gl.texImage2D(gl.TEXTURE_2D, 0, internalFormat, 1, 1, 0, format, type, null)
      void this.decode()
    }
  }

  private isOnGpu() {
    return Object.values(this._gpuData).some(Boolean)
  }

  private async decode() {
    const ownCount = ++this.decodeCount
    const pixels = await createImageBitmap(this.file)
    if (this.destroyed || ownCount !== this.decodeCount) {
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
