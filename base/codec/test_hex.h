// Packed bytes as tests write them: "0a1f".
#pragma once

#include "base/codec/pb_buf.h"

namespace ProtoBase {

inline std::string Hex(const PbWriteBuf& buf) {
  std::string text;
  PbReadBuf(buf).toHexStr(text);
  return text.substr(0, text.size() - 1);  // it always adds one "0"
}

}  // namespace ProtoBase
