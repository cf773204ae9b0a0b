/*
 * Shows the member's profile above the general settings, the sign-out button and the agreements.
 * What appears depends on the user in the store: once the id is gone, the profile and the sign-out
 * button disappear without further code. The profile's rows open sheets through refs, and the
 * sheets save on their own. New values come back through the store, so the rows need no results
 * from the sheets, apart from the avatar, which is also remounted.
 */
import { useRef, useState } from 'react'
import { Platform, ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { clearStorage } from '@/base/session'
import { BottomInset } from '@/components/BottomInset'
import { PrimaryButton } from '@/components/PrimaryButton'
import { MemberRetryBanner } from '@/components/MemberRetryBanner'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { privacyAgreement, serviceAgreement, version } from '@/config/site'
import { $t } from '@/i18n/language'
import { signOut } from '@/lowcode/memberActions'
import { restartApp } from '@/platform/restartApp'
import { store } from '@/store/store'
import { clearUser } from '@/store/user'
import { useAppSelector } from '@/store/hooks'
import { showAlert, showToast } from '@/utils/messages'
import { openReadHtml } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'
import { checkUpdateFn } from '@/utils/update'

import { AvatarSheet } from './AvatarSheet'
import { BindEmailModal } from './BindEmailModal'
import { CurrencyItem, LanguageItem, versionLabel } from './DisplaySettings'
import { NicknameSheet } from './NicknameSheet'
import { refreshMember } from './profile'
import { SettingArrow, SettingItem } from './SettingItem'

/**
 * If the storage can't be cleared, the member gets a message and everything else stays as it was.
 * After success, the state still in memory has to go as well: on the web the user is cleared from
 * the store, while on other platforms the app restarts.
 */
function clearCache() {
  if (!clearStorage()) return showToast($t('common.operationFailed'))
  showToast($t('setting.clearCacheSuccess'))
  if (Platform.OS === 'web') store.dispatch(clearUser())
  else void restartApp()
}

/**
 * Clearing can't be undone, so it runs only from the confirm button of this alert.
 */
const confirmClearCache = () =>
  showAlert($t('common.tip'), $t('setting.clearCacheConfirm'), [
    { text: $t('actions.cancel'), style: 'cancel' },
    { text: $t('actions.confirm'), style: 'destructive', onPress: clearCache },
  ])

/**
 * A failed check is only logged. Without the `catch`, it would become an unhandled rejection, as
 * the row that starts it doesn't wait for the result.
 */
const checkForUpdate = () =>
  checkUpdateFn(store).catch((error) => console.warn('The update check failed:', String(error)))

/** Settings for members, with their profile. */
export default function UserInfo() {
  // Two separate conditions: the profile needs an id and a record, but the sign-out button needs
  // only the id. A member whose record is missing can therefore still sign out.
  const { id, isRecordMissing } = useAppSelector((state) => state.user)
  const isMember = Boolean(id)
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('setting.title')} />
      <ScrollView contentContainerStyle={styles.content}>
        <MemberRetryBanner />
        {isMember && !isRecordMissing ? <Profile /> : null}
        <Card>
          <SettingItem
            label={$t('setting.aboutUs')}
            onPress={() => navigationService.navigate('ActiveDetailPage', { url: 'mobileAboutus' })}
          />
          <SettingItem
            label={$t('setting.modifyingPassword')}
            value=" "
            onPress={() => navigationService.navigate('SetPassword')}
          />
          <LanguageItem />
          <CurrencyItem offersDefault />
          <SettingItem
            label={$t('setting.cancalAcount')}
            value=" "
            onPress={() => navigationService.navigate('CancelAccount')}
          />
          <SettingItem label={$t('setting.clearCache')} onPress={confirmClearCache} />
          <SettingItem
            label={versionLabel()}
            value={String(version)}
            showArrow={false}
            onPress={checkForUpdate}
          />
        </Card>
        {isMember ? (
          <PrimaryButton text={$t('setting.safeExit')} onPress={() => signOut(undefined, true)} />
        ) : null}
        <View style={styles.agreements}>
          <Txt style={styles.small}>{$t('login.viewAgreement')}</Txt>
          <Agreement name="login.serviceAgreement" url={serviceAgreement} />
          <Txt style={styles.small}> + </Txt>
          <Agreement name="login.privacyAgreement" url={privacyAgreement} />
        </View>
        <BottomInset />
      </ScrollView>
    </View>
  )
}

const Agreement = ({ name, url }: { name: string; url: string }) => (
  <Press small role="link" onPress={() => openReadHtml(url, ' ')}>
    <Txt style={[styles.small, styles.link]}>《{$t(name)}》</Txt>
  </Press>
)

/**
 * The three sheets are children of this card, so they are unmounted with it when the member signs
 * out.
 */
function Profile() {
  const { realName, nickname, avatarUrl, avatar, mobileNo, email } = useAppSelector((state) => state.user)
  // Used as the picture's `key`. A new value makes React mount the picture again, even if its
  // address is the same as before.
  const [avatarKey, setAvatarKey] = useState(0)
  const nicknameSheet = useRef<PopupHandle>(null)
  const avatarSheet = useRef<PopupHandle>(null)
  const emailSheet = useRef<PopupHandle>(null)
  // `realName` must come first because the nickname sheet saves to that field; otherwise an
  // existing `nickname` would hide the change. Empty strings are skipped: '' and 'Ann' give 'Ann'.
  // If both are empty, the row shows '-'.
  const name = realName || nickname || ''
  // The same rule applies here: the avatar sheet saves `avatarUrl`, so it goes before `avatar`.
  // Without either, the row shows the built-in picture, and the upload starts empty.
  const picture = avatarUrl || avatar

  return (
    <Card>
      <SettingItem label={$t('setting.avatar')} onPress={() => avatarSheet.current?.open()}>
        <View style={styles.picture}>
          <Picture key={avatarKey} source={picture || loadImage('avatar')} style={styles.avatar} />
          <SettingArrow />
        </View>
      </SettingItem>
      <SettingItem
        label={$t('setting.nickname')}
        value={name}
        onPress={() => nicknameSheet.current?.open()}
      />
      <SettingItem
        label={$t('invite.mobileNo')}
        value={mobileNo}
        onPress={() => showAlert($t('common.tip'), $t('messages.contactCustomerServiceToResetPhoneNumber'))}
      />
      <SettingItem label={$t('text.email')} value={email} onPress={() => emailSheet.current?.open()} />

      <NicknameSheet ref={nicknameSheet} current={name} />
      <AvatarSheet
        ref={avatarSheet}
        current={picture}
        onSaved={() => {
          // Runs only after the avatar has been saved. After a failed save, the sheet stays open
          // for another attempt.
          avatarSheet.current?.close()
          // The time differs from the initial 0 and from the key of an earlier save, so each saved
          // avatar causes a remount.
          setAvatarKey(Date.now())
        }}
      />
      <BindEmailModal ref={emailSheet} onBindSuccess={refreshMember} />
    </Card>
  )
}

/**
 * The avatar's radius is half its side, 30 of 60, which makes it a circle. If the size changes,
 * the radius has to change with it.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xxl },
  picture: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingVertical: space.s },
  avatar: {
    width: tpx(60),
    height: tpx(60),
    borderRadius: tpx(30),
    borderWidth: 1,
    borderColor: colors.accentSoft,
  },
  agreements: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center' },
  small: { ...type.caption, color: colors.textFaint },
  link: { color: colors.accent },
})
