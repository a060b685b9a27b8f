/*
 * Gives screens their shared texts by row key. Fixed keys are bound to properties through the
 * `text` decorator, while keys that depend on a currency or a card are worked out in methods; both
 * ways end in `getText`. Placeholders are returned as they stand, so the caller has to replace
 * them.
 */
import { MoneyType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { getter } from '#tables/getters'
import { RewardCard } from '#tables/readers/MonthCardConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A text that several screens show; "%s" and names in braces are filled by them. */
export class CommStrTypeData extends rowOf<'commStr'>() {}

/** The text of a row; empty when there is none. */
const text = (key: string) => getter<CommStrConfig>((config) => config.getText(key))

/**
 * Typed as plain strings so that `includes` accepts whatever currency a caller passes.
 */
const currencies: string[] = [MoneyType.money, MoneyType.smoney, MoneyType.emoney]

/** Rows with the name of a card and with what it gives. */
const cards: Record<number, [name: string, reward: string]> = {
  [RewardCard.Month]: ['month_card', 'month_card_reward'],
  [RewardCard.Week]: ['week_card', 'week_card_reward'],
  [RewardCard.Season]: ['season_card', 'season_card_reward'],
}

export class CommStrConfig extends BaseConfig<CommStrTypeData> {
  /**
   * `declare` emits no field; a real one would be set to undefined here and hide an inherited
   * `inst`.
   */
  declare static readonly inst: CommStrConfig
  protected readonly typeDataClass = CommStrTypeData

  /**
   * Decorators are applied while the class is being defined, so `text` has to be declared above
   * it.
   */
  @text('comma') readonly comma!: string
  @text('period') readonly period!: string
  @text('colon') readonly colon!: string

  @text('tip_no_money') readonly tipNoMoney!: string
  @text('tip_no_smoney') readonly tipNoSmoney!: string
  @text('tip_no_emoney') readonly tipNoEmoney!: string
  @text('tip_no_money_goto_get') readonly tipNoMoneyGotoGet!: string
  @text('tip_no_smoney_goto_get') readonly tipNoSmoneyGotoGet!: string
  @text('tip_no_emoney_goto_get') readonly tipNoEmoneyGotoGet!: string
  @text('tip_no_ghost_role') readonly tipNoGhostRole!: string
  @text('tip_activity_expired_cant_receive_bonus') readonly tipActivityExpiredCantReceiveBonus!: string

  @text('tip_bad_network_pc') readonly tipBadNetworkPC!: string
  @text('tip_bad_network_wifi') readonly tipBadNetworkWifi!: string
  @text('tip_bad_network_mobile') readonly tipBadNetworkMobile!: string

  @text('dan_keep_personal_victory') readonly danKeepPersonalVictory!: string
  /** "%s": the grade. */
  @text('dan_keep_low_dan') readonly danKeepLowDan!: string
  @text('dan_keep_high_score') readonly danKeepHighScore!: string

  @text('ageTip') readonly ageTip!: string

  /** {materialName}, {materialNum} */
  @text('title_upgrade_confirm') readonly titleUpgradeConfirm!: string
  /** {exchangeMoney} */
  @text('title_already_lv_max_exchange_material_confirm') readonly titleAlreadyLvMaxExchangeMaterialConfirm!: string
  /** {materialName}, {materialNum}, {customizeName} */
  @text('customize_combine_confirm') readonly customizeCombineConfirm!: string
  /** {customizeTypeName} */
  @text('customize_equipped') readonly customizeEquipped!: string
  @text('customize_sticker_not_have') readonly customizeStickerNotHave!: string
  @text('customize_sticker_saved') readonly customizeStickerSaved!: string
  @text('customize_spray_paint_not_have') readonly customizeSprayPaintNotHave!: string
  @text('customize_spray_paint_saved') readonly customizeSprayPaintSaved!: string
  /** {materialName}, {materialNum}, {exchangeMoney} */
  @text('customize_already_have_exchange_material_confirm') readonly customizeAlreadyHaveExchangeMaterialConfirm!: string
  /** {nameStr}, {rewardStr} */
  @text('month_card_activated_goto_setup_confirm') readonly monthCardActivatedGotoSetupConfirm!: string

  /**
   * A missing row and an empty text look the same to callers: both give "".
   */
  getText(key: string): string {
    return this.getTypeData(key)?.text ?? ''
  }

  /** For an alert that offers to get some, or for a toast. */
  getNoMoneyTip(moneyType: string, gotoGet: boolean): string | undefined {
    // The currency's value becomes part of the key: "smoney" with `gotoGet` gives
    // `tip_no_smoney_goto_get`, the row that `tipNoSmoneyGotoGet` reads too. Renaming such rows or
    // changing the enum's values therefore breaks this lookup without a type error. A currency
    // outside the list gives undefined, a listed one without a row "".
    return currencies.includes(moneyType) ? this.getText(`tip_no_${moneyType}${gotoGet ? '_goto_get' : ''}`) : undefined
  }

  getMonthCardName(cardType: number): string | undefined {
    // The type of `cards` promises an entry for every number, but only three exist; the check
    // turns other card types into undefined instead of an exception.
    return cards[cardType] && this.getText(cards[cardType][0])
  }

  getMonthCardReward(cardType: number): string | undefined {
    return cards[cardType] && this.getText(cards[cardType][1])
  }
}

// Runs when the module is loaded; an import of types alone is erased and would not register the
// table.
registerTable('commStr', CommStrConfig)
