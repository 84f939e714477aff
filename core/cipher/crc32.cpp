/*
 * Keeps the complement of a finished CRC-32 in m_crc between the steps. The start value 0xFFFFFFFF
 * therefore stands for the library's start value 0, and Finish turns the complement into the
 * result.
 */
#include "core/cipher/crc32.h"

#include <libdeflate.h>

#include "core/log/b_logger.h"

namespace {
bool LiesInside(std::span<const uint8_t> bytes, int64_t offset, int64_t size) {
  // The sum is taken in 64 bits, so two large int32_t values can't overflow it.
  return offset >= 0 && offset + size <= static_cast<int64_t>(bytes.size());
}

// The library takes and returns finished checksums. The running value is the complement of such a one.
uint32_t Feed(uint32_t running, std::span<const uint8_t> bytes) {
  return ~libdeflate_crc32(~running, bytes.data(), bytes.size());
}
}  // namespace

void Crc32::AppendData(std::span<const uint8_t> bytes, int32_t offset, int32_t size) {
  if (size < 1) return;
  if (!LiesInside(bytes, offset, size)) RaiseOutOfRange(static_cast<size_t>(offset), bytes.size());
  m_crc = Feed(m_crc, bytes.subspan(static_cast<size_t>(offset), static_cast<size_t>(size)));
}

uint32_t Crc32::ComputeChecksum(std::span<const uint8_t> bytes) {
  StartComputed();
  // Without bytes the start value is complemented at once, and the checksum is 0.
  if (!bytes.empty()) m_crc = Feed(m_crc, bytes);
  Finish();
  return m_crc;
}

uint32_t Crc32::ComputeChecksum(std::span<const uint8_t> bytes, int32_t offset, int32_t size) {
  bool inside = LiesInside(bytes, offset, size);
  BLogger::Assert(inside);
  if (!inside) return 0;
  StartComputed();
  AppendData(bytes, offset, size);
  Finish();
  return m_crc;
}
