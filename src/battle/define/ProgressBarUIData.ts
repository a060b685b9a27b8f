export enum BarRemoval {
  /** The user's entry, when it has the same key. */
  ENTRY = 1,
  ALL = 2,
}

/** Adds, updates or removes an entry of the action bar or the coffer bar. Each user has one; the viewed role's is shown. */
export interface ProgressBarUIData {
  userId?: string | number
  /** A bar kind of `CombatDefine`, followed by the key or uid of what it is about. Another key begins an empty bar. */
  key?: string
  /** Percent at the start; from there the bar grows by itself. */
  progress?: number
  /** The bar's look. */
  type?: number
  /** ms for 0 to 100. */
  totalTime?: number
  /** Plays while the entry is shown. */
  soundId?: number | string
  /** Battle ms. */
  startTime?: number
  /** Whether the bar keeps its look whatever statuses the role has. */
  ignoreStatus?: boolean
  /** Whether the entry is removed when it reaches 100. */
  autoRemove?: boolean
  isRemove?: BarRemoval
  /** Coffer bar only: the colour of its look. */
  cofeBox?: number
}
