// Display texts by number. A stand-in until the text tables are read: it names the number.
#pragma once

#include "base/format.h"

struct TextConfigMgr {
  static std::string GetText(int32_t id) { return Format("id:{0}", id); }
};
