// What a chest holds, shown beside the place that was tapped. A tap beside them closes them.
#pragma once

#include "ui/item/reward_item.h"
#include "ui/reward/reward_ui.h"
#include "ui/window/ui_window.h"

struct CommonBoxInfoUI : Bound<CommonBoxInfoUI, CommonBoxInfoUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }

  // Stands `offset` above the point of the screen; with an offset below 0, beneath it.
  void SetValue(uint32_t rewardID, float offset, Vec2 screenPosition);
  void SetValue(const Ref<net::CSBootyAwardList>& rewardList, float offset, Vec2 screenPosition,
                bool showQualityBoxEffect = false);

 private:
  void SetColumns(int32_t count);
  void Place(float offset, Vec2 screenPosition);

  std::vector<Handle<RewardItem>> m_chapterBoxTipItemList;
};

struct CommonBoxRewardTipsUI : Bound<CommonBoxRewardTipsUI, CommonBoxRewardTipsUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }

  // Places the window with its pivot at `pos`, a place in the world. `closeAct` runs when the button closes it,
  // not when a tap beside it does.
  void InitUI(Vec3 pos, Vec2 pivot, const std::vector<Ptr<const ResDef::BootyConfig>>& bootyList,
              std::string_view title, Delegate<void()> closeAct);
  void OnClickCloseBtn();

 private:
  std::vector<Handle<RewardItem>> m_rewardItems;
  Delegate<void()> m_closeAct;
};
