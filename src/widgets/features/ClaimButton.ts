import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { RequestGuard } from '#widgets/features/RequestGuard'
import { selectPage } from '#widgets/selectPage'

/** The values are also the pages of the controller "claim". */
export type ClaimState = 'unreached' | 'claimable' | 'claimed'

export interface Claim {
  state: ClaimState
  /** Sends the request. The new state comes with the server's push, not from here. */
  claim(): Promise<unknown>
  /** Leads to where the goal can be reached; without it the button says that it isn't reached. */
  go?(): void
}

/** The component of `claimButton` in the content kit. It sends one request however often it is tapped. */
export class ClaimButton {
  private readonly guard = new RequestGuard()
  private claim: Claim | null = null

  constructor(private readonly view: FuiComponent) {
    const on = (name: string, act: () => void) => view.getChild<FuiObject>(name).onClick(act)
    on('btnClaim', () => this.guard.run(async () => this.claim?.claim()))
    on('btnGo', () => this.claim?.go?.())
    view.getChild('btnUnreached').enabled = false
  }

  show(claim: Claim): void {
    this.claim = claim
    selectPage(this.view, 'claim', claim.state === 'unreached' && claim.go ? 'go' : claim.state)
  }
}
