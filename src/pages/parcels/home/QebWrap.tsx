/*
 * Decides between content, spinner and sign-in view. A member id in the store shows the children
 * at once. A token without an id means that the user's data must be fetched first, which the
 * effect does while the spinner is shown. Success is noticed through the id in the store, not
 * through the result of the request.
 */
import { useEffect, useState, type ReactNode } from 'react'
import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { hasToken } from '@/base/session'
import { Empty, type EmptyProps } from '@/components/Empty'
import { Spinner } from '@/components/Spinner'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loginUrl } from '@/config/site'
import { $t } from '@/i18n/language'
import { useAppDispatch, useAppSelector } from '@/store/hooks'
import { getInfo } from '@/store/user'
import { urlToPage } from '@/utils/linkAction'

import { PillButton } from './PillButton'

interface QebWrapProps extends Pick<EmptyProps, 'iconType' | 'hiddenIcon' | 'padding'> {
  /** Text above the sign-in button that asks visitors to sign in. */
  nologinText?: string
  /** Replaces `nologinText` and the sign-in button. */
  tipText?: string | false
  children: ReactNode
}

/** Shows its children to members, and a sign-in button to visitors. */
export function QebWrap({
  nologinText,
  tipText = false,
  iconType = 'order',
  hiddenIcon = false,
  padding = '50px 0',
  children,
}: QebWrapProps) {
  const memberId = useAppSelector((state) => state.user.id)
  const dispatch = useAppDispatch()
  // Starts as true, so that a member with a token sees the spinner and not the sign-in view before
  // the effect has run.
  const [isChecking, setIsChecking] = useState(true)

  useEffect(() => {
    if (memberId || !hasToken()) return
    // Cleared by the cleanup, so a late reply does not set state after unmounting or a change of
    // member.
    let shown = true
    void dispatch(getInfo()).then(() => shown && setIsChecking(false))
    return () => {
      shown = false
    }
  }, [memberId, dispatch])

  if (memberId) return children
  if (isChecking && hasToken()) return <Spinner style={styles.waiting} />
  // Fallback for both texts, even if they are empty strings. Only a `tipText` of false is passed
  // on as it is.
  const invitation = $t('text.pleaseLoginFirst')
  return (
    <Empty
      iconType={iconType}
      hiddenIcon={hiddenIcon}
      padding={padding}
      tipText={tipText === false ? false : tipText || invitation}
    >
      <Txt style={styles.text}>{nologinText || invitation}</Txt>
      <PillButton
        large
        text={$t('text.loginOrRegister')}
        onPress={() => urlToPage({ type: 'appPage', value: loginUrl })}
      />
    </Empty>
  )
}

const styles = StyleSheet.create({
  waiting: { paddingVertical: tpx(50) },
  text: { ...type.body, marginBottom: space.m, textAlign: 'center', color: colors.textFaint },
})
