import { requireOptionalNativeModule } from 'expo'
import { File, Paths } from 'expo-file-system'
import type { startActivityAsync } from 'expo-intent-launcher'
import { Platform, Share } from 'react-native'

/** Native module that opens other Android apps. Older builds lack this module. */
interface IntentLauncher {
  startActivity: typeof startActivityAsync
}

const grantReadPermission = 1

/** Opens a PDF file in another Android app. */
async function openFile(file: File) {
  const launcher = requireOptionalNativeModule<IntentLauncher>('ExpoIntentLauncher')
  if (!launcher) throw new Error('This build has no ExpoIntentLauncher')
  await launcher.startActivity('android.intent.action.VIEW', {
    data: file.contentUri,
    type: 'application/pdf',
    flags: grantReadPermission,
  })
}

/** Opens a PDF in another app. Returns whether the PDF was opened. */
export async function openDocument(base64: string, name: string): Promise<boolean> {
  try {
    const file = new File(Paths.cache, name)
    file.create({ overwrite: true })
    await file.write(base64, { encoding: 'base64' })
    if (Platform.OS === 'android') await openFile(file)
    else await Share.share({ url: file.uri })
    return true
  } catch (error) {
    console.warn('A document did not open:', String(error))
    return false
  }
}
