/*
 * Shows the member's feedback tickets as a paged list with a tab for each status. The selected tab
 * and the sign-in state decide what is loaded: when one of them changes, or when a ticket has been
 * created, the list is fetched again. A tap on a row stores its ticket and opens the sheet that
 * shows it. Opening a ticket, creating one and refreshing all go through `requireSignIn` first.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { $on } from '@/base/events'
import { localTime } from '@/base/localTime'
import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import type { PageQuery } from '@/components/lists/listEngine'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, type } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { FeedbackTicket } from '@/services/mainApi/types'
import type { RequestOptions } from '@/services/operation'
import { showError } from '@/utils/errors'
import { navigationService } from '@/utils/navigationService'

import { TicketSheet } from './TicketSheet'
import { useFeedbackMember } from './useFeedbackMember'

/**
 * The empty string stands for the tab with all tickets. `stateText` gives it its own label, and
 * `reload` sends no status for it.
 */
const states = ['', 'open', 'processing', 'resolved', 'closed']
const stateText = (status?: string) => $t(status ? `feedback.status.${status}` : 'text.all')

/**
 * Shows the error but still returns the reply, so the list can handle the failure too. Quiet
 * requests show nothing.
 */
async function listFeedbacks(body: Record<string, unknown>, options?: RequestOptions) {
  const reply = await mainApi.listFeedbacks(body, options)
  // The request layer does not recognise the error messages of the feedback service, so they are shown here.
  if (!reply.success && !options?.quiet) showError(reply, 'feedback.loadFailed')
  return reply
}

/** The member's feedback tickets. */
export default function Feedback() {
  const { isSignedIn, loadOwner, requireSignIn } = useFeedbackMember()
  const [status, setStatus] = useState('')
  const [ticket, setTicket] = useState<FeedbackTicket>()
  const sheet = useRef<PopupHandle>(null)

  const list = useList<FeedbackTicket>({
    async fetchData(query: PageQuery, options) {
      // A signed-out member gets an empty list without any request.
      if (!isSignedIn) return { data: { list: [], total: 0 } }
      // The owner is awaited on each load, before the fetcher for the tickets is built.
      return pageFetcher(listFeedbacks, await loadOwner(), ticketPages)(query, options)
    },
  })
  // As an effect event, it reads the status and list of the latest render, so the effects below
  // needn't depend on them. With a plain function, the listener that is registered once would keep
  // the status of the first render.
  const reload = useEffectEvent(() => list.getList(status ? { status } : {}, true))
  // Remembers the values that the list was last loaded for. It is a ref because changing it must
  // not cause a render.
  const loadedFor = useRef({ status, isSignedIn })
  useEffect(() => {
    const { current } = loadedFor
    // The list loads by itself on mount.
    if (current.status !== status || current.isSignedIn !== isSignedIn) reload()
    // Stored after the comparison. If it came first, the values would always be equal and a new
    // tab would load nothing.
    loadedFor.current = { status, isSignedIn }
  }, [status, isSignedIn])
  // What `$on` returns serves as the cleanup of the effect. The list keeps the selected status
  // when it reloads.
  useEffect(() => $on('feedback-create-success', () => reload()), [])

  const open = (selected: FeedbackTicket) => {
    if (!requireSignIn()) return
    // The sheet is always mounted and takes its ticket as a prop, so the ticket is set together
    // with the call that opens it.
    setTicket(selected)
    sheet.current?.open()
  }

  return (
    <View style={styles.screen}>
      <ScreenHeader
        title={$t('goods.feedback')}
        rightText={$t('actions.create')}
        onRightClick={() => requireSignIn() && navigationService.navigate('FeedbackCreate')}
      />
      <PagedList
        list={list}
        onRefresh={requireSignIn}
        header={
          <BarTab
            type="line"
            options={states.map((value) => ({ value, label: stateText(value) }))}
            current={status}
            onCurrentChange={setStatus}
            activeColor={colors.accent}
            defaultColor={colors.textSoft}
            barItemStyle={() => styles.tab}
            containerStyle={styles.tabs}
          />
        }
        empty={<Empty iconType="goods" tipText={$t('text.noGoods')} />}
        renderRow={(row) => <TicketCard ticket={row} onPress={() => open(row)} />}
      />
      <TicketSheet ref={sheet} ticket={ticket} />
    </View>
  )
}

/**
 * Defined outside the component, so it is one constant object for all renders. It is first read
 * when the list loads, after the module has been evaluated.
 */
const ticketPages = { flat: true, firstPage: 1, pageField: 'page' } as const

function TicketCard({ ticket, onPress }: { ticket: FeedbackTicket; onPress: () => void }) {
  // If this is empty, `filter(Boolean)` drops it below, and the line shows just the number, such
  // as `#12`, without a separator.
  const time = localTime(ticket.updatedAt)
  return (
    <Press onPress={onPress} style={styles.card}>
      <View style={styles.line}>
        <Txt numberOfLines={2} style={styles.title}>
          {ticket.title}
        </Txt>
        <Txt style={styles.state}>{stateText(ticket.status)}</Txt>
      </View>
      <Txt style={styles.soft}>{[`#${ticket.id}`, time].filter(Boolean).join(' · ')}</Txt>
    </Press>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  tabs: { marginBottom: space.m, paddingVertical: space.xs, backgroundColor: colors.surface },
  tab: { minWidth: tpx(60) },
  card: {
    gap: space.s,
    marginHorizontal: space.m,
    marginBottom: space.m,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: space.m },
  title: { ...type.strong, flex: 1, minWidth: 0 },
  state: { ...type.body, color: colors.accent },
  soft: { ...type.caption, color: colors.textSoft },
})
