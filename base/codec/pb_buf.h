// The byte buffers of messages: whole numbers in network order, IEEE floats, texts with their length. Neither
// buffer grows. Values are stored byte by byte, so threads with buffers of their own never meet.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/codec/byte_order.h"
#include "base/codec/pb_error.h"

namespace ProtoBase {

class PbWriteBuf {
 public:
  PbWriteBuf() = default;
  PbWriteBuf(uint8_t* array, int32_t len) { set(array, len); }
  explicit PbWriteBuf(int32_t len);  // allocates its own array

  // The array belongs to the caller and holds at least `len` bytes.
  void set(uint8_t* array, int32_t len);
  void reset() { set(nullptr, 0); }
  void clearUsedData() { position = 0; }
  int32_t getUsedSize() const { return position; }
  int32_t getTotalSize() const { return length; }
  int32_t getLeftSize() const { return length - position; }
  uint8_t* getBeginPtr() const { return beginPtr; }
  // Leaves a gap to be filled by a positional write.
  int32_t reserve(int32_t gap);

  int32_t writeInt8(int8_t value) { return Append(value); }
  int32_t writeUInt8(uint8_t value) { return Append(value); }
  int32_t writeInt16(int16_t value) { return Append(value); }
  int32_t writeUInt16(uint16_t value) { return Append(value); }
  int32_t writeInt32(int32_t value) { return Append(value); }
  int32_t writeUInt32(uint32_t value) { return Append(value); }
  int32_t writeInt64(int64_t value) { return Append(value); }
  int32_t writeUInt64(uint64_t value) { return Append(value); }
  int32_t writeFloat(float value) { return Append(value); }
  int32_t writeDouble(double value) { return Append(value); }

  // These write at the index `pos`, such as into a gap of `reserve`. The buffer's own position stays.
  int32_t writeInt8(int8_t value, int32_t pos) { return Put(value, pos); }
  int32_t writeUInt8(uint8_t value, int32_t pos) { return Put(value, pos); }
  int32_t writeInt16(int16_t value, int32_t pos) { return Put(value, pos); }
  int32_t writeUInt16(uint16_t value, int32_t pos) { return Put(value, pos); }
  int32_t writeInt32(int32_t value, int32_t pos) { return Put(value, pos); }
  int32_t writeUInt32(uint32_t value, int32_t pos) { return Put(value, pos); }
  int32_t writeInt64(int64_t value, int32_t pos) { return Put(value, pos); }
  int32_t writeUInt64(uint64_t value, int32_t pos) { return Put(value, pos); }
  int32_t writeFloat(float value, int32_t pos) { return Put(value, pos); }
  int32_t writeDouble(double value, int32_t pos) { return Put(value, pos); }

  // `maxStrSize` counts the closing zero. A text that doesn't fit may leave its length field behind.
  int32_t writeString(std::string_view src, int32_t maxStrSize);

  uint8_t* beginPtr = nullptr;
  int32_t position = 0;
  int32_t length = 0;

 private:
  template <class T>
  int32_t Append(T value);
  template <class T>
  int32_t Put(T value, int32_t pos);

  std::unique_ptr<uint8_t[]> m_own;
};

class PbReadBuf {
 public:
  PbReadBuf() = default;
  PbReadBuf(const uint8_t* array, int32_t len) { set(array, len); }
  explicit PbReadBuf(const PbWriteBuf& written) { set(written.beginPtr, written.position); }

  void set(const uint8_t* array, int32_t len);
  void reset() { set(nullptr, 0); }
  int32_t getUsedSize() const { return position; }
  // Ignored unless `pos` lies before the end.
  void setUsedSize(int32_t pos);
  int32_t getTotalSize() const { return length; }
  int32_t getLeftSize() const { return length - position; }
  // Until the next `set`, values are taken in this machine's byte order.
  void disableEndian() { IsNetEndian = false; }

  // Past the end of the buffer every number reads as 0, which counts as success, and the position stays.
  int32_t readInt8(int8_t& out) { return Take(out); }
  int32_t readUInt8(uint8_t& out) { return Take(out); }
  int32_t readInt16(int16_t& out) { return Take(out); }
  int32_t readUInt16(uint16_t& out) { return Take(out); }
  int32_t readInt32(int32_t& out) { return Take(out); }
  int32_t readUInt32(uint32_t& out) { return Take(out); }
  int32_t readInt64(int64_t& out) { return Take(out); }
  int32_t readUInt64(uint64_t& out) { return Take(out); }
  int32_t readFloat(float& out) { return Take(out); }
  int32_t readDouble(double& out) { return Take(out); }

  int32_t readInt8(int8_t& out, int32_t pos) const { return Peek(out, pos); }
  int32_t readUInt8(uint8_t& out, int32_t pos) const { return Peek(out, pos); }
  int32_t readInt16(int16_t& out, int32_t pos) const { return Peek(out, pos); }
  int32_t readUInt16(uint16_t& out, int32_t pos) const { return Peek(out, pos); }
  int32_t readInt32(int32_t& out, int32_t pos) const { return Peek(out, pos); }
  int32_t readUInt32(uint32_t& out, int32_t pos) const { return Peek(out, pos); }
  int32_t readInt64(int64_t& out, int32_t pos) const { return Peek(out, pos); }
  int32_t readUInt64(uint64_t& out, int32_t pos) const { return Peek(out, pos); }
  int32_t readFloat(float& out, int32_t pos) const { return Peek(out, pos); }
  int32_t readDouble(double& out, int32_t pos) const { return Peek(out, pos); }

  // A text that claims more bytes than are left gives PB_ERR_STR_LEN_TOO_BIG, and nothing behind its length is
  // read.
  int32_t readString(std::string& out, int32_t maxStrSize);

  // The unread bytes as hexadecimal digits, followed by a single "0".
  int32_t toHexStr(char* buffer, int32_t size, int32_t& usedsize) const;
  void toHexStr(std::string& text) const;

  const uint8_t* beginPtr = nullptr;
  int32_t position = 0;
  int32_t length = 0;
  bool IsNetEndian = true;

 private:
  template <class T>
  int32_t Take(T& out);
  template <class T>
  int32_t Peek(T& out, int32_t pos) const;
};

// Names of nested fields, for error messages.
class PbStack {
 public:
  void PushStack(std::string name) { m_stack.push_back(std::move(name)); }
  void PopStack() {
    if (!m_stack.empty()) m_stack.pop_back();
  }
  void Clear() { m_stack.clear(); }
  std::string TrackStack() const;

 private:
  std::vector<std::string> m_stack;
};

template <class T>
int32_t PbWriteBuf::Put(T value, int32_t pos) {
  if (!beginPtr) return PbError::PB_ERR_ARG_IS_NULL;
  if (pos < 0 || length - pos < static_cast<int32_t>(sizeof(T))) return PbError::PB_ERR_WRITE_BUFF_INSUFFIX;
  CopySwapped<sizeof(T)>(beginPtr + pos, &value);
  return PbError::PB_NO_ERROR;
}

template <class T>
int32_t PbWriteBuf::Append(T value) {
  int32_t result = Put(value, position);
  if (result == PbError::PB_NO_ERROR) position += sizeof(T);
  return result;
}

template <class T>
int32_t PbReadBuf::Peek(T& out, int32_t pos) const {
  out = 0;
  if (!beginPtr) return PbError::PB_ERR_ARG_IS_NULL;
  if (pos < 0 || length - pos < static_cast<int32_t>(sizeof(T))) return PbError::PB_ERR_READ_BUFF_INSUFFIX;
  if (IsNetEndian) {
    CopySwapped<sizeof(T)>(&out, beginPtr + pos);
  } else {
    std::memcpy(&out, beginPtr + pos, sizeof(T));
  }
  return PbError::PB_NO_ERROR;
}

template <class T>
int32_t PbReadBuf::Take(T& out) {
  int32_t result = Peek(out, position);
  if (beginPtr && getLeftSize() >= static_cast<int32_t>(sizeof(T))) position += sizeof(T);
  return result;
}

}  // namespace ProtoBase
