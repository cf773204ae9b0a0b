/** MD5 of a string's UTF-8 bytes in lower-case hexadecimal digits, as source code for injected scripts. */
export const md5 = `
    function md5(text) {
      var bytes = unescape(encodeURIComponent(text))
      var length = bytes.length
      var words = []
      var count = (((length + 8) >> 6) + 1) * 16
      for (var w = 0; w < count; w++) words[w] = 0
      for (var i = 0; i < length; i++) words[i >> 2] |= bytes.charCodeAt(i) << ((i % 4) * 8)
      words[length >> 2] |= 0x80 << ((length % 4) * 8)
      words[count - 2] = length * 8

      var shifts = [[7, 12, 17, 22], [5, 9, 14, 20], [4, 11, 16, 23], [6, 10, 15, 21]]
      var state = [0x67452301, 0xefcdab89 | 0, 0x98badcfe | 0, 0x10325476]
      for (var block = 0; block < count; block += 16) {
        var a = state[0], b = state[1], c = state[2], d = state[3]
        for (var step = 0; step < 64; step++) {
          var round = step >> 4
          var mix = [(b & c) | (~b & d), (d & b) | (~d & c), b ^ c ^ d, c ^ (b | ~d)][round]
          var place = [step, 5 * step + 1, 3 * step + 5, 7 * step][round] % 16
          var constant = Math.floor(Math.abs(Math.sin(step + 1)) * 4294967296)
          var sum = (a + mix + constant + words[block + place]) | 0
          var shift = shifts[round][step % 4]
          a = d
          d = c
          c = b
          b = (b + ((sum << shift) | (sum >>> (32 - shift)))) | 0
        }
        state = [(state[0] + a) | 0, (state[1] + b) | 0, (state[2] + c) | 0, (state[3] + d) | 0]
      }
      return state.map(function (word) {
        return [0, 8, 16, 24].map(function (bits) {
          return ('0' + ((word >>> bits) & 255).toString(16)).slice(-2)
        }).join('')
      }).join('')
    }`
