#include "ui/reward/box_windows.h"

#include "config/rows/reward.h"
#include "engine/ui/arrange.h"
#include "engine/ui/camera.h"
#include "engine/ui/containers.h"
#include "game/tables/booty_config_mgr.h"
#include "ui/item/reward_list.h"
#include "ui/window/ui_sys.h"

void CommonBoxInfoUI::SetColumns(int32_t count) {
  constexpr int32_t kInOneRow = 3;
  Grid& grid = *m_tfBoxInfoContent->Get<Grid>();
  grid.Columns = count <= kInOneRow ? std::max(count, 1) : 2;
  float columns = static_cast<float>(grid.Columns);
  float padding = grid.Padding.Left + grid.Padding.Right;
  m_tfBoxInfoContent->GetRect()->SizeDelta.x = columns * grid.Cell.x + (columns - 1) * grid.Gap.x + padding;
}

void CommonBoxInfoUI::SetValue(uint32_t rewardID, float offset, Vec2 screenPosition) {
  const int32_t count = BootyConfigMgr::Instance().GetBootyConfigByBootyID(rewardID).Count();
  if (count == 0) return;
  ShowRewards(*this, m_chapterBoxTipItemList, static_cast<int32_t>(rewardID), m_tfBoxInfoContent, m_itemAward);
  SetColumns(count);
  Place(offset, screenPosition);
}

void CommonBoxInfoUI::SetValue(const Ref<net::CSBootyAwardList>& rewardList, float offset, Vec2 screenPosition,
                               bool showQualityBoxEffect) {
  if (!rewardList) return;
  ShowRewards(*this, m_chapterBoxTipItemList, *rewardList, m_tfBoxInfoContent, m_itemAward,
              {.MovingFrame = showQualityBoxEffect});
  SetColumns(rewardList->AwardItemCnt);
  Place(offset, screenPosition);
}

// Places the window as near to that point as it can be without leaving the screen.
void CommonBoxInfoUI::Place(float offset, Vec2 screenPosition) {
  PlaceNow(*m_go);
  Vec2 size = m_tfBoxInfoContent->Size();
  Vec2 room = (m_go->Size() - size) * 0.5f;
  room = {std::max(room.x, 0.0f), std::max(room.y, 0.0f)};
  // The window may still be growing as it pops up. Its parent isn't, so the place is measured there.
  Vec2 point = ScreenToLocal(m_go->Parent() ? *m_go->Parent() : *m_go, screenPosition);
  point.y += offset + (offset >= 0 ? size.y : -size.y) / 2;
  m_tfBoxInfoContent->GetRect()->Anchored = {std::clamp(point.x, -room.x, room.x),
                                             std::clamp(point.y, -room.y, room.y)};
}

void CommonBoxRewardTipsUI::InitUI(Vec3 pos, Vec2 pivot,
                                   const std::vector<Ptr<const ResDef::BootyConfig>>& bootyList,
                                   std::string_view title, Delegate<void()> closeAct) {
  constexpr float kBelow = 30;
  Rect& rect = *m_rectBg->GetRect();
  rect.Pivot = pivot;
  Vec3 local = m_go->World().Inverse(pos);
  rect.Anchored = {local.x, local.y - kBelow};
  m_textTitle->SetText(title);
  m_closeAct = std::move(closeAct);
  ShowAll(m_rewardItems, bootyList, m_tfRewardNode, m_itemReward);
}

void CommonBoxRewardTipsUI::OnClickCloseBtn() {
  Delegate<void()> closeAct = std::exchange(m_closeAct, nullptr);
  Close();
  closeAct();
}
