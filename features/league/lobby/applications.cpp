// The players who want to join, and the conditions for joining.
#include "base/number.h"
#include "features/league/lobby/lobby_windows.h"
#include "game/event/IChatUI.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/league/league_net_mgr.h"
#include "game/net/entries.h"
#include "game/text/text_config_mgr.h"
#include "proto/league.h"
#include "proto/role.h"
#include "ui/league/league_windows.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/tabs/switch_page_mgr.h"

static LeagueNetMgr& Ask() { return LeagueNetMgr::Instance(); }

struct LeagueApplyItem : Bound<LeagueApplyItem, LeagueApplyItemView, UILoopItemWidget<LeagueApplyItem>> {
  void BindMemberProperty() override {
    m_head = CreateWidget<PlayerHeadItem>(m_itemHead);
    m_head->BinkAction(Delegate<void()>::Of<&LeagueApplyItem::ShowCard>(this));
  }
  void RefreshData(const Ref<net::LeagueApplyEntry>& entry) {
    m_role = entry->RoleBaseData;
    LoopItem->About = m_role->RoleID;
    m_head->SetValue(m_role);
    m_textName->SetText(m_role->RoleName);
    m_textLv->SetText(Format("Lv.{0}", m_role->Level));
    m_textFight->SetText(TextConfigMgr::Numdispose(m_role->FightVal));
    UICommonCfg::SetSprite(m_imgSex, UICommonCfg::GetSexIcon(m_role->Sex));
  }
  void OnClickYesBtn() { Ask().LeagueApplyProcReq(m_role->RoleID, true); }
  void OnClickNoBtn() { Ask().LeagueApplyProcReq(m_role->RoleID, false); }

 private:
  void ShowCard() {
    GameEvent::Get<IChatUI>().ShowPlayerDetail(m_role->RoleID, m_role->WorldID, m_role->Uin, m_role->RoleName);
  }
  Ref<net::CSRoleBaseShowData> m_role;
  Handle<PlayerHeadItem> m_head;
};

struct LeagueApplyPage : Bound<LeagueApplyPage, LeagueApplyPageView, ChildPageBase> {
  void BindMemberProperty() override {
    m_list = CreateWidget<UILoopListViewWidget<LeagueApplyItem>>(m_scrollApply->GetNode());
  }
  void RegisterEvent() override {
    AddUIEvent<&LeagueApplyPage::UpdateApplyList>(ILeagueUI_Event::NotifyLeagueData);
    AddUIEvent<&LeagueApplyPage::UpdateApplyList>(ILeagueUI_Event::NotifyApplyData);
  }
  void OnCreate() override { UpdateApplyList(); }
  void OnClickAcceptAllBtn() { Ask().LeagueApplyAllReq(true); }
  void OnClickRefuseAllBtn() { Ask().LeagueApplyAllReq(false); }

 private:
  void UpdateApplyList() {
    const auto& waiting = LeagueData().LeagueApplyData();
    List<Ref<net::LeagueApplyEntry>> all;
    if (waiting) all = Entries(waiting->ApplyList, waiting->ApplyCnt);
    m_list->ShowAll(all, &LeagueApplyItem::RefreshData);
    m_goEmpty->SetActive(all.empty());
  }
  Handle<UILoopListViewWidget<LeagueApplyItem>> m_list;
};

// What the player has chosen is sent once, when the window closes. Without a choice of his, that of other officers
// stays.
struct LeagueApplySettingPage : Bound<LeagueApplySettingPage, LeagueApplySettingPageView, ChildPageBase> {
  void OnCreate() override {
    const auto& league = LeagueData().LeagueBaseData();
    if (!league) return;
    m_sliderLevel->Max = kHighest;
    m_sliderLevel->Whole = true;
    m_imgAutoPass->SetActive(league->JoinCondition->CheckType == 0);
    ShowLevel(league->JoinCondition->Level);
    m_sliderLevel->OnChange.Add<&LeagueApplySettingPage::OnLevelChg>(this);
    m_inputLevel->OnChange.Add<&LeagueApplySettingPage::OnChangeLevelLimit>(this);
  }
  void OnDestroy() override {
    const auto& league = LeagueData().LeagueBaseData();
    if (!league || m_curLevel < 0 || !m_isDirty) return;
    const uint8_t check = m_imgAutoPass->GetNode()->ActiveSelf() ? 0 : 1;
    if (m_curLevel != league->JoinCondition->Level || check != league->JoinCondition->CheckType)
      Ask().LeagueChangeInfoReq(m_curLevel, check);
  }
  void OnClickAutoPassBtn() {
    m_imgAutoPass->SetActive(!m_imgAutoPass->GetNode()->ActiveSelf());
    m_isDirty = true;
  }

 private:
  static constexpr int32_t kHighest = 100;
  void ShowLevel(int32_t level) {
    if (std::exchange(m_curLevel, level) == level) return;  // the slider and the text tell each other
    m_sliderLevel->SetValue(static_cast<float>(level));
    m_inputLevel->SetText(std::to_string(level));
  }
  void OnLevelChg(float value) {
    m_isDirty = true;
    ShowLevel(static_cast<int32_t>(value));
  }
  void OnChangeLevelLimit(const std::string& text) {
    m_isDirty = true;
    ShowLevel(text.empty() ? 0 : std::min(std::stoi(text), kHighest));
    m_inputLevel->SetText(std::to_string(m_curLevel));
  }
  int32_t m_curLevel = -1;  // -1 before the league is known
  bool m_isDirty = false;
};

struct LeagueApprovalUI : Bound<LeagueApprovalUI, LeagueApprovalUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override {
    m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfActivityNode, this);
    m_pages->BindChildPage<LeagueApplyPage>(0, 20160002);
    // Elders may answer applications, but not change the conditions.
    if (LeagueData().GetOwnPos() < net::LEAGUE_POS::LEAGUE_POS_ZHANGLAO) {
      m_pages->BindChildPage<LeagueApplySettingPage>(1, 21150068);
    }
    m_pages->CreatTab<SwitchTabItem>(0, m_itemTab);
  }

 private:
  Ref<SwitchPageMgr> m_pages;
};

void AddApplicationWindows() { RegisterLeagueWindows<LeagueApprovalUI>(); }
