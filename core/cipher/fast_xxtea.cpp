/*
 * Enciphers and deciphers the whole blocks of a byte range in place, as one run of 32-bit words.
 * BlockOf checks the range and copies the key into a Block. Encipher or Decipher then passes over
 * the words several times and mixes each word with its two neighbours in a ring, where the last
 * word is next to the first. Deciphering undoes the same steps in reverse order, so both need the
 * same Mix, cycle count and sums.
 */
#include "core/cipher/fast_xxtea.h"

#include <bit>
#include <cstring>

namespace {
constexpr uint32_t kDelta = 0x9E3779B9;
constexpr int64_t kBlock = 16;

static_assert(std::endian::native == std::endian::little, "the cipher's words are little-endian");

// A range may start at any byte, so the word is copied instead of read through a uint32_t pointer,
// which needs alignment.
uint32_t Load(const uint8_t* bytes) {
  uint32_t word;
  std::memcpy(&word, bytes, sizeof word);
  return word;
}
void Store(uint8_t* bytes, uint32_t word) { std::memcpy(bytes, &word, sizeof word); }

struct Block {
  uint8_t* Begin = nullptr;
  int64_t Words = 0;
  uint32_t Key[4] = {};

  uint32_t Mix(uint32_t z, uint32_t y, uint32_t sum, int64_t p) const {
    uint32_t key = Key[(p ^ (sum >> 2)) & 3];
    return (((z >> 5) ^ (y << 2)) + ((y >> 3) ^ (z << 4))) ^ ((sum ^ y) + (key ^ z));
  }
  // Short data gets more cycles: 4 words give 6 + 13 = 19, 52 words give 7, more words 6. Zero
  // words would divide by zero, so the callers return before that.
  uint32_t Cycles() const { return 6 + static_cast<uint32_t>(52 / Words); }
};

// Takes the block by value, so that the compiler knows that the bytes it stores can't change the key.
void Encipher(Block block) {
  if (block.Words == 0) return;
  uint8_t* last = block.Begin + 4 * (block.Words - 1);
  uint32_t z = Load(last);
  uint32_t sum = 0;
  for (uint32_t cycle = block.Cycles(); cycle > 0; --cycle) {
    sum += kDelta;
    uint32_t here = Load(block.Begin);
    for (int64_t p = 0; p < block.Words - 1; ++p) {
      uint32_t next = Load(block.Begin + 4 * (p + 1));
      z = here + block.Mix(z, next, sum, p);
      Store(block.Begin + 4 * p, z);
      here = next;
    }
    // The neighbour after the last word is the first one, already enciphered in this cycle.
    z = here + block.Mix(z, Load(block.Begin), sum, block.Words - 1);
    Store(last, z);
  }
}

void Decipher(Block block) {
  if (block.Words == 0) return;
  uint8_t* last = block.Begin + 4 * (block.Words - 1);
  uint32_t y = Load(block.Begin);
  // Starts at the sum that Encipher ended with, modulo 2^32. As kDelta is odd, the sum reaches 0
  // after exactly Cycles() steps.
  for (uint32_t sum = block.Cycles() * kDelta; sum != 0; sum -= kDelta) {
    uint32_t here = Load(last);
    for (int64_t p = block.Words - 1; p > 0; --p) {
      uint32_t before = Load(block.Begin + 4 * (p - 1));
      y = here - block.Mix(before, y, sum, p);
      Store(block.Begin + 4 * p, y);
      here = before;
    }
    y = here - block.Mix(Load(last), y, sum, 0);
    Store(block.Begin, y);
  }
}

// Sets the block to encipher. False without a key, or when the range lies outside of the data. If the range is
// shorter than a block, it gets no words.
bool BlockOf(FastXXTEA::Bytes data, int64_t start, int64_t length, FastXXTEA::Key key, Block& block) {
  if (key.empty() || start < 0 || length < 0 || start + length > static_cast<int64_t>(data.size())) return false;
  block.Begin = data.data() + start;
  // 40 bytes hold two whole blocks, which are 8 words.
  block.Words = length / kBlock * 4;
  std::memcpy(block.Key, key.data(), std::min<size_t>(key.size(), 4) * sizeof(uint32_t));
  return true;
}

}  // namespace

bool FastXXTEA::DoxxV2(Bytes textData, int32_t iStartPos, int32_t iLength, Key k) {
  Block block;
  if (!BlockOf(textData, iStartPos, iLength, k, block)) return false;
  Encipher(block);
  return true;
}

bool FastXXTEA::DexxV2(Bytes textData, int32_t iStartPos, int32_t iLength, Key k) {
  Block block;
  if (!BlockOf(textData, iStartPos, iLength, k, block)) return false;
  Decipher(block);
  return true;
}

bool FastXXTEA::Dexx(Bytes textData, Key k) {
  Block block;
  if (!BlockOf(textData, 0, static_cast<int64_t>(textData.size()), k, block)) return false;
  Decipher(block);
  return true;
}

std::vector<uint32_t> FastXXTEA::ToUInt32Array(std::string_view Data, bool IncludeLength) {
  std::vector<uint32_t> words((Data.size() + 3) / 4);
  for (size_t i = 0; i < Data.size(); ++i) {
    // The cast to uint8_t keeps the sign of a byte from 0x80 on out of the higher bytes. "abcde"
    // gives 0x64636261 and 0x65.
    words[i / 4] |= static_cast<uint32_t>(static_cast<uint8_t>(Data[i])) << (8 * (i % 4));
  }
  if (IncludeLength) words.push_back(static_cast<uint32_t>(Data.size()));
  return words;
}
