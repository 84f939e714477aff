#include "net/socket/ring_buffer.h"

#include <algorithm>
#include <cstring>

#include "core/log/b_logger.h"

bool RingBuffer::Init(int32_t maxSize, bool autoIncrease) {
  if (maxSize < 1) return false;
  m_buff.assign(static_cast<size_t>(maxSize), 0);
  m_buffMaxSize = maxSize;
  m_autoIncrease = autoIncrease;
  Clear();
  return true;
}

int32_t RingBuffer::GetDataLen() const {
  int32_t used = m_buffTail - m_buffHead;
  return used >= 0 ? used : used + m_buffMaxSize;
}

std::span<const uint8_t> RingBuffer::Front() const {
  int32_t end = m_buffTail >= m_buffHead ? m_buffTail : m_buffMaxSize;
  return {m_buff.data() + m_buffHead, static_cast<size_t>(end - m_buffHead)};
}

void RingBuffer::Drop(int32_t dataLen) { m_buffHead = (m_buffHead + dataLen) % m_buffMaxSize; }

std::span<uint8_t> RingBuffer::Back() {
  int32_t end = m_buffTail < m_buffHead ? m_buffHead - 1 : m_buffMaxSize - (m_buffHead == 0 ? 1 : 0);
  return {m_buff.data() + m_buffTail, static_cast<size_t>(end - m_buffTail)};
}

void RingBuffer::Append(int32_t dataLen) { m_buffTail = (m_buffTail + dataLen) % m_buffMaxSize; }

int32_t RingBuffer::FetchData(uint8_t* dest, int32_t offset, int32_t dataLen) {
  if (dataLen < 0) return dataLen;
  int32_t moved = 0;
  while (moved < dataLen && GetDataLen() > 0) {
    std::span<const uint8_t> run = Front();
    int32_t count = std::min(dataLen - moved, static_cast<int32_t>(run.size()));
    std::memcpy(dest + offset + moved, run.data(), static_cast<size_t>(count));
    Drop(count);
    moved += count;
  }
  return moved;
}

bool RingBuffer::EnsureCapacity(int32_t dataLen) {
  int64_t needed = int64_t{GetDataLen()} + dataLen;
  if (needed <= GetCapacity()) return true;
  if (!m_autoIncrease) return false;
  int64_t size = (needed / m_buffMaxSize + 1) * m_buffMaxSize;
  if (size > INT32_MAX) return false;

  std::vector<uint8_t> larger(static_cast<size_t>(size));
  int32_t stored = FetchData(larger.data(), 0, GetDataLen());
  m_buff = std::move(larger);
  m_buffMaxSize = static_cast<int32_t>(size);
  m_buffHead = 0;
  m_buffTail = stored;
  BLogger::Warning("auto increase ring buffer, new size is {0}", m_buffMaxSize);
  return true;
}

bool RingBuffer::PushData(const uint8_t* src, int32_t offset, int32_t dataLen) {
  if (dataLen < 0 || !EnsureCapacity(dataLen)) {
    BLogger::Warning("ring buffer is full now, in data[{0}] new data[{1}]", GetDataLen(), dataLen);
    return false;
  }
  int32_t moved = 0;
  while (moved < dataLen) {
    std::span<uint8_t> run = Back();
    int32_t count = std::min(dataLen - moved, static_cast<int32_t>(run.size()));
    std::memcpy(run.data(), src + offset + moved, static_cast<size_t>(count));
    Append(count);
    moved += count;
  }
  return true;
}
