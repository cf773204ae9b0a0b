/**
 * Exports that only the code and page designs of tenants use. Inside the app, import them from their own files.
 * `mainApi` and `mallApi` keep unused requests for the same reason. Delete any other export without a caller.
 */
export { charPYStr, ftPYStr } from '@/base/chineseScript'
export { getCurrencyNum, getCurrencySymbol, isFinite } from '@/base/decimal'
export { generatePageMapFromScreensConfig } from '@/base/pagePaths'
export { isPhoneNumberString, trimAll } from '@/base/text'
export { getUserStorage, setUserStorage } from '@/base/userStorage'
export { appTokenKey, collectionPagePrefix, isQeb, lastPayTimeMinutes, prodWebSite } from '@/config/site'
export { copyFileToAppDir, getFileInfo } from '@/platform/pictures'
export { mainRequestClient } from '@/services/mainRequest'
export { getMallTokenByApi, mallRequestClient, request } from '@/services/mallRequest'
export { alibabaProductTextTranslate, getSystemTranslateText } from '@/services/translation'
export { setLoadingBaseInfoSuccess } from '@/store/app'
export { getAnchorData, getQebUserInfo, setObligationOrder } from '@/store/user'
export { addLikeType, createUserLikes, removeLikeType, updateUserLikes } from '@/store/userLike'
export { webAlert, webShowActionSheet, webToast } from '@/utils/messages'
export { showDestructiveActionSheet, showSimpleActionSheet } from '@/utils/pageActionSheet'
export { isBindEvalString } from '@/utils/pageBind'
export { addGetuiMessageListener, handleMessageNavigation, removeGetuiMessageListener } from '@/utils/push'
export { checkVersionListAction, hidePageUpdate } from '@/utils/update'
export { useUniMPEvent } from '@/utils/useUniMPEvent'
export { useAsyncState } from '@/components/lists/useAsyncState'
export { share, WechatShareScene } from '@/components/share/wechatShare'
export { getCameraFileUri, getFileUri, getGalleryFileUri } from '@/components/upload/getFileUri'
export { pickImage, pickNativeImage, pickWebImage } from '@/components/upload/pickImage'
export {
  allPlatformSavePicToAlbum,
  checkAndRequestPermission,
  nativeSavePicToAlbum,
} from '@/components/upload/savePicToAlbum'
export { useCustomerElementItem } from '@/lowcode/CustomerElementItem'
export { PackagesStateDic } from '@/pages/parcels/model'
export { appEcPayCallbackUrl, appPayCallbackUrl } from '@/pages/payment/returnPages'
export { usePayPal } from '@/pages/payment/usePayPal'
export { WeightTotal } from '@/pages/consolidation/cards/WeightTotal'
