interface Kind {
  names: string[]
  fits(value: string): boolean
  /** What such a variable has to be. */
  rule: string
}

const KINDS: Kind[] = [
  { names: ['GATE_HOST', 'TEST_API_HOST'], fits: (value) => /^(?:[^\s/:]+|\[[\da-f:.]+\])$/i.test(value), rule: 'a host alone, without "https://" or a port' },
  {
    names: 'WEB_RESOURCE_HOST APP_RESOURCES REMOTE_BUNDLES PATCH_HOST DAM_BOARD WORD_SERVICE LOG_SERVICE INTERNAL_LOG_SERVICE PAY_TEST'.split(' '),
    fits: (value) => /^https?:/.test(value) && URL.canParse(value),
    rule: 'a whole address, with "https://" or "http://"',
  },
  { names: 'TEST_ACCOUNT_PARTNER TEST_ACCOUNT_GAME_BOX TEST_ACCOUNT_IOS TEST_SERVERS PATCH_SERVERS'.split(' '), fits: isJson, rule: 'JSON' },
]

/** Names a variable with which no player would get into the game, or some part of it would be missing without a word. */
export function settingsFault(env: Record<string, string | undefined>): string | undefined {
  for (const { names, fits, rule } of KINDS) {
    for (const name of names.map((one) => `VITE_${one}`)) {
      const value = env[name]
      if (value && !fits(value)) return `${name} has to be ${rule}. It is "${value}".`
    }
  }
  return undefined
}

function isJson(text: string): boolean {
  try {
    JSON.parse(text)
    return true
  } catch {
    return false
  }
}
