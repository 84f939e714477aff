#include "features/league/funds/salary_windows.h"

#include <algorithm>

#include "base/number.h"
#include "features/league/funds/league_funds.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "proto/item.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/league_member.h"
#include "proto/role.h"
#include "ui/item/reward_list.h"
#include "ui/league/league_windows.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/player_head/player_head_item.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/window/ui_sys.h"

static Ref<net::CSBootyAwardList> WagesOf(SalaryType type) {
  const auto& config = LeagueData().LeagueSalaryConfig();
  if (!config) return nullptr;
  for (const auto& entry : Entries(config->LeagueSalaryCfgList, config->LeagueSalaryCfgCnt)) {
    const bool isHis = type == SalaryType::WEEKSALARY || entry->Pos == ToInt(LeagueData().GetOwnPos());
    if (entry->SalaryType == ToInt(type) && isHis) return entry->BootyList;
  }
  return nullptr;
}

// The wages that the league's leader pays. Wages that were claimed already can be looked at.
struct LeagueSalarayGetUI : Bound<LeagueSalarayGetUI, LeagueSalarayGetUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override {
    AddUIEvent<&LeagueSalarayGetUI::OnClaimed>(ILeagueUI_Event::LeagueLeagueGetReward);
    AddUIEvent<&LeagueSalarayGetUI::OnRole>(ILeagueUI_Event::OnLeagueRoleDataUpdate);
  }
  void BindMemberProperty() override { m_headItem = CreateWidget<PlayerHeadItem>(m_itemHead); }
  void OnCreate() override {
    const auto& members = LeagueData().LeagueMemberData();
    if (!members) return;
    for (const auto& member : Entries(members->MemberList, members->MemberCnt)) {
      if (member->Pos != ToInt(net::LEAGUE_POS::LEAGUE_POS_LEADER)) continue;
      const net::CSRoleBaseShowData& leader = *member->RoleBaseData;
      return CreateWidgetByType<UIActorWidget>(m_tfModel)->UpdatePlayerModel(
          static_cast<ResDef::RoleBodyType>(leader.Sex), leader.ClothID, leader.GunID);
    }
  }
  // `numbers`: the kind of wages.
  void OnAsked(const std::vector<int32_t>& numbers) override {
    if (!numbers.empty()) Init(static_cast<SalaryType>(numbers[0]));
  }
  bool IsFor(SalaryType type) const { return type == m_rewardType; }
  void OnClickGetBtn() { LeagueNetMgr::Instance().LeagueSalaryGetRewardReq(ToInt(m_rewardType)); }

 private:
  void Init(SalaryType type) {
    m_rewardType = type;
    m_textTitle->SetText(G::R(type == SalaryType::WEEKSALARY ? 21210067 : 21210068));
    ShowState(IsGot());
    for (Handle<RewardItem> reward : m_rewardList) reward->ShowFinishIcon(true);  // not on what he gets just now
  }
  bool IsGot() const {
    const auto& role = LeagueData().GetLeagueRoleData();
    const bool isWeek = m_rewardType == SalaryType::WEEKSALARY;
    return role && (isWeek ? role->WeekSalaryLastRecvTime : role->MonthSalaryLastRecvTime) != 0;
  }
  // The league has paid, though the answer may be lost with the line.
  void OnRole() {
    if (m_goNotGetState->ActiveSelf() && IsGot()) ShowState(true);
  }
  void OnClaimed(int32_t type) {
    if (IsFor(static_cast<SalaryType>(type))) ShowState(true);
  }
  void ShowState(bool isGot) {
    m_goNotGetState->SetActive(!isGot);
    m_goGetState->SetActive(isGot);
    if (isGot) ShowPlayer();
    const auto rewards = isGot ? WagesOf(m_rewardType) : nullptr;
    if (rewards) ShowRewards(*this, m_rewardList, *rewards, m_tfContent, m_itemReward);
  }
  void ShowPlayer() {
    const Ref<PlayerData> player = CurPlayer();
    if (!player) return;
    m_headItem->SetValue(*player);
    m_textName->SetText(player->roleName);
    m_textLv->SetText(G::R(21001065, player->Level()));
  }

  SalaryType m_rewardType{};
  Handle<PlayerHeadItem> m_headItem;
  std::vector<Handle<RewardItem>> m_rewardList;
};
void ShowSalary(SalaryType type) {
  UISys::Mgr().ShowWindowAsync<LeagueSalarayGetUI>([type](auto window) { window->OnAsked({ToInt(type)}); });
}

struct LeagueSalaryLogItem
    : Bound<LeagueSalaryLogItem, LeagueSalaryLogItemView, UILoopItemWidget<LeagueSalaryLogItem>> {
  void InitData(const Ref<net::CSLeagueAddSalaryPoolRecord>& record) {
    m_textPlayerName->SetText(record->RoleName);
    m_textCost->SetText(std::to_string(record->SalaryPoolAddValue));
    m_textPayInfo->SetText(record->LogType == 0 ? G::R(21210069, record->ChargeValue) : "");
  }
};

struct LeagueSalaryLogUI : Bound<LeagueSalaryLogUI, LeagueSalaryLogUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::UndertintHaveClose; }
  void OnCreate() override {
    const auto& wages = LeagueData().LeagueSalaryData();
    List<Ref<net::CSLeagueAddSalaryPoolRecord>> all;
    if (wages) all = Entries(wages->RecordList, wages->RecordCnt);
    // Records of type 1 aren't for this list.
    std::erase_if(all, [](const auto& record) { return record->LogType == 1; });
    std::ranges::stable_sort(all, std::greater<>(), [](const auto& record) { return record->RecordTime; });
    m_goEmpty->SetActive(all.empty());
    CreateWidget<UILoopListViewWidget<LeagueSalaryLogItem>>(m_goTipsList)
        ->ShowAll(all, &LeagueSalaryLogItem::InitData);
  }
};
void ShowSalaryLog() { UISys::Mgr().ShowWindowAsync<LeagueSalaryLogUI>(); }

// The server may answer after the player has closed the window of his wages.
struct WagesController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&WagesController::OnClaimed>(ILeagueUI_Event::LeagueLeagueGetReward, this);
  }
  void OnClaimed(int32_t claimed) {
    const auto type = static_cast<SalaryType>(claimed);
    const auto window = UISys::Mgr().GetWindow<LeagueSalarayGetUI>();
    if (!window || !window->IsFor(type)) RewardsAfterBattle::ShowSoon(WagesOf(type));
  }
};

void InGame_league_funds() {
  RegisterLeagueWindows<LeagueSalarayGetUI, LeagueSalaryLogUI>();
  AddController<WagesController>();
}
