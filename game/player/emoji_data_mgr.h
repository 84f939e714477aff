// The emojis that a player owns, and which of them he uses in battles.
#pragma once

#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSNotifyEmojiData;
struct CSNotifyUsingEmojiData;
}  // namespace net

struct EmojiDataMgr : RefCounted {
  void UpdateEmojiData(const Ref<net::CSNotifyEmojiData>& data);
  void UpdateUsingData(const Ref<net::CSNotifyUsingEmojiData>& data);
  List<uint32_t> m_hasEmojiList;
  List<uint32_t> m_useEmojiList;
};
