import type { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ActivityProxy } from '#models/ActivityProxy'
import type { ActivityMediator } from '#models/activity/ActivityMediator'
import type { ChatingProxy } from '#models/ChatingProxy'
import type { CommunityVideoProxy } from '#models/CommunityVideoProxy'
import type { DelayNoticeProxy } from '#models/DelayNoticeProxy'
import type { FriendProxy } from '#models/FriendProxy'
import type { GiftProxy } from '#models/GiftProxy'
import type { InputCacheProxy } from '#models/InputCacheProxy'
import type { InviteProxy } from '#models/InviteProxy'
import type { ItemProxy } from '#models/ItemProxy'
import type { MailProxy } from '#models/MailProxy'
import type { RoleProxy } from '#models/RoleProxy'
import type { RoomProxy } from '#models/RoomProxy'
import type { TrainingCampProxy } from '#models/TrainingCampProxy'
import type { UserProxy } from '#models/UserProxy'
import type { BaseProxy } from '#platform/notify/BaseProxy'
import { Facade } from '#platform/notify/Facade'
import type { MyGameMediator } from '#session/MyGameMediator'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'
import type { GameIconPanle } from '#widgets/icons/GameIconPanle'

/** The order in which the models are made: each may use those before it as soon as it is registered. */
const modelFields = [
  'delayProxy',
  'trainingCampProxy',
  'userProxy',
  'roleProxy',
  'itemProxy',
  'roomProxy',
  'mailProxy',
  'chatingProxy',
  'friendProxy',
  'activityProxy',
  'giftProxy',
  'inviteProxy',
  'inputCacheProxy',
  'communityVideoProxy',
] as const
type ModelField = (typeof modelFields)[number]

/** The mediators that `enter` takes. */
interface CoreTypes {
  /** The icons of the lobby; modules and activities put theirs there. */
  GameIconPanle: typeof GameIconPanle
  ActivityMediator: typeof ActivityMediator
  MyGameMediator: typeof MyGameMediator
  ServerLogicMediator: typeof ServerLogicMediator
  ModuleMgr: typeof ModuleMgr
}

type Entries = { [F in ModelField]: new () => (typeof MVCMgr)[F] } & CoreTypes

/** Partial, because tests of single floors run without the rest. */
const entries: Partial<Entries> = {}

/** The client's facade and its lobby models. */
export class MVCMgr {
  static readonly key = 'standard'
  /** Set by `start`. */
  static facade: Facade

  static delayProxy: DelayNoticeProxy
  static trainingCampProxy: TrainingCampProxy
  static userProxy: UserProxy
  static roleProxy: RoleProxy
  static itemProxy: ItemProxy
  static roomProxy: RoomProxy
  static mailProxy: MailProxy
  static chatingProxy: ChatingProxy
  static friendProxy: FriendProxy
  static activityProxy: ActivityProxy
  static giftProxy: GiftProxy
  static inviteProxy: InviteProxy
  static inputCacheProxy: InputCacheProxy
  static communityVideoProxy: CommunityVideoProxy

  /** Models and core mediators belong to higher floors, so each file registers its class here when it loads. */
  static enter<K extends keyof Entries>(key: K, type: Entries[K]): void {
    entries[key] = type
  }

  /** Called once in a run, before anything else sends or listens. */
  static start(): void {
    const facade = Facade.of(MVCMgr.key)
    MVCMgr.facade = facade
    for (const field of modelFields) {
      const Model: (new () => BaseProxy) | undefined = entries[field]
      if (!Model) continue
      const model = new Model()
      Object.assign(MVCMgr, { [field]: model })
      facade.registerProxy(model)
    }
    MVCMgr.startMediators(facade)
  }

  private static startMediators(facade: Facade): void {
    const { GameIconPanle, ActivityMediator, MyGameMediator, ServerLogicMediator, ModuleMgr } = entries
    const panel = GameIconPanle ? new GameIconPanle() : null
    if (ModuleMgr) ModuleMgr.iconPanel = panel
    if (ActivityMediator) {
      const activities = new ActivityMediator()
      if (panel) activities.setIconPanle(panel)
      facade.registerMediator(activities)
    }
    for (const Type of [MyGameMediator, ServerLogicMediator, ModuleMgr]) {
      if (Type) facade.registerMediator(new Type())
    }
  }
}
