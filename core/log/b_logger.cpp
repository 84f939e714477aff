/*
 * Adds a stack trace to failed assertions; FailAssert tests the level first, to avoid building one
 * in vain.
 */
#include "core/log/b_logger.h"

void BLogger::FailAssert(const std::string& message) {
  if (s_channel.IsOn(BLogLevel::FATAL)) Fatal("{0}\n{1}", message, StackTrace().Text());
}

void BLogger::FailEditorAssert(const std::string& message) {
  std::string text = message + "\n" + StackTrace().Text();
  m_editorMode ? Fatal("{0}", text) : Warning("{0}", text);
}
