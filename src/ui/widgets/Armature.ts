import type { Node } from '../../engine/Node'

/** A figure that moves by its bones. */
export interface Armature extends Node {
  readonly animation: ArmatureAnimation
  getBone(name: string): Bone | null
}

export interface ArmatureAnimation {
  play(name: string): void
  stop(): void
  gotoAndPause(index: number): void
  gotoAndPlay(index: number): void
  /** Told when the animation passes a frame that has a name. */
  setFrameEventCallback(callback: (eventName: string) => void): void
}

/** Shows one of its skins at a time. */
export interface Bone {
  addDisplay(skin: Skin, index: number): void
  changeDisplayByIndex(index: number): void
}

export type Skin = Node

/** What a build with skeletal animation brings along. */
export interface ArmatureRenderer {
  addArmatureFileInfo(picturePath: string, frameListPath: string, descriptionPath: string): void
  removeArmatureFileInfo(descriptionPath: string): void
  /** Of an armature whose files were added. */
  newArmature(name: string): Armature | null
  newSkin(picPath: string): Skin | null
}
