/** The game's functions for voice. Outside of a voice room, those that switch something do nothing. */
import { above } from '#common/above'
import { CallBackVo } from '#common/CallBackVo'
import { settings } from '#common/settings'
import { hostHooks } from '#framework/host/hostHooks'
import type { RecordingCallback } from '#framework/host/TXAudioHelper'
import { TXAudioHelper } from '#framework/host/TXAudioHelper'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { app } from '#platform/engine/App'

type Id = string | number

/**
 * The one helper that all functions here share. Whether the player is in a room is kept on its
 * class, not in this file.
 */
export const txAudio = new TXAudioHelper()

export function init(): void {
  txAudio.initApp()
}

export function onLogin(userId: Id, token: string | undefined): void {
  txAudio.login(userId, token ?? '')
}

export function onLogout(): void {
  txAudio.logout()
}

// --- rooms

/** 0: the player is in it. */
export function joinChannel(roomId: Id, token: string): Promise<number> {
  // Resolves with whatever number the helper hands to its callback. There is no time limit here,
  // so the promise stays open until that call comes.
  return new Promise((resolve) => txAudio.EnterRoom(roomId, token, resolve))
}

export function leaveChannel(): Promise<number> {
  return new Promise((resolve) => txAudio.ExitRoom(resolve))
}

export function IsRoomEntered(): boolean {
  return TXAudioHelper.isInRoom
}

/**
 * Switches both the receiving of voices and the speaker. The helper's switches mean "on", hence
 * the negation: mute = true passes false to both.
 */
export function muteAllRemoteAudio(mute: boolean): void {
  if (!IsRoomEntered()) return
  txAudio.EnableAudioRecv(!mute)
  txAudio.EnableSpeaker(!mute)
}

/**
 * Affects one player through the helper's blacklist and leaves the speaker and the other players
 * as they are.
 */
export function muteRemoteAudioStream(userId: Id, mute: boolean): void {
  if (!IsRoomEntered()) return
  if (mute) txAudio.AddAudioBlackList(userId)
  else txAudio.RemoveAudioBlackList(userId)
}

/**
 * Sending and the microphone are switched together, as counterpart to muteAllRemoteAudio.
 */
export function muteLocalAudio(mute: boolean): void {
  if (!IsRoomEntered()) return
  txAudio.EnableAudioSend(!mute)
  txAudio.EnableMic(!mute)
}

export function enableSpeaker(on: boolean): void {
  if (IsRoomEntered()) txAudio.EnableSpeaker(on)
}

export function enableAudio(on: boolean): void {
  if (IsRoomEntered()) txAudio.EnableAudioCaptureDevice(on)
}

/**
 * The end of the queue of level queries. It starts out resolved, so the first query doesn't have
 * to wait.
 */
let lastLevelQuery: Promise<unknown> = Promise.resolve()

/** One query at a time: the host's answer doesn't say which player it is about. */
export function getRecvStreamLevel(userId: string): Promise<number> {
  if (!IsRoomEntered()) return Promise.resolve(0)
  // The room is checked again when the query's turn comes, because the player may have left while
  // it waited; it then answers 0 without asking the helper.
  const query = lastLevelQuery.then(() => (IsRoomEntered() ? new Promise<number>((resolve) => txAudio.GetRecvStreamLevel(userId, resolve)) : 0))
  // The queue keeps a version that can't fail. Otherwise one rejected query would reject all later
  // ones, while the caller still sees the error through `query`.
  lastLevelQuery = query.catch(() => {})
  return query
}

// --- speech to text

/** Opens the window that records for at most that many seconds; null where speech can't be recorded. */
export async function speechToText(seconds: number, send: (text: string) => void, cancel?: (() => void) | null): Promise<BaseWindow | null> {
  if (app.isBrowser) Toasts.show('H5不支持语音转文字！')
  else if (await above.AgoraReMgr?.instance.checkAndRequestPermission()) return hostHooks.openSpeechWindow(seconds, send, cancel)
  // Reached in browsers and after a refused permission, so the caller learns in both cases that no
  // text will come.
  cancel?.()
  return null
}

export function speechToTextStart(callback: RecordingCallback): void {
  txAudio.startRecording(callback)
}

export function speechToTextCancel(): void {
  txAudio.CancelRecording()
}

export function speechToTextFinish(): void {
  txAudio.stopRecordingAndToText()
}

// --- browsers

let browserAlert: BaseWindow | null = null

/** Warns the player of a browser that can't do voice. */
export function webUserMedia(): void {
  if (app.isNative) return
  // Without media devices there is no point in asking the helper, and the player is warned at
  // once.
  if (app.ports.page?.hasMediaDevices)
    txAudio.checkSystemRequirements(
      new CallBackVo((isSupported: boolean) => {
        if (!isSupported) browserTips()
      }),
    )
  else browserTips()
}

export function browserTips(): void {
  // Keeps a second warning from opening on top of one that is still showing.
  if (browserAlert?.isShowing) return
  browserAlert = askSure('当前浏览器可能无法发起语音\n是否前往论坛查看支持语音的浏览器？', () => {
    app.ports.page?.openWindow(settings.voiceHelp)
    app.openUrl(settings.voiceHelp)
  })
}
