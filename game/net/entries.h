// What a message lists. Its count is a field of its own:
//
//   for (const auto& mail : Entries(notify->MailList, notify->MailCnt)) ...
#pragma once

#include "base/list.h"

template <class Slots>
auto Entries(const Slots& list, int64_t count) {
  List<std::decay_t<decltype(list[0])>> entries;
  for (int64_t i = 0; i < count; ++i) entries.push_back(list[static_cast<size_t>(i)]);
  return entries;
}
