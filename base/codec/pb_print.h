// Readable dumps of records: a text sink and the lines that are written into it.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "base/format.h"

namespace ProtoBase {

class PbPrintBuf {
 public:
  void Clear() { sb.clear(); }
  // Appends the filled format. A bad one gives PB_ERR_INVALID_FORMAT, a line on the console, and appends nothing.
  int32_t sprintf(std::string_view format, std::span<const FormatArg> args);
  template <class... A>
  int32_t sprintf(std::string_view format, const A&... args) {
    const FormatArg list[] = {FormatArg(args)..., FormatArg()};
    return sprintf(format, std::span<const FormatArg>(list, sizeof...(A)));
  }
  const std::string& getVisualBuf() const { return sb; }

 private:
  std::string sb;
};

// Each operation writes one field's line: `indent` levels of four blanks, the name, the value, and the separator
// `sep`. All return the first code of `sprintf` that isn't 0. A missing buffer gives PB_ERR_ARG_IS_NULL.
struct PbBufUtil {
  static int32_t printMultiStr(PbPrintBuf* buf, std::string_view str, int32_t times);
  static int32_t printVariable(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                               bool withSep);
  static int32_t printVariable(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                               int32_t arrIdx, bool withSep);
  static int32_t printVariable(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                               std::string_view format, std::span<const FormatArg> args);
  static int32_t printVariable(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                               int32_t arrIdx, std::string_view format, std::span<const FormatArg> args);
  static int32_t printArray(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                            int64_t count);
  // Prints the bytes before the first zero.
  static int32_t printString(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                             std::string_view bStr);
  static int32_t printString(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                             int32_t arrIdx, std::string_view bStr);
  // Prints the UTF-16 units as hexadecimal numbers, without indentation.
  static int32_t printWString(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                              std::u16string_view str);
  static int32_t printWString(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                              int32_t arrIdx, std::u16string_view str);
  static int32_t printPbIP(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable, uint32_t ip);
  static int32_t printPbIP(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                           int32_t arrIdx, uint32_t ip);
};

struct PbTypeUtil {
  static int32_t cstrlen(std::string_view str);
  static int32_t wstrlen(std::u16string_view str);
  // Prints an address whose lowest byte is its first number.
  static int32_t pbIP2Str(PbPrintBuf* buf, uint32_t ip);
};

}  // namespace ProtoBase
