// The player's own card, his settings, and the ways out of his account.
#include <array>

#include "base/number.h"
#include "client/login/server_selector_ui.h"
#include "client/volume/sound_settings.h"
#include "config/rows/activity.h"
#include "config/rows/chapter.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/package/qex_platform.h"
#include "core/package/sdk_event.h"
#include "core/package/vq_qex_lib.h"
#include "engine/platform/platform.h"
#include "features/developers/debug/debug_sys.h"
#include "features/role/settings/person_setting_data.h"
#include "features/role/settings/settings_windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/data_center_sys.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/heads/head_data_mgr.h"
#include "game/heads/head_net_mgr.h"
#include "game/league/league_data_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/player_exp_config_mgr.h"
#include "game/share/subscribe_data_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/tips.h"
#include "proto/league.h"
#include "ui/player_head/player_head_item.h"
#include "ui/social/comm_give_like_show_widget.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
AccountAuthMgr& Account() { return DataCenterSys::Instance().AuthMgr(); }

// An app of its own, or one of the hosts that let a player change his server at any time.
bool HasServers() { return !MiniGameLib::IsMiniGame() || MiniGameLib::IsDyGame() || MiniGameLib::IsHWGame(); }

void LogOutToServers() { Account().LogoutToSelectServer(); }
// The first match decides: a mini game screen goes to the choice of servers, an SDK build leaves
// the logout to the platform, and only the rest log out directly.
void LogOut() {
  if (QexPlatform::IsMiniGameScreen()) return LogOutToServers();
  if (QexPlatform::IsSDKVersion()) return VqQexLib::GameToPlatformLogout();
  Account().OnPlatformLogout();
}
void ChooseServer(Delegate<void()> then) {
  UISys::Mgr().ShowWindowAsync<ServerSelectorUI>([&](Handle<ServerSelectorUI> window) {
    window->Init(std::move(then));
    window->ManuallyRefreshInfo();
  });
  WorldDir().LoadDir(false);  // his level has risen since he came
}

// Messages that the host app may send to the player: the host asks him after a tap in this window.
SubscribeDataMgr* Messages() {
  // Null means that there is nothing to listen to, so callers have to test the result. IsHWGame is
  // asked here already, or such a host would fall through to the last line.
  if (!MiniGameLib::IsMiniGame() || MiniGameLib::IsHWGame()) return nullptr;
  if (MiniGameLib::IsDyGame()) return &DYSubscribeDataMgr::Instance();
  return &KZPSubscribeDataMgr::Instance();
}

// One host always allows it; elsewhere the platform name and the statistics name must both fit.
bool CanCloseAccount() {
  if (MiniGameLib::IsHWGame()) return true;
  return BaseConfigInfo::PlatformName == "qudao_tovrak" && VqQexLib::GetStatisticsName() != "bilibili";
}
}  // namespace

// Ties each change to the smallest redraw that covers it. Name, signature, level and experience
// redraw the card; bag and money touch only the red point on the head; another body also needs new
// heads from the server.
void PersonSettingUI::RegisterEvent() {
  using Actor = IActorLogicEvent_Event;
  AddUIEvent<&PersonSettingUI::ShowPersonInfo>(Actor::OnMainPlayerSignDataChange);
  AddUIEvent<&PersonSettingUI::ShowPersonInfo>(Actor::OnMainPlayerNameChange);
  AddUIEvent<&PersonSettingUI::ShowPersonInfo>(Actor::OnMainPlayerLevelChange);
  AddUIEvent<&PersonSettingUI::ShowPersonInfo>(Actor::OnMainPlayerExpChange);
  AddUIEvent<&PersonSettingUI::OnNewBody>(Actor::OnMainPlayerSexDataChange);
  RefreshOn<&PersonSettingUI::ShowHeadPoint>(Actor::OnMainPlayerBagDataChange);
  RefreshOnMoney<&PersonSettingUI::ShowHeadPoint>();
  AddUIEvent<&PersonSettingUI::ShowHead>(IRoleStyleSettingUI_Event::UpdateHeadInfo);
}

// The widgets must be created before the first drawing: ShowHead uses m_playerHeadItem, and
// ShowPersonInfo uses m_likes.
void PersonSettingUI::OnCreate() {
  if (SubscribeDataMgr* messages = Messages())
    messages->ListenToTouches(MiniGameLib::IsDyGame() ? SubscribeType::Dy_PersonSetting
                                                      : SubscribeType::PersonSetting);
  m_playerHeadItem = CreateWidget<PlayerHeadItem>(m_itemHead);
  m_playerHeadItem->BinkAction(Delegate<void()>::Of<&PersonSettingUI::OnClickHead>(this));
  m_likes = CreateWidget<CommGiveLikeShowWidget>(m_itemGiveLike);
  CreateWidget<SoundSettings>(m_itemSound);
  ShowHead();
  ShowPersonInfo();
  ShowToggles();
  ShowButtons();
}
void PersonSettingUI::OnDestroy() {
  // Messages() is asked again instead of a pointer being kept, and its null is handled as in
  // OnCreate.
  if (SubscribeDataMgr* messages = Messages()) messages->StopListening();
}

// --- the card

void PersonSettingUI::ShowHead() {
  m_playerHeadItem->SetSelfValue();
  m_playerHeadItem->ActiveSex(false);  // the sign of his sex stands beside his name
  ShowHeadPoint();
}
// Kept apart from ShowHead so that a change of bag or money can refresh the point without setting
// the head again.
void PersonSettingUI::ShowHeadPoint() {
  m_playerHeadItem->SetRedPoint(HeadDataMgr::Instance().CheckRoleHeadRedPoint());
}

// Fills the card anew from the current data on every call, so any of the events may trigger it.
// Without a player it changes nothing. If the table has no row for the level or the chapter, the
// fields that depend on it keep their former content.
void PersonSettingUI::ShowPersonInfo() {
  constexpr int32_t kLevel = 21001065, kChapter = 21001219, kLeague = 21150133, kNoLeague = 21150042,
                    kHighest = 21001232;
  if (!CurPlayer()) return;
  const PlayerData& me = *CurPlayer();
  m_textPlayerName->SetText(me.roleName);
  m_textLv->SetText(G::R(kLevel, me.Level()));
  m_textID->SetText(std::to_string(me.roleid));
  UICommonCfg::SetSprite(m_imgSex, UICommonCfg::GetSexIcon(ToInt(me.BodyType)));
  // There may be no league data; a text of its own then takes the place of the name.
  const auto& league = LeagueData().LeagueBaseData();
  m_textLeagueInfo->SetText(league ? G::R(kLeague, league->LeagueName) : G::R(kNoLeague));
  m_likes->Init(static_cast<uint32_t>(me.LikeCnt));

  const uint32_t exp = me.GetMoney(ResDef::CurrencyType::CURRENCY_EXP);
  if (const auto level = PlayerExpConfigMgr::Instance().GetPlayerExpConfig(me.Level())) {
    // An Exp of 0 marks the last level, and testing it first also avoids a division by zero. With
    // 50 of 200 the bar gets 0.25 and the text "50/200"; at the last level the bar gets 1.
    const bool isLast = level->Exp == 0;  // it needs nothing more
    m_sliderExp->SetValue(isLast ? 1 : static_cast<float>(exp) / static_cast<float>(level->Exp));
    m_textExpVal->SetText(isLast ? G::R(kHighest) : Format("{0}/{1}", exp, level->Exp));
  }
  using ResDef::ChapterType, ResDef::LevelDifficultType;
  constexpr auto kNormal = static_cast<LevelDifficultType>(1);
  const int32_t chapter = ActorHelper::GetCurUnlockChapterID(kNormal, static_cast<ChapterType>(1), 0);
  if (const auto row = LevelTables().GetChapterCfg(chapter))
    m_textChpInfo->SetText(G::R(kChapter, row->ChapterGroupID, row->ChapterNum, row->Name,
                                ActorHelper::GetMaxPassStage(chapter, kNormal)));
}
// Another body has other heads.
void PersonSettingUI::OnNewBody() {
  // The head itself isn't redrawn here: that happens in ShowHead when UpdateHeadInfo is raised.
  // ShowPersonInfo takes care of the sign beside the name.
  HeadNetMgr::Instance().SendHeadInfoReq();
  ShowPersonInfo();
}
void PersonSettingUI::OnClickHead() {
  GameEvent::Get<IRoleStyleSettingUI>().ShowRoleStyleSettingUI({}, 0);
  Close();
}
void PersonSettingUI::OnClickChangeNameBtn() { UISys::Mgr().ShowWindowAsync<ChangePlayerInfoUI>(); }
void PersonSettingUI::OnClickCopyIdBtn() {
  constexpr int32_t kCopied = 20170027;
  // In a mini game the host's clipboard is used and the method ends here, so ShowDone runs only in
  // the app.
  if (MiniGameLib::IsMiniGame()) return MiniGameLib::Host().SetClipboardData(m_textID->GetText(), {}, {});
  Platform::Get().SetClipboard(m_textID->GetText());
  ShowDone(kCopied);
}

// --- settings

void PersonSettingUI::ShowToggles() {
  using enum SettingTooleType;
  // TEAM_INVITE has to stay first: ShowToggles and OnRefuseStrangers both reach its row as index
  // 0.
  constexpr std::array kRows{TEAM_INVITE, CLOSE_BATTLE_DAMAGETIPS, CLOSE_BATTLE_PLANT_CP_LV_TAG,
                             SKIP_SKILL_BOX_UI};
  ShowAll(m_toolsItemList, kRows, m_tfItemNode, m_itemToole, &SettingTooleItem::SetType);
  // Only this row gets a server callback, because the choice concerns what other players may send
  // him.
  m_toolsItemList[0]->AskServer = Delegate<void(bool)>::Of<&PersonSettingUI::OnRefuseStrangers>(this);
}
void PersonSettingUI::OnRefuseStrangers(bool refuses) {
  TeamworkNetMgr::Instance().SendNotAcptNotFrdInviteReq(!refuses, [row = m_toolsItemList[0]](bool) {
    // The window may be closed before the answer comes, so the lambda holds its own handle to the
    // row and tests it. The row is set again whether the request succeeded or not.
    if (row) row->SetType(SettingTooleType::TEAM_INVITE);
  });
}

// --- the account

void PersonSettingUI::ShowButtons() {
  constexpr int32_t kChangeAccount = 21001217, kLeave = 21001218;
  // These two hosts hide both the copy button and the logout button.
  const bool isHosted = MiniGameLib::IsDyGame() || MiniGameLib::IsHWGame();
  m_btnCopyId->SetActive(!isHosted);
  m_btnSelectServ->SetActive(HasServers());
  m_btnLogout->SetActive(!isHosted && !BaseConfigInfo::IsOtherAreaType());
  // Follows HasServers as the server button does: the app reads "change account", while a mini
  // game without a choice of servers reads "leave".
  m_textLogOut->SetText(G::R(HasServers() ? kChangeAccount : kLeave));
  m_btnCloseAccount->SetActive(CanCloseAccount());
  m_btnExchange->SetActive(
      ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_CHANNEL_GIFT));
  // Both the area and the opened feature are required; either alone keeps the button hidden.
  m_btnKeFu->SetActive(BaseConfigInfo::LocalAreaType == LocalAreaType::US &&
                       FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_KE_FU));
}
void PersonSettingUI::OnClickExchangeBtn() { UISys::Mgr().ShowWindowAsync<ExChangeGiftUI>(); }
void PersonSettingUI::OnClickFeedbackBtn() { UISys::Mgr().ShowWindowAsync<FeedBackUI>(); }
void PersonSettingUI::OnClickKeFuBtn() {
  constexpr int32_t kAddress = 21004003;
  ReportToSdk("ShowKeFuView");
  Platform::Get().OpenAddress(G::R(kAddress));
}
// The delegate says what follows the choice of a server. Here that is LogOutToServers, while the
// logout button passes LogOut.
void PersonSettingUI::OnClickSelectServBtn() { ChooseServer(Delegate<void()>::Plain<&LogOutToServers>()); }
void PersonSettingUI::OnClickLogoutBtn() {
  // A mini game shows the server list first and hands LogOut on to it; the app logs out at once.
  MiniGameLib::IsMiniGame() ? ChooseServer(Delegate<void()>::Plain<&LogOut>()) : LogOut();
}

void PersonSettingUI::OnClickCloseAccountBtn() {
  constexpr int32_t kTitle = 21170044, kQuestion = 21170045;
  // On this host the tap only asks: DeleteAccount is handed to the dialog as the action of its
  // button.
  auto ask = MiniGameLib::IsHWGame()
                 ? MakeRef<CommonButtonTipUIParam>(G::R(kQuestion), G::R(kTitle), G::R(texts::kOk),
                                                   Delegate<void()>::Plain<&PersonSettingUI::DeleteAccount>())
                 : MakeRef<CommonButtonTipUIParam>("", "");
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(ask);
}
// Static, so the dialog can call it without holding on to this window.
void PersonSettingUI::DeleteAccount() {
  const Ref<AuthAccountObject>& account = Account().m_currObj;
  if (!account) return;
  // The callback is bound to the account manager and not to the window, since the reply doesn't
  // need the window. A failure shows the reason and leaves him logged in; success shows its
  // message first and then logs out.
  MiniGameLib::Host().DeleteAccount(
      account->uin, account->authtime, account->loginkey,
      Delegate<void(bool, const std::string&)>::Fn(&Account(), [](bool isDone, const std::string& why) {
        constexpr int32_t kDone = 21170046, kFailed = 21170047;
        if (!isDone) return ShowTip(kFailed, why);
        ShowDone(kDone);
        Account().OnPlatformLogout();
      }));
}

// For developers: the button can't be seen, and has to be tapped often.
void PersonSettingUI::OnClickFpsBtn() {
  constexpr int32_t kTaps = 6;
  // The count rises before it is compared, so taps 1 to 5 do nothing and the sixth opens the
  // panel. It isn't reset, so further taps in the same window open it again.
  if (++m_showFrameCount >= kTaps) DebugSys::Instance().OpenFpsPannel();
}
