// The town of the player's league. Its members stand there and talk; its buildings lead to what the league does.
#include <algorithm>
#include <array>

#include "base/number.h"
#include "config/rows/function.h"
#include "config/rows/league.h"
#include "core/util/vq_zunda_util.h"
#include "features/league/town/league_windows.h"
#include "game/event/IChatUI.h"
#include "game/event/ICommUI.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_systems.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/red_point/red_points.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/league.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "ui/chat_line/home_chat_info_block.h"
#include "ui/farm/farm_figure.h"
#include "ui/league/league_flag_item.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/style/house.h"

using ResDef::FuncType;
using Member = Ref<net::LeagueMemberEntry>;

struct LeagueNpcItem : Bound<LeagueNpcItem, LeagueNpcItemView, UIWindowWidget> {
  void Init(const Member& member) {
    m_member = member;
    const net::CSRoleBaseShowData& role = *member->RoleBaseData;
    const bool isSelf = ActorHelper::IsSelfRoleId(role.RoleID);
    m_textPlayerName->SetText(Colored(isSelf ? "ffce27"_rgb : "f9efdb"_rgb, role.RoleName));
    const bool isLeading = member->Pos >= 1 && member->Pos <= ToInt(net::LEAGUE_POS::LEAGUE_POS_ZHANGLAO);
    m_imgTitleIcon->SetActive(isLeading);
    if (isLeading) UISpriteHelper::SetSprite(m_imgTitleIcon, LeagueHelper::GetLeagueTitleIcon(member->Pos));
    // Putting the same clothes on again would make the member flicker.
    const std::string figure = FarmFigure(role);
    if (std::exchange(m_looks, figure) != figure) {
      if (m_figure) m_figure->Destroy();
      m_figure = CreateWidgetByResPath<UISpineWidget>(figure, m_tfModel);
      if (m_figure) Breathe(role.RoleID);
    }
    m_goSay->SetActive(false);
  }
  void Say(const std::string& words) {
    m_goSay->SetActive(!words.empty());
    if (!words.empty()) m_textSayTxt->SetText(words);
  }
  int32_t Pos() const { return m_member->Pos; }

  void OnClickNpcBtnBtn() {
    const net::CSRoleBaseShowData& role = *m_member->RoleBaseData;
    if (ActorHelper::IsSelfRoleId(role.RoleID)) return ShowTip(21190022);
    GameEvent::Get<IChatUI>().ShowPlayerDetail(role.RoleID, role.WorldID, role.Uin, role.RoleName);
  }

 private:
  // Many wear the same clothes: each one breathes at his own pace, or they would all do so in step.
  void Breathe(uint64_t role) {
    constexpr uint64_t kPaces = 7;
    m_figure->SetSpineAnimation("idle", true);
    m_figure->ChangeSpineAnimSpeed(0.7f + 0.1f * static_cast<float>(role % kPaces));
  }

  Member m_member;
  std::string m_looks;
  Handle<UISpineWidget> m_figure;
};

struct LeaguePage : Bound<LeaguePage, LeaguePageView, MainPage> {
  void BindMemberProperty() override {
    m_flagItem = CreateWidget<LeagueFlagItem>(m_itemLeagueFlag);
    CreateWidget<HomeChatInfoBlock>(m_itemHomeChatInfoBlock);
  }
  void RegisterEvent() override {
    using E = ILeagueUI_Event;
    AddUIEvent<&LeaguePage::Init>(E::NotifyLeagueData);
    AddUIEvent<&LeaguePage::Init>(E::OnLeagueRoleDataUpdate);
    AddUIEvent<&LeaguePage::RefreshLeagueInfo>(E::OnLeagueBaseDataUpdate);
    AddUIEvent<&LeaguePage::PlaceHuman>(E::OnLeagueMemberDataUpdate);
    AddUIEvent<&LeaguePage::ChooseSpeaker>(E::LeagueNpcTalkIndexAndPos);
    AddUIEvent<&LeaguePage::ShowTalk>(E::LeagueNpcTalkShowTalk);
  }
  void OnCreate() override {
    ShowRedPoint(m_tfLobbyRed, FuncType::FUNC_TYPE_LEAGUE_DATING);
    ShowRedPoint(m_tfTechRed, FuncType::FUNC_TYPE_LEAGUE_KeJi);
    ShowRedPoint(m_tfPddRed, FuncType::FUNC_TYPE_LEAGUE_KANYIDAO);
    ShowRedPoint(m_tfTaskRed, FuncType::FUNC_TYPE_LEAGUE_MISSION);
    ShowRedPoint(m_tfBossRed, FuncType::FUNC_TYPE_LEAGUE_BOSS);
    ShowRedPoint(m_tfDonateRed, FuncType::FUNC_TYPE_LEAGUE_DONATE);
    Init();
  }
  void OnVisible() override {
    LeagueDataMgr& league = LeagueData();
    if (league.HaveOwnLeagueData() && !std::exchange(league.IsShowEffect, true)) ShowClouds();
    if (m_leagueListUI) m_leagueListUI->Show(true);
    for (Talk& talk : m_talks) talk.Seconds = 0;
    Silence();
    EndTimer(m_timer);
    m_timer = Every<&LeaguePage::OnTimer>("LeaguePageTimer", 1);
  }
  void OnHidden() override {
    EndTimer(m_timer);
    if (m_leagueListUI) m_leagueListUI->Show(false);
    m_goCloudAnim->SetActive(false);
  }

  void OnClickLobbyBtn() { Enter(LeagueTitleType::Lobby); }
  void OnClickLeagueMsgBgBtn() { Enter(LeagueTitleType::Lobby); }
  void OnClickTechBtn() { Enter(LeagueTitleType::KeJi); }
  void OnClickPddBtn() { Enter(LeagueTitleType::KanYiDao); }
  void OnClickTaskBtn() { Enter(LeagueTitleType::Mission); }
  void OnClickActivityBtn() { Enter(LeagueTitleType::Activity); }
  void OnClickShopBtn() { Enter(LeagueTitleType::Shop); }
  void OnClickBossBtn() { Enter(LeagueTitleType::Boss); }
  void OnClickDonateBtn() { Enter(LeagueTitleType::Build); }
  void OnClickRankBtn() {
    GameEvent::Get<ILeagueUI>().ShowLeagueRankUI(net::CSRankIDCommonList::RANKID_LEAGUE_FIGHT);
  }
  void OnClickRuleBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(21142001)); }

 private:
  static void Enter(LeagueTitleType building) {
    if (LeagueData().HaveOwnLeagueData()) GameEvent::Get<ILeagueUI>().ClickSceneItem(building);
  }

  // A player without a league finds the list of leagues in front of the town, until he is in one.
  void Init() {
    const bool hasLeague = LeagueData().HaveOwnLeagueData();
    if (hasLeague && m_leagueListUI) {
      m_leagueListUI->Destroy();
      m_leagueListUI = nullptr;
      ShowClouds();
    }
    if (!hasLeague && !m_leagueListUI) m_leagueListUI = ShowLeagueList(*this, m_tfTopWidget);
    m_rectContainer->SetActive(hasLeague);
    RefreshLeagueInfo();
    PlaceHuman();
  }
  void ShowClouds() {
    LeagueData().IsShowEffect = true;
    m_goCloudAnim->SetActive(false);
    m_goCloudAnim->SetActive(true);
  }

  void RefreshLeagueInfo() {
    constexpr float kFull = 133;
    constexpr int32_t kHighest = 21001232;
    const auto& league = LeagueData().LeagueBaseData();
    if (!league) return;
    m_textLeagueName->SetText(league->LeagueName);
    m_flagItem->Init(league->LeagueFlag, league->LeagueTotem, league->Level);
    const auto level = LeagueTables().GetLeagueGradeConfig(league->Level);
    if (!level) return;
    // The last level needs nothing more.
    const float part =
        level->Exp > 0 ? std::min(static_cast<float>(league->Exp) / static_cast<float>(level->Exp), 1.0f) : 1;
    m_rectExpBar->GetRect()->SizeDelta.x = part * kFull;
    m_textLeagueExp->SetText(level->Exp > 0 ? Format("{0}/{1}", league->Exp, level->Exp) : G::R(kHighest));
  }

  // --- The members who stand in the town

  static List<Member> InOrder(const net::LeagueMemberData& all) {
    List<Member> members = Entries(all.MemberList, all.MemberCnt);
    std::ranges::sort(members, std::less<>(), [](const Member& member) {
      return std::tuple(member->Pos, member->Online != 1, -static_cast<int64_t>(member->WeekActive),
                        member->RoleBaseData->RoleID);
    });
    return members;
  }
  void PlaceHuman() {
    const auto& all = LeagueData().LeagueMemberData();
    const Handle<Node> places[] = {m_tfNpcPos1, m_tfNpcPos2, m_tfNpcPos3, m_tfNpcPos4, m_tfNpcPos5};
    const List<Member> members = all ? InOrder(*all) : List<Member>();
    AdjustIconNum(m_npcItems, std::min<int32_t>(members.Count(), std::size(places)), m_tfNpcRoot, m_itemNpc);
    m_talks = {};
    for (size_t i = 0; i < m_npcItems.size(); ++i) {
      m_npcItems[i]->Init(members[i]);
      m_npcItems[i]->m_go->GetRect()->Anchored = places[i]->GetRect()->Anchored;
      m_npcItems[i]->m_tfModel->Scale.x = i == 0 || i == 3 ? -1 : 1;
    }
    for (const Member& member : members) {
      if (static_cast<size_t>(member->Pos) < m_talks.size()) ++m_talks[static_cast<size_t>(member->Pos)].Members;
    }
  }

  // One of each position speaks for some seconds, then all are silent for a while. Members who aren't shown have
  // their turn, too: then nobody is heard.
  struct Talk {
    int32_t Members = 0;
    int32_t Seconds = 0;
    uint32_t Speaker = 1;  // counted from 1
    bool IsOn = false;
  };
  void OnTimer() {
    for (size_t pos = 0; pos < m_talks.size(); ++pos) {
      Talk& talk = m_talks[pos];
      const auto row =
          talk.Members == 0 ? nullptr : LeagueTables().GetLeaguePrivilegeConfig(static_cast<int32_t>(pos));
      if (!row || ++talk.Seconds < (talk.IsOn ? row->NPCQiPaoShiJian : row->NPCQiPaoJianGe)) continue;
      talk.Seconds = 0;
      talk.IsOn = !talk.IsOn;
      if (talk.IsOn) {
        ChooseSpeaker(static_cast<uint32_t>(VqZundaUtil::RandomRangeInt(0, talk.Members)) + 1,
                      static_cast<uint32_t>(pos));
      }
      ShowTalk(static_cast<uint32_t>(pos), talk.IsOn);
    }
  }
  void ChooseSpeaker(uint32_t index, uint32_t pos) {
    if (pos < m_talks.size()) m_talks[pos].Speaker = index;
  }
  void ShowTalk(uint32_t pos, bool isShow) {
    const auto row = LeagueTables().GetLeaguePrivilegeConfig(static_cast<int32_t>(pos));
    if (!row || pos >= m_talks.size()) return;
    const auto& all = LeagueTables().GetLeagueNpcSayList(static_cast<uint32_t>(row->NPCQiPaoId));
    uint32_t index = 0;
    for (const auto& npc : m_npcItems) {
      if (npc->Pos() != static_cast<int32_t>(pos)) continue;
      const bool isHe = ++index == m_talks[pos].Speaker && isShow && !all.empty();
      npc->Say(isHe ? all[static_cast<size_t>(VqZundaUtil::RandomRangeInt(0, all.Count()))]->SayTxt
                    : std::string());
    }
  }
  void Silence() {
    for (Talk& talk : m_talks) talk.IsOn = false;
    for (const auto& npc : m_npcItems) npc->Say("");
  }

  Handle<LeagueFlagItem> m_flagItem;
  Handle<UIWindowWidget> m_leagueListUI;
  std::vector<Handle<LeagueNpcItem>> m_npcItems;
  std::array<Talk, 5> m_talks{};  // by position
  Handle<GameTimer> m_timer;
};

void InGame_league() {
  AddMainPage<LeaguePage>(GameMainButton::BtnLeague);
  AddLeagueWindows();
}
