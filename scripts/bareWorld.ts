/**
 * Tests meet a server that leaves out what it may leave out, and screens without the children that a package may lack. One that is about such a field
 * or child asks for it: `server: { isBare: false }`, `fuiConfig.skipsOptional = false`.
 */
import { fuiConfig } from '#platform/ui/config'

process.env.WISPWOLD_BARE ??= '1'
fuiConfig.skipsOptional = true
