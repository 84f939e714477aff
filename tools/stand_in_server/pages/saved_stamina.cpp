// The station that keeps stamina for which the player had no room: the line "savestamina 3" fills it with three
// portions.
#include <algorithm>

#include "game/text/param_config_mgr.h"
#include "proto/role_data.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr uint32_t kAtFirst = 3;

int32_t StationParam(FuncIdDef param) { return ParamConfigMgr::Instance().GetIntParam(param); }

class Station {
 public:
  explicit Station(GameServer& server) : m_server(server) {}

  void Tell() {
    // This must come before Mine, which would create the account with 0. An account that is
    // already there keeps its number.
    m_saved.emplace(m_server.Asking(), kAtFirst);
    stand_in::Tell<net::CSNotifyStmaSaveData>(m_server, [&](auto& told) {
      told.SaveCnt = Mine();
      told.MaxSaveCnt = StationParam(FuncIdDef::MissBuyPowerMaxSave);
      told.BuyMoneyType = static_cast<int32_t>(kDiamonds);
      told.BuyMoneyCnt = StationParam(FuncIdDef::BuySavedStmaDiamond);
    });
  }
  // Expects the new total, not what is to be added, and cuts it to the maximum.
  void Save(int32_t portions) {
    Mine() = std::min(portions, StationParam(FuncIdDef::MissBuyPowerMaxSave));
    Tell();
  }
  // Saves what would have come back by now.
  void Gather() {
    uint32_t& lost = m_server.AskingPlayer().StaminaLost;
    // The loss is counted in recovery time, not in points: 30 points at an interval of 360 make a
    // portion of 10800. A loss of 25000 then gives 2 portions and leaves 3400 for later.
    const auto portion =
        static_cast<uint32_t>(StationParam(FuncIdDef::BuyStmaNum) * StationParam(FuncIdDef::StmaRecoveryInterval));
    // A portion of 0 would lead to a division by zero below.
    if (portion == 0 || lost < portion) return;
    Save(Mine() + static_cast<int32_t>(lost / portion));
    // Portions beyond the maximum are gone too, as the remainder doesn't depend on how many found
    // room.
    lost %= portion;
  }
  void Buy(int32_t portions) {
    // The lower bound matters as well: a negative number would turn into a huge price in the cast
    // below.
    RefuseUnless(portions >= 1 && portions <= Mine(), kNothingDue);
    const Cost cost{kDiamonds, static_cast<uint32_t>(portions * StationParam(FuncIdDef::BuySavedStmaDiamond))};
    Pay(m_server, cost);
    GiveMoney(m_server, kStamina, portions * StationParam(FuncIdDef::BuyStmaNum));
    Save(Mine() - portions);
  }

 private:
  int32_t& Mine() { return m_saved[m_server.Asking()]; }

  GameServer& m_server;
  std::map<uint32_t, int32_t> m_saved;  // by account
};
}  // namespace

void Page_saved_stamina(GameServer& server) {
  auto station = std::make_shared<Station>(server);
  server.OnEnter([=] { station->Tell(); });
  server.OnSecond([=] { station->Gather(); });
  Answer<net::CSBuySavedStmaReq, net::CSBuySavedStmaRes>(
      server, [=](const auto& asked, auto&) { station->Buy(asked.BuyCnt); });
  server.Gm("savestamina",
            [=](const GmWords& words) { station->Save(static_cast<int32_t>(NumberIn(words, 0, 3))); });
}

}  // namespace stand_in
