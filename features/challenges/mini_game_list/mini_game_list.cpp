// The list of small games, and the button that leads there.
#include "client/mini_games/mini_game_play_data_mgr.h"
#include "client/mini_games/mini_game_play_sys.h"
#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "core/service/vq_platform.h"
#include "features/challenges/mini_game_list/mini_game_list_ui.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IMiniGamePlayLogicEvent.h"
#include "game/red_point/red_points.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "game/tables/mini_game_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/currency/currency_display_block.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::CurrencyType;
using ResDef::FuncType;

struct MiniGamePlayMainUIRewardItem
    : Bound<MiniGamePlayMainUIRewardItem, MiniGamePlayMainUIRewardItemView, UIWindowWidget> {
  void SetIcon(const std::string& icon) { UISpriteHelper::SetSprite(m_imgIcon, icon); }
};

struct MiniGamePlayMainUIItem : Bound<MiniGamePlayMainUIItem, MiniGamePlayMainUIItemView, UIWindowWidget> {
  void RefreshUI(int32_t gameId);
  void OnClickBgBtn() {
    if (m_isShow) MiniGamePlaySys::Instance().StartGame(m_gameId);
  }

 private:
  int32_t m_gameId = 0;
  bool m_isShow = false;  // this game can be played
  std::vector<Handle<MiniGamePlayMainUIRewardItem>> m_rewardItems;
};

void MiniGamePlayMainUIItem::RefreshUI(int32_t gameId) {
  constexpr int32_t kComing = 21210079;
  const auto game = MiniGameCfgMgr::Instance().GetMiniGameOpenCfg(gameId);
  m_isShow = game && game->IsShow != 0;
  if (!game) return m_textTitle->SetText(Format("no cfg. gameId:{0}", gameId));
  m_gameId = gameId;
  m_rectRewardRoot->SetActive(m_isShow);
  m_imgBg->SetGray(!m_isShow);
  m_textTitle->SetText(m_isShow ? game->GameName : "");
  m_textTitleGray->SetText(m_isShow ? "" : G::R(kComing));
  if (!m_isShow) return;
  UISpriteHelper::SetSprite(m_imgBg, game->GamePic);
  std::vector<std::string> icons;
  for (const ResDef::ShowBootyDetail& booty : game->ShowBootyList) {
    if (!booty.Path.empty()) icons.push_back(booty.Path);
  }
  ShowAll(m_rewardItems, icons, m_rectRewardRoot, m_itemMiniGameReward, &MiniGamePlayMainUIRewardItem::SetIcon);
}

struct MiniGamePlayMainUI : Bound<MiniGamePlayMainUI, MiniGamePlayMainUIView, UIWindow> {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override;
  void RegisterEvent() override {
    AddUIEvent<&MiniGamePlayMainUI::RefreshMiniGamePlayItem>(IMiniGamePlayLogicEvent_Event::OnCfgChg);
  }
  void OnCreate() override {
    SetFit(m_rectContent, true, 0, true);
    RefreshMiniGamePlayItem();
  }
  void RefreshMiniGamePlayItem();

 private:
  std::vector<Handle<MiniGamePlayMainUIItem>> m_itemList;
};

void MiniGamePlayMainUI::BindMemberProperty() {
  auto purse = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrencyParent);
  purse->SetShowType(CurrencyType::CURRENCY_STMA, CurrencyType::CURRENCY_GOLD, CurrencyType::CURRENCY_DIAMOND);
}

void MiniGamePlayMainUI::RefreshMiniGamePlayItem() {
  const auto games = MiniGamePlayData().GetAllNeedShowOriMiniGameCfg();
  ShowAll(m_itemList, games, m_rectItemRoot, m_itemMiniGamePlay,
          [&](auto& item, auto& game) { item.RefreshUI(game->GameID); });
}

// The red point of the button only says that there is something to discover: it goes with the first visit.
static void OpenList() {
  if (Saved<ActorSaveData>().IsClickMiniGame == 0) {
    Saved<ActorSaveData>().IsClickMiniGame = 1;
    Saved<ActorSaveData>().Save();
    GameEvent::Get<IMiniGamePlayLogicEvent>().OnDataChg();
  }
  UISys::Mgr().ShowFullWindowAsync<MiniGamePlayMainUI>();
}

void InGame_mini_game_list() {
  RegisterWindows<MiniGamePlayMainUI>();
  AddMainButton(FuncType::FUNC_TYPE_MINI_GAME, {MainButtonPlace::TopRight, 40},
                {.Click = &OpenList, .IsShown = [] {
                   constexpr auto kGames = ResDef::ActivityType::ACTIVITY_TYPE_MINI_GAME;
                   return !VqPlatform::IsIosPlatform() && ActivityDataMgr::Instance().IsActivtyOpen(kGames);
                 }});
  AddRedPoint(
      FuncType::FUNC_TYPE_MINI_GAME, [] { return Saved<ActorSaveData>().IsClickMiniGame == 0; },
      IMiniGamePlayLogicEvent_Event::OnDataChg);
}
