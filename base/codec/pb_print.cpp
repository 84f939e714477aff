/*
 * Builds the line of a field as a chain of parts. A print operation creates a temporary Line,
 * which writes the indentation and then adds the name, the value and usually the separator, each
 * through PbPrintBuf::sprintf. The Line carries the first failing code along the chain, so the
 * operations need no checks between parts. The PbTypeUtil helpers find where texts end and spell
 * out addresses.
 */
#include "base/codec/pb_print.h"

#include <algorithm>
#include <cstdio>

#include "base/codec/pb_error.h"
#include "base/text.h"

namespace ProtoBase {
namespace {

// Writes the parts of a line as long as they succeed.
class Line {
 public:
  // A null buffer makes printMultiStr return PB_ERR_ARG_IS_NULL. With that code set, no later part
  // touches m_buf, so the line needs no other null check.
  Line(PbPrintBuf* buf, int32_t indent) : m_buf(buf), m_result(PbBufUtil::printMultiStr(buf, "    ", indent)) {}

  template <class... A>
  Line& Add(std::string_view format, const A&... args) {
    if (!m_result) m_result = m_buf->sprintf(format, args...);
    return *this;
  }
  // The caller's arguments form a list of their own, so the placeholders in its format count from
  // {0}, whatever name or index came before.
  Line& AddList(std::string_view format, std::span<const FormatArg> args) {
    if (!m_result) m_result = m_buf->sprintf(format, args);
    return *this;
  }
  Line& AddUnits(std::u16string_view units) {
    for (char16_t unit : units.substr(0, static_cast<size_t>(PbTypeUtil::wstrlen(units)))) {
      Add("0x{0:X4}", static_cast<uint16_t>(unit));
    }
    return *this;
  }
  Line& AddIP(uint32_t ip) {
    if (!m_result) m_result = PbTypeUtil::pbIP2Str(m_buf, ip);
    return *this;
  }
  // Closes the chain and returns its code. After an earlier failure the separator is left out too.
  int32_t End(char16_t sep) { return Add("{0}", utf::FromU16({&sep, 1})).m_result; }
  int32_t Result() const { return m_result; }

 private:
  PbPrintBuf* m_buf;
  // Keeps the first code that isn't 0. Parts written before the failure stay in the buffer: a bad
  // value format still leaves indentation and name there.
  int32_t m_result;
};

}  // namespace

int32_t PbPrintBuf::sprintf(std::string_view format, std::span<const FormatArg> args) {
  if (TryFormat(sb, format, args)) return PbError::PB_NO_ERROR;
  // A string_view need not end in a zero, so its length is passed along with the pointer.
  std::printf("Error: the format \"%.*s\" can't be filled\n", static_cast<int>(format.size()), format.data());
  return PbError::PB_ERR_INVALID_FORMAT;
}

int32_t PbBufUtil::printMultiStr(PbPrintBuf* buf, std::string_view str, int32_t times) {
  if (!buf) return PbError::PB_ERR_ARG_IS_NULL;
  int32_t result = PbError::PB_NO_ERROR;
  // A count of zero or less writes nothing and succeeds.
  for (int32_t i = 0; i < times && !result; ++i) result = buf->sprintf("{0}", str);
  return result;
}

int32_t PbBufUtil::printVariable(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                                 bool withSep) {
  Line line(buf, indent);
  line.Add("{0}", variable);
  // Without the separator the line stays open behind the colon, so that a value can follow on it.
  return withSep ? line.End(sep) : line.Add(": ").Result();
}

int32_t PbBufUtil::printVariable(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                                 int32_t arrIdx, bool withSep) {
  Line line(buf, indent);
  line.Add("{0}[{1:d}]", variable, arrIdx);
  return withSep ? line.End(sep) : line.Add(": ").Result();
}

int32_t PbBufUtil::printVariable(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                                 std::string_view format, std::span<const FormatArg> args) {
  return Line(buf, indent).Add("{0}: ", variable).AddList(format, args).End(sep);
}

int32_t PbBufUtil::printVariable(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                                 int32_t arrIdx, std::string_view format, std::span<const FormatArg> args) {
  return Line(buf, indent).Add("{0}[{1:d}]: ", variable, arrIdx).AddList(format, args).End(sep);
}

int32_t PbBufUtil::printArray(PbPrintBuf* buf, int32_t indent, char16_t, std::string_view variable,
                              int64_t count) {
  // A count of 3 gives "name[0:3]: ", so the second number is the count and not the last index.
  // The line stays open, which is why the separator goes unused.
  return Line(buf, indent).Add("{0}[0:{1:d}]: ", variable, count).Result();
}

int32_t PbBufUtil::printString(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                               std::string_view bStr) {
  std::string_view text = bStr.substr(0, static_cast<size_t>(PbTypeUtil::cstrlen(bStr)));
  return Line(buf, indent).Add("{0}: {1}", variable, text).End(sep);
}

int32_t PbBufUtil::printString(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                               int32_t arrIdx, std::string_view bStr) {
  std::string_view text = bStr.substr(0, static_cast<size_t>(PbTypeUtil::cstrlen(bStr)));
  return Line(buf, indent).Add("{0}[{1:d}]: {2}", variable, arrIdx, text).End(sep);
}

int32_t PbBufUtil::printWString(PbPrintBuf* buf, int32_t, char16_t sep, std::string_view variable,
                                std::u16string_view str) {
  return Line(buf, 0).Add("{0}:  ", variable).AddUnits(str).End(sep);
}

int32_t PbBufUtil::printWString(PbPrintBuf* buf, int32_t, char16_t sep, std::string_view variable, int32_t arrIdx,
                                std::u16string_view str) {
  return Line(buf, 0).Add("{0}[{1:d}]", variable, arrIdx).AddUnits(str).End(sep);
}

int32_t PbBufUtil::printPbIP(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                             uint32_t ip) {
  return Line(buf, indent).Add("{0}: ", variable).AddIP(ip).End(sep);
}

int32_t PbBufUtil::printPbIP(PbPrintBuf* buf, int32_t indent, char16_t sep, std::string_view variable,
                             int32_t arrIdx, uint32_t ip) {
  return Line(buf, indent).Add("{0}[{1:d}]: ", variable, arrIdx).AddIP(ip).End(sep);
}

// Without a zero this is the full length: "ab" gives 2, and so does "ab" followed by a zero and
// more bytes.
int32_t PbTypeUtil::cstrlen(std::string_view str) {
  return static_cast<int32_t>(std::find(str.begin(), str.end(), '\0') - str.begin());
}

int32_t PbTypeUtil::wstrlen(std::u16string_view str) {
  return static_cast<int32_t>(std::find(str.begin(), str.end(), u'\0') - str.begin());
}

int32_t PbTypeUtil::pbIP2Str(PbPrintBuf* buf, uint32_t ip) {
  if (!buf) return PbError::PB_ERR_ARG_IS_NULL;
  // 0x0100007F prints as 127.0.0.1. The address is unsigned, so the last shift brings in zeros and
  // needs no mask.
  return buf->sprintf("{0}.{1}.{2}.{3}", ip & 255, ip >> 8 & 255, ip >> 16 & 255, ip >> 24);
}

}  // namespace ProtoBase
