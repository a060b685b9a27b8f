/*
 * Crosses two ladders with two sides into four number inputs, such as `freeHumanStar` and
 * `5v1GhostStar`. Each input sends a `setModeData` command that carries its own mode and star
 * field with the value entered.
 */
import { GameModeID } from '#common/define/Enums'
import { asNumber, DebugPage } from '#modules/DebugModule/DebugPage'
import { CMD } from '#net/CMD'

const LADDERS = { free: GameModeID.free, '5v1': GameModeID.match5v1 }
const SIDES = { HumanStar: 'humanStar', GhostStar: 'ghostStar' }

/** Sets the player's stars. */
export class DebugDuanWeiUI extends DebugPage {
  override onConstruct(): void {
    super.onConstruct()
    for (const [ladder, mode] of Object.entries(LADDERS)) {
      // "fiels" is the server's spelling.
      for (const [side, fiels] of Object.entries(SIDES))
        this.input(ladder + side, asNumber, (value) => CMD.instance.GMFunc({ methods: 'setModeData', fiels, mode, value }))
    }
  }
}
