/*
 * Checks that a shop's switches become booleans at both levels of the nested settings, from each
 * spelling in the table.
 */
import { parseShopSettings } from './shopSettings'

test.each([
  [true, [true, 'true', 1, '1']],
  [false, [false, 'false', 0, '0', '']],
])('parses settings as %s, however the back end writes them', (expected, spellings) => {
  for (const flag of spellings) {
    // The phone prefix '1' looks like a switch that is on, but must stay a string because it isn't
    // in the list of switches.
    const settings = { isEmailReg: flag, regForm: { hiddenSourceSelect: flag }, defaultPhoneFix: '1' }
    const shop = parseShopSettings({
      offiaccountFollowUrl: JSON.stringify({ otherJson: JSON.stringify(settings) }),
    })
    expect(shop.offiaccountFollowData.otherJson).toEqual({
      isEmailReg: expected,
      regForm: { hiddenSourceSelect: expected },
      defaultPhoneFix: '1',
    })
  }
})
