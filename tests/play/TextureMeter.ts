/**
 * Measures how much memory the pictures of a page take, both unpacked and on the graphics card. It must be created
 * before the page loads its first picture.
 */
export class TextureMeter {
  /** The highest sum so far, in bytes. */
  peak = 0
  /** How many textures were drawn before their pictures were loaded, which leaves holes on the screen. */
  holes = 0
  private readonly bytesByOwner = new Map<object, number>()

  constructor() {
    this.watchTextures()
    this.watchUnpackedPictures()
  }

  get bytes() {
    let sum = 0
    for (const size of this.bytesByOwner.values()) sum += size
    return sum
  }

  private record(owner: object, width: number, height: number) {
    this.bytesByOwner.set(owner, width * height * 4)
    this.peak = Math.max(this.peak, this.bytes)
  }

  private watchTextures() {
    const graphics = WebGL2RenderingContext.prototype
    const { texImage2D, deleteTexture } = graphics
    const { bytesByOwner } = this
    const record = this.record.bind(this)
    const countHole = () => this.holes++
    graphics.texImage2D = function (this: WebGL2RenderingContext, ...args: unknown[]) {
      Reflect.apply(texImage2D, this, args)
      const texture = this.getParameter(this.TEXTURE_BINDING_2D) as object | null
      if (!texture) return
      const { width, height, isEmpty } = readUpload(args)
      // For a picture that is not loaded yet, the renderer creates a texture of one empty pixel.
      if (width === 1 && isEmpty) countHole()
      record(texture, width, height)
    } as typeof texImage2D
    graphics.deleteTexture = function (texture) {
      deleteTexture.call(this, texture)
      if (texture) bytesByOwner.delete(texture)
    }
  }

  private watchUnpackedPictures() {
    const unpack = globalThis.createImageBitmap
    const { close } = ImageBitmap.prototype
    const { bytesByOwner } = this
    globalThis.createImageBitmap = (async (file: Blob) => {
      const picture = await unpack(file)
      this.record(picture, picture.width, picture.height)
      return picture
    }) as typeof createImageBitmap
    ImageBitmap.prototype.close = function () {
      bytesByOwner.delete(this)
      close.call(this)
    }
  }
}

/** Reads the size of a texture from the arguments of `texImage2D`. */
function readUpload(args: readonly unknown[]) {
  const picture = args.at(-1) as ImageBitmap | null
  // With six arguments the last one is a picture, which knows its size. The longer form has the size before the pixels.
  if (args.length === 6) return { width: picture!.width, height: picture!.height, isEmpty: false }
  return { width: args[3] as number, height: args[4] as number, isEmpty: !picture }
}
