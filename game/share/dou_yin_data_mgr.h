// What one host app of the mini game grants for the use of its own features: entering from its sidebar, a shortcut
// on the desktop; and the cards with which it leads players to a page of the game.
#pragma once

#include "base/dict.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSBootyAwardList;
struct CSNotifyDYSidebarConfig;
struct CSNotifyDYSidebarData;
struct CSNotifyDouyinPushCardData;
struct CSNotifyDouyinShortcutData;
enum class DouyinShortCutAwardState : int32_t;
}  // namespace net

class DouYinDataMgr : public BaseLogicSys<DouYinDataMgr> {
 public:
  using Rewards = Ref<net::CSBootyAwardList>;

  bool OnInit() override;
  void OnDestroy() override;
  void OnRoleLogout() override;

  std::string CardId;                                                 // the push card that brought the player here
  uint32_t GetCardJumpID() const { return m_cardDatas.Get(CardId); }  // where it leads; 0: nowhere

  bool GetDySidebarRed() const { return !IsTodayGetAward && (IsGetAward || IsEnterFromSidebar); }
  bool GetDyCreateShortcutRed() const;

  // What the server last said; no rewards before that.
  bool IsGetAward = false;  // the first one for the sidebar
  bool IsTodayGetAward = false;
  bool IsEnterFromSidebar = false;
  Rewards SidebarBootyAwardList, SidebarDailyBootyAwardList;
  net::DouyinShortCutAwardState SubscribeAwardState{};
  Rewards SubscribeBootyAwardList, SubscribeDailyBootyAwardList;

 private:
  friend class DouYinNetMgr;
  void OnDyShowResultCB();

  Dict<std::string, uint32_t> m_cardDatas;  // the jump of each push card
};
inline DouYinDataMgr& DouYinData() { return DouYinDataMgr::Instance(); }

class DouYinNetMgr : public DataCenterModule<DouYinNetMgr> {
 public:
  void Init() override;
  void SendSidebarSetEnterREQ(bool isEnter);
  void SendGetDySideBarAward();
  void SendGetCreateShortcutReward();
  void SendCreateShortcutComplete();

 private:
  void OnPushCards(const Ref<net::CSNotifyDouyinPushCardData>& notify);
  void OnSidebarRewards(const Ref<net::CSNotifyDYSidebarConfig>& notify);
  void OnSidebar(const Ref<net::CSNotifyDYSidebarData>& notify);
  void OnShortcut(const Ref<net::CSNotifyDouyinShortcutData>& notify);
};
