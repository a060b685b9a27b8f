/** Classes by name, and the frame's step in which components start and update. */
import type { NodeComponent } from '#platform/engine/NodeComponent'

type AnyClass = abstract new (...args: never[]) => object

const classes = new Map<string, AnyClass>()

/** For those who know a class by its name only: `addComponent('H5Main')`. */
export function registerClass(name: string, type: AnyClass): void {
  classes.set(name, type)
}

export function classNamed(name: string): AnyClass | null {
  return classes.get(name) ?? null
}

export function enterFrames(_component: NodeComponent): void {}
export function leaveFrames(_component: NodeComponent): void {}
