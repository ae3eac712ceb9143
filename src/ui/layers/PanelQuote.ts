import { LoadingView } from './LoadingView'

/** The full panel, as far as it is known here. */
export interface LoadingPanel {
  show(): void
  hide(): void
  setValue(percent: number): void
  getPercent(): number
}

/** What the player sees while something loads: the small busy mark, or the full panel with its percentage. */
export class PanelQuote {
  /** Who starts the client hands it over, since the panel belongs to a feature. */
  makeLoadingPanel?: () => LoadingPanel

  private loadingView?: LoadingView
  private loadingPanel?: LoadingPanel

  /** The mark stays until every reason that was given for it is withdrawn. */
  showLoading(type: string) {
    console.log('#showLoading', type)
    this.loadingView ??= new LoadingView()
    if (!this.loadingView.isTypeShow(type)) this.loadingView.setType(type)
  }

  isLoading(type: string) {
    return this.loadingView?.isTypeShow(type) ?? false
  }

  /** Without a reason the mark goes at once. */
  hideLoading(type?: string) {
    console.log('#hideLoading', type)
    this.loadingView?.hideType(type)
  }

  /** Its pictures take a moment to come. */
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

  /** What is being waited for does not come. */
  cancelLoadingPanel() {
    if (this.getLoadingPercent() === 0) return
    this.setLoadingPercent(0)
    this.hideLoadingPanel()
  }

  /** 0 to 100. */
  setLoadingPercent(value: number) {
    this.loadingPanel?.setValue(value)
  }

  getLoadingPercent() {
    return this.loadingPanel?.getPercent() ?? 0
  }

  /** Both views outlive a logout. */
  clearData() {}
}
