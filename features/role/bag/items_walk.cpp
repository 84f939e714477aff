#include "client/walk/walker.h"
#include "game/event/IChatUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "proto/item.h"

namespace {
constexpr uint32_t kFood = 3001, kChest = 3010;
constexpr int32_t kConnectionLost = 20020020;

int32_t Count(uint32_t item) { return CurPlayer()->GetItemCountByItemId(item); }

EquipData& Mine() { return *CurPlayer()->EquipData; }
bool HasNews() { return Mine().CheckMaterialRed(); }
const ItemInfo& Hat() { return *Mine().GetEquippedEquipDataByPos(1); }
uint32_t Hole() { return Hat().StoneCnt() == 0 ? 0 : Hat().EquipHoleStone()[0]->StoneID; }
uint32_t GidOf(uint32_t item) {
  for (const Ref<ItemInfo>& each : Mine().GetAllBagItemDatas()) {
    if (each->ItemID() == item) return each->ItemGID();
  }
  return 0;
}

// Something that can be done with gear, stones or gems, and what must come of it.
struct Deed {
  const char* What;
  void (*Ask)(EquipNetMgr& gear);
  bool (*IsDone)();
};
constexpr uint32_t kBelt = 4104, kStone = 5201, kBetterStone = 5202, kDew = 3013, kGem = 5101, kShovel = 3007;
constexpr int32_t kStones[] = {kStone};
const Deed kDeeds[] = {
    {"A belt is put on.", [](EquipNetMgr& gear) { gear.WearEquipReq(GidOf(kBelt)); },
     [] { return Mine().GetEquippedCount() == 4; }},
    {"The hat has a level more.", [](EquipNetMgr& gear) { gear.RequestLevelUp(Hat().ItemGID(), false); },
     [] { return Hat().Level() == 6; }},
    {"It is better made.", [](EquipNetMgr& gear) { gear.EquipReforgeReq(Hat().ItemGID()); },
     [] { return Hat().EquipPrefix() == 2; }},
    {"It has a star.", [](EquipNetMgr& gear) { gear.EquipWakeUpReq(Hat().ItemGID(), false, kDew); },
     [] { return Hat().EquipStarLv() == 1; }},
    {"Its extra attributes may change,", [](EquipNetMgr& gear) { gear.EquipXiLianReq(Hat().ItemGID()); },
     [] { return Hat().ExtraXiLianAttrData() != nullptr; }},
    {"and do.", [](EquipNetMgr& gear) { gear.EquipDealXiLianReq(Hat().ItemGID(), true); },
     [] { return Hat().ExtraAttrData()->ExtraAttrCount == Hat().ExtraXiLianAttrData()->ExtraAttrCount; }},
    {"A stone is set,", [](EquipNetMgr& gear) { gear.GemSettingReq(Hat().ItemGID(), 1, GidOf(kStone)); },
     [] { return Hole() == kStone; }},
    {"raised,", [](EquipNetMgr& gear) { gear.GemUpLevelReq(Hat().ItemGID(), 1); },
     [] { return Hole() == kBetterStone; }},
    {"and taken out.", [](EquipNetMgr& gear) { gear.GemRmvRes(Hat().ItemGID(), 1); },
     [] { return Hole() == 0 && Count(kBetterStone) == 1; }},
    {"Three stones become one.", [](EquipNetMgr& gear) { gear.ItemAutoComposeReq(kStones); },
     [] { return Count(kBetterStone) == 2; }},
    {"A gem is inlaid", [](EquipNetMgr& gear) { gear.GemInlayReq(kGem, 1, 1, 2); },
     [] { return Mine().GetGemInfo(kGem)->CurPageGemEquipOrder == 2; }},
    {"and locked.", [](EquipNetMgr& gear) { gear.GemLockReq(true, kGem, 1, 1, 2); },
     [] { return Mine().GetGemInfo(kGem)->IsLock; }},
    {"A free one becomes another gem.", [](EquipNetMgr& gear) { gear.GemRollReq(kGem, 1, 1, 2); },
     [] { return Mine().GetGemInfo(kGem)->CanOperateGemNum() == 0; }},
    {"All that is better is put on at once.", [](EquipNetMgr& gear) { gear.OneKeyWearReq(); },
     [] { return Mine().GetEquippedCount() == 5; }},
    {"A shovel is broken down,", [](EquipNetMgr& gear) { gear.ItemDecomposeReq(1, GidOf(kShovel)); },
     [] { return Count(kShovel) == 0; }},
    {"and an old shirt.",
     [](EquipNetMgr& gear) {
       const uint32_t shirts[] = {GidOf(4102)};
       gear.EquipDecomposeReq(shirts);
     },
     [] { return GidOf(4102) == 0 && Mine().GetDailyQiHunNum() > 0; }},
};

bool IsRefusedWithoutGold(Walker& player) {
  constexpr int32_t kNoMoney = 21001047;
  QexUtil::ExcuteGM("gold 50");
  EquipNetMgr::Instance().RequestLevelUp(Hat().ItemGID(), false);
  return player.Read(G::R(kNoMoney)) && Hat().Level() == 5;
}

bool DoesAllWithGear(Walker& player) {
  for (const char* gift :
       {"additem 4104 1", "additem 4105 1", "additem 5201 4", "addmoney 5 500", "addmoney 2 5000"}) {
    QexUtil::ExcuteGM(gift);
  }
  if (!player.Until([] { return GidOf(kBelt) != 0 && Count(kStone) == 6; })) return false;
  for (const Deed& deed : kDeeds) {
    deed.Ask(EquipNetMgr::Instance());
    if (!player.Until(deed.IsDone)) {
      player.Say("This didn't happen: {0}", deed.What);
      return false;
    }
    player.Say("{0}", deed.What);
    if (Walker::IsOpen("GetRewardUI") && !player.TapBeside("GetRewardUI")) return false;
  }
  return true;
}

bool LooksAtHimself(Walker& player) {
  const PlayerData& me = *CurPlayer();
  GameEvent::Get<IChatUI>().ShowPlayerDetail(me.roleid, static_cast<int32_t>(me.WorldID), me.SvrUin, me.roleName);
  return player.Tap("PlayerDetailUI/m_rectContainer/ImgBg/m_btnClose");
}
}  // namespace

// What the player wears grows, a chest arrives, and what is taken while he is away is gone.
bool Walk_items(Walker& player) {
  const EquipData& gear = *CurPlayer()->EquipData;
  if (gear.GetEquippedCount() != 3 || gear.GetAllBagItemCnt() < 20) return false;
  if (!LooksAtHimself(player)) return false;
  player.Say("He owns {0} kinds of things and wears {1} pieces.", gear.GetAllBagItemCnt(),
             gear.GetEquippedCount());

  if (!IsRefusedWithoutGold(player) || !DoesAllWithGear(player)) return false;

  int32_t chests = Count(kChest) + 1;
  QexUtil::ExcuteGM("additem 3010 1");
  if (!player.Until([&] { return Count(kChest) == chests && HasNews(); })) return false;
  if (!IsRed(ResDef::FuncType::FUNC_TYPE_ROLE)) return false;
  player.Say("A chest arrives, and the bag has a red point.");

  int32_t food = Count(kFood);
  QexUtil::ExcuteGM(Format("steal 3010 {0}", chests));
  QexUtil::ExcuteGM("restart");
  if (!player.Read(G::R(kConnectionLost))) return false;
  if (!player.Until([] { return Count(kChest) == 0; }) || Count(kFood) != food || HasNews()) return false;
  player.Say("The connection was lost; what was taken meanwhile is gone.");
  return true;
}
