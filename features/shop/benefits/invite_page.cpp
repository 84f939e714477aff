/*
 * Shows the invitations: the number of friends who came, boxes for reaching certain numbers, and
 * daily tasks. Refresh draws boxes and tasks from WelfareData when the invitation data changes;
 * claims go out through WelfareNetMgr and change nothing here themselves.
 */
#include "config/rows/activity.h"
#include "features/shop/benefits/pages.h"
#include "game/event/IWelfareUI.h"
#include "game/share/kzp_share_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/welfare/welfare_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/invite.h"
#include "ui/tabs/time_left.h"

namespace {
void Invite() {
  if (!WelfareData().isShareMax) KZPShareMgr::Instance().ShareByType(KZPShareType::TYPE_ACTIVITY_SHARE);
}
void ShowInviteTask(ClaimRow& row, const Ref<net::CSKZPInviteDailyTaskCfgEntry>& task) {
  const auto state = WelfareData().GetWXInviteDailyTaskDataByTaskId(task->TaskID);
  // No state for a task counts as no friends, and the row stays Open.
  const int32_t friends = state ? state->AccountCnt : 0;
  // The delegate runs after this function has returned, so it keeps the ID by value.
  row.OnClaim = Delegate<void()>::Fn(&row, [id = static_cast<uint32_t>(task->TaskID)] {
    WelfareNetMgr::Instance().WechatInviteDailyTaskAwardReq(id);
  });
  row.OnGo = Delegate<void()>::Plain<&Invite>();
  // Claimed is asked first, since a claimed task may have enough friends too. With 3 needed, 3
  // friends and Recv 0 give CanClaim, 2 give Open.
  row.Show({.Is = state && state->Recv != 0              ? ClaimData::Claimed
                  : state && friends >= task->AccountCnt ? ClaimData::CanClaim
                                                         : ClaimData::Open,
            .Title = task->TaskDesc,
            .Progress = Format("{0}/{1}", friends, task->AccountCnt),
            .Now = static_cast<float>(friends),
            .Needed = static_cast<float>(task->AccountCnt),
            .Rewards = task->BootyAwardList});
}
}  // namespace

void WXLaXinPage::BindMemberProperty() {
  m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
  m_boxes->OnClaim = Delegate<void(int32_t)>::Fn(this, [](int32_t place) {
    // The place is an index into the list from which ShowBoxes made the boxes, in the same order.
    // The request names the friends needed, not the place: with steps of 5, 10 and 20, place 1
    // sends 10.
    const int32_t friends = WelfareData().WechatInviteProgressCfgList[place]->AccountCnt;
    WelfareNetMgr::Instance().WechatInviteProgressAwardReq(static_cast<uint32_t>(friends));
  });
  m_tasks = CreateWidget<ClaimList>(m_scrollTasks->GetNode());
}
void WXLaXinPage::RegisterEvent() {
  AddUIEvent<&WXLaXinPage::Refresh>(IWelfareUI_Event::OnWechatInviteDataChange);
}
void WXLaXinPage::OnCreate() {
  constexpr int32_t kLeft = 21001354;
  // Set up once here; Refresh does not touch it.
  ShowTimeLeft(m_textLeftTime, ResDef::ActivityType::ACTIVITY_TYPE_KZP_INVITE, kLeft, texts::kActivityIsOver,
               FormatTimeType::ChineseDayHourMinSecType);
  Refresh();
}
void WXLaXinPage::Refresh() {
  m_textScore->SetText(std::to_string(WelfareData().Progress));
  ShowBoxes();
  m_tasks->ShowAll(WelfareData().WechatInviteDailyTaskCfgList, &ShowInviteTask);
}
void WXLaXinPage::ShowBoxes() {
  std::vector<BoxBar::Box> boxes;
  for (const auto& box : WelfareData().WechatInviteProgressCfgList) {
    boxes.push_back({box->AccountCnt,
                     BoxBar::StateOf(WelfareData().Progress >= box->AccountCnt,
                                     WelfareData().GetProgressAwardIsReceived(box->AccountCnt)),
                     box->BootyAwardList});
  }
  m_boxes->Show(WelfareData().Progress, std::move(boxes));
}
