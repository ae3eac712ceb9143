import { startCanvas } from '../../src/engine/canvas'
import { TestScene } from './TestScene'

const scene = new TestScene()
await startCanvas(document.querySelector<HTMLElement>('#game')!, scene)
Object.assign(window, { scene })
