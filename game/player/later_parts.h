// Parts of a player that later features bring, as far as others ask them. Each feature replaces its own.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSShowShengwuData;
}

struct BianShenData : RefCounted {};

// The player's own beasts are a module; other players bring an object of their own.
struct ShengWuData {
  int32_t ChipNum = 0;
};
struct ShengWuDataMgr : RefCounted, DataCenterModule<ShengWuDataMgr> {
  void UpdateShengWuData(const Ref<net::CSShowShengwuData>&) {}
  Ptr<const ShengWuData> GetShengWuData(uint32_t /*id*/) const { return nullptr; }
};
