/*
 * Checks the cipher against a plain reference version, and the CRC-32 and MD5 digests against
 * well-known values. Further tests cover the edges: sizes that are no multiple of 16, ranges
 * outside the data, and keys that are short, long or empty.
 */
#include <gtest/gtest.h>

#include "core/cipher/crc32.h"
#include "core/cipher/fast_xxtea.h"
#include "core/cipher/md5.h"
#include "core/log/b_logger.h"

namespace {
// Starts with 11, 48, 85 and repeats only after 256 bytes, so bytes that end up in the wrong place
// show.
std::string Sample(size_t size) {
  std::string data(size, '\0');
  for (size_t i = 0; i < size; ++i) data[i] = static_cast<char>(i * 37 + 11);
  return data;
}
std::string Hex(const std::string& data) {
  std::string text;
  for (uint8_t byte : BytesOf(data)) {
    // Two digits and the closing zero that snprintf writes.
    char digits[3];
    snprintf(digits, sizeof digits, "%02x", byte);
    text += digits;
  }
  return text;
}
const std::vector<uint32_t> kKey = {1, 2, 3, 4};

// The cipher as it was published, for comparison: corrected block TEA over `n` words.
void Published(uint32_t* v, int n, const uint32_t* key) {
  // The words form a ring, so the first one is mixed with the last.
  uint32_t y, z = v[n - 1], sum = 0;
  for (int rounds = 6 + 52 / n; rounds > 0; --rounds) {
    sum += 0x9e3779b9;
    uint32_t e = (sum >> 2) & 3;
    for (int p = 0; p < n; ++p) {
      y = v[(p + 1) % n];
      z = v[p] += ((z >> 5 ^ y << 2) + (y >> 3 ^ z << 4)) ^ ((sum ^ y) + (key[(p & 3) ^ e] ^ z));
    }
  }
}

TEST(FastXXTEA, IsThePublishedCipher) {
  // The number of rounds, 6 + 52 / n, falls with the size: 19, 12, 7 and 6 for the first four, and
  // 6 again for 400.
  for (int words : {4, 8, 52, 56, 400}) {
    std::string data = Sample(static_cast<size_t>(words) * 4);
    std::vector<uint32_t> expected = FastXXTEA::ToUInt32Array(data, false);
    Published(expected.data(), words, kKey.data());
    ASSERT_TRUE(FastXXTEA::DoxxV2(BytesOf(data), 0, words * 4, kKey));
    EXPECT_EQ(FastXXTEA::ToUInt32Array(data, false), expected) << words;
  }
}

TEST(FastXXTEA, ComesBackForEverySizeAndLeavesTheRestPlain) {
  for (int32_t size = 0; size < 70; ++size) {
    // Three bytes before the range and three behind it must stay as they are.
    const std::string plain = Sample(static_cast<size_t>(size) + 6);
    std::string data = plain;
    ASSERT_TRUE(FastXXTEA::DoxxV2(BytesOf(data), 3, size, kKey));
    // Only whole blocks of 16 bytes are enciphered: of 20 bytes the last 4 stay plain, and below
    // 16 nothing changes.
    size_t whole = static_cast<size_t>(size / 16 * 16);
    EXPECT_EQ(data.substr(0, 3), plain.substr(0, 3));
    EXPECT_EQ(data.substr(3 + whole), plain.substr(3 + whole));
    EXPECT_EQ(data != plain, whole > 0);
    ASSERT_TRUE(FastXXTEA::DexxV2(BytesOf(data), 3, size, kKey));
    EXPECT_EQ(data, plain) << size;
  }
}

TEST(FastXXTEA, TakesFourWordsOfTheKey) {
  auto with = [](std::vector<uint32_t> key) {
    std::string data = Sample(32);
    EXPECT_TRUE(FastXXTEA::DoxxV2(BytesOf(data), 0, 32, key));
    return Hex(data);
  };
  // A missing word counts as 0, and words after the fourth are ignored.
  EXPECT_EQ(with({1, 2, 3}), with({1, 2, 3, 0}));
  EXPECT_EQ(with({1, 2, 3, 4, 5, 6}), with({1, 2, 3, 4}));
  EXPECT_NE(with({1, 2, 3}), with({1, 2, 3, 4}));
}

TEST(FastXXTEA, ChangesNothingOutsideTheDataOrWithoutKey) {
  const std::string plain = Sample(40);
  std::string data = plain;
  // 25 + 16 is one past the 40 bytes. The last pair would overflow if its sum were taken in 32
  // bits.
  const std::pair<int32_t, int32_t> outside[] = {{-1, 16}, {0, -1}, {0, 41}, {25, 16}, {INT32_MAX, INT32_MAX}};
  for (auto [start, length] : outside) {
    EXPECT_FALSE(FastXXTEA::DoxxV2(BytesOf(data), start, length, kKey));
    EXPECT_FALSE(FastXXTEA::DexxV2(BytesOf(data), start, length, kKey));
  }
  EXPECT_FALSE(FastXXTEA::Dexx(BytesOf(data), {}));
  EXPECT_EQ(data, plain);
}

TEST(FastXXTEA, MakesWordsOfBytes) {
  using Words = std::vector<uint32_t>;
  // The first byte is the lowest of its word, and a last word that isn't full is filled up with
  // zeros.
  EXPECT_EQ(FastXXTEA::ToUInt32Array("\1\2\3\4\5", false), (Words{0x04030201, 5}));
  // With true, the number of bytes, 5, follows as one more word.
  EXPECT_EQ(FastXXTEA::ToUInt32Array("\1\2\3\4\5", true), (Words{0x04030201, 5, 5}));
}

TEST(Crc32, IsTheSameInOneGoAndInSteps) {
  const std::string digits = "123456789";
  Crc32 crc;
  // The usual check value of CRC-32 for these nine digits.
  EXPECT_EQ(crc.ComputeChecksum(BytesOf(digits)), 0xCBF43926);
  crc.StartComputed();
  crc.AppendData(BytesOf(digits), 0, 4);
  // A negative size must add nothing, or the sum of the steps would differ.
  crc.AppendData(BytesOf(digits), 4, -3);
  crc.AppendData(BytesOf(digits), 4, 5);
  crc.Finish();
  EXPECT_EQ(crc.crc(), 0xCBF43926);
  // An empty range right at the end is allowed and gives 0.
  EXPECT_EQ(crc.ComputeChecksum(BytesOf(digits), 9, 0), 0u);
}

TEST(Crc32, GivesNoChecksumOfWhatIsNotThere) {
  const std::string digits = "123456789";
  Crc32 crc;
  const std::pair<int32_t, int32_t> outside[] = {{5, 5}, {-1, 3}, {INT32_MAX, INT32_MAX}};
  for (auto [offset, size] : outside) EXPECT_EQ(crc.ComputeChecksum(BytesOf(digits), offset, size), 0u);
  // At this level the same bad range throws instead of giving 0, so the loop above has to run
  // first.
  BLogger::SetLevel(31);
  EXPECT_ANY_THROW(crc.ComputeChecksum(BytesOf(digits), 5, 5));
}

TEST(Md5, NamesBytes) {
  EXPECT_EQ(Md5Text(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Md5Text("abc"), "900150983cd24fb0d6963f7d28e17f72");
}
}  // namespace
