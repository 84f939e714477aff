// The tasks of the festival's day, and the boxes that their points open.
#include <tuple>

#include "features/events/festival/look.h"
#include "features/events/festival/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/festival/festival_look.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/festival/holiday_act_net_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/net/entries.h"
#include "proto/festival_mission.h"
#include "proto/festival_pass.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/ui_sys.h"

namespace {
using FestivalTask = HolidayActDataMgr::Task;

// Asked anew for each row and box, so a redraw after the end shows the tasks as over.
bool AreTasksOver() {
  return !ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_FESTIVAL_MISSION);
}

// A task without a state hasn't been begun.
ClaimData DataOf(const FestivalTask& task) {
  ClaimData data{.Title = task->MissionDesc, .Why = G::R(texts::kActivityIsOver), .Rewards = task->BootyList};
  const auto state = HolidayActData().GetHolidayMissionEntry(task->MissionID);
  // A nonzero CompleteTime marks the task as done, and HaveDrawn then parts claimed from
  // claimable. Without it the state stays at its default.
  if (state && state->CompleteTime != 0)
    data.Is = state->HaveDrawn != 0 ? ClaimData::Claimed : ClaimData::CanClaim;
  if (data.Is != ClaimData::Claimed)
    data.Reach(state ? state->Progress : 0, state ? state->ProgressMax : task->MaxProgress);
  // The end overrides everything but a claimed reward: a task that is done with HaveDrawn 0 turns
  // from CanClaim to Missed.
  if (data.Is != ClaimData::Claimed && AreTasksOver()) data.Is = ClaimData::Missed;
  return data;
}
void ShowRow(ClaimRow& row, const FestivalTask& task) {
  row.OnClaim = Delegate<void()>::Fn(
      &row, [id = task->MissionID] { HolidayActNetMgr::Instance().SendFestivalDrawnAwardReq(id); });
  const auto go = [way = task->JumpID] {
    UISys::Mgr().CloseWindow("HolidayActUI");
    UIJumpMgr::Instance().JumpUI(way);
  };
  const bool isElsewhere = task->JumpID != 0;  // else it is done on another page of this window
  // The empty delegate is assigned as well, so a row that showed another task before doesn't keep
  // its jump.
  row.OnGo = isElsewhere ? Delegate<void()>::Fn(&row, go) : Delegate<void()>();
  const ClaimData data = DataOf(task);
  row.Show(data);
  Dress(row);
  // Comes after Dress, so this picture has the last word for an open task.
  if (data.Is == ClaimData::Open) UISpriteHelper::SetSprite(row.m_go->Get<Image>(), FestivalPicture("ditiao6"));
}
}  // namespace

void HolidayTaskUI::BindMemberProperty() {
  m_rows = CreateWidget<ClaimList>(m_scrollRect->GetNode());
  m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
  // The place is an index into ActiveAwardList, so ShowBoxes must add the boxes in that list's
  // order. The request names the box by its points, not by its place.
  m_boxes->OnClaim = Delegate<void(int32_t)>::Fn(this, [](int32_t place) {
    const auto& box = HolidayActData().HolidayMissionDegreeData->ActiveAwardList[static_cast<size_t>(place)];
    HolidayActNetMgr::Instance().SendFestivalDrawnDegreeAwardReq(box->ActiveDegree);
  });
}
void HolidayTaskUI::Refresh() {
  List<FestivalTask> tasks = HolidayActData().GetHolidayMissionCfgList();
  const auto place = [](const FestivalTask& task) {
    const ClaimData::State state = DataOf(task).Is;
    // Claimable tasks come first, then unfinished or missed ones, then claimed ones. MissionID
    // settles ties, so the order is the same at each refresh though std::sort isn't stable.
    return std::tuple(state == ClaimData::Claimed, state != ClaimData::CanClaim, task->MissionID);
  };
  std::sort(tasks.begin(), tasks.end(),
            [&](const FestivalTask& a, const FestivalTask& b) { return place(a) < place(b); });
  m_comeIn.Show(*m_rows, std::move(tasks), &ShowRow);
  ShowBoxes();
}
void HolidayTaskUI::ShowBoxes() {
  if (HolidayActData().MissionCfg)
    UISpriteHelper::SetSprite(m_imgActiveIcon, HolidayActData().MissionCfg->ActiveDegreeIcon);
  UISpriteHelper::SetSprite(m_imgActiveBoxPanel, FestivalPicture("ditiao5"));
  const auto& points = HolidayActData().HolidayMissionDegreeData;
  // The points may not have arrived yet; the icon and the panel are dressed by then, and the boxes
  // wait for the next refresh.
  if (!points) return;
  m_textActiveNum->SetText(std::to_string(points->ActiveDegree));
  const auto& look = HolidayActData().FestActCfg;
  std::vector<BoxBar::Box> boxes;
  for (const auto& box : Entries(points->ActiveAwardList, points->ActiveAwardNum)) {
    const bool isAhead = points->ActiveDegree < box->ActiveDegree && box->HaveDrawn != 1;
    // A reached box counts as ready only while the tasks run, but a claimed one is still passed on
    // as claimed after the end.
    boxes.push_back({.Needed = static_cast<int32_t>(box->ActiveDegree),
                     .Is = BoxBar::StateOf(box->CompleteTime != 0 && !AreTasksOver(), box->HaveDrawn != 0),
                     .Rewards = box->BootyAwardList,
                     .Picture = box->HaveDrawn != 0 ? "box_101_2" : "box_101_1",
                     .Plate = FestivalPicture(isAhead ? "huoyue2" : "huoyue1"),
                     .WordsColor = look ? ReadColor(look->TaskActValColor, kNoColor) : kNoColor});
  }
  UISpriteHelper::SetSprite(m_boxes->m_sliderValue->GetNode()->Get<Image>(), FestivalPicture("jindu4"));
  m_boxes->Show(static_cast<int32_t>(points->ActiveDegree), std::move(boxes));
}
