import type { FuiObject } from '#platform/ui/FuiObject'

export type EdgeX = 'left' | 'center' | 'right'
export type EdgeY = 'top' | 'middle' | 'bottom'
/** The object's edge, then the target's. */
export type RelationKind = 'size' | 'width' | 'height' | `${EdgeX}-${EdgeX}` | `${EdgeY}-${EdgeY}`

function edgePairs(axis: 'x' | 'y', names: EdgeX[] | EdgeY[]) {
  return names.flatMap((mine, i) => names.map((theirs, k) => [`${mine}-${theirs}`, { axis, mine: i / 2, theirs: k / 2 }] as const))
}

/** Computed once for all kinds, because a screen adds hundreds of relations. */
const EDGES = Object.fromEntries([...edgePairs('x', ['left', 'center', 'right']), ...edgePairs('y', ['top', 'middle', 'bottom'])])

/** Keeps the distance between an edge of the object and one of the target. Edges are fractions of the length. */
interface EdgeDistance {
  kind: RelationKind
  percent: boolean
  mine: number
  theirs: number
  /** How far the length would be below 0. The target first has to grow by this much before the object grows again. */
  missing: number
}

/** The relations of an object to one target. */
interface Follow {
  owner: FuiObject
  target: FuiObject
  width: EdgeDistance | null
  height: EdgeDistance | null
  x: EdgeDistance | null
  y: EdgeDistance | null
}

/** How a target has changed along one axis. */
interface Change {
  /** The target's left or upper edge in the object's parent, and how far it has moved. */
  start: number
  moved: number
  from: number
  to: number
}

const AXES = { size: ['width', 'height'], width: ['width'], height: ['height'] } as const

function still(): Change {
  return { start: 0, moved: 0, from: 0, to: 0 }
}

/** How far the point `at` has to move to keep its distance. */
function follow(hold: EdgeDistance, change: Change, at: number): number {
  if (!hold.percent) return change.moved + hold.theirs * (change.to - change.from)
  // If the target's length was 0, there is no ratio.
  const ratio = change.from > 0 ? change.to / change.from : 1
  return change.start + (at - (change.start - change.moved)) * ratio - at
}

function resized(hold: EdgeDistance | null, change: Change, length: number): number {
  if (!hold) return length
  if (hold.percent) return change.from > 0 ? (length * change.to) / change.from : length
  const due = length + change.to - change.from - (length === 0 ? hold.missing : 0)
  hold.missing = Math.max(0, -due)
  return Math.max(0, due)
}

/**
 * The relations of an object to its targets, and of others to it. When a target changes, the others change by the same
 * amount, so adding a relation moves nothing.
 */
export class FuiRelations {
  private follows: Follow[] = []
  private followers: Follow[] = []
  /** True while followers are updated, so that relations in a circle don't change the owner again. */
  private isTelling = false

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

  /** Removes the owner's relations to others. */
  clear(): void {
    for (const follow of this.follows) follow.target.fuiRelations?.forget(follow)
    this.follows = []
  }

  /** Removes the relations of others to the owner too. */
  dispose(): void {
    this.clear()
    for (const follow of this.followers) {
      const of = follow.owner.fuiRelations
      if (of) of.follows = of.follows.filter((one) => one !== follow)
    }
    this.followers = []
  }

  /** Whether the owner's position or length along that axis depends on the target's size. */
  followsSize(target: FuiObject, axis: 'x' | 'y'): boolean {
    const follow = this.follows.find((one) => one.target === target)
    if (!follow) return false
    const place = follow[axis]
    return (axis === 'x' ? follow.width : follow.height) !== null || (place !== null && (place.percent || place.theirs > 0))
  }

  /** Which point of the owner, as a fraction of its length, must not move when the length changes. null: the one that x or y gives. */
  fixedFraction(axis: 'x' | 'y'): number | null {
    for (const follow of this.follows) {
      const hold = follow[axis]
      if (hold && hold.mine > 0) return hold.mine
    }
    return null
  }

  /** Called when the owner has moved. Only siblings follow, because children move with their parent anyway. */
  moved(dx: number, dy: number): void {
    if (this.followers.length === 0) return
    const { fuiLeft, fuiTop, width, height } = this.owner
    const x = { start: fuiLeft, moved: dx, from: width, to: width }
    const y = { start: fuiTop, moved: dy, from: height, to: height }
    this.tell((follower) => FuiRelations.isSibling(follower), x, y)
  }

  /** Called when the owner's size has changed. Its children are updated first. */
  resized(oldWidth: number, oldHeight: number): void {
    if (this.followers.length === 0) return
    const { width, height, pivotAsAnchor, pivotX, pivotY } = this.owner
    const x = { ...still(), from: oldWidth, to: width }
    const y = { ...still(), from: oldHeight, to: height }
    this.tell((follower) => !FuiRelations.isSibling(follower), x, y)

    // An object with its pivot as anchor grows to both sides, so its left edge moves too.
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
    const outermost = !this.isTelling
    this.isTelling = true
    try {
      for (const follow of this.followers) if (which(follow)) FuiRelations.apply(follow, x, y)
    } finally {
      if (outermost) this.isTelling = false
    }
  }

  private static apply(to: Follow, x: Change, y: Change): void {
    const { owner } = to
    if (owner.isDisposed || owner.fuiRelations?.isTelling) return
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
