/*
 * Changes the player's customizations on the server and keeps the client's copy in `userInfo` up
 * to date. The requests leave `userInfo` alone; their replies only go to the callback through
 * `withRefusal`. The copy changes when one of the two pushes arrives: one stores what is owned,
 * the other what is in use, and both then notify the screens.
 */
import type { RoleType } from '#common/define/Enums'
import { CustomizeType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { OwnedCustomizeInfo } from '#models/vo/userRecords'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Callback } from '#session/handlers/replies'
import { withRefusal } from '#session/handlers/replies'

/** The chosen ids by slot. */
type Slots = Record<number, number>

export interface UseCustomizeParams {
  customizeType: CustomizeType
  customizeID?: number
  /** The item, for an item's effect. */
  itemID?: number
  /** The role on which the effect is used. */
  roleID?: number
  /** Stickers are chosen for each camp. */
  roleType?: RoleType
  /**
   * The calls for stickers and spray paints below send this in place of `customizeID`.
   */
  customizeData?: Slots
}

/** Body of `USER_HAVE_CUSTOMIZE_UPDATE`. */
export interface HaveCustomizeUpdate {
  customizeType: CustomizeType
  customizeID: number
  updata: OwnedCustomizeInfo
}

/** Effects, honour tips, stickers and spray paints. */
export class CustomizeHandler extends BaseMyHandler {
  static readonly inst = new CustomizeHandler()
  protected override prefix = 'WispwoldArea.customizeHandler.'

  protected override initBroadcast(): void {
    this.m_pClientPomelo?.Broadcast('msgUpdateHaveCustomize', (body: HaveCustomizeUpdate) => {
      const { userInfo } = GlobalValue
      // The missing levels are created first, since the player may own nothing yet, or nothing of
      // this type. If the first piece of a type has id 7, the type gets an empty record and then
      // the entry 7; later pushes add to that record or replace single entries.
      userInfo.haveCustomize ??= {}
      userInfo.haveCustomize[body.customizeType] ??= {}
      userInfo.haveCustomize[body.customizeType][body.customizeID] = body.updata
      // Sent after the storing, so that screens reading `userInfo` in response find the new entry.
      MVCMgr.facade.sendNotification(MainNotes.USER_HAVE_CUSTOMIZE_UPDATE, body)
    })
    this.m_pClientPomelo?.Broadcast('msgUpdateUseCustomize', (body: { customizeType: CustomizeType; updata: unknown }) => {
      const { userInfo } = GlobalValue
      userInfo.useCustomize ??= {}
      // Replaces the whole entry of the type, unlike the push above, which changes one id.
      // `updata` must therefore be complete for its type.
      userInfo.useCustomize[body.customizeType] = body.updata
      MVCMgr.facade.sendNotification(MainNotes.USER_USE_CUSTOMIZE_UPDATE, body)
    })
  }

  compoundCustomize(customizeType: CustomizeType, customizeID: number, callback?: Callback): void {
    this.sendClientRequest('compoundCustomize', { customizeType, customizeID }, withRefusal(callback))
  }

  /** Exchanges material for money, once its customization is owned for ever. */
  exchangeMaterial(customizeType: CustomizeType, customizeID: number, rid: string, callback?: Callback): void {
    this.sendClientRequest('exchange', { customizeType, customizeID, rid }, withRefusal(callback))
  }

  useCustomize(params: UseCustomizeParams, callback?: Callback): void {
    // `params` is the body as it stands, so a field added to `UseCustomizeParams` reaches the
    // server under the same name.
    this.sendClientRequest('useCustomize', params, withRefusal(callback))
  }

  useCustomize4Sticker(roleType: RoleType, customizeData: Slots, callback?: Callback): void {
    // Takes the choices for one camp; a change for both camps needs two calls.
    this.useCustomize({ customizeType: CustomizeType.sticker, roleType, customizeData }, callback)
  }

  useCustomize4SprayPaint(customizeData: Slots, callback?: Callback): void {
    this.useCustomize({ customizeType: CustomizeType.sprayPaint, customizeData }, callback)
  }

  setRandomCustomizes(customizeType: CustomizeType, on: boolean, callback?: Callback): void {
    // The server gets the switch as a number: true is sent as 1, false as 0.
    this.sendClientRequest('setRandomCustomizes', { customizeType, value: on ? 1 : 0 }, withRefusal(callback))
  }

  clearCustomizesNew(customizeType: CustomizeType, customizeID: number, callback?: Callback): void {
    this.sendClientRequest('clearCustomizesNew', { customizeType, customizeID }, withRefusal(callback))
  }
}
