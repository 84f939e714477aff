// Whether the player closed the log: kept among the device's flags.
#pragma once

#include "core/log/vq_logger.h"
#include "game/save/save_records.h"

class SavedLogSwitch : public ILogSwitch {
 public:
  bool IsCloseLog() override { return Saved<CommFlagSaveData>().VqLogger_IsCloseLog2 > 0; }
  void SetIsCloseLog(bool closed) override {
    Saved<CommFlagSaveData>().VqLogger_IsCloseLog2 = closed;
    Saved<CommFlagSaveData>().Save();
  }
};
