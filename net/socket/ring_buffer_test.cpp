#include "net/socket/ring_buffer.h"

#include <gtest/gtest.h>

#include <numeric>

namespace {
std::vector<uint8_t> Count(size_t size, uint8_t from = 0) {
  std::vector<uint8_t> bytes(size);
  std::iota(bytes.begin(), bytes.end(), from);
  return bytes;
}

std::vector<uint8_t> Take(RingBuffer& ring, int32_t size) {
  std::vector<uint8_t> bytes(static_cast<size_t>(size));
  bytes.resize(static_cast<size_t>(ring.FetchData(bytes.data(), 0, size)));
  return bytes;
}
}  // namespace

TEST(RingBuffer, KeepsOneByteFreeAndRefusesMoreAtOnce) {
  RingBuffer ring(8, false);
  EXPECT_FALSE(ring.PushData(Count(8).data(), 0, 8));
  EXPECT_EQ(ring.GetDataLen(), 0);
  EXPECT_TRUE(ring.PushData(Count(7).data(), 0, 7));
  EXPECT_FALSE(ring.PushData(Count(1).data(), 0, 1));
  EXPECT_EQ(Take(ring, 100), Count(7));
  EXPECT_TRUE(Take(ring, 1).empty());
}

TEST(RingBuffer, BytesStayInOrderWhereverTheyWrap) {
  RingBuffer ring(8, false);
  uint8_t written = 0;
  uint8_t read = 0;
  for (int32_t round = 0; round < 50; ++round) {
    int32_t size = round % 6 + 1;
    ASSERT_TRUE(ring.PushData(Count(static_cast<size_t>(size), written).data(), 0, size));
    written = static_cast<uint8_t>(written + size);
    EXPECT_EQ(ring.GetDataLen(), size);
    EXPECT_EQ(ring.GetFreeLen(), 7 - size);
    EXPECT_EQ(Take(ring, size), Count(static_cast<size_t>(size), read));
    read = written;
  }
}

TEST(RingBuffer, GrowsByWholeFactorsAndKeepsTheOrder) {
  RingBuffer ring(8, true);
  ring.PushData(Count(6).data(), 0, 6);
  Take(ring, 5);
  ring.PushData(Count(2, 6).data(), 0, 2);
  ASSERT_EQ(ring.GetDataLen(), 3);
  ASSERT_TRUE(ring.PushData(Count(10, 8).data(), 0, 10));
  EXPECT_EQ(ring.GetCapacity(), 15);
  EXPECT_EQ(Take(ring, 13), Count(13, 5));
}
