/*
 * Turns the player's saved choice into one mask of levels that the game's and the framework's
 * loggers share. Without a registered switch object the log counts as open, and a request to close
 * it is dropped.
 */
#include "core/log/vq_logger.h"

#include "core/service/vq_platform.h"

bool VqLogger::IsCloseLog() {
  Ptr<ILogSwitch> logSwitch = BaseClsTemplate<ILogSwitch>::m_imp;
  return logSwitch && logSwitch->IsCloseLog();
}

void VqLogger::SetIsCloseLog(bool closed) {
  Ptr<ILogSwitch> logSwitch = BaseClsTemplate<ILogSwitch>::m_imp;
  if (logSwitch) logSwitch->SetIsCloseLog(closed);
}

void VqLogger::UpdateLogLevel() {
  // Elsewhere both loggers keep their present levels.
  if (!VqPlatform::IsPcOrEditorPlatform()) return;
  constexpr uint32_t kClosed =
      static_cast<uint32_t>(VqLogLevel::WARNING) | static_cast<uint32_t>(VqLogLevel::FATAL);
  uint32_t level = IsCloseLog() ? kClosed : static_cast<uint32_t>(VqLogLevel::ALL);
  s_channel.Log(VqLogLevel::NONE, "UpdateLogLevel to {0}", level);
  SetLevel(level);
  BLogger::SetLevel(level);
}
