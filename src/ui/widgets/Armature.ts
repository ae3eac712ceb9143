import type { Node } from '../../engine/Node'

/** A figure with skeletal animations. */
export interface Armature extends Node {
  readonly animation: ArmatureAnimation
  getBone(name: string): Bone | null
}

export interface ArmatureAnimation {
  play(name: string): void
  stop(): void
  gotoAndPause(index: number): void
  gotoAndPlay(index: number): void
  /** The callback receives the name of each named frame that the animation passes. */
  setFrameEventCallback(callback: (eventName: string) => void): void
}

/** A bone can have several skins and shows one of them. */
export interface Bone {
  addDisplay(skin: Skin, index: number): void
  changeDisplayByIndex(index: number): void
}

export type Skin = Node

/** The skeletal animation library, which only some builds have. */
export interface ArmatureRenderer {
  addArmatureFileInfo(picturePath: string, frameListPath: string, descriptionPath: string): void
  removeArmatureFileInfo(descriptionPath: string): void
  /** The files of the armature must have been added before. */
  newArmature(name: string): Armature | null
  newSkin(picPath: string): Skin | null
}
