// The requests of a battle to the game server, and the server's messages that lead it: they open stages, end the
// chapter and tell which battle the server has.
#pragma once

#include "base/delegate.h"
#include "base/ref.h"
#include "client/battle/control/battle_offers.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSLevelNotifyEnterStage;
struct CSNotifyFinChapter;
struct CSNotifyLevelRoomStatus;
struct CSNotifyUnFinishLevelData;
struct CSPkg;
}  // namespace net

template <class T>
class Request;

class BattleNetMgr : public DataCenterModule<BattleNetMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override;
  void OnUpdate() override;

  struct Chapter {
    int32_t id = 0;
    int32_t difficult = 1;
    bool isBegin = true;  // false: the player goes on in the next chapter of a tower
    uint64_t targetRoleId = 0;
    bool showsWait = true;
    bool isAwaited = false;  // he sees nothing else: it is asked for until its stage is there
  };
  // The stage follows in a message of its own. `onFailed` gets NoError when the server has refused the chapter.
  void StartChapterReq(const Chapter& chapter, Delegate<void()> onSuccess = nullptr,
                       Delegate<void(CSMsgResult)> onFailed = nullptr);
  // These two return the packet that they have sent, for SendAgain, or null when there is nothing to send.
  Ref<net::CSPkg> LevelFinStageReq(bool isFinish);
  Ref<net::CSPkg> OpenNextStage();
  // Sends a packet of LevelFinStageReq or OpenNextStage again whose answer is late.
  void SendAgain(const Ref<net::CSPkg>& request) { SendOfStage(request, false); }

  using Purse = BattlePayments::Purse;
  // `onAnswer` hears whether the player has paid once that is certain, which may be after a lost line. What was
  // paid for is due then. Meanwhile, and while it is due, nothing else is bought.
  void ReliveReq(int32_t stage, int32_t mapId, bool isFree, const Purse& purse, Delegate<void(bool)> onAnswer);
  void BattleReRandomAllSkillReq(int32_t chapterType, const Purse& purse, Delegate<void(bool)> onAnswer);
  void BattleFreqLimitReq(int32_t key, Delegate<void()> onCost);
  // `onAnswer` is always called: with false when the server refuses, or when no answer comes. `isAwaited`: as
  // above.
  void ContinueChapterReq(Delegate<void(bool)> onAnswer, bool isAwaited = false);
  void ConfirmStageReq();
  void ForgetStage();  // nobody waits for it any more
  void RefuseContinueChapterReq(int32_t chapterId);
  void QueryUnFinishLevelReq(Delegate<void(bool)> onAnswer, Delegate<void()> onFailed);
  void ForceEnterStageReq(int32_t chapterId, int32_t stage, uint64_t battleGID);

 private:
  template <class Reply, class T>
  void Pay(Request<T>& request, BattleOffers::Paid what, const Purse& purse, Delegate<void(bool)> onAnswer);
  void HandleNotifyEnterStage(const Ref<net::CSLevelNotifyEnterStage>& notify);
  void HandleNotifyFinChapter(CSMsgResult result, const Ref<net::CSNotifyFinChapter>& notify);
  void HandleNotifyUnfinishLevelData(const Ref<net::CSNotifyUnFinishLevelData>& notify);
  void HandleNotifyRoomStatus(const Ref<net::CSNotifyLevelRoomStatus>& notify);
  void SendOfStage(const Ref<net::CSPkg>& sent, bool showsWait);
};
