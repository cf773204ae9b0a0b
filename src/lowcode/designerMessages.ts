import type { DesignerPreview } from './pageDesign'

/** Only the web app can be embedded in the page designer. */
export const listenToDesigner: (preview: DesignerPreview) => (() => void) | undefined = () => undefined
