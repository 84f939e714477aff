// Skins, heads, frames, bubbles and titles: each player owns a few. His head follows his clothes.
#include <algorithm>

#include "proto/fashion.h"
#include "proto/title.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr uint32_t kCloth = 1, kGun = 2;  // what a skin is

struct Skin {
  uint32_t Id;
  uint32_t Type;
  uint32_t Head;  // that comes with it
  uint8_t Star;   // 0: it isn't his
  bool IsWorn = false;
};
const std::vector<Skin> kSkins = {
    {1, kCloth, 1, 1}, {2, kCloth, 1002, 2, true}, {3, kCloth, 1003, 0}, {21, kGun, 0, 1, true}, {22, kGun, 0, 0}};

class Looks {
 public:
  explicit Looks(GameServer& server) : m_server(server) {}

  void FillSkins(net::CSFashionData& data) {
    for (const Skin& skin : Mine()) {
      if (skin.Star == 0) continue;
      net::CSFashionEntry& entry = *data.FashionList[static_cast<size_t>(data.FashionCount++)];
      entry.FashionID = static_cast<int32_t>(skin.Id);
      entry.StarLevel = skin.Star;
      entry.IsWear = skin.IsWorn;
    }
    data.SkillPlanCnt = 2;  // an empty plan with one slot for each type
    for (int32_t type = kCloth; type <= static_cast<int32_t>(kGun); ++type) {
      net::CSFashionSkillPlanEntry& plan = *data.SkillPlanList[static_cast<size_t>(type) - 1];
      plan.FashionType = type;
      plan.PlanID = plan.SlotTypeCnt = 1;
      plan.SlotTypeList[0]->SlotID = 1;
      plan.SlotTypeList[0]->SlotCnt = 3;
    }
  }

  void TellHeads() {
    const GameServer::Role& role = m_server.AskingPlayer();
    stand_in::Tell<net::CSGetHeadInfoRes>(m_server, [&](auto& heads) {
      heads.HeadID = role.Head;
      heads.Sex = role.Sex;
      heads.HeadFrameID = role.HeadFrame;
      heads.ChatFrameID = role.ChatFrame;
      for (const Skin& skin : Mine()) {
        if (skin.Star == 0 || skin.Head == 0) continue;
        net::CSSysHeadEntry& head = *heads.HeadList[heads.HeadCnt++];
        head.HeadID = skin.Head;
        head.Sex = role.Sex;
        head.IsActive = 1;
        head.ActiveTime = m_server.Now();
      }
      heads.HeadFrameCnt = 1;
      heads.HeadFrameList[0]->HeadFrameID = role.HeadFrame;
      heads.HeadFrameList[0]->IsActive = 1;
      heads.HeadFrameList[0]->ActiveTime = m_server.Now();
    });
  }
  void TellTitles() {
    stand_in::Tell<net::CSTitleDataNotify>(m_server, [&](auto& titles) {
      titles.IsAll = titles.TitleListLen = 1;
      titles.WearTitleID = titles.TitleList[0]->TitleID = m_server.AskingPlayer().Title;
      titles.TitleList[0]->IsUnlock = 1;
    });
  }
  void Enter() {
    GameServer::Role& role = m_server.AskingPlayer();
    if (role.HeadFrame == 0) {
      role.Head = 1002;
      role.HeadFrame = 8002;
      role.ChatFrame = 9001;
      role.Title = 1;
    }
    TellHeads();
    TellTitles();
  }

  // Puts a skin on; one that isn't his becomes his.
  void Wear(uint32_t id) {
    std::vector<Skin>& skins = Mine();
    auto skin = std::find_if(skins.begin(), skins.end(), [&](const Skin& each) { return each.Id == id; });
    Require(skin != skins.end(), "there is no such skin");
    for (Skin& each : skins) each.IsWorn = each.Type == skin->Type ? each.Id == id : each.IsWorn;
    if (skin->Star == 0) skin->Star = 1;
    if (skin->Head != 0) m_server.AskingPlayer().Head = skin->Head;
    m_server.TellRolePart(RolePart::Skins);
    m_server.TellRole();
    TellHeads();
  }

 private:
  std::vector<Skin>& Mine() { return m_skins.try_emplace(m_server.Asking(), kSkins).first->second; }

  GameServer& m_server;
  std::map<uint32_t, std::vector<Skin>> m_skins;  // by account
};
}  // namespace

void Page_looks(GameServer& server) {
  auto looks = std::make_shared<Looks>(server);
  server.AddRolePart(RolePart::Skins, [=](bool) {
    return Packed<net::CSFashionData>([&](auto& data) { looks->FillSkins(data); });
  });
  server.OnEnter([=] { looks->Enter(); });
  server.Hear(net::CSGetHeadInfoReq::kCommand, [=](const Packet&) { looks->TellHeads(); });
  server.Gm("wear", [=](const GmWords& words) {
    looks->Wear(NumberIn(words, 0));
    return "";
  });
}

}  // namespace stand_in
