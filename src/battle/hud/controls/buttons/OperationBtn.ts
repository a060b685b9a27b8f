/*
 * Offers one action at a time, chosen by `choosePage` from the role's state, its water statuses
 * and the doors it touches. Contact events keep the list of doors, `OnEcsUpdate` turns the choice
 * into look, light and countdown, and a press makes the choice again before it sends a request.
 * `readyAt` is shared by the countdown and the press and holds back door actions only.
 */
import type { Contact } from '#battle/comps/Contacts'
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hasRule, refuse } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { Candidates, ContactWatch } from '#battle/hud/controls/pieces/Reach'
import { hideButton, onPress, playClickMc } from '#battle/hud/controls/pieces/touchControls'
import { NumberText } from '#battle/hud/pieces/NumberText'
import { passedTime } from '#common/BattleTime'
import { RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import { CommConfig } from '#tables/readers/CommConfig'

/**
 * The numbers are the pages of controller `c1`, and the order counts: `OnEcsUpdate` treats
 * everything up to `close` as a door page.
 */
enum DoorPage {
  open,
  close,
  surface,
  dive,
}

/** Opens and closes the door that the role has touched first. For a human in water it dives and surfaces. */
export class OperationBtn extends FuiButton {
  private role: RoleEntity | null = null
  private readonly doors = new Candidates()
  private litDoor: CoreEntity | undefined
  private readonly contacts = new ContactWatch(this)
  private page!: FuiController
  private countdown!: NumberText
  /** Battle time before which no door can be opened or closed again. */
  private readyAt = 0

  override onConstruct(): void {
    super.onConstruct()
    this.page = this.getController('c1')
    this.countdown = new NumberText(this.getChild('title'))
    onPress(this, this, this.press)
  }

  /** null: the panel has no role, or one that the player doesn't control. */
  setRole(role: RoleEntity | null): void {
    // What belongs to the old role goes first: its contacts, its doors, its waiting time and the
    // light on its door. Only then is the new role watched.
    this.contacts.clear()
    this.doors.clear()
    this.readyAt = 0
    this.role = role
    this.light(undefined)
    hideButton(this)
    if (role) this.contacts.add(role, CombatDefine.EVENT_USER_DOOR_POINT, this.onDoors, this.onDoorsLeft)
  }

  OnEcsUpdate(): void {
    const page = this.choosePage()
    // On a water page no door is lit, even if the role touches one.
    this.light(page === DoorPage.open || page === DoorPage.close ? this.doors.list[0] : undefined)
    if (page === undefined) {
      hideButton(this)
      return
    }
    // Diving and surfacing have no waiting time, so the button stays enabled for them.
    const left = page <= DoorPage.close ? this.readyAt - passedTime() : 0
    this.page.selectedIndex = page
    this.visible = true
    this.enabled = left <= 0
    if (left > 0) this.countdown.showSeconds(left, true)
    else this.countdown.clear()
  }

  private choosePage(): DoorPage | undefined {
    const { role } = this
    if (!role?.isAlive) return undefined
    const canOperate = this.canOperateDoors(role)
    // A role that may not operate doors can still dive or surface as long as it has hit points.
    const page = canOperate || role.attributeComp.hp > 0 ? waterPage(role) : undefined
    const door = canOperate ? this.doors.list[0]?.doorComp : undefined
    // Water goes before doors: a wading human who touches a door is offered the dive.
    if (page !== undefined || !door) return page
    return door.opened ? DoorPage.close : DoorPage.open
  }

  private canOperateDoors(role: RoleEntity): boolean {
    if (hasRule(role, StatusDefine.STATUS_TYPE_NO_OPEN_DOOR)) return false
    // A role that is down needs a status of its own to operate doors.
    return !role.attributeComp.hurtInfloor || hasRule(role, StatusDefine.STATUS_TYPE_INFLOOR_OPEN_DOOR)
  }

  private onDoors(contacts: Contact[]): void {
    if (!this.role || !this.canOperateDoors(this.role)) this.doors.clear()
    else if (contacts.length > 0) this.doors.add(contacts[0].entity)
  }

  private onDoorsLeft(contacts: Contact[]): void {
    this.doors.removeAll(contacts)
    // A ban also lights its door.
    for (const { entity } of contacts) if (entity.displayComp) entity.displayComp.isLight = false
  }

  /** Marks the door that the button offers. */
  private light(door: CoreEntity | undefined): void {
    // The old door is darkened only if the choice has moved on; the current one is lit again in
    // each frame, whatever else has changed its light.
    if (this.litDoor !== door && this.litDoor?.displayComp) this.litDoor.displayComp.isLight = false
    if (door?.displayComp) door.displayComp.isLight = true
    this.litDoor = door
  }

  private press(): void {
    const page = this.choosePage()
    this.setScale(1, 1)
    // `choosePage` returns a door page only when the list has a first door, so `list[0]` exists
    // here.
    if (page === DoorPage.surface) CombatApi.link.moves.floating()
    else if (page === DoorPage.dive) CombatApi.link.moves.dive()
    else if (page !== undefined && this.readyAt <= passedTime()) this.operateDoor(this.doors.list[0], page === DoorPage.open ? 'openDoor' : 'closeDoor')
  }

  private operateDoor({ key, doorComp }: CoreEntity, request: 'openDoor' | 'closeDoor'): void {
    playClickMc(this)
    // Only another camp than `forbidCamp` is turned away. That happens before `readyAt` is set, so
    // a refusal costs no waiting time.
    if (doorComp?.forbidCamp && doorComp.forbidCamp !== this.role?.camp) {
      refuse('该门已被上锁，无法开启')
      return
    }
    // Blocked from the request on, not only from its answer, so that a double tap sends one.
    this.readyAt = passedTime() + CommConfig.inst.openDoorCd
    CombatApi.link.requests[request](key, ({ code }) => {
      // A code other than 0 frees the button at once for another try. A success counts the time
      // again from the answer: with a waiting time of 1000, a request at 5000 and its answer at
      // 5120 give 6120.
      this.readyAt = code ? 0 : passedTime() + CommConfig.inst.openDoorCd
    })
  }
}

function waterPage(role: RoleEntity): DoorPage | undefined {
  if (role.roleType !== RoleType.HUMAN) return undefined
  // Tested before wading, so a human with both statuses is offered to surface.
  if (hasRule(role, StatusDefine.STATUS_TYPE_DIVE)) return DoorPage.surface
  return hasRule(role, StatusDefine.STATUS_TYPE_WADE) ? DoorPage.dive : undefined
}

bindToBattleChild(OperationBtn, 'HumanControlUI', 'OperationBtn')
bindToBattleChild(OperationBtn, 'GhostControlUI', 'OperationBtn')
