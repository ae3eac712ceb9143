export type ReportHandler = (value: string) => void

/** The interface of the application around the game. */
export interface NativeObject {
  /** Takes a code of `BridgeCall` and the values of the call, and returns at once. */
  jsCall(call: readonly unknown[]): string | number | undefined
  addCallback(code: number, handler: ReportHandler): void
  removeCallback(code: number, handler: ReportHandler): void
  writeKV(key: string, value: string): void
  readKV(key: string): string | null | undefined
  getVerionCode(): string
}
