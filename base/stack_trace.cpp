#include "base/stack_trace.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <link.h>

#include <cstdlib>
#include <filesystem>

#include "base/format.h"

StackTrace::StackTrace() : m_count(backtrace(m_frames, 24)) {}

// "client 1a2b3c Name()": a place in the file, as `addr2line -e` takes it. In memory it is elsewhere in each run.
std::string StackTrace::Text() const {
  std::string text;
  for (int i = 1; i < m_count; ++i) {
    const char* call = static_cast<const char*>(m_frames[i]) - 1;  // it returns to the next instruction
    Dl_info info{};
    link_map* module = nullptr;
    if (!dladdr1(call, &info, reinterpret_cast<void**>(&module), RTLD_DL_LINKMAP)) continue;
    text += Format("{0} {1:x}", std::filesystem::path(info.dli_fname).filename().native(),
                   reinterpret_cast<uintptr_t>(call) - module->l_addr);
    if (info.dli_sname) {
      char* plain = abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr);
      text.append(" ").append(plain ? plain : info.dli_sname);
      std::free(plain);
    }
    text += '\n';
  }
  return text;
}
