// The players who have hit the beast hardest, and what their places win.
#include "features/events/nian_beast/beast_window.h"
#include "game/event/ICelebrationUI.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "proto/spring_nien.h"
#include "ui/ranking/act_rank_pages.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

struct NianBeastRankUI : Bound<NianBeastRankUI, NianBeastRankUIView, UIWindow> {
  enum NianBeastRankType : int32_t { Rank, RankReward };

  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override {
    constexpr int32_t kPlaces = 21108014, kRewards = 21108015;
    m_switchPageMgr = MakeRef<SwitchPageMgr>(m_tfSwitchTab, m_tfPageNode, this);
    m_switchPageMgr->BindChildPage<ActRankPage>(Rank, kPlaces);
    m_switchPageMgr->BindChildPage<ActRankRewardPage>(RankReward, kRewards);
    m_switchPageMgr->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&NianBeastRankUI::OnPage>(this));
    m_switchPageMgr->CreatTab<SwitchTabItem>(Rank, m_itemSwitch, true, false);
  }

 private:
  void OnPage(int32_t, int32_t page) {
    if (page == RankReward) return m_switchPageMgr->GetChildPage<ActRankRewardPage>()->RefreshUI(kBeastRanking);
    m_switchPageMgr->GetChildPage<ActRankPage>()->RefreshUI(kBeastRanking);
    AskForRanking(kBeastRanking);
  }
  Ref<SwitchPageMgr> m_switchPageMgr;
};

void NianBeastUI::OnClickRankBtn() { UISys::Mgr().ShowWindowAsync<NianBeastRankUI>(); }

void InGame_nian_beast() {
  AddModule<CelebrationNetMgr>();
  RegisterWindows<NianBeastUI, NianBeastRankUI>();
  ShowPrizesWithout("NianBeastUI", ICelebrationUI_Event::OnSpringNianShotRes,
                    [](const auto& reply) { return reply->BootyAwardList; });
}
