#include "features/challenges/team_hell/layer_page.h"

#include <algorithm>

#include "base/format.h"
#include "config/rows/reward.h"
#include "config/rows/team_hell.h"
#include "game/tables/challenge_config_managers.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"

namespace {
enum Effect : uint32_t { kLeavesFall = 614, kBehindCrown = 615, kBeforeCrown = 616 };
}  // namespace

void EmLayerItem::Refresh(const Floor& floor) {
  const ResDef::TeamHellBaseConfig& row = *floor.Row;
  m_goCrown->SetActive(floor.IsTop);
  m_goTrunk->SetActive(!floor.IsTop);
  if (floor.IsTop && !std::exchange(m_hasEffects, true)) {
    CreateUIEffect(kBehindCrown, m_tfBehind);
    CreateUIEffect(kBeforeCrown, m_tfBefore);
  }
  const Vec2 at{row.LayerShowPosX, row.LayerShowPosY};
  m_rectFloor->GetRect()->Anchored = at;
  m_imgBranch->GetNode()->GetRect()->Anchored.x = -at.x / 2;
  m_imgFruit->SetActive(!row.ShowIcon.empty());
  m_imgFruit->GetNode()->GetRect()->Anchored = Vec2{row.OffsetPosX, row.OffsetPosY + 6};
  UISpriteHelper::SetSprite(m_imgFruit, row.ShowIcon);
  m_textLayer->SetText(Format("{0}", row.ShowLayer));
  RefreshRewards(floor);
}

// The rewards grow away from the trunk. Those that come only once bear a mark when the player has them.
void EmLayerItem::RefreshRewards(const Floor& floor) {
  constexpr float kEach = 80, kFromFruit = 44;
  const int32_t firstOnes = ShowVictoryRewards(*this, m_rewards, floor.Row->FirstRewardShowID,
                                               floor.Row->LayerRewardShowID, m_rectRewardRoot, m_itemReward);
  for (int32_t i = 0; i < static_cast<int32_t>(m_rewards.size()); ++i)
    m_rewards[static_cast<size_t>(i)]->ShowFinishIcon(i < firstOnes && floor.IsReached);
  Rect& place = *m_rectRewardRoot->GetRect();
  const float width = kEach * static_cast<float>(m_rewards.size()), side = floor.Row->IsLeft == 1 ? -1 : 1;
  place.SizeDelta.x = width;
  place.Anchored.x = floor.Row->LayerShowPosX + side * (kFromFruit + width / 2);
}

void EmLayerGroupPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<EmLayerItem>>(m_scrollFloors->GetNode());
  CreateUIEffect(kLeavesFall, m_tfTreeEffectRoot);
}

void EmLayerGroupPage::ShowReached(int32_t waves) {
  if (std::exchange(m_reached, waves) == waves) return;
  const auto& all = TeamHellConfigMgr::Instance().GetAllBaseConfig();
  List<EmLayerItem::Floor> floors;
  for (auto row = all.rbegin(); row != all.rend(); ++row)
    floors.push_back({*row, row == all.rbegin(), (*row)->ShowLayer <= waves});
  if (floors.empty()) return;
  const auto reached = static_cast<int32_t>(std::ranges::count_if(floors, &EmLayerItem::Floor::IsReached));
  const int32_t next = std::max(floors.Count() - 1 - reached, 0);
  const float offset = floors[next].Row->SelectPosYOffset;
  m_list->ShowAll(std::move(floors), &EmLayerItem::Refresh);
  m_list->LoopRectView->MovePanelToItemIndex(std::max(next - 1, 0), offset);
}
