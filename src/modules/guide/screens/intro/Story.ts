import type { FuiComponent } from '#platform/ui/FuiComponent'

/** The opening story, as a film or as moving figures. It plays in the box of its view. */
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
