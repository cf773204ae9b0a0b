/*
 * Keeps one table of countries with their dialling codes and makes a list from it for each
 * language. The table is text, with a row on each line and cells split at "|"; it is parsed once,
 * when the module loads. `tableIn` then combines the code with one column of names,
 * `localeJsonMap` assigns the lists to language tags, and `diallingCodesOf` finds the list for a
 * tag. Each list keeps the order of the rows, so an index means the same country in every
 * language. Callers get the shared arrays themselves, so sorting or changing one in place would
 * affect everyone who uses it.
 */
import type { Language } from '@/i18n/language'

/** A country or region with its dialling code, which has no "+". */
export interface DiallingCode {
  /**
   * Comes from the table as written. Cells aren't trimmed, so a space beside a "|" would become
   * part of the name.
   */
  name: string
  /**
   * Digits kept as a string, without separators: the Bahamas have "1242". It doesn't identify a
   * row, since countries can share a code: "1" belongs to the United States, Puerto Rico and
   * Canada, "7" to Russia and Kazakhstan, and "44" to four rows. Code that needs one certain
   * country has to compare the name as well, and a search by code alone finds the first row, which
   * for "1" is the United States.
   */
  code: string
}

// Columns: dialling code, then the country's name in English, Chinese (both scripts), Japanese and Vietnamese.
const countries = `
86|China|中国|中國|中国|Trung Quốc
886|Taiwan|台湾|臺灣|台湾|Đài Loan
1|United States|美国|美國|アメリカ合衆国|Hoa Kỳ
1|Puerto Rico|波多黎各|波多黎各|プエルトリコ|Puerto Rico
1|Canada|加拿大|加拿大|カナダ|Canada
7|Russia|俄罗斯|俄羅斯|ロシア|Nga
7|Kazakhstan|哈萨克斯坦|哈薩克|カザフスタン|Kazakhstan
20|Egypt|埃及|埃及|エジプト|Ai Cập
27|South Africa|南非|南非|南アフリカ|Nam Phi
30|Greece|希腊|希臘|ギリシャ|Hy Lạp
31|Netherlands|荷兰|荷蘭|オランダ|Hà Lan
32|Belgium|比利时|比利時|ベルギー|Bỉ
33|France|法国|法國|フランス|Pháp
34|Spain|西班牙|西班牙|スペイン|Tây Ban Nha
36|Hungary|匈牙利|匈牙利|ハンガリー|Hungary
40|Romania|罗马尼亚|羅馬尼亞|ルーマニア|Romania
41|Switzerland|瑞士|瑞士|スイス|Thụy Sĩ
43|Austria|奥地利|奧地利|オーストリア|Áo
44|United Kingdom|英国|英國|イギリス|Vương quốc Anh
44|Jersey|泽西岛|澤西島|ジャージー|Jersey
44|Isle of Man|马恩岛|曼島|マン島|Đảo Man
44|Guernsey|根西岛|根西島|ガーンジー|Guernsey
45|Denmark|丹麦|丹麥|デンマーク|Đan Mạch
46|Sweden|瑞典|瑞典|スウェーデン|Thụy Điển
47|Norway|挪威|挪威|ノルウェー|Na Uy
48|Poland|波兰|波蘭|ポーランド|Ba Lan
51|Peru|秘鲁|秘魯|ペルー|Peru
52|Mexico|墨西哥|墨西哥|メキシコ|Mexico
53|Cuba|古巴|古巴|キューバ|Cuba
54|Argentina|阿根廷|阿根廷|アルゼンチン|Argentina
55|Brazil|巴西|巴西|ブラジル|Brazil
56|Chile|智利|智利|チリ|Chile
57|Colombia|哥伦比亚|哥倫比亞|コロンビア|Colombia
58|Venezuela|委内瑞拉|委內瑞拉|ベネズエラ|Venezuela
60|Malaysia|马来西亚|馬來西亞|マレーシア|Malaysia
61|Australia|澳大利亚|澳洲|オーストラリア|Úc
62|Indonesia|印度尼西亚|印度尼西亞|インドネシア|Indonesia
63|Philippines|菲律宾|菲律賓|フィリピン|Philippin
64|New Zealand|新西兰|紐西蘭|ニュージーランド|New Zealand
65|Singapore|新加坡|新加坡|シンガポール|Singapore
66|Thailand|泰国|泰國|タイ|Thái Lan
81|Japan|日本|日本|日本|Nhật Bản
82|South Korea|韩国|南韓|韓国|Hàn Quốc
84|Vietnam|越南|越南|ベトナム|Việt Nam
90|Turkey|土耳其|土耳其|トルコ|Thổ Nhĩ Kỳ
91|India|印度|印度|インド|Ấn Độ
92|Pakistan|巴基斯坦|巴基斯坦|パキスタン|Pakistan
39|Italy|意大利|義大利|イタリア|Ý
93|Afghanistan|阿富汗|阿富汗|アフガニスタン|Afghanistan
94|Sri Lanka|斯里兰卡|斯里蘭卡|スリランカ|Sri Lanka
49|Germany|德国|德國|ドイツ|Đức
95|Myanmar|缅甸|緬甸|ミャンマー|Myanmar
98|Iran|伊朗|伊朗|イラン|Iran
212|Morocco|摩洛哥|摩洛哥|モロッコ|Ma-rốc
213|Algeria|阿尔及利亚|阿爾及利亞|アルジェリア|Algeria
216|Tunisia|突尼斯|突尼西亞|チュニジア|Tunisia
218|Libya|利比亚|利比亞|リビア|Libya
220|Gambia|冈比亚|甘比亞|ガンビア|Gambia
221|Senegal|塞内加尔|塞內加爾|セネガル|Senegal
222|Mauritania|毛里塔尼亚|茅利塔尼亞|モーリタニア|Mauritania
223|Mali|马里|馬利|マリ|Mali
224|Guinea|几内亚|幾內亞|ギニア|Guinea
225|Côte d'Ivoire|科特迪瓦|象牙海岸|コートジボワール|Côte d’Ivoire
226|Burkina Faso|布基纳法索|布吉納法索|ブルキナファソ|Burkina Faso
227|Niger|尼日尔|尼日|ニジェール|Niger
228|Togo|多哥|多哥|トーゴ|Togo
229|Benin|贝宁|貝南|ベナン|Benin
230|Mauritius|毛里求斯|模里西斯|モーリシャス|Mauritius
231|Liberia|利比里亚|賴比瑞亞|リベリア|Liberia
232|Sierra Leone|塞拉利昂|獅子山|シエラレオネ|Sierra Leone
233|Ghana|加纳|迦納|ガーナ|Ghana
234|Nigeria|尼日利亚|奈及利亞|ナイジェリア|Nigeria
235|Chad|乍得|查德|チャド|Chad
236|Central African Republic|中非共和国|中非共和國|中央アフリカ共和国|Cộng hòa Trung Phi
237|Cameroon|喀麦隆|喀麥隆|カメルーン|Cameroon
238|Cape Verde|佛得角|維德角|カーボベルデ|Cape Verde
239|Sao Tome and Principe|圣多美和普林西比|聖多美普林西比|サントメ・プリンシペ|São Tomé và Príncipe
241|Gabon|加蓬|加彭|ガボン|Gabon
242|Republic of the Congo|刚果共和国|剛果共和國|コンゴ共和国|Cộng hòa Congo
243|Democratic Republic of the Congo|刚果民主共和国|剛果民主共和國|コンゴ民主共和国|Cộng hòa Dân chủ Congo
244|Angola|安哥拉|安哥拉|アンゴラ|Angola
247|Ascension|阿森松岛|阿森松島|アセンション島|Đảo Ascension
248|Seychelles|塞舌尔|塞席爾|セーシェル|Seychelles
249|Sudan|苏丹|蘇丹|スーダン|Sudan
250|Rwanda|卢旺达|盧安達|ルワンダ|Rwanda
251|Ethiopia|埃塞俄比亚|衣索比亞|エチオピア|Ethiopia
253|Djibouti|吉布提|吉布地|ジブチ|Djibouti
254|Kenya|肯尼亚|肯亞|ケニア|Kenya
255|Tanzania|坦桑尼亚|坦尚尼亞|タンザニア|Tanzania
256|Uganda|乌干达|烏干達|ウガンダ|Uganda
257|Burundi|布隆迪|蒲隆地|ブルンジ|Burundi
258|Mozambique|莫桑比克|莫三比克|モザンビーク|Mozambique
260|Zambia|赞比亚|尚比亞|ザンビア|Zambia
261|Madagascar|马达加斯加|馬達加斯加|マダガスカル|Madagascar
262|Reunion|留尼汪|留尼旺|レユニオン|Réunion
262|Mayotte|马约特|馬約特島|マヨット|Mayotte
263|Zimbabwe|津巴布韦|辛巴威|ジンバブエ|Zimbabwe
264|Namibia|纳米比亚|納米比亞|ナミビア|Namibia
265|Malawi|马拉维|馬拉威|マラウイ|Malawi
266|Lesotho|莱索托|賴索托|レソト|Lesotho
267|Botswana|博茨瓦纳|波札那|ボツワナ|Botswana
268|Swaziland|斯威士兰|史瓦帝尼|エスワティニ|Eswatini
269|Comoros|科摩罗|葛摩|コモロ|Comoros
297|Aruba|阿鲁巴|荷屬阿魯巴|アルバ|Aruba
298|Faroe Islands|法罗群岛|法羅群島|フェロー諸島|Quần đảo Faroe
299|Greenland|格陵兰|格陵蘭|グリーンランド|Greenland
350|Gibraltar|直布罗陀|直布羅陀|ジブラルタル|Gibraltar
351|Portugal|葡萄牙|葡萄牙|ポルトガル|Bồ Đào Nha
352|Luxembourg|卢森堡|盧森堡|ルクセンブルク|Luxembourg
353|Ireland|爱尔兰|愛爾蘭|アイルランド|Ireland
354|Iceland|冰岛|冰島|アイスランド|Iceland
355|Albania|阿尔巴尼亚|阿爾巴尼亞|アルバニア|Albania
356|Malta|马耳他|馬爾他|マルタ|Malta
357|Cyprus|塞浦路斯|賽普勒斯|キプロス|Síp
358|Finland|芬兰|芬蘭|フィンランド|Phần Lan
359|Bulgaria|保加利亚|保加利亞|ブルガリア|Bulgaria
370|Lithuania|立陶宛|立陶宛|リトアニア|Litva
371|Latvia|拉脱维亚|拉脫維亞|ラトビア|Latvia
372|Estonia|爱沙尼亚|愛沙尼亞|エストニア|Estonia
373|Moldova|摩尔多瓦|摩爾多瓦|モルドバ|Moldova
374|Armenia|亚美尼亚|亞美尼亞|アルメニア|Armenia
375|Belarus|白俄罗斯|白俄羅斯|ベラルーシ|Belarus
376|Andorra|安道尔|安道爾|アンドラ|Andorra
377|Monaco|摩纳哥|摩納哥|モナコ|Monaco
378|San Marino|圣马力诺|聖馬利諾|サンマリノ|San Marino
380|Ukraine|乌克兰|烏克蘭|ウクライナ|Ukraina
381|Serbia|塞尔维亚|塞爾維亞|セルビア|Serbia
382|Montenegro|黑山|蒙特內哥羅|モンテネグロ|Montenegro
383|Kosovo|科索沃|科索沃|コソボ|Kosovo
385|Croatia|克罗地亚|克羅埃西亞|クロアチア|Croatia
386|Slovenia|斯洛文尼亚|斯洛維尼亞|スロベニア|Slovenia
387|Bosnia and Herzegovina|波斯尼亚和黑塞哥维那|波士尼亞與赫塞哥維納|ボスニア・ヘルツェゴビナ|Bosnia và Herzegovina
389|Macedonia|北马其顿|北馬其頓|北マケドニア|Bắc Macedonia
420|Czech Republic|捷克|捷克|チェコ|Séc
421|Slovakia|斯洛伐克|斯洛伐克|スロバキア|Slovakia
423|Liechtenstein|列支敦士登|列支敦斯登|リヒテンシュタイン|Liechtenstein
501|Belize|伯利兹|貝里斯|ベリーズ|Belize
502|Guatemala|危地马拉|瓜地馬拉|グアテマラ|Guatemala
503|El Salvador|萨尔瓦多|薩爾瓦多|エルサルバドル|El Salvador
504|Honduras|洪都拉斯|宏都拉斯|ホンジュラス|Honduras
505|Nicaragua|尼加拉瓜|尼加拉瓜|ニカラグア|Nicaragua
506|Costa Rica|哥斯达黎加|哥斯大黎加|コスタリカ|Costa Rica
507|Panama|巴拿马|巴拿馬|パナマ|Panama
509|Haiti|海地|海地|ハイチ|Haiti
590|Guadeloupe|瓜德罗普|瓜地洛普|グアドループ|Guadeloupe
591|Bolivia|玻利维亚|玻利維亞|ボリビア|Bolivia
592|Guyana|圭亚那|蓋亞那|ガイアナ|Guyana
593|Ecuador|厄瓜多尔|厄瓜多|エクアドル|Ecuador
594|French Guiana|法属圭亚那|法屬圭亞那|仏領ギアナ|Guiana thuộc Pháp
595|Paraguay|巴拉圭|巴拉圭|パラグアイ|Paraguay
596|Martinique|马提尼克|馬丁尼克|マルティニーク|Martinique
597|Suriname|苏里南|蘇利南|スリナム|Suriname
598|Uruguay|乌拉圭|烏拉圭|ウルグアイ|Uruguay
599|Netherlands Antilles|荷属安的列斯|荷屬安地列斯|オランダ領アンティル|Antille thuộc Hà Lan
670|East Timor|东帝汶|東帝汶|東ティモール|Timor-Leste
673|Brunei|文莱|汶萊|ブルネイ|Brunei
675|Papua New Guinea|巴布亚新几内亚|巴布亞紐幾內亞|パプアニューギニア|Papua New Guinea
676|Tonga|汤加|東加|トンガ|Tonga
678|Vanuatu|瓦努阿图|萬那杜|バヌアツ|Vanuatu
679|Fiji|斐济|斐濟|フィジー|Fiji
682|Cook Islands|库克群岛|庫克群島|クック諸島|Quần đảo Cook
684|Eastern Samoa|东萨摩亚|東薩摩亞|東サモア|Đông Samoa
685|Western Samoa|西萨摩亚|西薩摩亞|西サモア|Tây Samoa
687|New Caledonia|新喀里多尼亚|新喀里多尼亞|ニューカレドニア|New Caledonia
689|French Polynesia|法属波利尼西亚|法屬玻里尼西亞|仏領ポリネシア|Polynesia thuộc Pháp
852|Hong Kong|香港|香港|香港|Hồng Kông
853|Macau|澳门|澳門|マカオ|Ma Cao
855|Cambodia|柬埔寨|柬埔寨|カンボジア|Campuchia
856|Laos|老挝|寮國|ラオス|Lào
880|Bangladesh|孟加拉国|孟加拉|バングラデシュ|Bangladesh
960|Maldives|马尔代夫|馬爾地夫|モルディブ|Maldives
961|Lebanon|黎巴嫩|黎巴嫩|レバノン|Li-băng
962|Jordan|约旦|約旦|ヨルダン|Jordan
963|Syria|叙利亚|敘利亞|シリア|Syria
964|Iraq|伊拉克|伊拉克|イラク|Iraq
965|Kuwait|科威特|科威特|クウェート|Kuwait
966|Saudi Arabia|沙特阿拉伯|沙烏地阿拉伯|サウジアラビア|Ả Rập Xê-út
967|Yemen|也门|葉門|イエメン|Yemen
968|Oman|阿曼|阿曼|オマーン|Oman
970|Palestine|巴勒斯坦|巴勒斯坦|パレスチナ|Palestine
971|United Arab Emirates|阿拉伯联合酋长国|阿拉伯聯合大公國|アラブ首長国連邦|Các Tiểu Vương quốc Ả Rập Thống nhất
972|Israel|以色列|以色列|イスラエル|Israel
973|Bahrain|巴林|巴林|バーレーン|Bahrain
974|Qatar|卡塔尔|卡達|カタール|Qatar
975|Bhutan|不丹|不丹|ブータン|Bhutan
976|Mongolia|蒙古|蒙古|モンゴル|Mông Cổ
977|Nepal|尼泊尔|尼泊爾|ネパール|Nepal
992|Tajikistan|塔吉克斯坦|塔吉克|タジキスタン|Tajikistan
993|Turkmenistan|土库曼斯坦|土庫曼|トルクメニスタン|Turkmenistan
994|Azerbaijan|阿塞拜疆|亞塞拜然|アゼルバイジャン|Azerbaijan
995|Georgia|格鲁吉亚|喬治亞|ジョージア|Georgia
996|Kyrgyzstan|吉尔吉斯斯坦|吉爾吉斯|キルギス|Kyrgyzstan
998|Uzbekistan|乌兹别克斯坦|烏茲別克|ウズベキスタン|Uzbekistan
1242|Bahamas|巴哈马|巴哈馬|バハマ|Bahamas
1246|Barbados|巴巴多斯|巴貝多|バルバドス|Barbados
1264|Anguilla|安圭拉|安奎拉|アンギラ|Anguilla
1268|Antigua and Barbuda|安提瓜和巴布达|安地卡及巴布達|アンティグア・バーブーダ|Antigua và Barbuda
1340|Virgin Islands|美属维尔京群岛|美屬維京群島|米領ヴァージン諸島|Quần đảo Virgin thuộc Hoa Kỳ
1345|Cayman Islands|开曼群岛|開曼群島|ケイマン諸島|Quần đảo Cayman
1441|Bermuda|百慕大|百慕達|バミューダ|Bermuda
1473|Grenada|格林纳达|格瑞那達|グレナダ|Grenada
1649|Turks and Caicos Islands|特克斯和凯科斯群岛|土克斯及開科斯群島|タークス・カイコス諸島|Quần đảo Turks và Caicos
1664|Montserrat|蒙特塞拉特|蒙哲臘|モントセラト|Montserrat
1671|Guam|关岛|關島|グアム|Guam
1758|Saint Lucia|圣卢西亚|聖露西亞|セントルシア|St. Lucia
1767|Dominica|多米尼克|多米尼克|ドミニカ国|Dominica
1784|Saint Vincent|圣文森特和格林纳丁斯|聖文森及格瑞那丁|セントビンセント及びグレナディーン諸島|St. Vincent và Grenadines
1809|Dominican Republic|多米尼加共和国|多明尼加共和國|ドミニカ共和国|Cộng hòa Dominica
1868|Trinidad and Tobago|特立尼达和多巴哥|千里達及托巴哥|トリニダード・トバゴ|Trinidad và Tobago
1869|Saint Kitts and Nevis|圣基茨和尼维斯|聖克里斯多福及尼維斯|セントクリストファー・ネーヴィス|St. Kitts và Nevis
1876|Jamaica|牙买加|牙買加|ジャマイカ|Jamaica`
  .trim()
  .split('\n')
  .map((row) => row.split('|'))

/**
 * Makes a list from one column of names, 1 to 5; column 0 is the code. From the row of Vietnam,
 * column 1 gives the code "84" with "Vietnam", and column 5 gives "84" with "Việt Nam". A new row
 * needs all six cells: with fewer, a name would be `undefined` in some languages, without a type
 * error. Only the two ends of the table are trimmed, so a blank line between rows would become an
 * entry with an empty code.
 */
const tableIn = (column: number): DiallingCode[] =>
  countries.map((row) => ({ code: row[0], name: row[column] }))

/**
 * Stored under `en` alone; a tag with a region, such as "en-GB", reaches it through its first
 * part.
 */
const english = tableIn(1)
/**
 * One array serves both tags for simplified Chinese and the default of `diallingCodesOf`.
 */
const simplifiedChinese = tableIn(2)
/**
 * Has a column of its own because the names differ in more than the script: New Zealand is 新西兰 in
 * the simplified column and 紐西蘭 here.
 */
const traditionalChinese = tableIn(3)

/**
 * The first half of the type demands a list for each `Language`, and the second lets any string be
 * looked up. An unknown tag still gives `undefined` at run time, although the type doesn't say so;
 * the `??` chain in `diallingCodesOf` relies on that. "ja-JP" isn't a key, but its first part "ja"
 * is. For "zh-HK" neither the tag nor "zh" is found, so the default applies. Keys are
 * case-sensitive: "zh-tw" would end at simplified Chinese too. A new key "zh" would take over from
 * the default for such tags.
 */
export const localeJsonMap: Record<Language, DiallingCode[]> & Record<string, DiallingCode[]> = {
  'zh-CN': simplifiedChinese,
  'zh-Hans-CN': simplifiedChinese,
  'zh-TW': traditionalChinese,
  'zh-Hans-TW': traditionalChinese,
  ja: tableIn(4),
  en: english,
  vi: tableIn(5),
}

/**
 * Returns the dialling codes with the names of the countries in a language. "en-US" uses "en"; the default is
 * simplified Chinese.
 */
export const diallingCodesOf = (language: string): DiallingCode[] =>
  localeJsonMap[language] ?? localeJsonMap[language.split('-')[0]] ?? simplifiedChinese
