#include "net/packet/cs_pkg_print.h"

#include <gtest/gtest.h>

#include "base/codec/pb_print.h"
#include "net/packet/cs_pkg.h"
#include "proto/command.h"
#include "proto/item.h"
#include "proto/item_use.h"
#include "proto/result.h"

namespace net {
namespace {
TEST(CSPkgPrint, ALabelNeedsItsGroupAndItsMessage) {
  CSPkgBody body;
  ProtoBase::PbPrintBuf text;
  EXPECT_EQ(PrintMemberLabel(body, 0, 2012, &text, 2, u'\n'), -22);
  body.create(2012);
  EXPECT_EQ(PrintMemberLabel(body, 0, 2012, &text, 2, u'\n'), 0);
  EXPECT_EQ(PrintMemberLabel(body, 1, 2012, &text, 2, u'\n'), 0);
  EXPECT_EQ(PrintMemberLabel(body, 0, 2011, &text, 2, u'\n'), 0);
  EXPECT_EQ(text.getVisualBuf(), "        [GMReq]\n");
}

TEST(CSPkgPrint, APacketShowsEveryField) {
  CSPkg packet;
  packet.Head->Cmd = 4032;
  packet.create();
  packet.Body->ItemDetailRes->ItemDetail->ItemType = 1;
  packet.Body->ItemDetailRes->ItemDetail->create();
  packet.Body->ItemDetailRes->ItemDetail->Detail->GoodsDetail->LastUseTime = 9;
  packet.Body->ItemDetailRes->Result->ParamCnt = 1;
  packet.Body->ItemDetailRes->Result->Params[0] = "why";
  ProtoBase::PbPrintBuf text;
  EXPECT_EQ(PrintPacket(text, packet), 0);
  EXPECT_EQ(text.getVisualBuf(),
            "Magic: 12867\nCmd: 4032\nPkgLen: 0\nVer: 0\nEcho: 0\nSvrTime: 0\n[ItemDetailRes]\n"
            "    ItemDetail\n        ItemGID: 0\n        ItemID: 0\n        StackCnt: 0\n        ItemType: 1\n"
            "        CreateTime: 0\n        GoodsDetail\n            LastUseTime: 9\n"
            "    Result\n        Ret: 0\n        ParamCnt: 1\n        Params[0]: why\n");
}
}  // namespace
}  // namespace net
