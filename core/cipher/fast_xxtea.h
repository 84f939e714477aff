// The XXTEA block cipher over byte ranges, in place. The whole 16-byte blocks of a range form one cipher block;
// what is left, up to 15 bytes, stays plain. Words are little-endian, nothing is added.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct FastXXTEA {
  using Bytes = std::span<uint8_t>;
  using Key = std::span<const uint32_t>;  // four words count; missing ones are 0

  // Both: false, and nothing changed, without a key or when the range doesn't lie inside the data.
  static bool DoxxV2(Bytes textData, int32_t iStartPos, int32_t iLength, Key k);
  static bool DexxV2(Bytes textData, int32_t iStartPos, int32_t iLength, Key k);
  // Deciphers all of it.
  static bool Dexx(Bytes textData, Key k);

  // The last word is filled up with zeros. IncludeLength: one more word, the number of bytes.
  static std::vector<uint32_t> ToUInt32Array(std::string_view Data, bool IncludeLength);
};

// Loaded files and texts hold their bytes as a string.
inline std::span<uint8_t> BytesOf(std::string& data) {
  return {reinterpret_cast<uint8_t*>(data.data()), data.size()};
}
inline std::span<const uint8_t> BytesOf(std::string_view data) {
  return {reinterpret_cast<const uint8_t*>(data.data()), data.size()};
}
