#include "game/missions/beginner_guide_data_mgr.h"

#include "core/singleton/game_parts.h"
#include "game/event/ICommUI.h"
#include "game/event/IGuideTaskUI.h"
#include "game/event/game_event.h"
#include "game/missions/mission_data_mgr.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "proto/carnival.h"

void BeginnerGuideDataMgr::ClearTaskData() {
  m_taskCfgDict.Clear();
  m_csNotifyNewGuidTaskData = nullptr;
}

void BeginnerGuideDataMgr::UpdateNewGuideTaskCfg(const net::CSNotifyNewGuidTaskCfg& cfg) {
  m_taskCfgDict.Clear();
  for (const auto& entry : Entries(cfg.TaskDataList, cfg.TaskDataCnt)) {
    m_taskCfgDict.Add(entry->TaskID, entry);  // the first one of a number stays
  }
  GameEvent::Get<IGuideTaskUI>().RefreshGuideTaskData();
}

void BeginnerGuideDataMgr::UpdateNewGuideTaskData(const Ref<net::CSNotifyNewGuidTaskData>& data) {
  m_csNotifyNewGuidTaskData = data;
  GameEvent::Get<IGuideTaskUI>().RefreshGuideTaskData();
}

Ref<net::CSNotifyNewGuidTaskData> BeginnerGuideDataMgr::CurrentTask() const {
  return CurrentTaskInfo() ? m_csNotifyNewGuidTaskData : nullptr;
}
Ref<net::CSNewGuidTaskCfgEntry> BeginnerGuideDataMgr::CurrentTaskInfo() const {
  return m_csNotifyNewGuidTaskData ? m_taskCfgDict.Get(m_csNotifyNewGuidTaskData->TaskID) : nullptr;
}

bool BeginnerGuideDataMgr::CheckTaskAwardIsHave() const {
  Ref<net::CSNotifyNewGuidTaskData> task = CurrentTask();
  return task && task->CurProgress >= CurrentTaskInfo()->ProgressMax && task->HaveReceive == 0;
}

bool BeginnerGuideDataMgr::IsTodayFirstClick() const {
  return m_csNotifyNewGuidTaskData && m_csNotifyNewGuidTaskData->IsClick != 1;
}

void BeginnerGuideNetMgr::Init() {
  RegCmdHandle<&BeginnerGuideDataMgr::UpdateNewGuideTaskCfg, &BeginnerGuideDataMgr::UpdateNewGuideTaskData>(
      &BeginnerGuideDataMgr::Instance());
}

void BeginnerGuideNetMgr::NewGuideTaskRewardReq(int32_t taskId) {
  Request<net::CSRecvNewGuideTaskAwardReq> request;
  request->TaskID = taskId;
  request.Send<&BeginnerGuideNetMgr::OnReward>(this);
}

void BeginnerGuideNetMgr::OnReward(const Ref<net::CSRecvNewGuideTaskAwardRes>& reply) {
  if (reply->IsLast != 0) {
    GameEvent::Get<IGuideTaskUI>().HideGuideTaskBtn(true);
    BeginnerGuideDataMgr::Instance().ClearTaskData();
  }
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
}

// The answer, also a refusal, changes nothing but the red point.
void BeginnerGuideNetMgr::NewGuideTaskClickReq(uint8_t reserve) {
  Request<net::CSClickNewGuideTaskReq> request;
  request->Reserve = reserve;
  request.Send<net::CSClickNewGuideTaskRes>(
      this, [](CSMsgResult result, const Ref<net::CSClickNewGuideTaskRes>& reply) {
        if (QexUtil::CheckHaveError<net::CSClickNewGuideTaskRes>(result, reply)) return;
        IsRefused(*reply->Result);
        GameEvent::Get<IGuideTaskUI>().RefreshRed();
      });
}

void InGame_game_missions() {
  AddModule<MissionNetMgr, MissionDataMgr, BeginnerGuideNetMgr>();
  AddSystem<BeginnerGuideDataMgr>();
}
