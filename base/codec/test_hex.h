// Packed bytes as tests write them: "0a1f".
#pragma once

#include "base/codec/pb_buf.h"

namespace ProtoBase {

inline std::string Hex(const PbWriteBuf& buf) {
  std::string text;
  PbReadBuf(buf).toHexStr(text);
  return text.substr(0, text.size() - 1);  // without the "0" that toHexStr puts behind the digits
}

}  // namespace ProtoBase
