/** The full-screen window with tabs. */
export interface UIPanelContainer {
  close(): void
}
