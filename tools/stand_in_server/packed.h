// Messages as a server sends them, without their head.
#pragma once

#include <string>

#include "base/codec/pb_buf.h"
#include "base/ref.h"

template <class T>
std::string Packed(const T& message) {
  constexpr int32_t kLargest = 200'000;
  ProtoBase::PbWriteBuf bytes(kLargest);
  message.pack(bytes);
  return {reinterpret_cast<const char*>(bytes.getBeginPtr()), static_cast<size_t>(bytes.getUsedSize())};
}

// A new message that `fill` fills in.
template <class T, class Fill>
std::string Packed(Fill fill) {
  Ref<T> message = MakeRef<T>();
  fill(*message);
  return Packed(*message);
}
