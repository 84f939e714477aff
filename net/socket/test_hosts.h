// For tests: hosts whose addresses are known without a name server. Only one file of a test program can include
// it.
#pragma once

#include <dlfcn.h>
#include <netdb.h>

#include <atomic>
#include <cstring>
#include <string>

// This machine as "slow.example" is looked up until Answer().
struct SlowHost {
  static inline std::atomic<int> Lookups = 0;
  static inline std::atomic<bool> IsKnown = false;
  static void Answer() {
    IsKnown = true;
    IsKnown.notify_all();
  }
};

// Takes the place of the system's function, which it asks for all other hosts. A host with ".." has several
// addresses.
extern "C" int getaddrinfo(const char* host, const char* port, const addrinfo* hints, addrinfo** found) {
  static const auto ask = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  if (const char* end = std::strstr(host, "..")) {
    const int error = ask(std::string(host, end).c_str(), port, hints, found);
    return error != 0 ? error : getaddrinfo(end + 2, port, hints, &(*found)->ai_next);
  }
  if (std::strcmp(host, "slow.example") != 0) return ask(host, port, hints, found);
  ++SlowHost::Lookups;
  SlowHost::IsKnown.wait(false);
  return ask("127.0.0.1", port, hints, found);
}
