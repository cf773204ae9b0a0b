/*
 * Loads a member's Taobao connection data and offers a code and a link to copy, each in a row
 * beside a logo. On mount, three independent requests fill the state in whatever order they
 * finish. Whether a uid is known decides which of the two texts must have arrived before anything
 * is drawn. The code stays hidden until the member asks for it, which also fetches it again.
 */
import { useEffect, useState, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { taobaoLogo } from '@/config/site'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { copyText } from '@/utils/copyText'

import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, type } from '../style'
import { Txt } from '../Txt'

const copy = (text: string) => void copyText(text, 'text.copySuccess')

/**
 * Turns a reply into text and a failed call or missing data into an empty string. The promise
 * doesn't reject for a failed request, so callers can pass the result straight to a state setter.
 */
const loadText = (call: Promise<{ data?: any } | undefined>) =>
  call.then(
    (reply) => String(reply?.data ?? ''),
    () => '',
  )
const fetchCode = () => loadText(mainApi.generateOauth2BindCode({}))

/** Shows the code and the link with which members connect their Taobao account. */
export function TaobaoBindLink() {
  const [link, setLink] = useState('')
  const [code, setCode] = useState('')
  const [isCodeShown, setCodeShown] = useState(false)
  // Stays undefined while loading, after a failure and for a reply without data; the label then
  // shows '(uid:-)'.
  const [uid, setUid] = useState<string>()

  // Runs once, as the empty dependency list says. A failure of the customer request is only
  // logged, and the component then goes on as for a member without a uid.
  useEffect(() => {
    mainApi.queryCustomerInfo().then(
      (reply) => reply?.data && setUid(reply.data.taoBaoUid),
      (error) => console.warn('The Taobao connection failed to load:', String(error)),
    )
    fetchCode().then(setCode)
    loadText(mainApi.generateTaobaoBindLink({ param: { hideToastTip: true } })).then(setLink)
  }, [])

  // With a uid the code is required, without one the link. If the link arrives first, the rows
  // appear; if a uid then follows before the code, they disappear until the code is there.
  if (uid ? !code : !link) return null

  // The code from the first request is shown at once and replaced when the new one arrives. After
  // this, a press on the row copies the code instead.
  const revealCode = () => {
    setCodeShown(true)
    fetchCode().then(setCode)
  }
  const uidLabel = `(uid:${uid || '-'})`

  return (
    <View>
      <Row rule>
        {code ? (
          <Press onPress={isCodeShown ? () => copy(code) : revealCode} style={styles.content}>
            <View style={styles.grow}>
              <Txt style={styles.title}>
                {$t(isCodeShown ? 'text.authCode' : 'text.getAuthCode') + uidLabel}
              </Txt>
              {isCodeShown ? (
                <Txt numberOfLines={1} style={styles.detail}>
                  {code}
                </Txt>
              ) : null}
            </View>
            {isCodeShown ? (
              <Txt style={styles.copy}>{$t('text.copy')}</Txt>
            ) : (
              <Picture source={loadImage('right')} style={styles.arrow} />
            )}
          </Press>
        ) : null}
      </Row>
      <Row>
        {link ? (
          <View style={styles.content}>
            <View style={styles.grow}>
              <Txt style={styles.title}>{$t('text.copyTaobaoLink')}</Txt>
              <Txt numberOfLines={1} style={styles.detail}>
                {link}
              </Txt>
            </View>
            <Press small label={`${$t('text.copy')} ${$t('text.copyTaobaoLink')}`} onPress={() => copy(link)}>
              <Txt style={styles.copy}>{$t('text.copy')}</Txt>
            </Press>
          </View>
        ) : null}
      </Row>
    </View>
  )
}

/**
 * Frame for one line of the list, with the configured logo if there is one and the bundled icon
 * otherwise. `rule` adds a line below it that separates it from the next row.
 */
function Row({ rule, children }: { rule?: boolean; children: ReactNode }) {
  return (
    <View style={[styles.row, rule && styles.rule]}>
      <Picture source={taobaoLogo ? { uri: taobaoLogo } : loadImage('taobaoIcon')} style={styles.logo} />
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingVertical: tpx(10), overflow: 'hidden' },
  rule: { borderBottomWidth: 1, borderColor: '#eee' },
  logo: { width: tpx(43), height: tpx(43), marginRight: tpx(10) },
  content: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  grow: { flex: 1 },
  title: type.strong,
  detail: { ...type.caption, color: '#999' },
  copy: { fontSize: tpx(15), color: colors.accent },
  arrow: { width: tpx(16), height: tpx(16), marginHorizontal: tpx(10) },
})
