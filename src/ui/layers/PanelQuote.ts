import { LoadingView } from './LoadingView'

/** The loading screen with a progress bar, which belongs to a feature. */
export interface LoadingPanel {
  show(): void
  hide(): void
  setValue(percent: number): void
  getPercent(): number
}

/** Shows that something is loading: with a small spinner, or with the loading screen and its percentage. */
export class PanelQuote {
  /**
   * Creates the loading screen. The client sets this function at its start, because this folder must not import
   * features.
   */
  makeLoadingPanel?: () => LoadingPanel

  private loadingView?: LoadingView
  private loadingPanel?: LoadingPanel

  /** Shows the spinner until `hideLoading` was called for each reason. */
  showLoading(type: string) {
    console.log('#showLoading', type)
    this.loadingView ??= new LoadingView()
    if (!this.loadingView.isTypeShow(type)) this.loadingView.setType(type)
  }

  isLoading(type: string) {
    return this.loadingView?.isTypeShow(type) ?? false
  }

  /** Removes a reason to show the spinner. If no reason is given, the spinner is hidden at once. */
  hideLoading(type?: string) {
    console.log('#hideLoading', type)
    this.loadingView?.hideType(type)
  }

  /** Creates the loading screen early, because its pictures take a moment to load. */
  prepareLoadingPanel() {
    this.loadingPanel ??= this.makeLoadingPanel?.()
  }

  showLoadingPanel() {
    this.prepareLoadingPanel()
    this.loadingPanel?.show()
  }

  hideLoadingPanel() {
    this.loadingPanel?.hide()
  }

  /** Hides the loading screen because loading has failed. */
  cancelLoadingPanel() {
    if (this.getLoadingPercent() === 0) return
    this.setLoadingPercent(0)
    this.hideLoadingPanel()
  }

  /** From 0 to 100. */
  setLoadingPercent(value: number) {
    this.loadingPanel?.setValue(value)
  }

  getLoadingPercent() {
    return this.loadingPanel?.getPercent() ?? 0
  }

  /** The spinner and the loading screen are kept after a logout. */
  clearData() {}
}
