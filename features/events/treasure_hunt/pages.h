// The pages of the treasure hunt.
#pragma once

#include "features/events/treasure_hunt/brick_item.h"
#include "features/events/treasure_hunt/catacombs_treasure_data_mgr.h"
#include "ui/claim/box_bar.h"
#include "ui/tabs/child_page_base.h"

// One of the two prizes that the player has chosen.
struct ChosenPrize : Bound<ChosenPrize, ChosenPrizeView, UIEventItem<ChosenPrize>> {
  using UIWindowBase::Show;
  void BindMemberProperty() override { m_reward = CreateWidget<RewardItem>(m_itemReward); }
  void Show(CatacombsTreasureDataMgr::Pool pool);
  void OnClickChooseBtn() { MainClickAction()(this); }

 private:
  void TapReward(Handle<RewardItem>) { OnClickChooseBtn(); }
  Handle<RewardItem> m_reward;
};

// What was won is seen in up to two steps.
enum class RewardPopType : int32_t { Normal, Floor_1, Floor_2, Finish };

struct CatacombsTreasurePage : Bound<CatacombsTreasurePage, CatacombsTreasurePageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  void OnUpdate() override;

  void OnClickRuleBtn();
  void OnClickAdvertisementBtn();
  void OnClickSetRewardBtn();
  void OnClickAutoBtn();

 private:
  using Data = CatacombsTreasureDataMgr;
  using Awards = Ref<net::CSBootyAwardList>;

  // --- What it shows
  void RefreshUI();
  void OnData();
  void RefreshGrid(bool withDoor);
  void RefreshTopInfo();
  void RefreshDownInfo();
  void RefreshAd();
  void CheckAutoStatus(bool withTip);
  void ShowSetRewardUI(Data::Pool pool);
  void TapPrize(Handle<ChosenPrize> prize) { ShowSetRewardUI(prize->EventParam1<Data::Pool>()); }
  void ClaimBox(int32_t place);
  void ShowBoxTip(const Awards& awards, float x);
  void OnAutoStatus() { CheckAutoStatus(false); }
  void Layout(int32_t bricks);

  // --- A draw: a brick breaks, then the player reads what it hid. The floor's prize comes before all that was
  // left on the floor; at last the brick is the door to the next one.
  void ClickBrick(Handle<BrickItem> brick);
  void AskForDiamonds(uint32_t grid);
  void PlayLotteryReq(uint32_t grid);
  void PlayEffectByLottery(const Ref<net::CSGrottoActLotteryRes>& reply);
  void GetAwardForPop();
  void OnRewards(const Awards& awards);
  void OnStep(RewardPopType step);
  void RefreshNormal();
  void ShowFinalPrize();
  void ShowFloorPrize();
  void PlayAllLeftoverEffect();
  void ShowLeftover();
  void PlayDoorAppearEffect();
  Handle<BrickItem> SelectGird() const;  // the brick that was drawn last; none

  // --- Bricks that are broken by themselves
  void InitAutoParam();
  void StopAuto();
  void RandomDraw();

  Handle<ChosenPrize> m_floorPrize, m_finalPrize;
  Handle<BoxBar> m_boxes;
  std::vector<Handle<BrickItem>> m_brickList;  // by their place
  uint32_t m_currFloor = 0;                    // the floor for which the bricks were laid out
  uint32_t m_curSelectGird = 0;
  Awards m_bootyAwardList;  // of the last draw
  Awards m_owed;            // the awards of the last draw
  float m_autoCurTime = 0;  // seconds until the next one
  bool m_curIsSend = true;  // it has begun
  int32_t m_shownSeconds = -1;
};
