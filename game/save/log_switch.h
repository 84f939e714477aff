// Whether the player closed the log: kept among the device's flags.
#pragma once

#include "core/log/vq_logger.h"
#include "game/save/save_records.h"

class SavedLogSwitch : public ILogSwitch {
 public:
  bool IsCloseLog() override { return Flags().VqLogger_IsCloseLog2 > 0; }
  void SetIsCloseLog(bool closed) override {
    Flags().VqLogger_IsCloseLog2 = closed;
    Flags().Save();
  }

 private:
  static CommFlagSaveData& Flags() { return ClientSaveData::Instance().GetSaveData<CommFlagSaveData>(); }
};
