// A queue of bytes in a ring. One byte always stays free, so that a full ring differs from an empty one.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

class RingBuffer {
 public:
  RingBuffer(int32_t maxSize, bool autoIncrease) { Init(maxSize, autoIncrease); }

  // False, and nothing changed, when `maxSize` is below 1.
  bool Init(int32_t maxSize, bool autoIncrease);
  int32_t GetDataLen() const;
  int32_t GetCapacity() const { return m_buffMaxSize - 1; }
  int32_t GetFreeLen() const { return GetCapacity() - GetDataLen(); }

  // Moves at most `dataLen` bytes out of the queue, and returns how many.
  int32_t FetchData(uint8_t* dest, int32_t offset, int32_t dataLen);
  // False, and nothing stored, when the bytes don't all fit.
  bool PushData(const uint8_t* src, int32_t offset, int32_t dataLen);
  bool EnsureCapacity(int32_t dataLen);
  void Clear() { m_buffHead = m_buffTail = 0; }

  // For sending without a copy: the first bytes, as many as lie in one piece, and how to remove them afterwards.
  std::span<const uint8_t> Front() const;
  void Drop(int32_t dataLen);
  // For receiving without a copy: the free space behind the last byte, and how to add what was written there.
  std::span<uint8_t> Back();
  void Append(int32_t dataLen);

 private:
  std::vector<uint8_t> m_buff;
  int32_t m_buffHead = 0;
  int32_t m_buffTail = 0;
  int32_t m_buffMaxSize = 0;
  bool m_autoIncrease = false;
};
