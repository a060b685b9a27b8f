/*
 * Wires the page of battle tools in two halves. The server half sends cheats over the battle
 * connection, each a `methods` name with its fields; the client half sends notifications through
 * the facade or sets flags in `DebugValue`. Actions whose effect is to be watched in the battle
 * are wrapped in `closing`, and the others leave the window open for the next tap.
 */
import { Config } from '#common/Config'
import { DebugValue } from '#common/DebugValue'
import { ForceNetType, RoleType, ScoketType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MVCMgr } from '#framework/MVCMgr'
import { asJson, asNumber, asText, closing, DebugPage, ZOOM } from '#modules/DebugModule/DebugPage'
import { CMD } from '#net/CMD'
import { timers } from '#platform/engine/time'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { MatchHandler } from '#session/handlers/MatchHandler'

/**
 * `methods` is spread last, so a field of that name typed by a tester can't replace it.
 */
const sendCheat = (methods: string, fields?: object) => CMD.instance.GMBattleFunc({ ...fields, methods })
/**
 * Returns a function, so that a row can pass its value straight in as the body. Buttons call it
 * without one.
 */
const notify = (note: string) => (body?: unknown) => MVCMgr.facade.sendNotification(note, body)

/** By then the window is closed, so that the hit can be seen. */
const HIT_DELAY_MS = 300

export class DebugBattlePanel extends DebugPage {
  protected override readonly zoom = ZOOM
  private pomelTypeTxt!: FuiTextField

  override onConstruct(): void {
    super.onConstruct()
    this.wireServer()
    this.wireClient()
  }

  /**
   * Looks again on each frame, because the connection can change while the page is open. Without a
   * socket the last text stays.
   */
  override onFrame(): void {
    const socket = CMD.instance.getBattlePomelo()
    if (socket) this.pomelTypeTxt.text = socket.scoketType === ScoketType.udp ? '网络：UDP' : '网络：TCP'
  }

  private wireServer(): void {
    this.buttons({
      humanWin: closing(() => sendCheat('tstSetGameResult', { camp: RoleType.HUMAN })),
      ghostWin: closing(() => sendCheat('tstSetGameResult', { camp: RoleType.GHOST })),
      addSuperKey: () => sendCheat('creatSafeOpenItemBox'),
      restCDbtn: () => sendCheat('GMResetSkillCD'),
      recordeBtn: () => sendCheat('recorde'),
      aiOff: closing(() => sendCheat('debugAi', { data: { isOpen: 0 } })),
      exitRoom: closing(() =>
        MatchHandler.instance.exitTeamRoom(({ code }) => {
          // A reply with a code other than 0 leaves the battle on the screen.
          if (!code) notify(MainNotes.EXIT_BATTLE)()
        }),
      ),
    })
    // Typing 12 into `addBuff` sends `{ statusId: 12, methods: 'addStatus' }`; text that is no
    // number sends nothing and leaves the window open.
    const withId = (name: string, methods: string, field: string) =>
      this.input(
        name,
        asNumber,
        closing((id) => sendCheat(methods, { [field]: id })),
      )
    withId('addBuff', 'addStatus', 'statusId')
    withId('removeBuff', 'clearStatus', 'statusId')
    withId('useItem', 'useItem', 'itemId')
    withId('addBattleItem', 'addItem', 'itemId')
    // The text is ignored, and submitting the row is enough.
    this.input(
      'useSkill',
      asText,
      closing(() => sendCheat('GMCloseAI')),
    )
    // The uid goes out as the text that was typed, unlike the numeric ids above.
    this.input(
      'heroDie',
      asText,
      closing((heroUid) => sendCheat('heroDie', { heroUid })),
    )
    this.input('aiDebug', asJson(), (data) => sendCheat('debugAi', { data }))
    // The window goes first and the cheat follows from the timer, which needs nothing of the page
    // by then.
    this.input(
      'costHp',
      asJson(),
      closing((fields) => timers.once(() => sendCheat('costHeroHp', fields), HIT_DELAY_MS)),
    )
    // Sends any request by its name, with optional data. Without `rount` nothing is sent.
    this.input('serverCmd', asJson<{ rount?: string; data?: object }>(), ({ rount, data }) => {
      if (rount) CMD.instance.sendBattleRequest(rount, data)
    })
  }

  private wireClient(): void {
    this.buttons({
      flashPosMap: closing(notify(MainNotes.DEBUG_ROLE_FLASH_POS_OPEN_MAP)),
      hideNameBtn: closing(notify(MainNotes.GM_HIDE_NAME)),
      switchDebugView: closing(notify(MainNotes.DEBUG_VIEW_LIGHT)),
      outUidBtn: closing(() => {
        // Set before the notification, so that a listener that reads the flag finds it on.
        DebugValue.outUid = true
        notify(MainNotes.GM_HIDE_UID)()
      }),
      drawAttackBtn: closing(() => {
        DebugValue.debugDrawAttack = !DebugValue.debugDrawAttack
      }),
      roleState: closing(() => {
        DebugValue.debugRoleState = !DebugValue.debugRoleState
      }),
      openViewLight: closing(() => timers.once(() => OpenTarnApi.forceSendRequestNet(ForceNetType.wwan), 10_000 + Math.random() * 5000)),
    })
    this.input('battlePro', asJson(), notify(MainNotes.DEBUG_TEST_BATTLE_PROMPT))
    this.input('changeView', asText, closing(notify(MainNotes.DEBUG_CHANGE_VIEW)))
    this.input('pointComp', asJson(), closing(notify(MainNotes.DEBUG_DRAW_POINT)))
    this.input('flashPos', asJson(), closing(notify(MainNotes.DEBUG_ROLE_FLASH_POS)))
    this.input('createrEff', asNumber, closing(notify(MainNotes.DEBUG_CREATER_EFFECT)))
    // This note takes its id inside an object, whereas the rows around it pass the bare number.
    this.input('aiVoice', asNumber, (id) => notify(MainNotes.DEBUG_NEW_PLAY_VOICE_RULE)({ id }))
    this.input('addSceneEle', asNumber, notify(MainNotes.DEBUG_SCENE_EL))
    this.check('switchDebugSpeed', DebugValue.isDebugSpeed, (isOn) => {
      DebugValue.isDebugSpeed = isOn
    })
    // The slider runs against the setting: 0.03 is shown as 100 - 30 = 70, and 70 is sent back as
    // (100 - 70) / 1000 = 0.03. A change to one formula needs the same change to the other.
    this.slider('joyStickSensitivity', 100 - Config.joystickSensitivity * 1000, (value) => notify(MainNotes.DEBUG_JOYSTICK_SCENSITITY)((100 - value) / 1000))
  }
}
