// Messages that a mini game's host app may send to the player when he isn't playing. The host only lets the game
// ask for that right after a tap, so windows listen for taps while they are open:
//
//   MiniGameSubScribeHelper::SubScribeTouch(SubscribeType::BattleResult);   // and RmvSubScribe() when it closes
#pragma once

#include <set>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSBootyAwardList;
struct CSDouyinSubscribeAwardRes;
struct CSNotifyDouyinSubscribeCfg;
struct CSNotifyKZPSubscribeCfg;
}  // namespace net

enum class SubscribeType : int32_t {
  SignType = 1,
  BattleResult = 2,
  PersonSetting = 3,
  WorldBoss = 4,
  Dy_SignType = 101,
  Dy_BattleResult = 102,
  Dy_PersonSetting = 103
};

// What differs between the hosts.
struct SubscribeHost {
  const char* Name;                // in the log
  std::string (*ReportAddress)();  // of the makers' service that sends the messages; empty: nobody is told
  std::string (*OpenId)();         // under which the host knows the player
};

class SubscribeDataMgr {
 public:
  void ListenToTouches(SubscribeType type);
  void StopListening();

  // The host tells of a tap; without a time the player has allowed messages in general.
  void OnTouch(int64_t timeStamp, int32_t type);
  // Whether the last question of that type lies long enough back.
  bool CheckCanSubscribe(SubscribeType type) const;
  static bool GetIsSubscribeClose();
  List<std::string> GetSubscripeIDs(const std::string& channelName, SubscribeType type) const;

  template <class Cfg>
  void TakeChannels(const Cfg& cfg) {
    m_allowAuthTimeRange = cfg.AllowAuthTimeRange;
    m_templates.Clear();
    for (uint32_t i = 0; i < cfg.ChannelCnt; ++i) {
      const auto& channel = *cfg.ChannelList[i];
      List<Template>& templates = m_templates[channel.ChannelID];
      templates.clear();
      for (uint32_t k = 0; k < channel.TemplateCnt; ++k) {
        templates.push_back(
            {SubscribeType(channel.TemplateIDList[k]->Type), channel.TemplateIDList[k]->TemplateID});
      }
    }
  }

 protected:
  explicit SubscribeDataMgr(SubscribeHost host) : m_host(host) {}
  void ForgetChannels() { m_templates.Clear(); }

 private:
  struct Template {
    SubscribeType Type;
    std::string Id;
  };
  void OnAnswer(SubscribeType type, const std::string& error, const Dict<std::string, std::string>& results);
  void Report(const Dict<std::string, std::string>& results);

  SubscribeHost m_host;
  uint32_t m_allowAuthTimeRange = 0;              // seconds between two questions
  Dict<std::string, List<Template>> m_templates;  // by channel
  std::set<SubscribeType> m_granted;              // in this run
  bool m_mainSwitch = false;                      // the player allows messages in general
};

class KZPSubscribeDataMgr : public Singleton<KZPSubscribeDataMgr>, public SubscribeDataMgr {
 public:
  KZPSubscribeDataMgr();
};

// One host has a feed as well, and rewards whoever subscribes to it.
class DYSubscribeDataMgr : public BaseLogicSys<DYSubscribeDataMgr>, public SubscribeDataMgr {
 public:
  DYSubscribeDataMgr();
  bool OnInit() override;
  void OnRoleLogout() override;

  // Asks the host; the answer is IMiniGameUI.ChangeDyFeedSubscribeState.
  void CheckFeedSubscribeStatus();
  bool GetCanShowFeedSubscribe() const;

  bool IsFeedSubscribe = false;
  bool IsGetDyFeedSubscribeAward = false;
  Ref<net::CSBootyAwardList> DyFeedSubscribeAwardList;  // none: the server hasn't told it

 private:
  void SetFeedSubscribe(bool isOn);
};

struct MiniGameSubScribeHelper {
  static void SubScribeTouch(SubscribeType type);
  static void RmvSubScribe();
};

class MiniSubscribeNetMgr : public DataCenterModule<MiniSubscribeNetMgr> {
 public:
  void Init() override;
  void SendDouyinSubscribeSucReq(int32_t type);
  void SendDouyinSubscribeAwardReq(int32_t type);

 private:
  void OnKzpCfg(const Ref<net::CSNotifyKZPSubscribeCfg>& notify);
  void OnDouyinCfg(const Ref<net::CSNotifyDouyinSubscribeCfg>& notify);
  void OnAward(const Ref<net::CSDouyinSubscribeAwardRes>& reply);
};
