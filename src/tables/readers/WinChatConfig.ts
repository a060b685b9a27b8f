/*
 * Draws a random line from the `winChat` table and writes a streak into it.
 */
import { BaseLinesConfig } from '#tables/BaseLinesConfig'
import { emptyMap } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Congratulations on a friend's wins in a row. */
export class WinChatTypeData extends rowOf<'winChat'>() {}

export class WinChatConfig extends BaseLinesConfig<WinChatTypeData> {
  declare static readonly inst: WinChatConfig
  protected readonly typeDataClass = WinChatTypeData
  /** Nothing fills it. */
  @emptyMap readonly mapForType!: Map<number, unknown>

  /**
   * A streak of 3 turns `<数量>` into 3 and `<数量+1>` into 4; the closing bracket keeps the first
   * pattern from matching inside the second.
   */
  getCongratulation(streak: number): string {
    return this.getRand()
      .replaceAll('<数量>', String(streak))
      .replaceAll('<数量+1>', String(streak + 1))
  }
}

registerTable('winChat', WinChatConfig)
