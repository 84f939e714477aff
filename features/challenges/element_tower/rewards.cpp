// What heights and floors give.
#include "client/challenges/element_tower_net_mgr.h"
#include "config/rows/activity.h"
#include "config/rows/attribute.h"
#include "config/rows/challenge.h"
#include "config/rows/element.h"
#include "config/rows/function.h"
#include "features/challenges/element_tower/towers.h"
#include "game/event/IElementTowerUI.h"
#include "game/func_open/func_open_mgr.h"
#include "game/tables/element_tower_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/claim/claim_row.h"
#include "ui/item/reward_list.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"

struct ElementTowerAchieveUI : Bound<ElementTowerAchieveUI, ElementTowerAchieveUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override {
    m_rewards = CreateWidget<ClaimList>(m_scrollReward->GetNode());
    for (const ElementTower& tower : ElementTower::All()) {
      const auto cfg = tower.Cfg();
      if (!cfg) continue;
      const Handle<SwitchTabItem> tab = CreateWidgetByPrefab<SwitchTabItem>(Handle<Node>(m_itemTab), m_tfTabs);
      tab->UpdateTabName(cfg->ChallengeName, false);
      tab->BindClickEvent(SwitchTabItem::Click::Fn(this, [this, &tower](Handle<SwitchTabItem>) {
        if (FuncOpenMgr::Instance().CheckFuncOpen(tower.Function())) Show(tower);
      }));
      m_tabs.push_back({&tower, tab});
    }
  }
  void RegisterEvent() override {
    AddUIEvent<&ElementTowerAchieveUI::Refresh>(IElementTowerUI_Event::UpdateElementTowerData);
  }
  void OnAsked(const std::vector<int32_t>& numbers) override {
    const auto tower = numbers.empty() ? nullptr : ElementTower::Find(numbers[0]);
    Show(tower ? *tower : ElementTower::All()[0]);
  }

 private:
  using UIWindowBase::Show;
  using Reward = Ptr<const ResDef::ElementTowerAchieveConfig>;
  struct Tab {
    Ptr<const ElementTower> Tower;
    Handle<SwitchTabItem> Item;
  };

  void Show(const ElementTower& tower) {
    m_tower = &tower;
    Refresh();
  }
  void Refresh() {
    const ElementTowerDataMgr& data = ElementTowerDataMgr::Instance();
    for (const Tab& tab : m_tabs) {
      tab.Item->SetState(tab.Tower == m_tower);
      tab.Item->SetRedNote(data.CheckTowerHasRewardCanGet(*tab.Tower));
    }
    m_rewards->ShowAll(ElementTowerConfigMgr::Instance().GetElementTowerAchieveConfigList(
                           m_tower->ChallengeID, [&](const auto& reward) { return data.IsClaimed(reward); }),
                       [this](ClaimRow& row, Reward reward) { ShowReward(row, *reward); });
  }
  // The bar stays empty until the floor is reached.
  void ShowReward(ClaimRow& row, const ResDef::ElementTowerAchieveConfig& reward) const {
    constexpr int32_t kTitle = 20742004, kProgress = 20742005, kNotReached = 21001150;
    const ElementTowerDataMgr& data = ElementTowerDataMgr::Instance();
    const int32_t needed = FloorOf(*m_tower, reward.ChapterID);
    const int32_t floors = std::min(data.GetUnlockTowerCnt(m_tower->ChallengeID), needed);
    const bool isReached = floors >= needed;
    row.OnClaim = Delegate<void()>::Fn(&row, [challenge = m_tower->ChallengeID] {
      ElementTowerNetMgr::Instance().ElementTowerRecvAchieveReq(challenge);
    });
    row.Show({.Is = data.IsClaimed(reward) ? ClaimData::Claimed
                    : isReached            ? ClaimData::CanClaim
                                           : ClaimData::Locked,
              .Title = G::R(kTitle, needed),
              .Progress = G::R(kProgress, floors, needed),
              .Why = G::R(kNotReached),
              .Now = isReached ? 1.0f : 0.0f,
              .Needed = 1,
              .RewardId = reward.BootyID});
  }

  Ptr<const ElementTower> m_tower;
  std::vector<Tab> m_tabs;
  Handle<ClaimList> m_rewards;
};

struct ElementTowerRewardDisplayUI
    : Bound<ElementTowerRewardDisplayUI, ElementTowerRewardDisplayUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  // `numbers`: the floor, its chapter, and the tower.
  void OnAsked(const std::vector<int32_t>& numbers) override {
    constexpr int32_t kTitle = 21001081;
    if (numbers.size() < 3) return;
    m_textTitle->SetText(G::R(kTitle, numbers[0]));
    const auto floor = ElementTowerConfigMgr::Instance().GetElementTowerChapterConfig(numbers[1]);
    if (!floor) return;
    const bool isPassed = ElementTowerDataMgr::Instance().GetUnlockTowerCnt(numbers[2]) >= numbers[0];
    ShowRewards(*this, m_rewards, floor->DisplayRewardID, m_tfRewardNode, m_itemReward, {.IsClaimed = isPassed});
  }

 private:
  std::vector<Handle<RewardItem>> m_rewards;
};

void AddTowerRewardWindows() { RegisterWindows<ElementTowerAchieveUI, ElementTowerRewardDisplayUI>(); }
