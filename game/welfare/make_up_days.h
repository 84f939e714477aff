// The seven days of an activity of make_up_charge.h, as its page lists them. Days begin at the server's midnight.
#pragma once

#include "base/list.h"
#include "base/ref.h"

namespace ResDef {
enum class ActivityType : int32_t;
}
namespace net {
struct CSBuQiLianXuKJActCfgEntry;
}

struct MakeUpDay {
  enum State { CanClaim, Open, Locked, Claimed } Is = Open;
  Ref<net::CSBuQiLianXuKJActCfgEntry> Entry;
  int32_t Charged = 0;
};
struct MakeUpDays {
  List<MakeUpDay> Days;  // those to claim first, claimed ones last, else as the server lists them
  int32_t Left = 0;      // days that can be made up; 0: not yet
  int32_t Today = 0;     // today's target
};
// No days when there is no such activity.
MakeUpDays GetMakeUpDays(ResDef::ActivityType activity);
