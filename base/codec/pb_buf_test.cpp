/*
 * Pins down the exact bytes that the buffers produce, and the codes and positions they leave
 * behind on bad or missing data. Most cases write with one buffer and read the result back with
 * another.
 */
#include "base/codec/pb_buf.h"

#include <gtest/gtest.h>

#include "base/codec/test_hex.h"

namespace ProtoBase {
namespace {
TEST(PbBuf, NumbersTravelInNetworkOrder) {
  PbWriteBuf buf(64);
  buf.writeInt16(0x1234);
  buf.writeInt32(-2);
  buf.writeFloat(1.0f);
  buf.writeUInt64(1);
  // The parts are 1234, fffffffe for -2, 3f800000 for 1.0f and sixteen digits for the 64-bit 1.
  EXPECT_EQ(Hex(buf), "1234fffffffe3f8000000000000000000001");

  PbReadBuf read(buf);
  int16_t small;
  int32_t number;
  float real;
  uint64_t big;
  EXPECT_EQ(read.readInt16(small), 0);
  read.readInt32(number);
  read.readFloat(real);
  read.readUInt64(big);
  EXPECT_EQ(small, 0x1234);
  EXPECT_EQ(number, -2);
  EXPECT_EQ(real, 1.0f);
  EXPECT_EQ(big, 1u);
  // The float starts at index 6, behind 2 bytes of the first number and 4 of the second.
  read.readFloat(real, 6);
  EXPECT_EQ(real, 1.0f);
}

TEST(PbBuf, TextsCarryTheirLengthAndAZero) {
  struct Case {
    std::string Text;
    int32_t Max;
    int32_t Result;
    std::string Bytes;
  };
  // With its closing zero "abc" needs 4 bytes, so a limit of 3 refuses it before anything is
  // written. A lone zero gets no second one, and the accented letter is two bytes in UTF-8, which
  // makes a length of 3.
  const Case cases[] = {
      {"", 64, 0, "0000000100"},
      {"abc", 4, 0, "0000000461626300"},
      {"abc", 3, PbError::PB_ERR_STR_LEN_TOO_BIG, ""},
      {std::string(1, '\0'), 64, 0, "0000000100"},
      {"\u00E9", 64, 0, "00000003c3a900"},
  };
  for (const Case& test : cases) {
    PbWriteBuf buf(64);
    EXPECT_EQ(buf.writeString(test.Text, test.Max), test.Result);
    EXPECT_EQ(Hex(buf), test.Bytes);
  }
}

TEST(PbBuf, ABadLengthGivesACodeAndNoText) {
  struct Case {
    int32_t Length;
    int32_t Result;
  };
  // 9 exceeds the limit of 8. 7 is within it, but only 2 bytes follow the length. 1 is a closing
  // zero alone, thus an empty text.
  for (Case test : {Case{0, -4}, Case{-1, -4}, Case{9, -3}, Case{7, -3}, Case{1, 0}}) {
    PbWriteBuf buf(64);
    buf.writeInt32(test.Length);
    buf.writeInt16(0);
    PbReadBuf read(buf);
    std::string text = "old";
    EXPECT_EQ(read.readString(text, 8), test.Result) << test.Length;
    EXPECT_EQ(text, "");
    // A refused text still consumes its 4 length bytes; the good one takes its closing zero as
    // well.
    EXPECT_EQ(read.getUsedSize(), test.Result ? 4 : 5);
  }
}

TEST(PbBuf, TheEndOfTheDataReadsAsZeroAndAFullBufferRefuses) {
  uint8_t bytes[3] = {1, 2, 3};
  PbWriteBuf write(bytes, 3);
  EXPECT_EQ(write.writeInt32(7), -1);
  EXPECT_EQ(write.reserve(4), -1);
  EXPECT_EQ(write.getUsedSize(), 0);

  PbReadBuf read(bytes, 3);
  int32_t number = 5;
  std::string text = "old";
  EXPECT_EQ(read.readInt32(number), 0);
  EXPECT_EQ(number, 0);
  // Only 3 bytes are there, so the length reads as 0 and is refused as too small, with the
  // position still at 0.
  EXPECT_EQ(read.readString(text, 8), -4);
  EXPECT_EQ(read.getUsedSize(), 0);
  // 3 is the end itself and not before it, so this is ignored just like -1.
  read.setUsedSize(3);
  read.setUsedSize(-1);
  EXPECT_EQ(read.getUsedSize(), 0);

  EXPECT_EQ(PbReadBuf().readInt32(number), -22);
  EXPECT_EQ(PbWriteBuf().writeString("a", 8), -1);
  // An empty text goes straight to writeInt32, which reports the null array. The text above fails
  // earlier, in reserve, for lack of room.
  EXPECT_EQ(PbWriteBuf().writeString("", 8), -22);
}

TEST(PbBuf, ByteOrderCanBeThisMachinesUntilTheNextBlock) {
  const uint8_t bytes[] = {1, 0};
  PbReadBuf read(bytes, 2);
  int16_t number;
  read.disableEndian();
  read.readInt16(number);
  EXPECT_EQ(number, 1);
  read.set(bytes, 2);
  read.readInt16(number);
  // In network order the first byte is the high one: 1 * 256 + 0. The little-endian reading above
  // gives 1.
  EXPECT_EQ(number, 256);
}

TEST(PbBuf, HexTextEndsInAZero) {
  const uint8_t bytes[] = {0x0A, 0xFF};
  PbReadBuf read(bytes, 2);
  char digits[5];
  int32_t used;
  EXPECT_EQ(read.toHexStr(digits, 5, used), 0);
  EXPECT_EQ(std::string(digits, used), "0aff0");
  EXPECT_EQ(read.toHexStr(digits, 4, used), -1);
  EXPECT_EQ(used, 0);
}

TEST(PbError, CodesHaveNames) {
  EXPECT_EQ(PbError::getErrorString(-7), "PB_ERR_REF_LEN_TOO_BIG");
  // -2 belongs to no code, so its digits come back.
  EXPECT_EQ(PbError::getErrorString(-2), "-2");
}
}  // namespace
}  // namespace ProtoBase
