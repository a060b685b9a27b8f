/*
 * Uses up a card to copy one role's level to another. The player fills two cards, a giver and a
 * receiver, through the role selection module; SOURCE and TARGET hold the rules and texts that
 * differ between them. The same fits rule decides which roles can be picked and is checked again
 * in onOk. The copying then runs as an entry of the popup queue, and a successful one plays an
 * animation that ends by disposing of the window.
 */
import { CHANGE_ROLE_ENTRY_TYPE } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { CopyLevelRoleCom } from '#modules/CopyLevel/CopyLevelRoleCom'
import { isAccepted } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SoundMgr } from '#services/sound/SoundMgr'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { RoleConfig, roleLevel } from '#tables/readers/RoleConfig'
import { queuePopup, whenClosed } from '#widgets/features/queuePopup'
import { selectPage } from '#widgets/selectPage'

export interface CopyLevelParams {
  /** The card in the bag. */
  itemInfo: ItemInfo
}

/** The conditions and texts for one of the two roles: the giver or the receiver of the level. */
interface Side {
  /**
   * Takes the role's level first and the card's level second.
   */
  fits(roleLevel: number, cardLevel: number): boolean
  /** How an unsuitable level compares with the card's, and the text that follows. */
  sign: string
  verdict: string
  missing: string
}

/**
 * For a card of level 10, a role of level 10 or more can give and one of level 9 or less can
 * receive. No level passes both rules, so one role can't fill both cards.
 */
const SOURCE: Side = { fits: (level, card) => level >= card, sign: '<', verdict: '无法复制', missing: '请选择提供等级的角色' }
const TARGET: Side = { fits: (level, card) => level < card, sign: '≥', verdict: '无需复制', missing: '请选择接受等级的角色' }

export class CopyLevelWindow extends MyModuleWindow {
  override _autoSize = false
  private srcCom!: CopyLevelRoleCom
  private dstCom!: CopyLevelRoleCom
  private card!: ItemInfo

  private get level(): number {
    // A card without a level in its table row counts as level 0.
    return this.card.itemTypeData.judgeArg?.level ?? 0
  }

  protected override initComponents(): void {
    this.registerComponent('roleCom', CopyLevelRoleCom)
  }

  override onStartUp({ itemInfo }: CopyLevelParams): void {
    this.card = itemInfo
    // playAnimation turns taps off, so a new opening must turn them on again.
    this.ignoresTaps = false
    // Looked up in the content, because the two cards have children with the same name.
    this.getComponent('txtLevel', this.getComponent<FuiComponent>('uiCom')).text = this.level
    // Clears the roles that an earlier opening may have left.
    for (const card of [this.srcCom, this.dstCom]) card.setRole(undefined)
    selectPage(this, 'ready', 0)
  }

  // --- choosing

  @Click('srcCom')
  onSrcCom(): void {
    this.choose(SOURCE, this.srcCom)
  }

  @Click('dstCom')
  onDstCom(): void {
    this.choose(TARGET, this.dstCom)
  }

  private choose(side: Side, card: CopyLevelRoleCom): void {
    const { roleProxy } = MVCMgr
    // The role must belong to the player, as the table lists all roles there are.
    const isSuitable = (id: number) => roleProxy.hasRole(id) && side.fits(roleLevel(id), this.level)
    // Without a single suitable role the selection would open with every entry grey, so a toast
    // explains it instead.
    if (!RoleConfig.inst.getAllSortedList().some(({ id }) => isSuitable(id))) {
      Toasts.show(`当前所拥有的角色等级${side.sign}${this.level}级，无法选择`)
      return
    }
    ModuleMgr.openModule(UIDefine.ChangeRole, true, {
      entryType: CHANGE_ROLE_ENTRY_TYPE.COPY_LEVEL,
      showLevel: true,
      desc: side === SOURCE,
      oldId: card.roleInfo?.id,
      // Greys what doesn't fit; selRoleCb judges a pick by its level and gives the reason in a
      // toast.
      roleGrayCb: (id) => !isSuitable(id),
      selRoleCb: (_type, id) => this.accepts(side, roleLevel(Number(id))),
      resultCb: (_type, id) => {
        // The selection may answer after this window has gone.
        if (this.isDisposed) return
        card.setRole(roleProxy.getRoleInfo(id))
        // Ready only when both cards are filled, in whichever order.
        selectPage(this, 'ready', !!this.srcCom.roleInfo && !!this.dstCom.roleInfo)
      },
    })
  }

  /** Whether the level fits; tells the player if it doesn't. */
  private accepts(side: Side, level: number): boolean {
    const fits = side.fits(level, this.level)
    if (!fits) Toasts.show(`该角色等级${side.sign}${this.level}级，${side.verdict}`)
    return fits
  }

  // --- copying

  @Click('btnOK')
  onOk(): void {
    const [source, target] = [this.srcCom.roleInfo, this.dstCom.roleInfo]
    if (!source || !target) Toasts.show((source ? TARGET : SOURCE).missing)
    else if (this.accepts(SOURCE, source.level) && this.accepts(TARGET, target.level))
      void this.guarded(`copy by ${this.card.rid}`, () => this.copyInPopupQueue(source.id, target.id))
  }

  /** The copying is an entry of the popup queue, so that the receiver's level-up popup waits for the animation. Closing the window ends the entry. */
  private copyInPopupQueue(giverId: number, receiverId: number): Promise<void> {
    // The ID is read now, since onStartUp replaces the card at another opening.
    const { rid } = this.card
    const isSameOpening = this.rememberOpening()
    // Obtained at the tap, not when the entry's turn comes, so the time spent waiting in the queue
    // is covered as well.
    const closed = whenClosed(this)
    const copy = async () => {
      const isCopied = await isAccepted(ItemHandler.instance.costCopyLvCard(rid, giverId, receiverId))
      // If the window has been closed or opened anew meanwhile, the animation would play over the
      // wrong state.
      if (isCopied && isSameOpening()) await this.playAnimation()
    }
    // The outer promise settles when the entry ends, by the copy, a failure or the closing, so
    // guarded waits for the whole time in the queue.
    return new Promise((done) => queuePopup(() => Promise.race([copy(), closed]).finally(done)))
  }

  private async playAnimation(): Promise<void> {
    // Keeps the player from tapping buttons of a copy that is already done.
    this.ignoresTaps = true
    SoundMgr.instance.playEffect(SoundEnum.COPY_LEVEL)
    // The transition's end callback resolves the promise.
    await new Promise<void>((ended) => this.getTransition('t1').play(ended))
    this.dispose()
  }

  @Click('btnCancel')
  onClose(): void {
    ModuleMgr.closeModule(UIDefine.CopyLevel)
  }
}
