/*
 * Gives the default data folder, and turns an exception from the device query into an empty ID.
 */
#include "core/package/vq_qex_lib.h"

#include "core/log/b_logger.h"
#include "core/service/vq_bugly.h"
#include "engine/platform/platform.h"

std::string IQexLib::GetDataDir() { return Platform::Get().DataFolder(); }

std::string VqQexLib::GetDeviceID() {
  try {
    // Without a registered library, Lib() is an object with the default answers.
    return Lib().GetDeviceID();
  } catch (const std::exception& error) {
    BLogger::Warning("VqQexLib GetDeviceID Exception:{0}", error.what());
    VqBugly::ReportException("VqQexLib", "GetDeviceID Exception", StackTrace().Text());
    return {};
  }
}
