// The bytes that other programs know: what the server sends and expects.
#include <gtest/gtest.h>

#include "base/codec/test_hex.h"
#include "proto/attribute.h"
#include "proto/item.h"
#include "proto/league.h"
#include "proto/records.h"
#include "proto/result.h"
#include "proto/role.h"

namespace net {
namespace {
using ProtoBase::PbReadBuf;
using ProtoBase::PbWriteBuf;

std::string Hex(const ProtoBase::ProtoBaseStruct& record, int32_t result = 0) {
  PbWriteBuf buf(1 << 16);
  EXPECT_EQ(record.pack(buf), result);
  return ProtoBase::Hex(buf);
}

int32_t Unpack(ProtoBase::ProtoBaseStruct& record, std::vector<uint8_t> bytes) {
  PbReadBuf buf(bytes.data(), static_cast<int32_t>(bytes.size()));
  return record.unpack(buf);
}

TEST(SharedRecords, EmptyOnesHaveTheirSize) {
  const std::pair<const char*, size_t> sizes[] = {
      {"CSActorAttrData", 492},   {"CSActorBattleAttrData", 892}, {"CSRoleBaseData", 118}, {"CSRoleData", 9},
      {"CSRoleBaseShowData", 98}, {"CSMiniRoleBaseShowData", 45}, {"UinInfo", 20},         {"CSRankInfo", 5},
      {"CSBagData", 6},           {"CSBootyAwardItem", 32},       {"LeagueLogEntry", 27},  {"ProtoResult", 5},
  };
  for (auto [name, size] : sizes) {
    const ProtoBase::RecordTable* table = FindRecord(name);
    ASSERT_TRUE(table) << name;
    Ref<RefCounted> record(table->Make());
    EXPECT_EQ(Hex(static_cast<ProtoBase::ProtoBaseStruct&>(*record)).size(), size * 2) << name;
  }
}

TEST(SharedRecords, AnItemCarriesTheDetailOfItsType) {
  CSItemData item;
  item.ItemGID = 1;
  item.ItemID = 1001;
  item.StackCnt = 5;
  EXPECT_EQ(Hex(item), "00000001000003e9000000050000000000");
  item.ItemType = 1;
  Hex(item, -22);
  item.create();
  EXPECT_EQ(Hex(item), "00000001000003e900000005010000000000000000");

  CSItemData received;
  std::vector<uint8_t> bytes(17);
  bytes[12] = 3;
  EXPECT_EQ(Unpack(received, bytes), 0);
  bytes[12] = 4;
  Unpack(received, bytes);
  EXPECT_TRUE(received.Detail->GemDetail);
  EXPECT_TRUE(received.Detail->FuWenDetail);
  EXPECT_FALSE(received.Detail->GoodsDetail);
}

TEST(SharedRecords, CountsAndFlagsHaveBounds) {
  CSEquipDetail equip;
  for (auto [stones, result] : {std::pair(6, -7), std::pair(-1, -6), std::pair(5, 0)}) {
    equip.StoneCnt = stones;
    Hex(equip, result);
  }
  equip.HaveXiLianTmpData = 2;
  Hex(equip, -7);
  equip.HaveXiLianTmpData = 0;
  equip.ExtraAttrData->ExtraAttrCount = 5;
  Hex(equip, -7);

  CSRoleData role;
  EXPECT_EQ(Unpack(role, {2}), -7);
  EXPECT_EQ(role.HaveBaseData, 2);
  LeagueMemberData members;
  EXPECT_EQ(Unpack(members, {0xFF, 0xFF, 0xFF, 0xFF}), -6);
  EXPECT_EQ(Unpack(members, {0, 0, 0, 51}), -7);
}

TEST(SharedRecords, AttributesTravelInTheirOwnForms) {
  CSActorAttrKvData values;
  values.AttrItemNum = 1;
  values.AttrItem[0]->AttrID = 1;
  values.AttrItem[0]->Value = 5;
  EXPECT_EQ(Hex(values), "0100010000000500");
  CSActorBattleAttrData battle;
  battle.AtkSpeed = 6442450944;  // 1.5
  EXPECT_EQ(Hex(battle).substr(32, 16), "0000000180000000");
}

TEST(SharedRecords, ACopyIsDeepAndTakesWhatCounts) {
  ProtoResult result;
  result.ParamCnt = 2;
  result.Params[0] = "a";
  result.Params[1] = "b";
  auto copy = MakeRef<ProtoResult>();
  copy->Params[1] = copy->Params[4] = "old";
  result.CopyTo(copy);
  EXPECT_EQ(copy->Params[1], "b");
  EXPECT_EQ(copy->Params[4], "old");

  CSBagData bag;
  bag.ItemCnt = 1;
  bag.ItemData[0]->ItemID = 7;
  Ref<CSBagData> other;
  bag.CopyTo(other);
  bag.ItemData[0]->ItemID = 8;
  EXPECT_EQ(other->ItemData[0]->ItemID, 7u);
  EXPECT_THROW(bag.ItemData[1024], GameError);
}

TEST(SharedRecords, AShortPacketCannotAskForMuchMemory) {
  // 1,024 items are claimed; the data ends after the count, so all of them are read as zeros.
  CSBagData bag;
  EXPECT_EQ(Unpack(bag, {1, 0, 0, 0, 4, 0}), 0);
  EXPECT_EQ(bag.ItemData[1023]->ItemID, 0u);
}
}  // namespace
}  // namespace net
