// A command of the table as it was run: its words, and how often.
#pragma once

#include "base/ref.h"
#include "config/rows/gm.h"

struct SaveGm : RefCounted {
  ResDef::GMCommandConfig saveCfg;
  int32_t BatchNum = 0;
};
