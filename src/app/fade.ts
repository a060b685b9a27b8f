import type { SceneNode } from '#platform/engine/SceneNode'
import { sleep } from '#platform/engine/time'
import { tween } from '#platform/engine/tween'

export function fade(node: SceneNode, opacity: number, seconds: number): Promise<void> {
  return new Promise((done) => tween(node).to(seconds, { opacity }).call(done).start())
}

/** Shows the splash for a second and removes it. `covered` is called as soon as it hides everything. */
export async function fadeSplash(splash: SceneNode, covered = () => {}): Promise<void> {
  await fade(splash, 255, 0.15)
  covered()
  await sleep(1000)
  await fade(splash, 0, 0.25)
  splash.destroy()
}
