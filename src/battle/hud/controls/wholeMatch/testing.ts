/** A player who thinks like a bot, but has only his fingers and the HUD to act with. */

import type { TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { RIGHT_BUTTON } from '#battle/hud/controls/pieces/touchControls'
import { finger, skillButton, slotOf, tap } from '#battle/hud/controls/testing'
import { BATTLE_STATUS } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { finishRealWork } from '#platform/headless/activity'
import { Bot } from '#server/battle/bots/Bot'
import { think } from '#server/battle/bots/Bots'
import type { HeroOperation } from '#server/battle/operations'
import type { BattleOptions } from '#server/battle/testing'
import type { Request } from '#server/requests'
import { rowOf } from '#server/tables'

/** ms between two pictures, after each of which the player acts. A low rate keeps the test short. */
const PICTURE_TIME = 100

type Table = Pick<TestBattle, 'client' | 'tester' | 'match' | 'seat' | 'steer' | 'release'>

export class ScriptedPlayer extends Bot {
  private runFinger: ReturnType<typeof finger> | undefined

  private readonly gestures: Partial<Record<HeroOperation, (request: Request) => unknown>> = {
    startMove: ({ rad = 0 }) => this.battle.steer(rad),
    stopMove: () => this.battle.release(),
    startRun: () => this.holdRun(true),
    stopRun: () => this.holdRun(false),
    openDoor: () => this.tap('OperationBtn'),
    closeDoor: () => this.tap('OperationBtn'),
    openBox: () => this.stopAndTap('openBoxBtn'),
    pickItem: () => this.stopAndTap('PickItemUI/nameTxt'),
    sceneHandle: () => this.stopAndTap('commOperationBtn'),
    // For a rescue it is enough to stand beside the downed teammate.
    rescue: () => this.battle.release(),
    openBoxByItem: ({ itemUid }) => this.stopAndTap(this.slot(itemUid)),
    useItem: ({ itemId, radian }) => this.aim(this.slot(itemId), radian),
    dropItem: ({ itemId }) => tap(this.battle, this.slot(itemId), RIGHT_BUTTON),
    cast: (request) => this.cast(request),
  }

  constructor(private readonly battle: Table) {
    super(battle.match, battle.seat)
  }

  /** Always true, because a player doesn't know at once whether it will work. */
  override perform(operation: HeroOperation, request: Request = {}): boolean {
    this.gestures[operation]?.(request)
    return true
  }

  async playToTheEnd(): Promise<void> {
    while (this.match.status === BATTLE_STATUS.RUNNING) await this.act()
    this.holdRun(false)
  }

  /** Plays on as long as there is a hero. */
  async act(): Promise<void> {
    if (this.seat.overTime === null) think(this)
    this.battle.client.ports.clock.frame(PICTURE_TIME)
    await finishRealWork()
  }

  private cast({ skillId = 0, radian }: Request): void {
    const { skillType, misc } = rowOf('skill', skillId)!
    if (skillType === TypeDefine.SKILL_TYPE_KILL) this.stopAndTap('killBtn')
    else if (skillType === TypeDefine.SKILL_TYPE_ATTACK) this.tap('attackComp')
    else this.aim(skillButton(this.battle, skillId), misc?.needJoystick ? radian : undefined)
    this.tap('MapSelectPosUI/mapComp')
  }

  private slot(uid: number | undefined): string {
    return slotOf(this.battle, this.match.bags.find(this.seat, uid)!)
  }

  private holdRun(isHeld: boolean): void {
    if (!isHeld) this.runFinger?.lift()
    this.runFinger = isHeld ? (this.runFinger ?? finger(this.battle, 'runBtn')) : undefined
  }

  private aim(button: string, radian: number | undefined): void {
    if (!this.battle.tester.sees(button)) return
    const thumb = finger(this.battle, button)
    if (radian !== undefined) thumb.push(radian)
    thumb.lift()
  }

  private tap(button: string): void {
    this.aim(button, undefined)
  }

  private stopAndTap(button: string): void {
    this.battle.release()
    this.tap(button)
  }
}

/** Gives the battle at the moment when the server has decided it. The results are still to come, so a test file plays one match. */
export async function playWholeMatch(options: BattleOptions): Promise<TestBattle> {
  await battleClient({ draw: false })
  const battle = await enterBattle(options)
  await new ScriptedPlayer(battle).playToTheEnd()
  return battle
}
