/*
 * Supplies the kit page with samples of the warehouse popup and the address card. Picker opens the
 * popup through a ref and keeps what the popup reports, the loaded list and the chosen warehouse,
 * in its own state. The cards get fixed data and need no state.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { Press } from '../../Press'
import { colors, radius, space } from '../../style'
import { Txt } from '../../Txt'
import type { Warehouse } from '../../warehouse/warehouse'
import { WarehouseItem } from '../../warehouse/WarehouseItem'
import { WarehouseSelectPopup, type WarehouseSelectHandle } from '../../warehouse/WarehouseSelectPopup'
import type { KitGroup } from '../KitPage'

function Picker({ disabled }: { disabled?: boolean }) {
  // The button calls open() even if the picker is disabled; only the popup receives that flag.
  const picker = useRef<WarehouseSelectHandle>(null)
  // Only its length is used. Until onDataLoaded reports a list, the button reads "Choose one of 0
  // warehouses".
  const [warehouses, setWarehouses] = useState<Warehouse[]>([])
  // Undefined until the first selection. The popup then gets the fallback code as its selection,
  // while the button still shows the prompt, since it reads only this state.
  const [chosen, setChosen] = useState<Warehouse>()
  return (
    <View style={styles.card}>
      <Press onPress={() => picker.current?.open()}>
        <Txt style={{ color: colors.accent }}>
          {chosen?.warehouseName ?? `Choose one of ${warehouses.length} warehouses`}
        </Txt>
      </Press>
      <WarehouseSelectPopup
        ref={picker}
        disabled={disabled}
        selectedWarehouseCode={chosen?.warehouseCode ?? 'QVYT-SZ'}
        onDataLoaded={setWarehouses}
        onSelect={setChosen}
      />
    </View>
  )
}

/**
 * The two cards pass addrInfo in different shapes: the warehouse nests its contact and address in
 * concatInfos, while the pickup site has these fields at the top level and sets isPinkupSite.
 */
const group: KitGroup = {
  title: 'Warehouses',
  samples: {
    Picker: () => <Picker />,
    'Disabled picker': () => <Picker disabled />,
    'Address card': () => (
      <View style={styles.card}>
        <WarehouseItem
          addrInfo={{
            warehouseName: '深圳仓',
            description: '含电池、液体的商品请寄到此仓库。',
            concatInfos: [
              {
                contactName: '李文婷',
                contactMobile: '13800138002',
                country: '中国',
                province: '广东省',
                city: '深圳市',
                district: '宝安区',
                address: '福永街道凤凰社区兴业二路16号',
              },
            ],
          }}
        />
      </View>
    ),
    'Pickup site': () => (
      <View style={styles.card}>
        <WarehouseItem
          isPinkupSite
          showDescription={false}
          addrInfo={{
            warehouseName: '松山門市',
            siteName: '松山門市',
            siteCode: 'TP0042',
            userMobile: '02-27650001',
            country: '中國臺灣',
            city: '台北市',
            area: '松山區',
            detailAddress: '八德路四段138號1樓',
          }}
        />
      </View>
    ),
  },
}
export default group

const styles = StyleSheet.create({
  card: { padding: space.l, borderRadius: radius.l, backgroundColor: colors.surface },
})
