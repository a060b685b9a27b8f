/** The cameras of the opening pass. */
import { app } from '#platform/engine/App'
import { Camera } from '#platform/engine/render/Camera'
import type { SceneNode } from '#platform/engine/SceneNode'

function canvasChild(name: string): SceneNode | null {
  return app.scene.find('Canvas')?.find(name) ?? null
}

export function passCamera(): Camera | null {
  return canvasChild('CutThroughCamera')?.getComponent(Camera) ?? null
}

/** Switches between the battle's camera and those of the pass. If the scene has none for the pass, the battle's camera stays on. */
export function usePassCameras(wanted: boolean): void {
  const isOn = wanted && passCamera() !== null
  if (wanted && !isOn) console.error('没有找到CutThroughCamera')
  for (const [name, active] of Object.entries({ 'Main Camera': !isOn, CutThroughCamera: isOn, CutThroughUICamera: isOn })) {
    const node = canvasChild(name)
    if (node) node.active = active
  }
}

export function isPassUiCameraOn(): boolean {
  return canvasChild('CutThroughUICamera')?.active ?? false
}
