/*
 * Pins down the exact text that the print helpers write, and the codes they return for a null
 * buffer or a bad format.
 */
#include "base/codec/pb_print.h"

#include <gtest/gtest.h>

namespace ProtoBase {
namespace {
TEST(PbPrint, EachLineHasItsForm) {
  struct Case {
    std::string Text;
    int32_t (*Print)(PbPrintBuf* buf);
  };
  // One step of indentation is four spaces, so indent 2 gives eight. Text ends at its first zero:
  // "AB\0C" with length 4 prints AB. The address is read from its lowest byte up: 7F, 00, 00, 01
  // gives 127.0.0.1.
  const Case cases[] = {
      {"        Level: ", [](PbPrintBuf* b) { return PbBufUtil::printVariable(b, 2, u'\n', "Level", false); }},
      {"    Level\n", [](PbPrintBuf* b) { return PbBufUtil::printVariable(b, 1, u'\n', "Level", true); }},
      {"Level[2]\n", [](PbPrintBuf* b) { return PbBufUtil::printVariable(b, 0, u'\n', "Level", 2, true); }},
      {"List[0:3]: ", [](PbPrintBuf* b) { return PbBufUtil::printArray(b, 0, u'\n', "List", 3); }},
      {"S: AB;",
       [](PbPrintBuf* b) { return PbBufUtil::printString(b, 0, u';', "S", std::string_view("AB\0C", 4)); }},
      {"S:  0x0041;",
       [](PbPrintBuf* b) { return PbBufUtil::printWString(b, 3, u';', "S", std::u16string_view(u"A\0", 2)); }},
      {"IP: 127.0.0.1;", [](PbPrintBuf* b) { return PbBufUtil::printPbIP(b, 0, u';', "IP", 0x0100007F); }},
  };
  for (const Case& test : cases) {
    PbPrintBuf buf;
    EXPECT_EQ(test.Print(&buf), 0);
    EXPECT_EQ(buf.getVisualBuf(), test.Text);
    EXPECT_EQ(test.Print(nullptr), -22);
  }
}

TEST(PbPrint, ABadFormatIsReportedAndWritesNothing) {
  PbPrintBuf buf;
  // The 5 is written first so that the last check can show that the failed call neither adds to
  // the buffer nor clears it.
  buf.sprintf("{0}", 5);
  testing::internal::CaptureStdout();
  EXPECT_EQ(buf.sprintf("{0} {1}", 1), -24);
  EXPECT_EQ(testing::internal::GetCapturedStdout().substr(0, 7), "Error: ");
  EXPECT_EQ(buf.getVisualBuf(), "5");
}
}  // namespace
}  // namespace ProtoBase
