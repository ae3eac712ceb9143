export type ReportHandler = (value: string) => void

/** What the bridge needs of the application around the game. */
export interface NativeObject {
  /** A call code and its values; answers at once. */
  jsCall(call: readonly unknown[]): string | number | undefined
  addCallback(code: number, handler: ReportHandler): void
  removeCallback(code: number, handler: ReportHandler): void
  writeKV(key: string, value: string): void
  readKV(key: string): string | null | undefined
  getVerionCode(): string
}
