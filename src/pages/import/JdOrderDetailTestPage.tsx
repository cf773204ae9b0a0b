/*
 * Draws one button for each item of `links` and one line of text for each item of `notes`.
 * Pressing a button first shows the item's question in an alert, and only its confirming button
 * navigates to the route. The screen has no state and does no import work itself. Its texts are
 * written out in Chinese here and don't go through the translations.
 */
import { ScrollView, StyleSheet, View } from 'react-native'

import type { RouteName } from '@/base/pagePaths'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

/**
 * `route` is both the target and the React key of the button, so each route may occur only once.
 * `title` serves twice, as the button's first line and as the alert's title. `isMain` changes only
 * the look: a filled button instead of an outlined one.
 */
const links: { title: string; hint: string; question: string; route: RouteName; isMain?: boolean }[] = [
  {
    title: '测试京东订单详情监听',
    hint: '监听订单详情数据并显示',
    question: '此功能将打开京东订单页面并监听订单详情数据。请确保已登录京东账号。',
    route: 'CrawlJdOrderDetailWebview',
    isMain: true,
  },
  {
    title: '测试京东订单列表',
    hint: '查看订单列表和导入功能',
    question: '此功能将打开京东订单列表页面。',
    route: 'CrawlJdOrderWebview',
    isMain: false,
  },
]

/**
 * Each text is also the React key of its line, so the texts must differ from each other.
 */
const notes = [
  '• 订单详情监听：通过WebView打开京东订单页面，注入脚本监听订单详情数据',
  '• 订单列表：查看和导入京东订单数据',
  '• 需要先登录京东账号才能正常使用',
]

/** For developers: links to the screens of the JD order import. */
export default function JdOrderDetailTestPage() {
  // The cancel button of the alert has no handler, so it leaves the member on this screen.
  return (
    <View style={styles.screen}>
      <ScreenHeader border title="京东订单功能测试" />
      <ScrollView contentContainerStyle={styles.content}>
        <Txt style={[type.title, styles.centred]}>京东订单功能测试页面</Txt>
        <Txt style={[styles.hint, styles.centred]}>此页面用于测试京东订单相关的WebView功能</Txt>
        {links.map(({ title, hint, question, route, isMain }) => (
          <Press
            key={route}
            style={[styles.button, isMain && styles.main]}
            onPress={() =>
              showAlert(title, question, [
                { text: '取消', style: 'cancel' },
                { text: '确定', onPress: () => navigationService.navigate(route) },
              ])
            }
          >
            <Txt style={[styles.text, isMain && styles.mainText]}>{title}</Txt>
            <Txt style={[type.caption, styles.text, isMain && styles.mainText]}>{hint}</Txt>
          </Press>
        ))}
        <View style={styles.notes}>
          <Txt style={type.strong}>功能说明：</Txt>
          {notes.map((note) => (
            <Txt key={note} style={styles.hint}>
              {note}
            </Txt>
          ))}
        </View>
      </ScrollView>
    </View>
  )
}

/**
 * The order in the style arrays matters, since later styles win: `mainText` has to follow `text`
 * to replace the accent colour, which would be unreadable on the accent background of `main`.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.surface },
  content: { gap: space.l, padding: space.l },
  centred: { textAlign: 'center' },
  hint: { ...type.caption, color: colors.textSoft },
  button: {
    alignItems: 'center',
    gap: space.xs,
    padding: space.m,
    borderWidth: 1,
    borderColor: colors.accent,
    borderRadius: radius.m,
  },
  main: { backgroundColor: colors.accent },
  text: { color: colors.accent, fontWeight: '600' },
  mainText: { color: colors.onAccent },
  notes: { gap: space.xs, padding: space.m, borderRadius: radius.m, backgroundColor: colors.field },
})
