import { BATTLE_UI, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { Placing } from '#battle/hud/notices/pieces/views'
import { MainNotes } from '#common/define/MainNotes'
import { globalBus } from '#framework/LocalEventDispatcher'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** A panel that is made when it is first needed, and again once it has disposed itself. */
export class Hosted<Panel extends FuiComponent = FuiComponent> {
  private panel: Panel | null = null

  constructor(
    private readonly host: FuiComponent,
    private readonly item: string,
    private readonly pkg: string,
    private readonly place?: Placing,
  ) {}

  get current(): Panel | null {
    return this.panel?.isDisposed ? null : this.panel
  }

  /** null in a battle that hasn't loaded its item. */
  get(): Panel | null {
    if (!this.current) this.panel = createBattleUi<Panel>(this.item, this.pkg)
    return this.panel
  }

  /** Shows the panel above the host's other children, placed for the screen as it is now. */
  show(host = this.host): Panel | null {
    const panel = this.get()
    if (!panel) return null
    this.arrange()
    return host.addChild(panel)
  }

  arrange(): void {
    if (this.current) this.place?.(this.current)
  }

  /** Shows the panel if it was never made before; else returns null. */
  showOnce(): Panel | null {
    return this.panel ? null : this.show()
  }

  hide(): void {
    this.current?.removeFromParent()
  }
}

/** Owns the hub's panels. Most of them are off the screen, so no parent would dispose them. */
export class HostedPanels {
  private readonly all: Hosted[] = []

  constructor(readonly host: FuiComponent) {
    CombatApi.scope.listen(globalBus(), MainNotes.WINDOW_RESIZE, () => {
      for (const hosted of this.all) hosted.arrange()
    })
  }

  add<Panel extends FuiComponent = FuiComponent>(item: string, place?: Placing, pkg = BATTLE_UI): Hosted<Panel> {
    const hosted = new Hosted<Panel>(this.host, item, pkg, place)
    this.all.push(hosted)
    return hosted
  }

  dispose(): void {
    for (const hosted of this.all) hosted.current?.dispose()
  }
}
