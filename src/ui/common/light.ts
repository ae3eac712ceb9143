import { gameData } from '../../core/roots'
import type { Node } from '../../engine/Node'
import type { Disposable } from '../widgets/Belongings'
import type { QVNode } from '../widgets/QVNode'
import { RotationEffect } from './RotationEffect'
import { showEffect } from './showEffect'

/** The size of the button for which the glow effect was drawn. */
const GLOW_BUTTON_SIZE = { width: 120, height: 55 }
const HALO_PICTURE = 'effect/effect_10.png'
const HALO_SPEED = 5

/** The current glow or halo of each button or box. */
const lightByNode = new WeakMap<Node, Disposable>()

/** Shows or removes a glow around a button, which invites the player to press it. */
export function lightButton(owner: QVNode, name: string, isLit: boolean) {
  setLight(owner, owner.find(name), isLit, makeGlow)
}

/** Shows or removes a rotating halo behind a box or an icon that can be claimed. */
export function lightBox(owner: QVNode, name: string, isLit: boolean) {
  setLight(owner, owner.find(name), isLit, makeHalo)
}

type LightMaker = (owner: QVNode, place: Node) => Disposable | null

function setLight(owner: QVNode, place: Node, isLit: boolean, make: LightMaker) {
  const current = lightByNode.get(place)
  if (isLit === (current !== undefined)) return
  owner.drop(current)
  lightByNode.delete(place)
  const light = isLit ? make(owner, place) : null
  if (light) lightByNode.set(place, light)
}

function makeGlow(owner: QVNode, button: Node) {
  console.log('按钮特效')
  const { width, height } = button
  const { BTN_EFFECT } = gameData.allTemplates.effectTemplateList
  const glow = showEffect(owner, button, BTN_EFFECT, { x: width / 2, y: height / 2 })
  const scale = glow?.info?.scale ?? 1
  glow?.setScaleX((scale * width) / GLOW_BUTTON_SIZE.width)
  glow?.setScaleY((scale * height) / GLOW_BUTTON_SIZE.height)
  return glow
}

function makeHalo(owner: QVNode, box: Node) {
  const halo = owner.own(new RotationEffect(HALO_PICTURE, HALO_SPEED))
  const { anchorPoint, width, height } = box
  const centerX = box.x + (0.5 - anchorPoint.x) * width * box.scaleX
  const centerY = box.y + (0.5 - anchorPoint.y) * height * box.scaleY
  halo.move(centerX, centerY)
  addBehind(box, halo)
  return halo
}

/**
 * Adds a node right behind another one. Nodes with the same z-order are drawn in the order in which they were added. So
 * the other node, and all in front of it, are added again after the new one.
 */
function addBehind(front: Node, added: Node) {
  const { parent, zOrder } = front
  if (!parent) return
  const nodesInFront = parent.children
    .slice(parent.children.indexOf(front))
    .filter(node => node.zOrder === zOrder)
  parent.addChild(added, zOrder)
  for (const node of nodesInFront) parent.addChild(node)
}
