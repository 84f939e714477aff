// The checksum of packets and downloaded files: the CRC-32 of zlib. An object works on one checksum at a time.
#pragma once

#include <cstdint>
#include <span>

class Crc32 {
 public:
  uint32_t crc() const { return m_crc; }

  // Computes a checksum in steps: StartComputed, any number of AppendData, Finish.
  void StartComputed() { m_crc = 0xFFFFFFFF; }
  void AppendData(std::span<const uint8_t> bytes, int32_t offset, int32_t size);
  void Finish() { m_crc = ~m_crc; }

  uint32_t ComputeChecksum(std::span<const uint8_t> bytes);
  uint32_t ComputeChecksum(std::span<const uint8_t> bytes, int32_t offset, int32_t size);

 private:
  uint32_t m_crc = 0;
};
