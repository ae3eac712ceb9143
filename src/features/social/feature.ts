import type { Feature } from '../Feature'
import { MailPanel } from './mail/MailPanel'

export const feature: Feature = {
  panels: { MailPanel },
}
