// Skins with their stars, skills and bonds; heads, frames, bubbles and titles: what each player owns, pays for and
// wears.
#include <algorithm>
#include <array>

#include "config/rows/fashion.h"
#include "config/rows/title.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/head_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/fashion.h"
#include "proto/title.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battle_skills.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/farm.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr int32_t kCloth = 1, kGun = 2, kHybrid = 5;  // what a skin is
constexpr uint32_t kPlans = 2, kSlots = 3, kPlaces = 3;
constexpr uint32_t kNoRoom = 21950001, kOtherElement = 21950002, kNotUnlocked = 21001017;
constexpr int32_t kWithMoney = 1, kWithItem = 2;  // how frames and bubbles are had

FashionConfigMgr& Skins() { return FashionConfigMgr::Instance(); }
HeadConfigMgr& Heads() { return HeadConfigMgr::Instance(); }

struct Skin {
  uint8_t Star = 1;
  bool IsWorn = false;
};
using Slot = std::array<uint32_t, kPlaces>;  // skins by place, 0: free
struct Wardrobe {
  std::map<uint32_t, Skin> Skins{{2, {2, true}}};
  std::map<int32_t, uint32_t> PlanInUse{{kCloth, 1}, {kGun, 1}};                   // by type
  std::map<std::tuple<int32_t, uint32_t, int32_t>, Slot> Slots;                    // by type, plan and slot
  std::map<uint32_t, uint8_t> Bonds;                                               // their levels
  std::map<uint32_t, uint32_t> Heads, Frames{{8002, 0}}, Bubbles, Titles{{1, 0}};  // since when they are his
};

// What everybody wears who has chosen nothing: the common clothes, weapon and background.
std::array<uint32_t, 3> CommonSkins() {
  auto skin = [](FuncIdDef id) { return static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(id)); };
  return {skin(FuncIdDef::DefaultClothFashionID), skin(FuncIdDef::DefaultGunFashionID),
          skin(FuncIdDef::DefaultBgFashionID)};
}
bool IsCommon(uint32_t id) {
  auto common = CommonSkins();
  return std::find(common.begin(), common.end(), id) != common.end();
}

class Looks {
 public:
  explicit Looks(GameServer& server) : m_server(server) {}

  void Enter() {
    GameServer::Role& role = m_server.AskingPlayer();
    if (role.HeadFrame == 0) {
      // Whoever learns the game still looks as he chose to.
      role.Head = role.IsNewcomer ? 1 : 1002;
      Mine().Skins[2].IsWorn = !role.IsNewcomer;
      role.HeadFrame = 8002;
      role.ChatFrame = 9001;
      role.Title = 1;
      Mine().Heads[1002] = m_server.Now();
    }
    TellHeads();
    TellTitles();
    TellBonds();
  }

  // --- skins

  void FillSkins(net::CSFashionData& data) {
    KeepClothes();
    auto add = [&](uint32_t id, uint8_t star, bool isWorn) {
      net::CSFashionEntry& entry = *data.FashionList[static_cast<size_t>(data.FashionCount++)];
      entry.FashionID = static_cast<int32_t>(id);
      entry.StarLevel = star;
      entry.IsWear = isWorn;
    };
    for (uint32_t id : CommonSkins()) {
      if (auto row = Skins().GetFashionConfig(id)) add(id, 1, !WearsAny(row->FashionType));
    }
    for (const auto& [id, skin] : Mine().Skins) add(id, skin.Star, skin.IsWorn);
    for (auto [type, inUse] : Mine().PlanInUse) {
      net::CSFashionSkillUsingPlanEntry& used =
          *data.SkillPlanUsingList[static_cast<size_t>(data.SkillPlanUsingCnt++)];
      used.FashionType = type;
      used.PlanID = inUse;
      for (uint32_t plan = 1; plan <= kPlans; ++plan) {
        FillPlan(*data.SkillPlanList[static_cast<size_t>(data.SkillPlanCnt++)], type, plan);
      }
    }
  }

  uint32_t Activate(uint32_t id) {
    auto row = Skins().GetFashionConfig(id);
    Require(row && !IsCommon(id) && !Mine().Skins.contains(id), "there is no such skin, or he has it");
    if (row->FashionType == kHybrid) {
      auto parents = Skins().GetBridPlantFashionConfigByFashionID(static_cast<int32_t>(id));
      if (!parents || !Owns(parents->MainPlantFashionID) || !Owns(parents->VicePlantFashionID))
        return kNotUnlocked;
    } else if (uint32_t why = Pay(m_server, {.Item = row->ActiveItemID, .Items = row->ActiveItemCnt})) {
      return why;
    }
    Mine().Skins[id];
    m_server.TellRolePart(RolePart::Skins);
    if (row->FarmDecorationID != 0 && HasFarms()) {
      Farm::Of(m_server).Own(row->FarmDecorationID);
      Farm::Of(m_server).TellOwn();
    }
    return 0;
  }
  // Two ways to pay: the second one if the first isn't there.
  uint32_t AddStar(uint32_t id) {
    Skin& skin = Own(id);
    auto row = Skins().GetFashionUpStarConfig(id, skin.Star);
    if (!row || !Skins().GetFashionUpStarConfig(id, skin.Star + 1u)) return kHighest;
    uint32_t why = kNoItems;
    for (const ResDef::ConsumeItemEntry& price : row->Consume) {
      if (price.ItemCnt > 0 && why != 0) why = Pay(m_server, {.Item = price.ItemID, .Items = price.ItemCnt});
    }
    if (why != 0) return why;
    ++skin.Star;
    m_server.TellRolePart(RolePart::Skins);
    return 0;
  }
  void PutOn(uint32_t id) {
    auto row = Skins().GetFashionConfig(id);
    Require(row != nullptr, "there is no such skin");
    for (auto& [other, skin] : Mine().Skins) {  // of plants only that plant's
      auto its = Skins().GetFashionConfig(other);
      if (its->FashionType == row->FashionType && its->FashionPlantID == row->FashionPlantID) skin.IsWorn = false;
    }
    if (!IsCommon(id)) Own(id).IsWorn = true;
    m_server.TellRolePart(RolePart::Skins);
  }
  // Below the common ones there is nothing.
  void TakeOff(uint32_t id) {
    if (IsCommon(id)) return;
    Own(id).IsWorn = false;
    m_server.TellRolePart(RolePart::Skins);
  }
  // For tries: a skin that isn't his becomes his, and his head follows.
  void Wear(uint32_t id) {
    if (!IsCommon(id) && Skins().GetFashionConfig(id)) Mine().Skins[id];
    PutOn(id);
    GameServer::Role& role = m_server.AskingPlayer();
    if (auto head = Heads().GetHeadCfg(role.Sex, id)) {
      role.Head = static_cast<uint32_t>(head->HeadID);
      Mine().Heads.emplace(role.Head, m_server.Now());
    }
    m_server.TellRole();
    TellHeads();
  }

  // --- their skills

  uint32_t PutSkill(const net::CSEquipFashionBuildReq& asked) {
    auto id = static_cast<uint32_t>(asked.FashionID);
    auto row = Skins().GetFashionUpStarConfig(id, Own(id).Star);
    Require(row && row->BuildID != 0, "it has no skill");
    for (int32_t slot = 1; slot <= static_cast<int32_t>(kSlots); ++slot) {
      Slot& other = SlotOf(asked.FashionType, asked.PlanID, slot);
      Require(std::find(other.begin(), other.end(), id) == other.end(), "it is in the plan already");
    }
    Slot& slot = SlotOf(asked.FashionType, asked.PlanID, asked.SlotID);
    auto open = Skins().GetSubSlotCfgListBySlotID(asked.SlotID, asked.FashionType);
    for (uint32_t there : slot) {
      if (there != 0 && Element(there) != Element(id)) return kOtherElement;
    }
    for (const auto& place : open) {
      if (place->UnlockParam > m_server.AskingPlayer().Level) continue;
      uint32_t& there = slot.at(static_cast<size_t>(place->SlotSubID) - 1);
      if (there != 0) continue;
      there = id;
      m_server.TellRolePart(RolePart::Skins);
      return 0;
    }
    return kNoRoom;
  }
  void TakeSkill(const net::CSEquipFashionReBuildReq& asked) {
    Slot& slot = SlotOf(asked.FashionType, asked.PlanID, asked.SlotID);
    auto place = std::find(slot.begin(), slot.end(), static_cast<uint32_t>(asked.FashionID));
    Require(place != slot.end() && *place != 0, "it isn't there");
    *place = 0;
    m_server.TellRolePart(RolePart::Skins);
  }
  void UsePlan(int32_t type, uint32_t plan) {
    Require(Mine().PlanInUse.contains(type) && plan >= 1 && plan <= kPlans, "there is no such plan");
    Mine().PlanInUse[type] = plan;
    m_server.TellRolePart(RolePart::Skins);
  }

  // --- bonds

  uint32_t RaiseBond(uint32_t id) {
    uint8_t& level = Mine().Bonds[id];
    auto row = ItemConfigMgr::Instance().GetFashionYuanfenConfig(id, level + 1u);
    if (!row) return kHighest;
    uint32_t stars = 0;
    for (const ResDef::FashionYuanfenDemandInfo& need : row->UpNeedDemand) {
      if (need.FashionID == 0) continue;
      auto skin = Mine().Skins.find(need.FashionID);
      if (skin == Mine().Skins.end() || skin->second.Star < need.FashionLevel) return 21007042;
      stars += skin->second.Star;
    }
    if (stars < row->MaxStarNum) return 21007043;
    auto price = static_cast<uint32_t>(std::max(row->UpLvNeedCurrencyNum, 0));
    if (price > 0) {
      if (uint32_t why = Pay(m_server, {.MoneyType = row->UpLvNeedCurrencyId, .Money = price})) return why;
    }
    ++level;
    TellBonds();
    return 0;
  }

  // --- heads, frames, bubbles, titles

  void TellHeads() {
    const GameServer::Role& role = m_server.AskingPlayer();
    stand_in::Tell<net::CSGetHeadInfoRes>(m_server, [&](auto& heads) {
      heads.HeadID = role.Head;
      heads.Sex = role.Sex;
      heads.HeadFrameID = role.HeadFrame;
      heads.ChatFrameID = role.ChatFrame;
      for (auto [id, since] : Mine().Heads) {
        for (uint8_t sex : {1, 2}) {
          net::CSSysHeadEntry& head = *heads.HeadList[heads.HeadCnt++];
          head.HeadID = id;
          head.Sex = sex;
          head.IsActive = 1;
          head.ActiveTime = since;
        }
      }
      for (auto [id, since] : Mine().Frames) {
        net::CSHeadFrameEntry& frame = *heads.HeadFrameList[heads.HeadFrameCnt++];
        frame.HeadFrameID = id;
        frame.IsActive = !IsOver(since, FrameRow(id));
        frame.ActiveTime = since;
      }
      for (auto [id, since] : Mine().Bubbles) {
        net::CSChatFrameEntry& bubble = *heads.ChatFrameList[heads.ChatFrameCnt++];
        bubble.ChatFrameID = id;
        bubble.IsActive = !IsOver(since, BubbleRow(id));
        bubble.ActiveTime = since;
      }
    });
  }
  void TellTitles() {
    stand_in::Tell<net::CSTitleDataNotify>(m_server, [&](auto& titles) {
      titles.IsAll = 1;
      titles.WearTitleID = m_server.AskingPlayer().Title;
      for (auto [id, until] : Mine().Titles) {
        net::CSTitleEntry& title = *titles.TitleList[titles.TitleListLen++];
        title.TitleID = id;
        title.IsUnlock = !IsOver(until);
        title.ExpireTimestamp = until;
      }
    });
  }

  uint32_t UnlockHead(uint32_t id) {
    auto row = Heads().GetHeadCfgById(static_cast<int32_t>(id), m_server.AskingPlayer().Sex);
    Require(row && !OwnsHead(id), "there is no such head, or he has it");
    constexpr int32_t kWithSkin = 1;
    if (row->UnlockType == kWithSkin && !Owns(static_cast<int32_t>(row->FashionID))) return kNotUnlocked;
    auto price = static_cast<uint32_t>(row->ActiveCostMoneyCnt);
    if (uint32_t why = Pay(m_server, {static_cast<uint32_t>(row->ActiveCostMoneyType), price})) return why;
    Mine().Heads[id] = m_server.Now();
    TellHeads();
    return 0;
  }
  void UnlockAllHeads() {
    for (const auto& row : Heads().DicHeadCfg()) {
      auto id = static_cast<uint32_t>(row->HeadID);
      if (row->Sex == m_server.AskingPlayer().Sex && !OwnsHead(id)) UnlockHead(id);
    }
  }
  template <class Row>
  uint32_t Unlock(std::map<uint32_t, uint32_t>& owned, uint32_t id, Ptr<const Row> row) {
    const auto before = owned.find(id);
    Require(row && (before == owned.end() || IsOver(before->second, row)), "there is no such thing, or he has it");
    const auto& price = row->ActiveCondition.ArrConditionParam;
    if (row->ActiveType != kWithMoney && row->ActiveType != kWithItem) return kNotUnlocked;
    auto what = static_cast<uint32_t>(price[0]), count = static_cast<uint32_t>(price[1]);
    uint32_t why = row->ActiveType == kWithMoney ? Pay(m_server, {what, count})
                                                 : Pay(m_server, {.Item = what, .Items = count});
    if (why != 0) return why;
    owned[id] = m_server.Now();
    TellHeads();
    return 0;
  }
  uint32_t UnlockFrame(uint32_t id) { return Unlock(Mine().Frames, id, FrameRow(id)); }
  uint32_t UnlockBubble(uint32_t id) { return Unlock(Mine().Bubbles, id, BubbleRow(id)); }
  uint32_t UnlockTitle(uint32_t id) {
    constexpr int32_t kItem = 1, kMoney = 3;
    auto row = Heads().GetTitleFrameCfg(id);
    const auto before = Mine().Titles.find(id);
    Require(row && (before == Mine().Titles.end() || IsOver(before->second)),
            "there is no such title, or he has it");
    if (row->ActiveType != kItem && row->ActiveType != kMoney) return kNotUnlocked;
    auto what = static_cast<uint32_t>(row->ActiveParam[0]), count = static_cast<uint32_t>(row->ActiveParam[1]);
    uint32_t why =
        row->ActiveType == kMoney ? Pay(m_server, {what, count}) : Pay(m_server, {.Item = what, .Items = count});
    if (why == 0) GiveTitle(id);
    return why;
  }
  void GiveTitle(uint32_t id) {
    auto row = Heads().GetTitleFrameCfg(id);
    Require(row != nullptr, "there is no such title");
    Mine().Titles[id] = row->Duration > 0 ? m_server.Now() + static_cast<uint32_t>(row->Duration) : 0;
    TellTitles();
  }

  // What was his for some days only, he takes off then.
  void PassTime() {
    constexpr uint32_t kCommonFrame = 8001, kCommonBubble = 9001;
    const GameServer::Role& role = m_server.AskingPlayer();
    const auto frame = Mine().Frames.find(role.HeadFrame), bubble = Mine().Bubbles.find(role.ChatFrame);
    const auto title = Mine().Titles.find(role.Title);
    if (frame != Mine().Frames.end() && IsOver(frame->second, FrameRow(frame->first)))
      Change(&GameServer::Role::HeadFrame, kCommonFrame);
    if (bubble != Mine().Bubbles.end() && IsOver(bubble->second, BubbleRow(bubble->first)))
      Change(&GameServer::Role::ChatFrame, kCommonBubble);
    if (title != Mine().Titles.end() && IsOver(title->second)) SetTitle(0);
  }

  void SetHead(uint32_t id) {
    Require(OwnsHead(id), "he hasn't got that head");
    Change(&GameServer::Role::Head, id);
  }
  void SetFrame(uint32_t id) {
    auto row = FrameRow(id);
    Require(row && (row->ActiveType == 0 || Mine().Frames.contains(id)), "he hasn't got that frame");
    Change(&GameServer::Role::HeadFrame, id);
  }
  void SetBubble(uint32_t id) {
    auto row = BubbleRow(id);
    Require(row && (row->ActiveType == 0 || Mine().Bubbles.contains(id)), "he hasn't got that bubble");
    Change(&GameServer::Role::ChatFrame, id);
  }
  void SetTitle(uint32_t id) {
    Require(id == 0 || Mine().Titles.contains(id), "he hasn't got that title");
    m_server.AskingPlayer().Title = id;
    m_server.TellRole();
    TellTitles();
  }

  // The weapon in his hands, and what his things give to his plants.
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    Arm(fighter);
    LearnFromSlots(fighter);
    auto give = [&](const auto& row, uint32_t element = 0) {
      if (row) GiveToPlants(fighter, {row->ExtraAttrTarget, element}, row->ExtraAttr);
    };
    for (const auto& [id, skin] : Mine().Skins) {
      auto row = Skins().GetFashionConfig(id);
      if (row->FashionType == kCloth || row->FashionType == kGun) {
        give(Skins().GetFashionUpStarConfig(id, skin.Star), row->MagicType);
      }
    }
    for (auto [id, level] : Mine().Bonds) {
      auto row = ItemConfigMgr::Instance().GetFashionYuanfenConfig(id, level);
      if (row) give(row, row->MagicType);
    }
    ForEachStyle([&](const auto& row, const auto&) { give(&row); });
  }
  // What he owns counts, worn or not.
  void Strengthen(GameServer::Attributes& all) {
    for (const auto& [id, skin] : Mine().Skins) {
      if (auto row = Skins().GetFashionUpStarConfig(id, skin.Star)) AddImpacts(row->ImpactData, all);
    }
    for (auto [id, level] : Mine().Bonds) {
      if (auto row = ItemConfigMgr::Instance().GetFashionYuanfenConfig(id, level))
        AddImpacts(row->ImpactData, all);
    }
    ForEachStyle([&](const auto&, const auto& impacts) { AddImpacts(impacts, all); });
  }

 private:
  Wardrobe& Mine() { return m_wardrobes[m_server.Asking()]; }
  bool Owns(int32_t skin) { return Mine().Skins.contains(static_cast<uint32_t>(skin)); }
  Skin& Own(uint32_t id) {
    auto skin = Mine().Skins.find(id);
    Require(skin != Mine().Skins.end(), "he hasn't got that skin");
    return skin->second;
  }
  template <class Row>
  bool IsOver(uint32_t since, Ptr<const Row> row) {
    return row && row->ValidTime > 0 && IsOver(since + static_cast<uint32_t>(row->ValidTime));
  }
  bool IsOver(uint32_t until) { return until != 0 && until <= m_server.Now(); }
  static Ptr<const ResDef::HeadFrameConfig> FrameRow(uint32_t id) {
    return Heads().GetHeadFrameCfg(static_cast<int32_t>(id));
  }
  static Ptr<const ResDef::ChatFrameConfig> BubbleRow(uint32_t id) {
    return Heads().GetChatFrameCfg(static_cast<int32_t>(id));
  }
  // `visit` gets the row of each frame, bubble and title that is still his, and what it gives to him.
  template <class Visit>
  void ForEachStyle(Visit visit) {
    for (auto [id, since] : Mine().Frames) {
      if (auto row = FrameRow(id); row && !IsOver(since, row)) visit(*row, row->ImpactData);
    }
    for (auto [id, since] : Mine().Bubbles) {
      if (auto row = BubbleRow(id); row && !IsOver(since, row)) visit(*row, row->ImpactData);
    }
    for (auto [id, until] : Mine().Titles) {
      if (auto row = Heads().GetTitleFrameCfg(id); row && !IsOver(until)) visit(*row, row->AttrList);
    }
  }
  bool OwnsHead(uint32_t id) {
    auto row = Heads().GetHeadCfgById(static_cast<int32_t>(id), m_server.AskingPlayer().Sex);
    return row && (row->IsDefault == 1 || Mine().Heads.contains(id));
  }
  // The stars of all weapons that he owns count, and what only the one in his hands can do.
  void Arm(net::CSBattlePlayerBaseData& fighter) {
    net::CSBattleGunData& guns = *fighter.GunData;
    for (const auto& [id, skin] : Mine().Skins) {
      if (Skins().GetFashionConfig(id)->FashionType != kGun) continue;
      if (skin.IsWorn) {
        guns.GunFashionID = id;
        if (auto row = Skins().GetFashionUpStarConfig(id, skin.Star)) Learn(fighter, row->ExcBuildID);
      }
      net::CSBattleFashionEntry& entry = *guns.FashionList[guns.FashionCnt++];
      entry.FashionID = id;
      entry.StarLevel = skin.Star;
    }
  }
  void LearnFromSlots(net::CSBattlePlayerBaseData& fighter) {
    for (auto [type, plan] : Mine().PlanInUse) {
      for (int32_t slot = 1; slot <= static_cast<int32_t>(kSlots); ++slot) {
        for (uint32_t id : SlotOf(type, plan, slot)) {
          auto row = id != 0 ? Skins().GetFashionUpStarConfig(id, Own(id).Star) : nullptr;
          if (row) Learn(fighter, row->BuildID);
        }
      }
    }
  }
  // For battles.
  void KeepClothes() {
    GameServer::Role& role = m_server.AskingPlayer();
    role.Clothes = CommonSkins()[0];
    role.PlantSkins.clear();
    for (const auto& [id, skin] : Mine().Skins) {
      auto row = Skins().GetFashionConfig(id);
      if (!skin.IsWorn || !row) continue;
      if (row->FashionType == kCloth) role.Clothes = id;
      const auto plant = static_cast<int32_t>(row->FashionPlantID);
      if (plant != 0) role.PlantSkins[plant] = static_cast<int32_t>(id);
    }
  }
  static uint32_t Element(uint32_t skin) { return Skins().GetFashionConfig(skin)->MagicType; }
  void Change(uint32_t GameServer::Role::*what, uint32_t id) {
    m_server.AskingPlayer().*what = id;
    m_server.TellRole();
    TellHeads();
  }
  bool WearsAny(int32_t type) {
    return std::any_of(Mine().Skins.begin(), Mine().Skins.end(), [&](const auto& skin) {
      return skin.second.IsWorn && Skins().GetFashionConfig(skin.first)->FashionType == type;
    });
  }
  Slot& SlotOf(int32_t type, uint32_t plan, int32_t slot) {
    Require(Mine().PlanInUse.contains(type) && plan >= 1 && plan <= kPlans && slot >= 1 &&
                slot <= static_cast<int32_t>(kSlots),
            "there is no such slot");
    return Mine().Slots[{type, plan, slot}];
  }
  void FillPlan(net::CSFashionSkillPlanEntry& entry, int32_t type, uint32_t plan) {
    entry.FashionType = type;
    entry.PlanID = plan;
    for (int32_t id = 1; id <= static_cast<int32_t>(kSlots); ++id) {
      net::CSFashionSlotTypeEntry& slot = *entry.SlotTypeList[static_cast<size_t>(entry.SlotTypeCnt++)];
      slot.SlotID = id;
      for (uint32_t skin : SlotOf(type, plan, id)) {
        slot.SlotList[static_cast<size_t>(slot.SlotCnt++)]->FashionID = static_cast<int32_t>(skin);
      }
    }
  }
  void TellBonds() {
    stand_in::Tell<net::CSFashionYuanfenData>(m_server, [&](auto& bonds) {
      for (auto [id, level] : Mine().Bonds) {
        if (level == 0) continue;
        net::CSFashionYuanfenEntry& entry = *bonds.YuanfenList[static_cast<size_t>(bonds.YuanfenCount++)];
        entry.YuanfenID = static_cast<int32_t>(id);
        entry.Level = level;
        bonds.FightVal += 40 * level;
      }
    });
  }

  GameServer& m_server;
  std::map<uint32_t, Wardrobe> m_wardrobes;  // by account
};

// A request about one thing, by the member that names it.
template <class Request, class Reply, class Id>
void AnswerAbout(GameServer& server, Id Request::*id, std::function<uint32_t(uint32_t)> grant) {
  Answer<Request, Reply>(server, [=](const Request& asked, Reply& reply) {
    auto which = static_cast<uint32_t>(asked.*id);
    if constexpr (requires { reply.FashionID; }) reply.FashionID = static_cast<int32_t>(which);
    reply.Result->Ret = grant(which);
  });
}
}  // namespace

static void AnswerSkins(GameServer& server, const std::shared_ptr<Looks>& looks) {
  using namespace net;
  AnswerAbout<CSActiveFashionReq, CSActiveFashionRes>(server, &CSActiveFashionReq::FashionID,
                                                      [=](uint32_t id) { return looks->Activate(id); });
  AnswerAbout<CSUpFashionStarReq, CSUpFashionStarRes>(server, &CSUpFashionStarReq::FashionID,
                                                      [=](uint32_t id) { return looks->AddStar(id); });
  AnswerAbout<CSWearFashionReq, CSWearFashionRes>(server, &CSWearFashionReq::FashionID, [=](uint32_t id) {
    looks->PutOn(id);
    return 0;
  });
  AnswerAbout<CSUnWearFashionReq, CSUnWearFashionRes>(server, &CSUnWearFashionReq::FashionID, [=](uint32_t id) {
    looks->TakeOff(id);
    return 0;
  });
  AnswerAbout<CSUpFashionYuanfenLevelReq, CSUpFashionYuanfenLevelRes>(
      server, &CSUpFashionYuanfenLevelReq::YuanfenID, [=](uint32_t id) { return looks->RaiseBond(id); });
  Answer<CSEquipFashionBuildReq, CSEquipFashionBuildRes>(
      server, [=](const auto& asked, auto& reply) { reply.Result->Ret = looks->PutSkill(asked); });
  Answer<CSEquipFashionReBuildReq, CSEquipFashionReBuildRes>(
      server, [=](const auto& asked, auto&) { looks->TakeSkill(asked); });
  Answer<CSChangeFashionSkillPlanReq, CSChangeFashionSkillPlanRes>(server, [=](const auto& asked, auto& reply) {
    looks->UsePlan(asked.FashionType, asked.PlanID);
    reply.FashionType = asked.FashionType;
    reply.PlanID = asked.PlanID;
  });
}

static void AnswerStyles(GameServer& server, const std::shared_ptr<Looks>& looks) {
  using namespace net;
  server.Hear(CSGetHeadInfoReq::kCommand, [=](const Packet&) { looks->TellHeads(); });
  AnswerAbout<CSUnlockHeadReq, CSUnlockHeadRes>(server, &CSUnlockHeadReq::HeadID,
                                                [=](uint32_t id) { return looks->UnlockHead(id); });
  AnswerAbout<CSUnlockHeadFrameReq, CSUnlockHeadFrameRes>(server, &CSUnlockHeadFrameReq::HeadFrameID,
                                                          [=](uint32_t id) { return looks->UnlockFrame(id); });
  AnswerAbout<CSUnlockChatFrameReq, CSUnlockChatFrameRes>(server, &CSUnlockChatFrameReq::ChatFrameID,
                                                          [=](uint32_t id) { return looks->UnlockBubble(id); });
  AnswerAbout<CSTitleUnlockReq, CSTitleUnlockRes>(server, &CSTitleUnlockReq::TitleID,
                                                  [=](uint32_t id) { return looks->UnlockTitle(id); });
  Answer<CSOneClickUnlockAllHeadReq, CSOneClickUnlockAllHeadRes>(
      server, [=](const auto&, auto&) { looks->UnlockAllHeads(); });
  Answer<CSSetHeadReq, CSSetHeadRes>(server, [=](const auto& asked, auto&) { looks->SetHead(asked.HeadID); });
  Answer<CSSetHeadFrameReq, CSSetHeadFrameRes>(
      server, [=](const auto& asked, auto&) { looks->SetFrame(asked.HeadFrameID); });
  Answer<CSSetChatFrameReq, CSSetChatFrameRes>(
      server, [=](const auto& asked, auto&) { looks->SetBubble(asked.ChatFrameID); });
  Answer<CSTitleWearReq, CSTitleWearRes>(server, [=](const auto& asked, auto& reply) {
    looks->SetTitle(asked.TitleID);
    reply.WearTitleID = asked.TitleID;
  });
  Answer<CSTitleUnwearReq, CSTitleUnwearRes>(server, [=](const auto&, auto&) { looks->SetTitle(0); });
  // Photos are taken, but nobody wears them.
  Answer<CSUploadPhotoReq, CSUploadPhotoRes>(server, [](const auto&, auto&) {});
  server.AnswerWeb("https://images.example/upload",
                   [](const auto&) { return R"({"ret": 0, "data": {"file": "https://images.example/photo"}})"; });
}

void Page_looks(GameServer& server) {
  auto looks = std::make_shared<Looks>(server);
  server.AddRolePart(RolePart::Skins, [=](bool) {
    return Packed<net::CSFashionData>([&](auto& data) { looks->FillSkins(data); });
  });
  server.OnEnter([=] { looks->Enter(); });
  server.AddAttributes([=](auto& all) { looks->Strengthen(all); });
  server.AddToBattle([=](auto& fighter) { looks->Equip(fighter); });
  server.OnSecond([=] { looks->PassTime(); });
  AnswerSkins(server, looks);
  AnswerStyles(server, looks);
  server.Gm("wear", [=](const GmWords& words) {
    looks->Wear(NumberIn(words, 0));
    return "";
  });
  server.Gm("title", [=](const GmWords& words) {
    looks->GiveTitle(NumberIn(words, 0, 3));
    return "";
  });
}

}  // namespace stand_in
