import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { LastingScript } from '#battle/scripts/LastingScript'

/** A script that does everything when it is added. */
export abstract class OneShotScript<Param = unknown, ExData = unknown, Host extends CoreEntity = CoreEntity> extends LastingScript<Param, ExData, Host> {
  override readonly isSelfContained = true

  protected abstract run(): void

  protected override start(): boolean {
    this.run()
    return true
  }
}
