// Celebrations and the co-branded event. None of them is on by itself: "celebrate 1" begins the one of the new
// year, "celebrate 5" that of Christmas, "cobrand 1" the event with another brand; with 0 they end. Their
// activities are served by the pages of each kind. A second number says how many days they last.
#include "proto/celebration_config.h"
#include "proto/co_brand.h"
#include "tools/stand_in_server/events.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr uint32_t kSignIn = 153, kCobrandSignIn = 192;  // activities that have the looks

struct CelebrationLook {
  uint32_t Kind;
  const char *Name, *Icon, *Background;
  uint32_t Effect;
  const char *Top, *Bottom, *Outline, *Shadow, *TimeColor;
};
constexpr CelebrationLook kNewYear = {1,        "花园新春庆典", "lantern", "celebration_red", 219,
                                      "FFFFFF", "FFE08A",       "8A1730",  "5A0E26",          "FFE9A8"};
constexpr CelebrationLook kChristmas = {5,        "雪夜圣诞庆典", "tree",   "celebration_snow", 0,
                                        "FFFFFF", "CDEBFF",       "143A70", "0E2450",           "FFFFFF"};
constexpr CelebrationLook kCobrand = {1,        "海盗鹦鹉来访", "parrot", "celebration_sea", 0,
                                      "FFFFFF", "FFE08A",       "7A3A05", "5A2A04",          "FFFFFF"};

void FillLook(auto& told, uint32_t activity, const CelebrationLook& look) {
  told.CfgCnt = 1;
  auto& theme = *told.CfgList[0];
  theme.ActivityID = activity;
  theme.Name = look.Name;
  theme.IconName = look.Icon;
  theme.BGImage = look.Background;
  theme.Type = look.Kind;
  theme.EffectId = look.Effect;
  theme.TitleTopColor = look.Top;
  theme.TitleBottomColor = look.Bottom;
  theme.TitleOutLineColor = look.Outline;
  theme.TitleShadowColor = look.Shadow;
  theme.TimeBg = "purse";
  theme.TimeColor = look.TimeColor;
}

struct Entry {
  uint32_t Id, Activity;
  const char* Name = "";  // of the activity's page; empty: the game has a name for it
};
void FillEntries(auto& told, std::span<const Entry> entries, uint32_t kind) {
  for (const Entry& entry : entries) {
    auto& each = *told.CfgList[told.CfgCnt++];
    each.ActivityID = entry.Id;
    each.ActivityType = entry.Activity;
    each.Name = entry.Name;
    each.Type = static_cast<uint8_t>(kind);
  }
}
constexpr Entry kNewYearEntries[] = {{153, 153, "新春签到"}, {152, 152}, {138, 138}, {136, 136}, {162, 162}};
constexpr Entry kChristmasEntries[] = {{5153, 153, "圣诞签到"}, {5152, 152}, {5138, 138}, {5136, 136}};
constexpr Entry kCobrandEntries[] = {{192, 192}, {193, 193}, {194, 194}, {195, 195}};

constexpr uint32_t kMoneyTree = 163;  // the page of their rewards for charges leads to the money tree
constexpr uint32_t kNianBeast = 161, kSpringLook = 166;  // come with the new year
constexpr uint32_t kCelebrated[] = {136, 138, 152, 153, 162, kMoneyTree, kNianBeast, kSpringLook};
constexpr uint32_t kCobranded[] = {191, 192, 193, 194, 195, 200, kMoneyTree};

class Celebrations {
 public:
  explicit Celebrations(GameServer& server) : m_server(server) {}

  void Tell() {
    const bool isChristmas = m_kind == kChristmas.Kind;
    stand_in::Tell<net::CSNotifyQingDianActTypeConfig>(
        m_server, [&](auto& told) { FillLook(told, kSignIn, isChristmas ? kChristmas : kNewYear); });
    stand_in::Tell<net::CSNotifyQingDianActConfig>(m_server, [&](auto& told) {
      const auto entries =
          isChristmas ? std::span<const Entry>(kChristmasEntries) : std::span<const Entry>(kNewYearEntries);
      FillEntries(told, entries, isChristmas ? kChristmas.Kind : kNewYear.Kind);
    });
    stand_in::Tell<net::CSNotifyCobrandActTypeConfig>(
        m_server, [](auto& told) { FillLook(told, kCobrandSignIn, kCobrand); });
    stand_in::Tell<net::CSNotifyCobrandActIconConfig>(
        m_server, [](auto& told) { FillEntries(told, kCobrandEntries, kCobrand.Kind); });
  }
  void Celebrate(uint32_t kind, uint32_t days) {
    if ((m_kind = kind) != 0) Tell();
    const std::span all(kCelebrated);
    HoldEvent(m_server, kind == kNewYear.Kind ? all : all.first(all.size() - 2), kind != 0 ? days : 0);
  }
  void Cobrand(bool isOn, uint32_t days) { HoldEvent(m_server, kCobranded, isOn ? days : 0); }

 private:
  GameServer& m_server;
  uint32_t m_kind = 0;  // 0: none is on
};
}  // namespace

void Page_celebrations(GameServer& server) {
  auto celebrations = std::make_shared<Celebrations>(server);
  server.EachDay([=] { celebrations->Tell(); });
  server.Gm("celebrate", [=](const GmWords& words) {
    celebrations->Celebrate(NumberIn(words, 0), NumberIn(words, 1, kSomeDays));
  });
  server.Gm("cobrand", [=](const GmWords& words) {
    celebrations->Cobrand(NumberIn(words, 0) != 0, NumberIn(words, 1, kSomeDays));
  });
}

}  // namespace stand_in
