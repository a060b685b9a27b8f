import { TaskState } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { TextValue } from '#platform/ui/text/Tagged'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export type ClaimState = 'unreached' | 'claimable' | 'claimed'

/** The pages that packages have for the states of a task. */
export const claimPages: Readonly<Record<ClaimState, number>> = { unreached: 0, claimable: 1, claimed: 2 }

export const claimStates: Readonly<Record<TaskState, ClaimState>> = {
  [TaskState.IN_PROGRESS]: 'unreached',
  [TaskState.COMPLETED]: 'claimable',
  [TaskState.RECEIVED_REWARD]: 'claimed',
}

export function claimState(isClaimed: unknown, isReached: unknown): ClaimState {
  if (isClaimed) return 'claimed'
  return isReached ? 'claimable' : 'unreached'
}

export interface Claim {
  state: ClaimState
  /** What the player has to do. A button that shows another task meanwhile doesn't wait for the answer about the last one. */
  words?: TextValue
  /** Tells tasks apart that have no words. */
  key?: number
  /** Sends the request. The new state comes with the server's push, not from here. */
  claim(): Promise<unknown>
  /** Leads to where the goal can be reached; without it the button says that it isn't reached. */
  go?(): void
  /** Hears taps that neither claim nor lead anywhere. */
  missed?(): void
}

/** The button of a task, `claimButton` in the content kit. It sends one request however often it is tapped. */
export class ClaimButton {
  /** The words or keys of the tasks whose claims are under way. */
  private readonly claiming = new Set<string>()
  private claim: Claim | null = null

  /** `controller` shows the task's state by its `pages`. It belongs to the button or to its row; our own packages have it in both. */
  constructor(
    private readonly button: FuiComponent,
    private readonly controller = 'state',
    private readonly row = button,
    private readonly pages = claimPages,
  ) {
    button.onClick(() => this.act())
  }

  private act(): void {
    const { claim } = this
    if (claim?.state === 'claimable') void this.take(claim)
    else if (claim?.state === 'unreached' && claim.go) claim.go()
    else claim?.missed?.()
  }

  private async take(claim: Claim): Promise<void> {
    const key = String(claim.key ?? claim.words)
    if (this.claiming.has(key)) return
    this.claiming.add(key)
    try {
      await claim.claim()
    } finally {
      this.claiming.delete(key)
    }
  }

  show(claim: Claim): void {
    const { button, controller, row } = this
    this.claim = claim
    const page = this.pages[claim.state]
    selectPage(row.findController(controller) ? row : button, controller, page)
    selectPageIfThere(button, controller, page)
    selectPageIfThere(button, 'goes', !!claim.go)
  }
}
