import type { FuiComponent } from '#platform/ui/FuiComponent'

/** A way to tell the opening story in the view's box. */
export interface Story {
  canEnd(): boolean
  dispose(): void
}

export interface StoryView {
  readonly view: FuiComponent
  readonly box: FuiComponent
  /** The story has come to its end. */
  ended(): void
}
