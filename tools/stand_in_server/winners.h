// Who has won the big prize of an activity, the newest first: a list that all players read there.
#pragma once

#include <algorithm>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "base/format.h"
#include "proto/chat.h"
#include "proto/item.h"
#include "proto/role_data.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {

class Winners {
 public:
  using Win = std::pair<std::string, uint32_t>;  // the player's name and his prize

  // `name`: the activity's, for the news.
  Winners(GameServer& server, uint32_t activity, const char* name, std::vector<Win> all)
      : m_server(server), m_activity(activity), m_name(name), m_all(std::move(all)) {}

  // The player who asks has won it. He reads it after he has seen his prize, as all others do in the news.
  void Add(uint32_t prize) {
    constexpr size_t kMost = 20;
    constexpr double kUntilSeen = 6;
    const Win win(m_server.AskingPlayer().Name, prize);
    m_all.insert(m_all.begin(), win);
    m_all.resize(std::min(m_all.size(), kMost));
    m_server.Later(kUntilSeen, [this, win] {
      HasRecords() ? TellRecords(std::span(&win, 1), false) : Tell();
      m_server.Push(net::CSBroadcastNotifyRes::kCommand, Packed<net::CSBroadcastNotifyRes>([&](auto& told) {
                      told.Msg = Format("恭喜{0}在{1}中赢得大奖！", win.first, m_name);
                    }));
    });
  }
  void Tell() const {
    if (HasRecords()) return TellRecords(m_all, m_activity == kPeakDraws);
    stand_in::Tell<net::CSNotifySvrAwardHistoryData>(m_server, [this](auto& told) {
      told.Type = static_cast<int32_t>(m_activity);
      for (const auto& [name, prize] : m_all) {
        net::ProtoResult& message = *told.AwardHistoryList[static_cast<size_t>(told.AwardHistoryCnt++)]->FormatMsg;
        message.ParamCnt = 3;
        message.Params[0] = name;
        message.Params[1] = std::to_string(prize);
        message.Params[2] = "1";
      }
    });
  }

 private:
  static constexpr uint32_t kLuckyWheel = 9, kPeakDraws = 89;
  // Of these the game keeps records itself, and is told what is new. Those of the peak draws are told first, and
  // take the place of all before.
  bool HasRecords() const { return m_activity == kLuckyWheel || m_activity == kPeakDraws; }
  void TellRecords(std::span<const Win> wins, bool isAll) const {
    stand_in::Tell<net::CSCommBootyNotifyMgrRecord>(m_server, [&](auto& told) {
      told.ActivityType = m_activity;
      told.IsAll = isAll;
      for (const auto& [name, prize] : wins) {
        net::CSCommBootyNotifyMgrRecordEntry& entry = *told.RecordList[told.RecordCnt++];
        entry.RoleName = name;
        entry.AwardItem->AwardItemID = static_cast<int32_t>(prize);
        entry.AwardItem->AwardItemType = kItem;
        entry.AwardItem->AwardItemCnt = 1;
        entry.Time = m_server.Now();
      }
    });
  }

  GameServer& m_server;
  uint32_t m_activity;
  const char* m_name;
  std::vector<Win> m_all;
};

}  // namespace stand_in
