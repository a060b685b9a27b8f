import { above } from '#common/above'
import { CallBackVo } from '#common/CallBackVo'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { BattleKind } from '#session/battle/battleRecords'

interface Listener {
  /** How much of the battle's files is loaded, in whole percent. After 100 the battle's module opens. */
  loaded(percent: number): void
  failed(): void
}

/** Loads a battle's files and then opens its module, for whatever shows the progress: a loading screen, the plain bar or a tutorial. */
export class BattleOpening {
  private stage: 'waiting' | 'files' | 'module' | 'over' = 'waiting'
  private battle: BattleKind | undefined
  private readonly onPreload = new CallBackVo((percent: number) => this.filesLoaded(percent))

  constructor(private readonly listener: Listener) {}

  /** false while the match is still being made. */
  get hasBattle(): boolean {
    return this.battle !== undefined
  }

  /** Only the first call counts: a reconnect while loading brings the battle once more. */
  start(battle: BattleKind): void {
    if (this.battle) return
    this.battle = battle
    this.load()
  }

  /** After a failure. */
  retry(): void {
    if (this.stage === 'waiting') this.load()
  }

  /** Stops whatever is under way, because it would open a battle that no longer exists. One that is open already closes by itself when it ends. */
  stop(): void {
    const { stage } = this
    this.stage = 'over'
    if (stage === 'files') above.BattlePreloadMgr?.getInstance().stopload(this.onPreload)
    else if (stage === 'module' && ModuleMgr.moduleIsOpening(UIDefine.BattleModule)) ModuleMgr.closeModule(UIDefine.BattleModule)
  }

  private load(): void {
    this.stage = 'files'
    above.BattlePreloadMgr?.getInstance().load(this.battle!, this.onPreload, () => this.fail())
  }

  private filesLoaded(percent: number): void {
    if (this.stage !== 'files') return
    if (percent >= 100) this.stage = 'module'
    this.listener.loaded(percent)
    // The last one may have ended the loading.
    if (this.stage !== 'module') return
    ModuleMgr.afterOpening(UIDefine.BattleModule, (isOpen) => isOpen || this.fail())
    ModuleMgr.openModule(UIDefine.BattleModule, false, this.battle)
  }

  private fail(): void {
    if (this.stage === 'over') return
    this.stage = 'waiting'
    this.listener.failed()
  }
}
