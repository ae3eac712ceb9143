import { gameData } from '../../core/roots'
import type { Node } from '../../engine/Node'
import type { Disposable } from '../widgets/Belongings'
import type { QVNode } from '../widgets/QVNode'
import { RotationEffect } from './RotationEffect'
import { showEffect } from './showEffect'

/** The button for which the effect is drawn. */
const BUTTON = { width: 120, height: 55 }
const HALO = 'effect/effect_10.png'
const HALO_SPEED = 5

const lights = new WeakMap<Node, Disposable>()

/** Lights a button that has something to give. */
export function lightButton(owner: QVNode, name: string, isLit: boolean) {
  light(owner, owner.find(name), isLit, makeGlow)
}

/** Turns a halo behind a box or an icon that can be taken. */
export function lightBox(owner: QVNode, name: string, isLit: boolean) {
  light(owner, owner.find(name), isLit, makeHalo)
}

type Maker = (owner: QVNode, place: Node) => Disposable | null

function light(owner: QVNode, place: Node, isLit: boolean, make: Maker) {
  const known = lights.get(place)
  if (isLit === (known !== undefined)) return
  owner.drop(known)
  lights.delete(place)
  const made = isLit ? make(owner, place) : null
  if (made) lights.set(place, made)
}

function makeGlow(owner: QVNode, button: Node) {
  console.log('按钮特效')
  const { width, height } = button
  const { BTN_EFFECT } = gameData.allTemplates.effectTemplateList
  const glow = showEffect(owner, button, BTN_EFFECT, { x: width / 2, y: height / 2 })
  const scale = glow?.info?.scale ?? 1
  glow?.setScaleX((scale * width) / BUTTON.width)
  glow?.setScaleY((scale * height) / BUTTON.height)
  return glow
}

/** Behind the box, and whatever stands in front of that. */
function makeHalo(owner: QVNode, box: Node) {
  const halo = owner.own(new RotationEffect(HALO, HALO_SPEED))
  const { anchorPoint, width, height, parent, zOrder } = box
  const right = (0.5 - anchorPoint.x) * width * box.scaleX
  const up = (0.5 - anchorPoint.y) * height * box.scaleY
  halo.move(box.x + right, box.y + up)
  if (!parent) return halo
  const front = parent.children.slice(parent.children.indexOf(box)).filter(node => node.zOrder === zOrder)
  parent.addChild(halo, zOrder)
  for (const node of front) parent.addChild(node)
  return halo
}
