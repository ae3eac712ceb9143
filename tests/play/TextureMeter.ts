/** Counts what pictures take of a page's memory, from its first moment on: on the graphics card and unpacked before. */
export class TextureMeter {
  /** In bytes, at once. */
  peak = 0
  /** Pictures that were drawn before they were there. */
  holes = 0
  private readonly sizes = new Map<object, number>()

  constructor() {
    this.watchCard()
    this.watchUnpacking()
  }

  get bytes() {
    let sum = 0
    for (const size of this.sizes.values()) sum += size
    return sum
  }

  private set(holder: object, width: number, height: number) {
    this.sizes.set(holder, width * height * 4)
    this.peak = Math.max(this.peak, this.bytes)
  }

  private watchCard() {
    const card = WebGL2RenderingContext.prototype
    const { texImage2D, deleteTexture } = card
    const { sizes } = this
    const set = this.set.bind(this)
    const countHole = () => this.holes++
    card.texImage2D = function (this: WebGL2RenderingContext, ...given: unknown[]) {
      Reflect.apply(texImage2D, this, given)
      const texture = this.getParameter(this.TEXTURE_BINDING_2D) as object | null
      if (!texture) return
      const picture = given.at(-1) as ImageBitmap | null
      const [width, height] =
        given.length === 6 ? [picture!.width, picture!.height] : (given.slice(3, 5) as [number, number])
      if (width === 1 && !picture) countHole()
      set(texture, width, height)
    } as typeof texImage2D
    card.deleteTexture = function (texture) {
      deleteTexture.call(this, texture)
      if (texture) sizes.delete(texture)
    }
  }

  private watchUnpacking() {
    const unpack = globalThis.createImageBitmap
    const { close } = ImageBitmap.prototype
    const { sizes } = this
    globalThis.createImageBitmap = (async (file: Blob) => {
      const picture = await unpack(file)
      this.set(picture, picture.width, picture.height)
      return picture
    }) as typeof createImageBitmap
    ImageBitmap.prototype.close = function () {
      sizes.delete(this)
      close.call(this)
    }
  }
}
