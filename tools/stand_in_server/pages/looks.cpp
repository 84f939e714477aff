// How players show themselves: heads, frames, bubbles and titles that each owns, pays for and wears.
#include "config/rows/title.h"
#include "game/tables/head_config_mgr.h"
#include "proto/title.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/owned.h"
#include "tools/stand_in_server/rankings.h"

namespace stand_in {
namespace {
constexpr int32_t kWithMoney = 1, kWithItem = 2;  // how frames and bubbles are bought

HeadConfigMgr& Heads() { return HeadTables(); }

struct Owned {
  std::map<uint32_t, uint32_t> Heads, Frames{{8002, 0}}, Bubbles, Titles{{1, 0}};  // since when he has each
  uint32_t LastSecond = 0;  // when he was last told what has ended
};

class Looks {
 public:
  explicit Looks(GameServer& server) : m_server(server) {}

  void Enter() {
    GameServer::Role& role = m_server.AskingPlayer();
    if (role.HeadFrame == 0) {
      // A player who learns the game still looks as he chose to.
      role.Head = role.IsNewcomer ? 1 : 1002;
      role.Of<OwnSkins>().All[2].IsWorn = !role.IsNewcomer;
      role.HeadFrame = 8002;
      role.ChatFrame = 9001;
      role.Title = 1;
      Mine().Heads[1002] = m_server.Now();
    }
    TellHeads();
    TellTitles();
  }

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

  void UnlockHead(uint32_t id) {
    auto row = Heads().GetHeadCfgById(static_cast<int32_t>(id), m_server.AskingPlayer().Sex);
    Require(row && !OwnsHead(id), "there is no such head, or he has it");
    constexpr int32_t kWithSkin = 1, kWithPlant = 2;
    const GameServer::Role& role = m_server.AskingPlayer();
    RefuseUnless(row->UnlockType != kWithSkin || role.Of<OwnSkins>().All.contains(row->FashionID), kNotUnlocked);
    const auto plant = static_cast<int32_t>(row->HeroID);
    const Fighters& own = role.Of<Fighters>();
    RefuseUnless(row->UnlockType != kWithPlant || own.Plants.contains(plant) || own.Hybrids.contains(plant),
                 kNotUnlocked);
    auto price = static_cast<uint32_t>(row->ActiveCostMoneyCnt);
    Pay(m_server, {static_cast<uint32_t>(row->ActiveCostMoneyType), price});
    Mine().Heads[id] = m_server.Now();
    TellHeads();
  }
  void UnlockAllHeads() {
    for (const auto& row : Heads().DicHeadCfg()) {
      auto id = static_cast<uint32_t>(row->HeadID);
      if (row->Sex == m_server.AskingPlayer().Sex && !OwnsHead(id)) IsGranted([&] { UnlockHead(id); });
    }
  }
  template <class Row>
  void Unlock(std::map<uint32_t, uint32_t>& owned, uint32_t id, Ptr<const Row> row) {
    const auto before = owned.find(id);
    Require(row && (before == owned.end() || IsOver(before->second, row)), "there is no such thing, or he has it");
    const auto& price = row->ActiveCondition.ArrConditionParam;
    RefuseUnless(row->ActiveType == kWithMoney || row->ActiveType == kWithItem, kNotUnlocked);
    auto what = static_cast<uint32_t>(price[0]), count = static_cast<uint32_t>(price[1]);
    row->ActiveType == kWithMoney ? Pay(m_server, {what, count}) : Pay(m_server, {.Item = what, .Items = count});
    owned[id] = m_server.Now();
    TellHeads();
  }
  void UnlockFrame(uint32_t id) { Unlock(Mine().Frames, id, FrameRow(id)); }
  void UnlockBubble(uint32_t id) { Unlock(Mine().Bubbles, id, BubbleRow(id)); }
  void UnlockTitle(uint32_t id) {
    constexpr int32_t kByItem = 1, kByMoney = 3;
    auto row = Heads().GetTitleFrameCfg(id);
    const auto before = Mine().Titles.find(id);
    Require(row && (before == Mine().Titles.end() || IsOver(before->second)),
            "there is no such title, or he has it");
    RefuseUnless(row->ActiveType == kByItem || row->ActiveType == kByMoney, kNotUnlocked);
    auto what = static_cast<uint32_t>(row->ActiveParam[0]), count = static_cast<uint32_t>(row->ActiveParam[1]);
    row->ActiveType == kByMoney ? Pay(m_server, {what, count}) : Pay(m_server, {.Item = what, .Items = count});
    GiveTitle(id);
  }
  void GiveTitle(uint32_t id) {
    auto row = Heads().GetTitleFrameCfg(id);
    Require(row != nullptr, "there is no such title");
    Mine().Titles[id] = row->Duration > 0 ? m_server.Now() + static_cast<uint32_t>(row->Duration) : 0;
    TellTitles();
  }

  void WinTitle(uint32_t id) {
    GiveTitle(id);
    m_server.SendMail("活动奖励：" + NameOfTitle(id), {});
  }
  // What places in events win beside their rewards: a frame for the first, a bubble for the first three.
  void GiveForPlace(int32_t place) {
    constexpr uint32_t kGoldenFrame = 8004, kWoodenBubble = 9003;
    const auto give = [this](std::map<uint32_t, uint32_t>& owned, uint32_t id, const auto& row) {
      if (!row || !owned.emplace(id, m_server.Now()).second) return;
      m_server.SendMail("活动奖励：" + row->Name, {});
      TellHeads();
    };
    if (place == 1) give(Mine().Frames, kGoldenFrame, FrameRow(kGoldenFrame));
    if (place >= 1 && place <= 3) give(Mine().Bubbles, kWoodenBubble, BubbleRow(kWoodenBubble));
  }

  // Gives the head that belongs to a skin, for testers.
  void SetHeadOf(uint32_t skin) {
    const auto row = Heads().GetHeadCfg(m_server.AskingPlayer().Sex, skin);
    Require(row != nullptr, "that skin has no head");
    const auto id = static_cast<uint32_t>(row->HeadID);
    Mine().Heads.emplace(id, m_server.Now());
    Change(&GameServer::Role::Head, id);
  }

  // Tells the player once the days of something are over: unworn it strengthened him, too. He wears it no longer.
  void PassTime() {
    constexpr uint32_t kCommonFrame = 8001, kCommonBubble = 9001;
    const uint32_t before = std::exchange(Mine().LastSecond, m_server.Now());
    const auto tell = [&](uint32_t until, const std::string& name) {
      if (until > before && IsOver(until)) m_server.SendMail(name + "到期了，可以换一个", {});
    };
    for (auto [id, since] : Mine().Frames) tell(EndOf(since, FrameRow(id)), FrameRow(id)->Name);
    for (auto [id, since] : Mine().Bubbles) tell(EndOf(since, BubbleRow(id)), BubbleRow(id)->Name);
    for (auto [id, until] : Mine().Titles) tell(until, NameOfTitle(id));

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

  // What the player owns gives something to his plants and counts, worn or not.
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    ForEach([&](const auto& row, const auto&) { GiveToPlants(fighter, {row.ExtraAttrTarget, 0}, row.ExtraAttr); });
  }
  void Strengthen(GameServer::Attributes& all) {
    ForEach([&](const auto&, const auto& impacts) { AddImpacts(impacts, all); });
  }

 private:
  Owned& Mine() { return m_owned[m_server.Asking()]; }
  template <class Row>
  static uint32_t EndOf(uint32_t since, Ptr<const Row> row) {  // 0: never
    return row && row->ValidTime > 0 ? since + static_cast<uint32_t>(row->ValidTime) : 0;
  }
  template <class Row>
  bool IsOver(uint32_t since, Ptr<const Row> row) {
    return IsOver(EndOf(since, row));
  }
  bool IsOver(uint32_t until) { return until != 0 && until <= m_server.Now(); }
  static std::string NameOfTitle(uint32_t id) { return "称号" + Heads().GetTitleFrameCfg(id)->TitleName; }
  static Ptr<const ResDef::HeadFrameConfig> FrameRow(uint32_t id) {
    return Heads().GetHeadFrameCfg(static_cast<int32_t>(id));
  }
  static Ptr<const ResDef::ChatFrameConfig> BubbleRow(uint32_t id) {
    return Heads().GetChatFrameCfg(static_cast<int32_t>(id));
  }
  // `visit` gets the row of each frame, bubble and title that the player still has, and what it gives to him.
  template <class Visit>
  void ForEach(Visit visit) {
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
  void Change(uint32_t GameServer::Role::*what, uint32_t id) {
    m_server.AskingPlayer().*what = id;
    m_server.TellRole();
    TellHeads();
  }

  GameServer& m_server;
  std::map<uint32_t, Owned> m_owned;  // by account
};

void AnswerLooks(GameServer& server, const std::shared_ptr<Looks>& looks) {
  using namespace net;
  server.Hear(CSGetHeadInfoReq::kCommand, [=](const Packet&) { looks->TellHeads(); });
  Answer<CSUnlockHeadReq, CSUnlockHeadRes>(server,
                                           [=](const auto& asked, auto&) { looks->UnlockHead(asked.HeadID); });
  Answer<CSUnlockHeadFrameReq, CSUnlockHeadFrameRes>(
      server, [=](const auto& asked, auto&) { looks->UnlockFrame(asked.HeadFrameID); });
  Answer<CSUnlockChatFrameReq, CSUnlockChatFrameRes>(
      server, [=](const auto& asked, auto&) { looks->UnlockBubble(asked.ChatFrameID); });
  Answer<CSTitleUnlockReq, CSTitleUnlockRes>(server,
                                             [=](const auto& asked, auto&) { looks->UnlockTitle(asked.TitleID); });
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
  // Photos are accepted, but nobody wears them.
  Answer<CSUploadPhotoReq, CSUploadPhotoRes>(server, [](const auto&, auto&) {});
  server.AnswerWeb("https://images.example/upload",
                   [](const auto&) { return R"({"ret": 0, "data": {"file": "https://images.example/photo"}})"; });
}
}  // namespace

void Page_looks(GameServer& server) {
  auto looks = std::make_shared<Looks>(server);
  server.OnEnter([=] { looks->Enter(); });
  server.AddAttributes([=](auto& all) { looks->Strengthen(all); });
  AddToBattle(server, [=](auto& fighter) { looks->Equip(fighter); });
  server.OnSecond([=] { looks->PassTime(); });
  server.Of<Titles>().Give = [=](uint32_t title) { looks->WinTitle(title); };
  server.Of<Titles>().GiveLooks = [=](int32_t place) { looks->GiveForPlace(place); };
  AnswerLooks(server, looks);
  server.Gm("head", [=](const GmWords& words) { looks->SetHeadOf(NumberIn(words, 0)); });
  server.Gm("title", [=](const GmWords& words) { looks->GiveTitle(NumberIn(words, 0, 3)); });
}

}  // namespace stand_in
