/** What is known of a role and of the viewer in one tick. */
export class PointFacts {
  hasStarted = true
  isViewer = false
  /** Whether the role's figure is shown in the scene. */
  isSeen = false
  /** Whether something reveals it on the viewer's minimap. */
  isRevealed = false
  /** Whether a status keeps it off the minimap of the viewer's camp. */
  isOffMap = false
  /** Whether a status makes it invisible to the viewer's camp. */
  isStealthy = false
  /** Whether the role walks on as a spirit. */
  isSpirit = false
  isDown = false
  isViewerDown = false
}

/** A point that comes into view stays for at least this time. */
const MIN_SHOWN_MS = 1300
/** The point of a teleported role is hidden for this many ticks. */
const FLASH_TICKS = 2

/** Decides in every tick whether a role's point is shown. */
export class PointVisibility {
  isShown = false
  private lingerLeft = -1
  /** Above 0 the point is hidden. The minimum time starts only below 0, so that a teleported role isn't shown at its old place. */
  private flashTicks = 0

  /** The role has been teleported. */
  flash(): void {
    this.flashTicks = FLASH_TICKS
  }

  endLinger(): void {
    this.lingerLeft = 0
  }

  update(facts: PointFacts, elapsed: number): boolean {
    this.isShown = this.lingerLeft > 0 ? this.linger(facts, elapsed) : this.decide(facts)
    return this.isShown
  }

  private linger(facts: PointFacts, elapsed: number): boolean {
    this.lingerLeft -= elapsed
    if (facts.isSpirit) return false
    if (facts.isDown || facts.isRevealed || facts.isViewerDown) return this.isShown
    if (this.flashTicks <= 0) return this.isShown && !facts.isStealthy
    this.flashTicks--
    this.endLinger()
    return false
  }

  private decide(facts: PointFacts): boolean {
    const flashTicks = this.flashTicks--
    if (facts.isViewer) return facts.hasStarted
    if (!facts.hasStarted) {
      // The opening pass shows everybody's figure, and the first tick after it still finds them shown.
      this.flash()
      return false
    }
    const isFound = (facts.isRevealed || (facts.isSeen && !facts.isOffMap)) && flashTicks <= 0 && !facts.isSpirit
    if (!isFound) return false
    if (!this.isShown && flashTicks < 0) this.lingerLeft = MIN_SHOWN_MS
    return true
  }
}
