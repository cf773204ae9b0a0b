import { useImperativeHandle, useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { localStorage } from '@/base/storage'
import { Press } from '@/components/Press'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { privacyAgreement, serviceAgreement } from '@/config/site'
import { $t } from '@/i18n/language'
import { openReadHtml } from '@/utils/navigation'

import { CenterDialog } from '../CenterDialog'

const consentKey = 'isAllow'

/** Whether the member has agreed to the shop's terms on this device. */
export const readConsent = () => Boolean(localStorage.getItem(consentKey))

export const storeConsent = (hasAgreed: boolean) =>
  hasAgreed ? localStorage.setItem(consentKey, '1') : localStorage.removeItem(consentKey)

function AgreementLink({ name, url }: { name: string; url: string }) {
  const title = $t(name)
  return (
    <Press role="link" onPress={() => openReadHtml(url, title)} style={styles.target}>
      <Txt style={styles.link}>《{title}》</Txt>
    </Press>
  )
}

/** Links to the shop's terms, to which members have to agree. */
export function Agreements() {
  return (
    <>
      <AgreementLink name="login.serviceAgreement" url={serviceAgreement} />
      <Txt style={styles.text}>{$t('text.and')}</Txt>
      <AgreementLink name="login.privacyAgreement" url={privacyAgreement} />
    </>
  )
}

export interface AllowDialogHandle {
  openDialog: () => void
}

interface AllowDialogProps {
  ref?: Ref<AllowDialogHandle>
  onAllowSuccess: (confirmed: boolean) => void
}

/** Dialog that asks the member to agree to the shop's terms, which is required to sign in or register. */
export function AllowDialog({ ref, onAllowSuccess }: AllowDialogProps) {
  const [open, setOpen] = useState(false)
  useImperativeHandle(ref, () => ({ openDialog: () => setOpen(true) }), [])

  const close = (confirmed: boolean) => {
    setOpen(false)
    if (confirmed) storeConsent(true)
    onAllowSuccess(confirmed)
  }
  return (
    <CenterDialog
      visible={open}
      title={$t('common.prompt.warningTip')}
      onConfirm={() => close(true)}
      onCancel={() => close(false)}
    >
      <Txt style={styles.message}>{$t('messages.pleaseReadAndAgree')}</Txt>
      <View style={styles.links}>
        <Agreements />
      </View>
    </CenterDialog>
  )
}

const styles = StyleSheet.create({
  message: { ...type.body, color: colors.textSoft, textAlign: 'center' },
  links: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center' },
  text: { ...type.caption, color: colors.textFaint },
  // The links wrap, so larger touch targets would overlap.
  target: { paddingVertical: space.s },
  link: { ...type.caption, color: colors.accent },
})
