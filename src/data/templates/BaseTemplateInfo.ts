/** The common part of template rows for things with a picture and an icon. */
export interface BaseTemplateInfo {
  templateId: number
  /** The name of the folder or file with the icon. */
  iconPath: number | string
  getPicPath(): number | string
}
