import type { VisibleComp } from '#battle/comps/VisibleComp'
import { FallKnowFive, HeroType, MustVisible, VoiceState } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { ItemUsePush } from '#battle/define/pushes'
import type { UseItemInfo } from '#battle/define/snapshot'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { passedTime } from '#common/BattleTime'
import type { Tagged } from '#platform/ui/text/Tagged'
import type { Vec2 } from '#platform/util/geometry'
import type { Customizations } from '#tables/readers/EffectSuffixConfig'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'

/** The values of a role, and what it is doing. Times are battle ms. */
export class AttributeComp extends BaseComponent {
  static override readonly field = 'attributeComp'

  // --- who it is
  userID = ''
  /** The seat, 1 to 5; a disguise has that of the player it imitates. */
  index = 0
  /** 1 to 5; 0: none. */
  FiveElements = 0
  /** `HeroType` */
  heroType: string = HeroType.Hero
  /** The key of the hero who has summoned this role; empty for others. */
  onwerHeroUid = ''
  /** The player that a disguise imitates, and the camp that it takes. */
  tragetUserId = ''
  changedCamp = 0
  roleTypeData!: RoleTypeData
  roleSkinTypeData!: RoleSkinTypeData
  useCustomize: Customizations | undefined = undefined

  // --- life
  maxHp = 0
  /** When the role was downed; 0 while it stands. */
  inFloorStartTime = 0
  /** Whether the role has been eliminated, and when. */
  isOver = false
  overTime = 0
  beRescueCount = 0
  /** User id of the player whom this role is rescuing. */
  rescueUserId = ''
  /** The visibility of the effect that shows the rescue of this role. The effect is hidden and used again. */
  rescueEntityVisibleComp: VisibleComp | null | undefined = null
  killUserID = ''
  /** In the battleground: when the downed role is eliminated, and the time by which the poison fog shortens that, by the server's count and the client's. */
  battlegroundDieTime = 0
  duWuTime = 0
  duWuClientTime = 0

  // --- stamina, oxygen, souls
  power = 0
  maxPower = 0
  powerRecoverLimit = 0
  oxygen = 0
  maxOxygen = 0
  soulNum = 0
  soulMax = 0
  ghostHitEatSoul = true
  scaling = 1

  // --- how far it senses things
  dangerWarning = 800
  itemScope = 0
  boxScope = 0
  humanScope = 0
  locationMapArea = 'base'
  /** The kind of water that it stands in; 0: none. */
  watersType = 0

  // --- what others know about it
  preFallDownKnowFive = FallKnowFive.none
  voiceState = VoiceState.Silent
  aiChase = false

  // --- what it is doing
  openBoxUid = ''
  /** The item that is being prepared or charged. */
  clientUseItem: ItemUsePush | null = null
  /** The use of an item that the last snapshot has reported. */
  serverUseItemInfo: UseItemInfo | null = null
  runPromptDesc: string | Tagged = ''

  // --- group keys of its effects
  normalEffectKey = ''
  openBoxEffectKeyBySkin = ''
  useItemEffectKeyBySkin = ''
  dieEffectKey = ''

  // --- roles of the scene: crows, the woman
  /** 0 idle, 1 cawing, 2 flying. */
  crowStatus = 0
  crowDistance = 0
  crowSoundDis = 0
  touchSingUserID = ''
  destPos: Vec2 | null = null
  flyType = 0
  womanSoundId = 0

  private hitPoints = 0
  private rescued = false

  get hp(): number {
    return this.hitPoints
  }

  set hp(hp: number) {
    if (hp > 0) this.inFloorStartTime = 0
    else if (this.hitPoints > 0) this.inFloorStartTime = passedTime()
    this.hitPoints = hp
  }

  /** The keys of the shadow and the glow that belong to the present skin. */
  get shadowKey(): string {
    return `${EcsDefine.shadowEffect}${this.entity.key}${this.roleSkinTypeData.shadowEffectId}`
  }

  get glowKey(): string {
    return this.entity.key + EcsDefine.glowEffect
  }

  get isDie(): boolean {
    return this.isOver
  }

  get hurtInfloor(): boolean {
    return this.isOver || this.hp <= 0
  }

  /** Whether everybody knows this human's element: a fall or an elimination shows it. */
  get isElementExposed(): boolean {
    return this.hurtInfloor || this.beRescueCount > 0
  }

  get remainRescueCount(): number {
    return CombatDefine.MAX_RESUE_COUNT - this.beRescueCount
  }

  /** Whether this role is being rescued. */
  get isRescueing(): boolean {
    return this.rescued
  }

  set isRescueing(rescued: boolean) {
    this.rescued = rescued
    const effect = this.rescueEffect
    if (!effect?.visibleComp) return
    effect.visibleComp.visibleBool.setFlagValue('notRescued', rescued)
    if (effect.followComp) effect.followComp.flowVisible = rescued
    effect.visibleComp.mustVisible = rescued ? MustVisible.Free : MustVisible.Hidden
    const place = this.entity.positionComp
    if (rescued && place) effect.positionComp?.jumpTo(place.x, place.y)
    if (rescued) effect.effectComp?.start()
    else effect.effectComp?.stopSound()
  }

  removeRescueEntity(): void {
    const effect = this.rescueEffect
    this.rescueEntityVisibleComp = null
    this.engine.removeEntity(effect)
  }

  removeNormalEffect(): void {
    this.removeEffect('normalEffectKey')
  }

  removeOpenBoxEffectBySkin(): void {
    this.removeEffect('openBoxEffectKeyBySkin')
  }

  removeUseItemEffectKeyBySkin(): void {
    this.removeEffect('useItemEffectKeyBySkin')
  }

  removeDieEffectKey(): void {
    this.removeEffect('dieEffectKey')
  }

  override dispose(): void {
    this.removeRescueEntity()
    for (const field of EFFECT_KEYS) this.removeEffect(field)
    super.dispose()
  }

  /** undefined if the effect has ended by itself. Its component is pooled, and may belong to another entity then. */
  private get rescueEffect(): CoreEntity | undefined {
    const effect = this.rescueEntityVisibleComp?.entity
    const made = effect?.effectComp
    return made?.typeData.id === CombatDefine.EFFECT_BEIJIU && made.source === this.entity ? effect : undefined
  }

  private removeEffect(field: (typeof EFFECT_KEYS)[number]): void {
    this.engine.removeEntityByGroup(this[field])
    this[field] = ''
  }
}

const EFFECT_KEYS = ['normalEffectKey', 'openBoxEffectKeyBySkin', 'useItemEffectKeyBySkin', 'dieEffectKey'] as const
