import type { FuiObject } from '#platform/ui/FuiObject'

export type EdgeX = 'left' | 'center' | 'right'
export type EdgeY = 'top' | 'middle' | 'bottom'
/** Edges: mine, then the target's. */
export type RelationKind = 'size' | 'width' | 'height' | `${EdgeX}-${EdgeX}` | `${EdgeY}-${EdgeY}`

function edgePairs(axis: 'x' | 'y', names: EdgeX[] | EdgeY[]) {
  return names.flatMap((mine, i) => names.map((theirs, k) => [`${mine}-${theirs}`, { axis, mine: i / 2, theirs: k / 2 }] as const))
}

/** What each kind of relation between edges means, worked out once: a screen adds hundreds. */
const EDGES = Object.fromEntries([...edgePairs('x', ['left', 'center', 'right']), ...edgePairs('y', ['top', 'middle', 'bottom'])])

/** Keeps the distance between an edge of an object and an edge of the target; edges are fractions of the length. */
interface Hold {
  kind: RelationKind
  percent: boolean
  mine: number
  theirs: number
  /** How far the owner's length would lie below 0, where it stays until the target has grown by as much again. */
  missing: number
}

/** What one object follows of one target. */
interface Follow {
  owner: FuiObject
  target: FuiObject
  width: Hold | null
  height: Hold | null
  x: Hold | null
  y: Hold | null
}

/** A change of a target along one axis. */
interface Change {
  /** The target's near edge where the follower's place counts, and how far it moved. */
  start: number
  moved: number
  from: number
  to: number
}

const AXES = { size: ['width', 'height'], width: ['width'], height: ['height'] } as const

function still(): Change {
  return { start: 0, moved: 0, from: 0, to: 0 }
}

/** How far something at `at` moves when it keeps its distance under that change. */
function follow(hold: Hold, change: Change, at: number): number {
  if (!hold.percent) return change.moved + hold.theirs * (change.to - change.from)
  // A target that had no length says nothing about proportions.
  const ratio = change.from > 0 ? change.to / change.from : 1
  return change.start + (at - (change.start - change.moved)) * ratio - at
}

function resized(hold: Hold | null, change: Change, length: number): number {
  if (!hold) return length
  if (hold.percent) return change.from > 0 ? (length * change.to) / change.from : length
  const due = length + change.to - change.from - (length === 0 ? hold.missing : 0)
  hold.missing = Math.max(0, -due)
  return Math.max(0, due)
}

/**
 * What an object follows, and what follows it. Followers take over the target's changes, so offsets stay;
 * nothing is moved when a relation is added.
 */
export class FuiRelations {
  private follows: Follow[] = []
  private followers: Follow[] = []
  /** True while followers are told, so that a ring of relations doesn't move the owner again. */
  private telling = false

  constructor(private readonly owner: FuiObject) {}

  static of(object: FuiObject): FuiRelations {
    object.fuiRelations ??= new FuiRelations(object)
    return object.fuiRelations
  }

  add(target: FuiObject, kind: RelationKind, percent: boolean): void {
    if (target === this.owner || target.isDisposed) return
    let follow = this.follows.find((one) => one.target === target)
    if (!follow) {
      follow = { owner: this.owner, target, width: null, height: null, x: null, y: null }
      this.follows.push(follow)
      const theirs = FuiRelations.of(target)
      theirs.followers = [...theirs.followers, follow]
    }
    if (kind === 'size' || kind === 'width' || kind === 'height') {
      for (const axis of AXES[kind]) follow[axis] = { kind, percent, mine: 0, theirs: 0, missing: 0 }
      return
    }
    const { axis, mine, theirs } = EDGES[kind]
    follow[axis] = { kind, percent, mine, theirs, missing: 0 }
  }

  /** The owner follows nothing any more. */
  clear(): void {
    for (const follow of this.follows) follow.target.fuiRelations?.forget(follow)
    this.follows = []
  }

  /** Nothing follows the owner any more either. */
  dispose(): void {
    this.clear()
    for (const follow of this.followers) {
      const of = follow.owner.fuiRelations
      if (of) of.follows = of.follows.filter((one) => one !== follow)
    }
    this.followers = []
  }

  /** Does the owner's place or length along that axis depend on the size of `target`. */
  followsSize(target: FuiObject, axis: 'x' | 'y'): boolean {
    const follow = this.follows.find((one) => one.target === target)
    if (!follow) return false
    const place = follow[axis]
    return (axis === 'x' ? follow.width : follow.height) !== null || (place !== null && (place.percent || place.theirs > 0))
  }

  /** Which fraction of the owner's own length stays in place when the length changes; null: whatever its x or y says. */
  pin(axis: 'x' | 'y'): number | null {
    for (const follow of this.follows) {
      const hold = follow[axis]
      if (hold && hold.mine > 0) return hold.mine
    }
    return null
  }

  /** The owner has moved: siblings follow. Children move with their parent anyway. */
  moved(dx: number, dy: number): void {
    if (this.followers.length === 0) return
    const { fuiLeft, fuiTop, width, height } = this.owner
    const x = { start: fuiLeft, moved: dx, from: width, to: width }
    const y = { start: fuiTop, moved: dy, from: height, to: height }
    this.tell((follower) => FuiRelations.isSibling(follower), x, y)
  }

  /** The owner has another size: its children follow first, then all others. */
  resized(oldWidth: number, oldHeight: number): void {
    if (this.followers.length === 0) return
    const { width, height, pivotAsAnchor, pivotX, pivotY } = this.owner
    const x = { ...still(), from: oldWidth, to: width }
    const y = { ...still(), from: oldHeight, to: height }
    this.tell((follower) => !FuiRelations.isSibling(follower), x, y)

    // For its siblings, an object whose pivot is its anchor grows to both sides.
    x.start = this.owner.fuiLeft
    y.start = this.owner.fuiTop
    if (pivotAsAnchor) {
      x.moved = -pivotX * (width - oldWidth)
      y.moved = -pivotY * (height - oldHeight)
    }
    this.tell((follower) => FuiRelations.isSibling(follower), x, y)
  }

  private static isSibling(follow: Follow): boolean {
    return follow.target.parent !== null && follow.target.parent === follow.owner.parent
  }

  private tell(which: (follow: Follow) => boolean, x: Change, y: Change): void {
    const outermost = !this.telling
    this.telling = true
    try {
      for (const follow of this.followers) if (which(follow)) FuiRelations.apply(follow, x, y)
    } finally {
      if (outermost) this.telling = false
    }
  }

  private static apply(to: Follow, x: Change, y: Change): void {
    const { owner } = to
    if (owner.isDisposed || owner.fuiRelations?.telling) return
    const width = resized(to.width, x, owner.width)
    const height = resized(to.height, y, owner.height)
    owner.fuiFollowSize(width, height)
    const dx = to.x ? follow(to.x, x, owner.fuiLeft + to.x.mine * owner.width) : 0
    const dy = to.y ? follow(to.y, y, owner.fuiTop + to.y.mine * owner.height) : 0
    owner.fuiFollowPlace(dx, dy)
  }

  private forget(follow: Follow): void {
    this.followers = this.followers.filter((one) => one !== follow)
  }
}
