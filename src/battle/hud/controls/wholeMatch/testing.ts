/** A player who thinks like a bot, but has only his fingers and the HUD to act with. */
import type { BattleOptions, TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { RIGHT_BUTTON } from '#battle/hud/controls/pieces/touchControls'
import { finger, skillButton, slotOf, tap } from '#battle/hud/controls/testing'
import { catchUp } from '#platform/headless/activity'
import { Bot } from '#server/battle/bots/Bot'
import { think } from '#server/battle/bots/Bots'
import type { Play } from '#server/battle/operations'
import type { Request } from '#server/battle/requests'
import { rowOf } from '#server/battle/rowOf'
import { SkillKind } from '#server/battle/rules/Skills'
import { Phase } from '#server/battle/state'

/** ms between two pictures, after each of which the player acts. A low rate keeps the test short. */
const PICTURE_TIME = 100

type Table = Pick<TestBattle, 'client' | 'tester' | 'match' | 'seat' | 'steer' | 'release'>

export class ScriptedPlayer extends Bot {
  private _runFinger: ReturnType<typeof finger> | undefined

  private readonly _gestures: Partial<Record<Play, (request: Request) => unknown>> = {
    startMove: ({ rad = 0 }) => this._battle.steer(rad),
    stopMove: () => this._battle.release(),
    startRun: () => this._holdRun(true),
    stopRun: () => this._holdRun(false),
    openDoor: () => this._tap('OperationBtn'),
    closeDoor: () => this._tap('OperationBtn'),
    openBox: () => this._stopAndTap('openBoxBtn'),
    pickItem: () => this._stopAndTap('PickItemUI/nameTxt'),
    sceneHandle: () => this._stopAndTap('commOperationBtn'),
    // For a rescue it is enough to stand beside the downed teammate.
    rescue: () => this._battle.release(),
    openBoxByItem: ({ itemUid }) => this._stopAndTap(this._slot(itemUid)),
    useItem: ({ itemId, radian }) => this._aim(this._slot(itemId), radian),
    dropItem: ({ itemId }) => tap(this._battle, this._slot(itemId), RIGHT_BUTTON),
    cast: (request) => this._cast(request),
  }

  constructor(private readonly _battle: Table) {
    super(_battle.match, _battle.seat)
  }

  /** Always true, because a player doesn't know at once whether it will work. */
  override play(operation: Play, request: Request = {}): boolean {
    this._gestures[operation]?.(request)
    return true
  }

  async playToTheEnd(): Promise<void> {
    while (this.match.status === Phase.Running) await this.act()
    this._holdRun(false)
  }

  /** Plays on as long as there is a hero. */
  async act(): Promise<void> {
    if (this.seat.overTime === null) think(this)
    this._battle.client.ports.clock.frame(PICTURE_TIME)
    await catchUp()
  }

  private _cast({ skillId = 0, radian }: Request): void {
    const { skillType, misc } = rowOf('skill', skillId)!
    if (skillType === SkillKind.Kill) this._stopAndTap('killBtn')
    else if (skillType === SkillKind.Attack) this._tap('attackComp')
    else this._aim(skillButton(this._battle, skillId), misc?.needJoystick ? radian : undefined)
    this._tap('MapSelectPosUI/mapComp')
  }

  private _slot(uid: number | undefined): string {
    return slotOf(this._battle, this.match.bags.find(this.seat, uid)!)
  }

  private _holdRun(isHeld: boolean): void {
    if (!isHeld) this._runFinger?.lift()
    this._runFinger = isHeld ? (this._runFinger ?? finger(this._battle, 'runBtn')) : undefined
  }

  private _aim(button: string, radian: number | undefined): void {
    if (!this._battle.tester.sees(button)) return
    const thumb = finger(this._battle, button)
    if (radian !== undefined) thumb.push(radian)
    thumb.lift()
  }

  private _tap(button: string): void {
    this._aim(button, undefined)
  }

  private _stopAndTap(button: string): void {
    this._battle.release()
    this._tap(button)
  }
}

/** Gives the battle at the moment when the server has decided it. The results are still to come, so a test file plays one match. */
export async function playWholeMatch(options: BattleOptions): Promise<TestBattle> {
  await battleClient({ draw: false })
  const battle = await enterBattle(options)
  await new ScriptedPlayer(battle).playToTheEnd()
  return battle
}
