// The general rankings: a list of them, the first three on their podium, all others below, and the player himself.
#include <algorithm>

#include "base/number.h"
#include "config/rows/activity.h"
#include "config/rows/ranking.h"
#include "core/package/mini_game_lib.h"
#include "core/service/vq_platform.h"
#include "features/social/rankings/rankings_ui.h"
#include "features/social/rankings/windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/game_event.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/rank_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/rank.h"
#include "ui/button/qex_dropdown.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/ranking/act_rank_pages.h"
#include "ui/ranking/rank_top_three_info_widget.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActorAttrDataType;
using ResDef::FuncType;
using enum net::CSRankIDCommonList;

namespace {
// Shows one ranking at a time in a single window, the one named by m_currRankType. Init stores it,
// asks for its data and calls Show, which brings the dropdown, background, attribute tabs, podium
// and page into line with it. Picks in the dropdown and taps on the attribute tabs both lead back
// to Init. The towers share one dropdown entry and are told apart by the tabs. Other code opens
// the window through the events that the controller listens to, and InGame_rankings registers it
// all.
constexpr int32_t kElementTowers = 20200026;  // one entry in the list for all towers

// Ties a tower's ranking to the attack attribute of its tab and to the sprite behind the window.
struct Tower {
  int32_t Ranking;
  ActorAttrDataType Attack;
  const char* Back;
};
// The first row stands for all towers: IsListed lets only this one into the dropdown, and Show
// selects its entry for each of them. Moving another row to the front changes which tower the
// entry opens.
constexpr Tower kTowers[] = {
    {ToInt(RANKID_ELEMENT_TOWER_PHYSICAL), ActorAttrDataType::PhysicalAtk, "yst_bzbj_wuli"},
    {ToInt(RANKID_ELEMENT_TOWER_POISON), ActorAttrDataType::PoisonAtk, "yst_bzbj_du"},
    {ToInt(RANKID_ELEMENT_TOWER_WATER), ActorAttrDataType::WaterAtk, "yst_bzbj_shui"},
    {ToInt(RANKID_ELEMENT_TOWER_FIRE), ActorAttrDataType::FireAtk, "yst_bzbj_huo"},
    {ToInt(RANKID_ELEMENT_TOWER_THUNDER), ActorAttrDataType::ThunderAtk, "yst_bzbj_dian"},
};
// Gives null for a ranking that is no tower, so callers also use it as a test.
const Tower* TowerOf(int32_t ranking) {
  const auto tower = std::find_if(std::begin(kTowers), std::end(kTowers),
                                  [ranking](const Tower& each) { return each.Ranking == ranking; });
  return tower == std::end(kTowers) ? nullptr : &*tower;
}

// The towers share the entry of the first one; teams and leagues have windows of their own.
bool IsListed(int32_t ranking) {
  // The poison tower, for example, has a row but not the first one, so it is left out; the
  // physical tower passes.
  const bool isOtherTower = TowerOf(ranking) && ranking != kTowers[0].Ranking;
  return !isOtherTower && ranking != ToInt(RANKID_TEAM_HELL_DAILY) && ranking != ToInt(RANKID_TEAM_HELL_WEEK) &&
         ranking != ToInt(RANKID_LEAGUE_BOSS_SCORE) && ranking != ToInt(RANKID_LEAGUE_BOSS_STAGE);
}

// The chapter ranking is checked because it is the one that OnClickWeChatRankEnterBtn opens.
bool HasFriendRanking() {
  return !VqPlatform::IsInstantGame() && MiniGameLib::IsMiniGame() &&
         IsOffered(FuncType::FUNC_TYPE_WX_RANK, ResDef::ActivityType::ACTIVITY_TYPE_KZP_RANK) &&
         RankConfigMgr::Instance().CheckRankIsOpen(ToInt(RANKID_NOMAL_CHAPTER), true);
}
}  // namespace

struct PlayerRankUI : Bound<PlayerRankUI, PlayerRankUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool PopsIn() override { return false; }
  void BindMemberProperty() override;
  void OnCreate() override;
  void Init(int32_t type);

  void OnClickWeChatRankEnterBtn();

 private:
  void ListRankings();
  void OnPick(int32_t option);
  void TurnArrow();
  void OnClickRankAttrTypeTab(Handle<PlantAttrTypeItem> tab);
  void Show();

  int32_t m_currRankType = 0;
  // An entry's index here is also its index in the dropdown, so both must be filled in the same
  // order.
  List<int32_t> m_rankIDArray;  // the rankings of the list's entries
  Handle<RankTopThreeInfoWidget> m_podium;
  Handle<ActRankPage> m_rankPage;
  std::vector<Handle<PlantAttrTypeItem>> m_attrTabs;
  Handle<UIEffectGo> m_effShowUI;
};

void PlayerRankUI::BindMemberProperty() {
  m_podium = CreateWidget<RankTopThreeInfoWidget>(m_itemPodium);
  m_rankPage = CreateWidgetByType<ActRankPage>(m_tfPage);
  // The tabs come from the attribute configuration and not from kTowers, so a tab may have no
  // tower.
  const auto attributes = AttrDataConfigMgr::Instance().GetShowAttrCfg();
  ShowAll(m_attrTabs, attributes, m_tfAttr, m_itemAttrTab, [&](PlantAttrTypeItem& item, auto& attribute) {
    item.RefreshAttrType(attribute, true);
    item.BindClickEvent<&PlayerRankUI::OnClickRankAttrTypeTab>(this);
  });
}

void PlayerRankUI::OnCreate() {
  constexpr int32_t kOpeningSound = 1000;
  SetFit(m_rectContainer, true);
  m_btnWeChatRankEnter->SetActive(HasFriendRanking());
  // The list is filled before OnPick is bound, so filling it can't start a switch of rankings.
  ListRankings();
  m_ddDropdown->OnPick.Add<&PlayerRankUI::OnPick>(this);
  m_ddDropdown->GetNode()->Get<QexDropdown>()->ClickAction = Delegate<void()>::Of<&PlayerRankUI::TurnArrow>(this);
  UIButton::PlaySound(kOpeningSound);
}

// The arrow points up while the list is open.
void PlayerRankUI::TurnArrow() {
  const bool isOpen = m_ddDropdown->GetNode()->Get<QexDropdown>()->IsShowDrop;
  m_rectArrow->Rotation = Quat::FromEuler({0, 0, isOpen ? 90.f : -90.f});
}

// Appends to m_rankIDArray without clearing it, so it may run only once for each window. A second
// run would leave the old ids in front, and the indexes would no longer fit the dropdown.
void PlayerRankUI::ListRankings() {
  auto rows = RankConfigMgr::Instance().GetNormalShowRankCfgList(false);
  // The sort is stable: rows with the same RankSort keep the order of the configuration.
  std::stable_sort(rows.begin(), rows.end(),
                   [](const auto& a, const auto& b) { return a->RankSort < b->RankSort; });
  List<std::string> names;
  for (const auto& row : rows) {
    const auto id = static_cast<int32_t>(row->RankID);
    if (!IsListed(id)) continue;
    m_rankIDArray.push_back(id);
    names.push_back(TowerOf(id) ? G::R(kElementTowers) : row->RankName);
  }
  m_ddDropdown->SetOptions(std::move(names));
}

// Serves both the opening of the window and each later switch. The ranking is stored first because
// Show reads it from the member.
void PlayerRankUI::Init(int32_t type) {
  constexpr uint32_t kOpens = 357;
  m_currRankType = type;
  Replay(m_effShowUI, kOpens, m_itemPodium);
  AskForRanking(type);
  Show();
}

void PlayerRankUI::Show() {
  const Tower* tower = TowerOf(m_currRankType);
  // All towers are looked up by the first one. If that one is the third entry, the fire tower also
  // gives option 2.
  const int32_t option = m_rankIDArray.IndexOf(tower ? kTowers[0].Ranking : m_currRankType);
  // A ranking that isn't listed, such as one of a team, gives a negative option: the dropdown
  // keeps its value and the label is emptied.
  if (option >= 0) m_ddDropdown->SetValue(option);
  m_textLabel->SetText(option >= 0 ? m_ddDropdown->Options()[static_cast<size_t>(option)] : "");
  m_goNormalBg->SetActive(!tower);
  m_imgETBg->SetActive(tower);
  if (tower) UISpriteHelper::SetSprite(m_imgETBg, tower->Back);
  m_tfAttr->SetActive(tower);
  // Without a tower the condition is false for each tab, so no mark is left over from a tower
  // shown before.
  for (Handle<PlantAttrTypeItem> tab : m_attrTabs) tab->OnClickItem(tower && tab->CurAttrType() == tower->Attack);
  m_podium->RefreshData(m_currRankType);
  m_rankPage->RefreshUI(m_currRankType);
}

void PlayerRankUI::OnPick(int32_t option) {
  const int32_t ranking = m_rankIDArray[static_cast<size_t>(option)];
  // The entry for towers carries the id of the first one. Picking it while the poison tower is
  // shown therefore changes nothing, instead of jumping to the physical tower. The ranking already
  // shown is not loaded again either.
  const bool isShown = ranking == m_currRankType || (TowerOf(ranking) && TowerOf(m_currRankType));
  if (!isShown) Init(ranking);
}

// There is no tower of soil: its tab is marked, and the shown ranking stays.
void PlayerRankUI::OnClickRankAttrTypeTab(Handle<PlantAttrTypeItem> tab) {
  // The marks are set before the search, as Init doesn't run when the tab has no tower or its
  // tower is already shown.
  for (Handle<PlantAttrTypeItem> each : m_attrTabs) each->OnClickItem(each == tab);
  for (const Tower& tower : kTowers) {
    if (tower.Attack == tab->CurAttrType() && tower.Ranking != m_currRankType) return Init(tower.Ranking);
  }
}

void PlayerRankUI::OnClickWeChatRankEnterBtn() {
  // Any code but 0 leaves the player in this window. The friend window asks for permission again
  // by itself.
  MiniGameLib::Host().GetFriendCloudAuth(Delegate<void(int32_t)>::Fn(this, [](int32_t code) {
    if (code != 0) return;
    MiniGameLib::Host().HideOpenData();
    GameEvent::Get<IPlayerRankUI>().ShowWXPlayerRankUI(RANKID_NOMAL_CHAPTER);
  }));
}

namespace {
struct PlayerRankUIController : IUiController {
  using Self = PlayerRankUIController;
  void RegUIMessage() override {
    GameEvent::AddListener<&Self::ShowPlayerRankUI>(IPlayerRankUI_Event::ShowPlayerRankUI, this);
    GameEvent::AddListener<&Self::ShowWXPlayerRankUI>(IPlayerRankUI_Event::ShowWXPlayerRankUI, this);
  }
  // The two flags are ignored, so it makes no difference here what the caller passes for them.
  void ShowPlayerRankUI(net::CSRankIDCommonList type, bool, bool) {
    UISys::Mgr().ShowWindowAsync<PlayerRankUI>([type](auto window) { window->Init(ToInt(type)); });
  }
  void ShowWXPlayerRankUI(net::CSRankIDCommonList type) { ShowFriendRanking(ToInt(type)); }
};

// The button asks for the rankings, so that it can tell whom the player could like before he has looked.
struct MainLvRankUIBtn : MainLevelPageBtnBase {
  void OnCreate() override { AskForRanking(ToInt(RANKID_NOMAL_CHAPTER), true); }
  void OnClick() override {
    PlayerRankData().CloseOpenRedPoint();
    GameEvent::Get<IPlayerRankUI>().ShowPlayerRankUI(RANKID_NOMAL_CHAPTER, true, true);
  }
};
}  // namespace

void InGame_rankings() {
  RegisterWindows<PlayerRankUI>();
  AddController<PlayerRankUIController>();
  AddMainButton<MainLvRankUIBtn>(FuncType::FUNC_TYPE_RANK, {MainButtonPlace::TopRight, 50});
  // Both conditions must hold for the red point, and they are tested again on OnPlayerRankChanged.
  AddRedPoint(
      FuncType::FUNC_TYPE_RANK,
      [] {
        const auto& data = PlayerRankData();
        return data.IsShowOpenRedPoint() && data.CheckRankRedPoint(ToInt(RANKID_NOMAL_CHAPTER));
      },
      IPlayerRankUI_Event::OnPlayerRankChanged);
  // The other rankings are registered from here, so a single call to InGame_rankings brings in the
  // whole feature.
  AddRaces();
  AddSpendingRanking();
  AddFriendRanking();
}
