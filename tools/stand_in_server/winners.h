// Who has won the big prize of an activity, the newest first: a list that all players read there.
#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <utility>
#include <vector>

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
      : m_server(server), m_activity(activity), m_name(name), m_all(std::move(all)) {
    if (IsRecorded()) m_server.Of<Recorded>().All.push_back(this);
  }
  Winners(const Winners&) = delete;

  // The player who asks has won it. He reads it after he has seen his prize, as all others do in the news.
  // `longer`: so many seconds more than a single draw takes until then.
  void Add(uint32_t prize, double longer = 0) {
    constexpr double kUntilSeen = 6;
    m_server.Later(kUntilSeen + longer, [this, win = Win(m_server.AskingPlayer().Name, prize)] {
      constexpr size_t kMost = 20;
      m_all.insert(m_all.begin(), win);
      m_all.resize(std::min(m_all.size(), kMost));
      Tell(true);
      m_server.Push(net::CSBroadcastNotifyRes::kCommand, Packed<net::CSBroadcastNotifyRes>([&](auto& told) {
                      told.Msg = "恭喜{0}在{1}中赢得大奖！";
                      for (const std::string& word : {win.first, std::string(m_name)})
                        told.FormatMsg->Params[told.FormatMsg->ParamCnt++] = word;
                    }));
    });
  }
  // Tells the player who asks, or everybody.
  void Tell(bool isForAll = false) const {
    if (!IsRecorded()) return TellMessages(isForAll);
    const auto& all = m_server.Of<Recorded>().All;
    for (const Winners* each : all) each->TellRecords(isForAll, each == all.front());
  }

 private:
  static constexpr uint32_t kLuckyWheel = 9, kPeakDraws = 89;
  // Of these the game keeps records, and adds what it is told. Only all of them together can begin anew.
  bool IsRecorded() const { return m_activity == kLuckyWheel || m_activity == kPeakDraws; }
  struct Recorded {
    std::vector<const Winners*> All;
  };

  template <class T>
  void Send(bool isForAll, const std::function<void(T& told)>& fill) const {
    isForAll ? m_server.Push(T::kCommand, Packed<T>(fill)) : m_server.Tell(T::kCommand, Packed<T>(fill));
  }
  void TellMessages(bool isForAll) const {
    Send<net::CSNotifySvrAwardHistoryData>(isForAll, [this](auto& told) {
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
  void TellRecords(bool isForAll, bool beginsAnew) const {
    Send<net::CSCommBootyNotifyMgrRecord>(isForAll, [=, this](auto& told) {
      told.ActivityType = m_activity;
      told.IsAll = beginsAnew;
      for (const auto& [name, prize] : m_all) {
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
