/** The tabs of the profile, and the classes of their pages. */
import type { PersonalTabType } from '#common/define/Enums'
import { FrameType } from '#common/define/Enums'
import { PersonalAchiCom } from '#modules/PersonalSet/achievements/PersonalAchiCom'
import { PersonalAchiItemCom } from '#modules/PersonalSet/achievements/PersonalAchiItemCom'
import { PersonalAchiRewardBtn } from '#modules/PersonalSet/achievements/PersonalAchiRewardBtn'
import {
  DecorateBarrageItem,
  DecorateChatColorItem,
  PersonalDecorateBarrageCom,
  PersonalDecorateChatColorCom,
} from '#modules/PersonalSet/decorations/colorKinds'
import { DecorateChatBubbleItem, DecorateHeadItem, PersonalDecorateChatBubbleCom, PersonalDecorateHeadCom } from '#modules/PersonalSet/decorations/framedKinds'
import { DECORATION_KINDS } from '#modules/PersonalSet/decorations/frameInfo'
import { DecorateFlowItem, DecoratePaintItem, PersonalDecorateFlowCom, PersonalDecoratePaintCom } from '#modules/PersonalSet/decorations/sceneKinds'
import { PersonalGiftCom } from '#modules/PersonalSet/gifts/PersonalGiftCom'
import { PersonalGiftItemCom } from '#modules/PersonalSet/gifts/PersonalGiftItemCom'
import { PersonalReceiveItemCom } from '#modules/PersonalSet/gifts/PersonalReceiveItemCom'
import { PersonalMainAchiBtn, PersonalMainAchiCom } from '#modules/PersonalSet/main/PersonalMainAchiCom'
import { PersonalMainCom } from '#modules/PersonalSet/main/PersonalMainCom'
import { PersonalMainGradeCom, PersonalStarCountCom } from '#modules/PersonalSet/main/PersonalMainGradeCom'
import { RedButton } from '#modules/PersonalSet/RedButton'
import { PersonalRecordCom } from '#modules/PersonalSet/records/PersonalRecordCom'
import { PersonalRecordCom2 } from '#modules/PersonalSet/records/PersonalRecordCom2'
import { PersonalRecordItemCom } from '#modules/PersonalSet/records/PersonalRecordItemCom'
import { PersonalSettingCom } from '#modules/PersonalSet/settings/PersonalSettingCom'
import { PersonalSettingItem } from '#modules/PersonalSet/settings/PersonalSettingItem'
import type { FuiClass } from '#platform/ui/kinds'

/**
 * One entry of TABS. The item has to be a key of ITEM_CLASSES as well, which gives the page its
 * class. They are linked by plain strings, so the compiler doesn't notice when an item is renamed
 * in one place only. Two items may share a class, as GiftCom1 and GiftCom2 do.
 */
export interface Tab {
  /** The page in the package. */
  item: string
  /** For the behaviour log. */
  name: string
  /**
   * Tells tabs with the same name apart, such as 收到礼物 and 送出礼物 under 礼物. Main, Setting and Achi
   * have a name of their own and leave it out.
   */
  subName?: string
  /** Only for pages of decorations, with the name of their button. */
  kind?: FrameType
  /**
   * Set together with the kind, by the function below. RED_BUTTONS collects these names, so such a
   * button gets its class without an entry of its own.
   */
  button?: string
}

/**
 * The word 'Head' gives the item DecorateHeadCom and the button tabDecorateHeadBtn. The word is
 * passed separately because it can differ from the name of the kind: FrameType.Chat goes with
 * 'ChatBubble'. Its capitals count, since ITEM_CLASSES is keyed by the resulting item.
 * DECORATION_KINDS is read while this module loads, so a kind without an entry there would already
 * fail on import.
 */
const decorations = (kind: FrameType, word: string): Tab => ({
  item: `Decorate${word}Com`,
  name: '装饰',
  subName: DECORATION_KINDS[kind].name,
  kind,
  button: `tabDecorate${word}Btn`,
})

/**
 * A new tab type needs its entry here. The key names the tab and needn't resemble the item: Record
 * leads to RecordCom1, and Decorate_paint to DecoratePaintCom.
 */
export const TABS: Record<PersonalTabType, Tab> = {
  Main: { item: 'MainCom', name: '首页' },
  Decorate: decorations(FrameType.Head, 'Head'),
  Decorate_Flow: decorations(FrameType.Flow, 'Flow'),
  Decorate_ChatColor: decorations(FrameType.ChatColor, 'ChatColor'),
  Decorate_ChatBubble: decorations(FrameType.Chat, 'ChatBubble'),
  Decorate_Barrage: decorations(FrameType.Barrage, 'Barrage'),
  Decorate_paint: decorations(FrameType.paint, 'Paint'),
  Gift1: { item: 'GiftCom1', name: '礼物', subName: '收到礼物' },
  Gift2: { item: 'GiftCom2', name: '礼物', subName: '送出礼物' },
  Record: { item: 'RecordCom1', name: '战绩', subName: '5v1' },
  Record2: { item: 'RecordCom2', name: '战绩', subName: '娱乐' },
  Setting: { item: 'SettingCom', name: '设置' },
  Achi: { item: 'AchiCom', name: '成就' },
}

/**
 * Two fixed buttons and one for each of the six decoration tabs, eight in all. The empty array
 * makes flatMap skip tabs without a button, which would otherwise add undefined as a name. This
 * must stay below TABS, because it is computed on loading.
 */
const RED_BUTTONS = ['TabAchiBtn', 'TabDecorateBtn', ...Object.values(TABS).flatMap(({ button }) => button ?? [])]

/** By item of the package. */
export const ITEM_CLASSES: Record<string, FuiClass> = {
  ...Object.fromEntries(RED_BUTTONS.map((item) => [item, RedButton])),
  MainCom: PersonalMainCom,
  MainGradeCom: PersonalMainGradeCom,
  StarCountCom: PersonalStarCountCom,
  AchieveCom: PersonalMainAchiCom,
  AchieveMainBtn: PersonalMainAchiBtn,
  DecorateHeadCom: PersonalDecorateHeadCom,
  DecorateHeadItem,
  DecorateFlowCom: PersonalDecorateFlowCom,
  DecorateFlowItem,
  DecorateChatColorCom: PersonalDecorateChatColorCom,
  DecorateChatColorItem,
  DecorateChatBubbleCom: PersonalDecorateChatBubbleCom,
  DecorateChatBubbleItem,
  DecorateBarrageCom: PersonalDecorateBarrageCom,
  DecorateBarrageItem,
  DecoratePaintCom: PersonalDecoratePaintCom,
  DecoratePaintItem,
  GiftCom1: PersonalGiftCom,
  GiftCom2: PersonalGiftCom,
  GiftItemCom: PersonalGiftItemCom,
  ReceiveItemCom: PersonalReceiveItemCom,
  RecordCom1: PersonalRecordCom,
  RecordCom2: PersonalRecordCom2,
  RecordItemCom: PersonalRecordItemCom,
  SettingCom: PersonalSettingCom,
  SettingItem: PersonalSettingItem,
  AchiCom: PersonalAchiCom,
  AchiItemCom: PersonalAchiItemCom,
  btnAchiBox: PersonalAchiRewardBtn,
}
