/*
 * Checks that storing stays within its bounds, that bad arguments throw, and that floats keep
 * their exact bits.
 */
#include "base/codec/bit_convert.h"

#include <gtest/gtest.h>

#include "base/error.h"

namespace QexGame {
namespace {
TEST(BitConvert, ValuesAreStoredWhereTheyFit) {
  uint8_t bytes[7] = {};
  int32_t offset = 1;
  UnsafeBitConvert::WriteBytes(uint32_t{0x01010101}, bytes, offset);
  EXPECT_EQ(offset, 5);
  // 0 + 1 * 10 + 1 * 100 + 0 = 110: the value fills bytes 1 to 4 and leaves both neighbours alone.
  EXPECT_EQ(bytes[0] + bytes[1] * 10 + bytes[4] * 100 + bytes[5], 110);
  EXPECT_THROW(UnsafeBitConvert::WriteBytes(uint32_t{1}, bytes, offset), GameError);
  // The empty span has a null data pointer, so the first check throws, before the offset is looked
  // at.
  EXPECT_THROW(UnsafeBitConvert::WriteBytes(uint16_t{1}, {}, offset), GameError);
  EXPECT_EQ(UnsafeBitConvert::FloatToInt(1.0f), 0x3F800000);
  EXPECT_EQ(UnsafeBitConvert::IntToFloat(0x3F800000), 1.0f);
}
}  // namespace
}  // namespace QexGame
