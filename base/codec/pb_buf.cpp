/*
 * Moves a position through a fixed array and reports trouble as result codes instead of
 * exceptions. Texts go through the same number operations as other values: a 32-bit length, then
 * the bytes with their closing zero. The writer fills in that length last, the reader checks it
 * before it touches the bytes.
 */
#include "base/codec/pb_buf.h"

#include <cstring>

#include "base/text.h"

namespace ProtoBase {

// The trailing parentheses zero the array, so a reserved gap that is never filled holds zeros.
PbWriteBuf::PbWriteBuf(int32_t len) : m_own(new uint8_t[len]()) { set(m_own.get(), len); }

void PbWriteBuf::set(uint8_t* array, int32_t len) {
  beginPtr = array;
  position = 0;
  length = array ? len : 0;
}

int32_t PbWriteBuf::reserve(int32_t gap) {
  if (getLeftSize() < 0 || getLeftSize() < gap) return PbError::PB_ERR_WRITE_BUFF_INSUFFIX;
  position += gap;
  return PbError::PB_NO_ERROR;
}

int32_t PbWriteBuf::writeString(std::string_view src, int32_t maxStrSize) {
  // An empty text still takes 5 bytes: the length 1 and the closing zero. It returns before
  // back(), which needs at least one character, and before the check of maxStrSize.
  if (src.empty()) {
    int32_t result = writeInt32(1);
    return result ? result : writeUInt8(0);
  }
  // The wire wants a closing zero. A text that ends in one already gets no second.
  size_t size = src.size() + (src.back() != 0);
  if (maxStrSize < 0 || size > static_cast<size_t>(maxStrSize)) return PbError::PB_ERR_STR_LEN_TOO_BIG;
  int32_t start = position;
  if (reserve(4)) return PbError::PB_ERR_WRITE_BUFF_INSUFFIX;
  if (static_cast<size_t>(getLeftSize()) < size) return PbError::PB_ERR_WRITE_BUFF_INSUFFIX;
  std::memcpy(beginPtr + position, src.data(), src.size());
  // For "abc" size is 4 and this sets the byte behind the c. For a text with its own closing zero
  // it rewrites that one.
  beginPtr[position + size - 1] = 0;
  position += static_cast<int32_t>(size);
  return writeInt32(static_cast<int32_t>(size), start);
}

void PbReadBuf::set(const uint8_t* array, int32_t len) {
  beginPtr = array;
  position = 0;
  length = array ? len : 0;
  IsNetEndian = true;
}

void PbReadBuf::setUsedSize(int32_t pos) {
  if (pos >= 0 && pos < length) position = pos;
}

int32_t PbReadBuf::readString(std::string& out, int32_t maxStrSize) {
  out.clear();
  int32_t size = 0;
  if (int32_t result = readInt32(size)) return result;
  // At the end of the data the length reads as 0 with success, so a missing text ends here too.
  if (size < 1) return PbError::PB_ERR_STR_LEN_TOO_SMALL;
  if (size > maxStrSize || size > getLeftSize()) return PbError::PB_ERR_STR_LEN_TOO_BIG;
  // The last byte counts as the closing zero and is dropped without a look at it: size 4 passes 3
  // bytes on.
  utf::FromBytes({reinterpret_cast<const char*>(beginPtr + position), static_cast<size_t>(size) - 1}, out);
  position += size;
  return PbError::PB_NO_ERROR;
}

int32_t PbReadBuf::toHexStr(char* buffer, int32_t size, int32_t& usedsize) const {
  std::string text;
  toHexStr(text);
  usedsize = 0;
  // Needs two digits for each unread byte and one more: 2 bytes take 5 characters. No terminating
  // zero is written, so callers must go by usedsize.
  if (size < static_cast<int32_t>(text.size())) return -1;
  text.copy(buffer, text.size());
  usedsize = static_cast<int32_t>(text.size());
  return 0;
}

void PbReadBuf::toHexStr(std::string& text) const {
  for (int32_t i = position; i < length; ++i) {
    text += "0123456789abcdef"[beginPtr[i] >> 4];
    text += "0123456789abcdef"[beginPtr[i] & 15];
  }
  text += '0';
}

std::string PbStack::TrackStack() const {
  std::string track;
  for (const std::string& name : m_stack) {
    // Compares addresses, not names, so a first name that occurs again deeper down still gets its
    // dot: "a.a".
    if (&name != &m_stack.front()) track += '.';
    track += name;
  }
  return track;
}

}  // namespace ProtoBase
