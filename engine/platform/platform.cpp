/*
 * Holds the one platform in use, at first a plain Platform, and hands an address on to ShowAddress
 * only when its form passes.
 */
#include "engine/platform/platform.h"

#include <algorithm>

#include "base/text.h"

namespace {
std::unique_ptr<Platform>& InUse() {
  static auto* platform = new std::unique_ptr<Platform>(new Platform);
  return *platform;
}
}  // namespace

Event<bool> Platform::OnFocus;
Event<bool> Platform::OnPause;
Event<> Platform::OnQuit;

Platform& Platform::Get() { return *InUse(); }

void Platform::Use(std::unique_ptr<Platform> platform) {
  // Null brings the neutral platform back, so Get has an object to return.
  InUse() = platform ? std::move(platform) : std::make_unique<Platform>();
}

bool Platform::IsWebAddress(const std::string& address) {
  std::string start = ToLower(address.substr(0, 8));
  bool isWeb = start == "https://" || start.starts_with("http://");
  bool isClean =
      std::none_of(address.begin(), address.end(), [](unsigned char c) { return c <= ' ' || c == 127; });
  return isWeb && isClean;
}

bool Platform::OpenAddress(const std::string& address) { return IsWebAddress(address) && ShowAddress(address); }
