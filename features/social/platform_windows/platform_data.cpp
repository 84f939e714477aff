/*
 * Keeps what the server tells about reviews, account binding, service and surveys, and sends the
 * player's claims back. Notifications come in through the handlers registered in Init(); a handler
 * stores the message or a field of it, and where a window or button depends on it, raises a UI
 * event after storing. Both review managers send their request some seconds after the visit to the
 * store, through a routine that logout has to stop. The managers outlive a login, so
 * OnRoleLogout() clears what must not pass to the next player.
 */
#include "features/social/platform_windows/platform_data.h"

#include "core/service/sdk_callback.h"
#include "game/event/IBindAccountActUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IPersonalServiceUI.h"
#include "game/event/IPingLunActUI.h"
#include "game/event/IStoreCommentUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "game/text/time_util.h"
#include "proto/binding.h"
#include "proto/supply_gift.h"
#include "proto/turntable.h"
#include "proto/week_card.h"

// --- reviews

void StoreCommentDataMgr::Init() {
  RegCmdHandle<&StoreCommentDataMgr::OnConfig>(this);
  RegCmdHandle<&StoreCommentDataMgr::OnData>(this);
}

void StoreCommentDataMgr::OnRoleLogout() {
  // A review still being counted would otherwise be saved and reported for the player who logs in
  // next.
  StopRoutine(m_review);
  m_config = nullptr;
  m_data = nullptr;
}

// Raises no event: the text is read through Description() when the review window is refreshed.
void StoreCommentDataMgr::OnConfig(const Ref<net::CSStoreCommentGuideConfigNotify>& notify) { m_config = notify; }

void StoreCommentDataMgr::OnData(const Ref<net::CSStoreCommentGuideDataNotify>& notify) {
  m_data = notify;
  GameEvent::Get<IStoreCommentUI>().UpdateStoreCommentData();
}

bool StoreCommentDataMgr::IsCommented() const {
  // The saved mark hides the request for a review at once, without waiting for the server. Missing
  // data counts as reviewed, so nobody is asked before the server has spoken.
  return Saved<StoreCommentSaveData>().IsCommented != 0 || !m_data || m_data->IsCommented != 0;
}

std::string StoreCommentDataMgr::Description() const { return m_config ? m_config->TextDesc : ""; }

bool StoreCommentDataMgr::IsDayOver() const {
  // Asks whether the last look was today and doesn't count 24 hours, so a look late in the evening
  // is due again the next day.
  return !TimeUtil::IsToday(Saved<ActorSaveData>().LastStoreCommentClickTime);
}

void StoreCommentDataMgr::RememberLook() {
  auto& record = Saved<ActorSaveData>();
  // Server time, so that changing the device's clock doesn't bring the dot back. It is stored
  // before the event, whose listeners read it through IsDayOver().
  record.LastStoreCommentClickTime = TimeUtil::GetServerSeconds();
  record.Save();
  GameEvent::Get<IStoreCommentUI>().UpdateStoreCommentBtn();
}

// Takes its parameters by value because they must survive the wait inside the coroutine; a
// reference to the caller's temporary delegate would dangle when it resumes.
static Routine RunLater(float seconds, Delegate<void()> action) {
  co_await WaitSeconds(seconds);
  action();
}

void StoreCommentDataMgr::CountReview() {
  constexpr float kTimeToWrite = 4;
  if (IsCommented()) return;
  // Another visit restarts the wait: calls at 0 and 3 seconds give one report, at 7 seconds.
  StopRoutine(m_review);
  m_review = CoroutineMgr::Instance().StartGlobalCoroutine(
      "ReqStoreCommented",
      RunLater(kTimeToWrite, Delegate<void()>::Of<&StoreCommentDataMgr::ReqStoreCommented>(this)));
}

void StoreCommentDataMgr::ReqStoreCommented() {
  auto& record = Saved<StoreCommentSaveData>();
  // Marked and saved before the event and the request, so the button goes at once and doesn't
  // depend on the reply, which has no handler here.
  record.IsCommented = 1;
  record.Save();
  GameEvent::Get<IStoreCommentUI>().UpdateStoreCommentBtn();
  Request<net::CSStoreCommentGuideCommentedReq>().Send<net::CSStoreCommentGuideCommentedRes>();
}

void PingLunActNetMgr::Init() {
  RegCmdHandle<&PingLunActNetMgr::OnConfig>(this);
  RegCmdHandle<&PingLunActNetMgr::OnData>(this);
}

void PingLunActNetMgr::OnConfig(const Ref<net::CSNotifyPingLunActCfg>& notify) {
  PingLunActAwardList = notify->BootyLists;
  GameEvent::Get<IPingLunActUI>().RefreshPingLunActUI();
}

void PingLunActNetMgr::OnData(const Ref<net::CSNotifyPingLunActData>& notify) {
  // A time above 0 means the reward was given; the refresh below then closes the window.
  GetAwardTime = notify->AwardTime;
  GameEvent::Get<IPingLunActUI>().RefreshPingLunActUI();
}

// The next player may still have the reward of his account before him, so what was known goes.
void PingLunActNetMgr::OnRoleLogout() {
  StopRoutine(m_review);
  // A reply still on its way must not block the claim of the next player.
  m_isAsking = false;
}
void PingLunActNetMgr::GetAwardAfter(float seconds) {
  // One routine at a time: a second tap drops the first wait, so two quick taps lead to a single
  // claim.
  StopRoutine(m_review);
  m_review = CoroutineMgr::Instance().StartGlobalCoroutine(
      "StartGetAward", RunLater(seconds, Delegate<void()>::Of<&PingLunActNetMgr::ReqGetPingLunActAward>(this)));
}
void PingLunActNetMgr::ReqGetPingLunActAward() {
  // The first test stops a claim after the reward, the second one while a reply is outstanding.
  if (GetAwardTime > 0 || m_isAsking) return;
  m_isAsking = true;
  Request<net::CSGetPingLunActAwardReq>().Send<&PingLunActNetMgr::OnAward>(this);
}

void PingLunActNetMgr::OnAward(CSMsgResult result, const Ref<net::CSGetPingLunActAwardRes>& reply) {
  // Cleared before the result is looked at, so that the player can try again after a failure.
  m_isAsking = false;
  if (!HasSucceeded(result, reply)) return;
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
  GameEvent::Get<IPingLunActUI>().RefreshPingLunActUI();
}

// --- binding

void BindAccountActNetMgr::Init() {
  RegCmdHandle<&BindAccountActNetMgr::OnConfig>(this);
  RegCmdHandle<&BindAccountActNetMgr::OnData>(this);
  SDKCallback::BindAccountSuccessAction.Add<&BindAccountActNetMgr::OnBindAccountSuccess>(this);
}

void BindAccountActNetMgr::OnConfig(const Ref<net::CSNotifyAccountBindActCfg>& notify) {
  BindActAwardList = notify->BootyLists;
  GameEvent::Get<IBindAccountActUI>().RefreshBindAccountActUI();
}

void BindAccountActNetMgr::OnData(const Ref<net::CSNotifyAccountBindActData>& notify) {
  m_getAwardTime = notify->AwardTime;
  GameEvent::Get<IBindAccountActUI>().RefreshBindAccountActUI();
}

void BindAccountActNetMgr::OnBindAccountSuccess() {
  // Comes from the platform's SDK and not from the server. It makes the window offer the reward,
  // and logout resets it.
  BindSuccess = true;
  GameEvent::Get<IBindAccountActUI>().RefreshBindAccountActUI();
}

void BindAccountActNetMgr::ReqGetBindActAward() {
  Request<net::CSGetAccountBindActAwardReq>().Send<&BindAccountActNetMgr::OnAward>(this);
}

void BindAccountActNetMgr::OnAward(const Ref<net::CSGetAccountBindActAwardRes>& reply) {
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
  GameEvent::Get<IBindAccountActUI>().RefreshBindAccountActUI();
}

// --- service and surveys

void ServiceDataMgr::Init() { RegCmdHandle<&ServiceDataMgr::OnConfig>(this); }

void ServiceDataMgr::OnConfig(const Ref<net::CSNotifyVipServiceCfg>& notify) {
  m_cfg = notify;
  GameEvent::Get<IPersonalServiceUI>().UpdateServiceCfg();
}

std::string ServiceDataMgr::ServicePic() const { return m_cfg ? m_cfg->ServicePic : ""; }
std::string ServiceDataMgr::QRCodeUrl() const { return m_cfg ? m_cfg->QRCodeUrl : ""; }

void QuestionnaireDataMgr::Init() {
  RegCmdHandle<&QuestionnaireDataMgr::OnConfig>(this);
  RegCmdHandle<&QuestionnaireDataMgr::OnData>(this);
}

void QuestionnaireDataMgr::OnRoleLogout() {
  // Survey flags start afresh: the next player counts as not finished, and his dot is lit until he
  // opens the survey.
  IsDone = false;
  IsShow = true;
}

void QuestionnaireDataMgr::OnConfig(const Ref<net::CSQuestionnaireCfg>& notify) {
  Cfg = notify;
  GameEvent::Get<IWelfareUI>().UpdateQuestuionData();
}

void QuestionnaireDataMgr::OnData(const Ref<net::CSQuestionnaireData>& notify) {
  IsDone = notify->IsAward != 0;
  GameEvent::Get<IWelfareUI>().UpdateQuestuionData();
}

// Changes nothing here. The button goes when OnData() reports the award.
void QuestionnaireDataMgr::QuestionFinishReq() {
  Request<net::CSQuestionFinishReq>().Send<net::CSQuestionFinishRes>();
}
