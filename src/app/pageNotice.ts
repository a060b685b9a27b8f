/** The page's own notice. It is defined in index.html, so that it works when nothing else has loaded. */
import { app } from '#platform/engine/App'
import { Renderable } from '#platform/engine/render/Renderable'
import type { SceneNode } from '#platform/engine/SceneNode'
import { globals } from '#platform/util/globals'

/** Shows a notice above the game, with a button that loads everything anew. Without a text it removes the notice. */
export function pageNotice(text?: string): void {
  app.offFrame(removeWhenDrawn)
  globals.lookup<typeof pageNotice>('pageNotice')?.(text)
}

/** Leaves the notice where it is until the game shows something: the files of its first pictures may be late, or never come. */
export function leaveNoticeUntilDrawn(): void {
  app.onFrame(removeWhenDrawn)
}

function removeWhenDrawn(): void {
  if (showsAnything(app.scene.root)) pageNotice()
}

function showsAnything(node: SceneNode): boolean {
  return node.active && node.opacity > 0 && (node.getComponent(Renderable) !== null || node.children.some(showsAnything))
}
