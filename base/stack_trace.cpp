#include "base/stack_trace.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <cstdlib>

#include "base/format.h"

StackTrace::StackTrace() : m_count(backtrace(m_frames, 24)) {}

std::string StackTrace::Text() const {
  std::string text;
  for (int i = 1; i < m_count; ++i) {
    Dl_info info{};
    if (dladdr(m_frames[i], &info) && info.dli_sname) {
      char* plain = abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr);
      text += plain ? plain : info.dli_sname;
      std::free(plain);
    } else {
      text += Format("{0:x}", reinterpret_cast<uintptr_t>(m_frames[i]));
    }
    text += '\n';
  }
  return text;
}
