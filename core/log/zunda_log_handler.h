// Sends the framework's lines to the log console.
#pragma once

#include "core/log/log_channel.h"

class ZundaLogHandler : public BIDLogHandler {
 public:
  void Log(const BLogEvent& event) override;
};
