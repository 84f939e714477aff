// The XXTEA block cipher over byte ranges, in place. The whole 16-byte blocks of a range are enciphered together;
// the rest, up to 15 bytes, stays plain. Words are little-endian; the data doesn't get longer.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct FastXXTEA {
  using Bytes = std::span<uint8_t>;
  using Key = std::span<const uint32_t>;  // four words count; missing ones are 0

  // Encipher and decipher a range. False, and nothing changed, without a key or for a range outside the data.
  static bool DoxxV2(Bytes textData, int32_t iStartPos, int32_t iLength, Key k);
  static bool DexxV2(Bytes textData, int32_t iStartPos, int32_t iLength, Key k);
  // Deciphers all of the data.
  static bool Dexx(Bytes textData, Key k);

  // The text as words, the last one filled up with zeros. With `IncludeLength` its length in bytes follows.
  static std::vector<uint32_t> ToUInt32Array(std::string_view Data, bool IncludeLength);
};

// The bytes of a text, for the cipher: loaded files are kept in strings.
inline std::span<uint8_t> BytesOf(std::string& data) {
  return {reinterpret_cast<uint8_t*>(data.data()), data.size()};
}
inline std::span<const uint8_t> BytesOf(std::string_view data) {
  return {reinterpret_cast<const uint8_t*>(data.data()), data.size()};
}
