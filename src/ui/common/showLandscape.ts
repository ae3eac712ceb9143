import { Frame } from '../../engine/Frame'
import type { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'

/**
 * Fills a group of the layout with a picture that is too wide for it. The picture is as high as the group, and its sides
 * are cut off. `shift` moves it to the right, in points.
 */
export function showLandscape(owner: QVNode, place: string, path: string, shift = 0) {
  const group = owner.find(place)
  const picture = owner.put(place, new QVSprite())
  picture.setPosition(group.width / 2, group.height / 2)
  owner.showPicture(picture, path, () => {
    const whole = picture.getSpriteFrame()
    if (!whole) return
    const scale = group.height / whole.height
    const width = group.width / scale
    const x = (whole.width - width) / 2 - shift / scale
    // Unlike a clipping node, a part of the texture does not split the batch of drawings.
    const rect = { x, y: 0, width, height: whole.height }
    picture.setSpriteFrame(new Frame(whole.name, whole.texture, { rect }))
    picture.setScale(scale)
  })
}
