import { CombatApi } from '#battle/context/CombatApi'
import { checkIsMyControlHero } from '#battle/context/player'
import { FallKnowFive } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { GameUIPanle } from '#battle/hud/panel/GameUIPanle'
import { barBetween } from '#battle/link/common'
import { fallLine, relationOf, rescueLine } from '#battle/link/elementKnowledge'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { FiveState, MAX_HELP_LINES } from '#battle/model/ElementDeduction'
import { RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { isMe } from '#common/users'
import { FiveElemConfig } from '#tables/readers/FiveElemConfig'

/** Restores what the HUD shows after a reconnect or a late join. The missed events are worked out from the snapshot. */
export class RestoredHud {
  constructor(private readonly panel: GameUIPanle) {}

  restore(): void {
    this.checkItemBag()
    this.checkHelpDesc()
    this.checkMeFive()
    this.checkHurtOnFloor()
    this.checkCofferBoxView()
  }

  /** Each fallen human reveals the element of the next one to the ghost. */
  checkRoleFiveInfo(): void {
    for (const { userID, roleType } of fallenPlayers()) {
      const next = roleType === RoleType.GHOST ? undefined : attributesOf(CombatApi.battleProxy.getNextFiveRole(userID))
      if (next?.preFallDownKnowFive === FallKnowFive.none) next.preFallDownKnowFive = FallKnowFive.knowShow
    }
  }

  checkTakeOver(): void {
    const me = CombatApi.battleProxy.getMyRoleInfo()
    if (!me?.isAiTakeOver || !isMe(me.userID)) return
    CombatApi.link.items.createBattleIllegaWarningWindow({ content: '系统检测到您很长一段时间没有操作，已经自动帮您托管。', button: '我回来了' })
  }

  checkItemBag(): void {
    for (const role of CombatApi.battleProxy.roles) {
      for (const { uid, typeData: row, startTime, useEndTime } of role.getAllItemByType(CombatDefine.BAG_TYPE_ITEM)) {
        const bar = barBetween(startTime, useEndTime)
        // The bar of a super key is restored together with the opening of its coffer.
        if (!row || row.isSuperKey || !(row.getBarType() > 0) || !bar) continue
        CombatApi.link.setProgressBarUIData({
          ...bar,
          userId: role.userID,
          key: CombatDefine.BAR_TYPE_PRE_ITEM + uid,
          type: row.getBarType(),
          soundId: row.getBarSound(),
        })
      }
    }
  }

  checkHelpDesc(): void {
    const { battleProxy, viewEntity } = CombatApi
    const me = battleProxy.getRoleInfo(viewEntity?.ownerBattleUserId)
    if (!me || me.roleType === RoleType.GHOST) return
    // After that many rescues their lines fill the help panel.
    const falls = tellingRescues(me).length < MAX_HELP_LINES ? fallenPlayers() : []
    const fallLines = falls.map((role) => fallLine(role === me, role.index, role.fiveElemId))
    const rescueLines = rescuedElements(me).map((element) => rescueLine(me.fiveElemId, element))
    battleProxy.deduction.clearHelpDesc()
    for (const line of [...fallLines, ...rescueLines]) battleProxy.deduction.addHlepDesc(line)
  }

  checkMeFive(): void {
    const { deduction } = CombatApi.battleProxy
    const me = CombatApi.battleProxy.getMyRoleInfo()
    if (!me) return
    for (const role of fallenPlayers()) deduction.meFiveInfo(role.fiveElemId, role === me ? FiveState.MINE : FiveState.NOT_MINE)
    if (!attributesOf(me)) return
    // Whoever has rescued the player has shown his element by the speed of the rescue, too.
    for (const role of CombatApi.battleProxy.roles)
      if (tellingRescues(role).includes(me.userID) && relationOf(role.fiveElemId, me.fiveElemId)) me.setGuessFiveElemId(role.userID)
    for (const rescued of rescuedElements(me)) {
      if (relationOf(me.fiveElemId, rescued)) {
        deduction.meFiveInfo(me.fiveElemId, FiveState.MINE)
        me.setGuessFiveElemId(me.userID)
      } else for (const element of FiveElemConfig.inst.getNoElem(rescued)) deduction.meFiveInfo(element, FiveState.NOT_MINE)
    }
  }

  checkHurtOnFloor(): void {
    const hero = CombatApi.controlEntity
    // Who is out watches the others, which `checkAudience` begins.
    if (!hero?.attributeComp || hero.attributeComp.isDie || !checkIsMyControlHero(hero.key) || !CombatApi.battleProxy.instanceTypeData?.showAudience) return
    if (hero.attributeComp.hp <= 0) this.panel.audience.onHurtOnFloor()
    else if (this.panel.watchTargetSwitch.visible) this.panel.audience.onRelive()
  }

  /** Coffers that the player has found are always visible. */
  checkCofferBoxView(): void {
    const { battleProxy, creator } = CombatApi
    const me = battleProxy.getMyRoleInfo()
    const hero = creator.getEntity(me?.heroUid)
    if (!me || !hero) return
    for (const key of battleProxy.getCofferboxIdList()) {
      const sight = creator.getEntity(key)?.viewVisibleComp
      if (!sight) continue
      const isKnown = battleProxy.getCofferView(me.userID, key)
      sight.enable = !isKnown
      if (isKnown) sight.viewerList.add(hero.hashCode)
    }
  }
}

function attributesOf(role: BattleRoleInfo | undefined) {
  return CombatApi.creator.getEntity(role?.heroUid)?.attributeComp
}

/** Players who are down now, or who were rescued at least once. */
function fallenPlayers(): BattleRoleInfo[] {
  return CombatApi.battleProxy.roles.filter((role) => attributesOf(role)?.isElementExposed)
}

/** Whom the player has rescued, unless his rescues tell nothing about elements. */
function tellingRescues({ heroUid, rescues }: BattleRoleInfo): readonly string[] {
  return CombatApi.creator.getEntity(heroUid)?.statusComp?.hasClientRuleType(StatusDefine.STATUS_NO_PROMPT_BY_CURE) ? [] : rescues
}

function rescuedElements(rescuer: BattleRoleInfo): number[] {
  return tellingRescues(rescuer).flatMap((userId) => CombatApi.battleProxy.getRoleInfo(userId)?.fiveElemId ?? [])
}
