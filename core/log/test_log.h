// What a test made the game write into its log: "WARNING:text" for each line, without the time.
#pragma once

#include "core/log/vq_logger.h"

class TestLog : public BIDLogHandler {
 public:
  TestLog() {
    VqLogger::SetLogHandler(this);
    VqLogger::SetLevel(31);
    m_lines.clear();
  }
  // The logger always needs a handler, so one that does nothing takes this one's place.
  ~TestLog() override {
    static struct : BIDLogHandler {
      void Log(const BLogEvent&) override {}
    } silent;
    VqLogger::SetLogHandler(&silent);
  }
  std::string Take() { return std::exchange(m_lines, {}); }

 private:
  void Log(const BLogEvent& event) override {
    m_lines +=
        std::string(EnumName(event.Level)) + ":" + event.Message.substr(event.Message.rfind('|') + 1) + "\n";
  }

  std::string m_lines;
};
