#include "features/main_screen/game_main_ui.h"

#include "core/service/upcalls.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFriendUI.h"
#include "game/friends/contacts_data.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/player_head_info.h"
#include "game/red_point/red_points.h"
#include "ui/chat_line/home_chat_info_block.h"
#include "ui/currency/currency_display_block.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/window_classes.h"

void GameMainUI::RegisterEvent() {
  AddUIEvent<&GameMainUI::ShowPlayer>(IActorLogicEvent_Event::OnMainPlayerLevelChange);
}

void GameMainUI::OnCreate() {
  SetFit(m_rectContainer, true);
  CreateWidget<HomeChatInfoBlock>(m_itemChat);
  ShowRedPoint(m_tfMailRedPoint, ResDef::FuncType::FUNC_TYPE_MAIL);
  ShowRedPoint(m_tfFriendRedPoint, ResDef::FuncType::FUNC_TYPE_FRIEND);
  CreateWidgetByType<CurrencyDisplayBlock>(m_tfPurse);
  if (!CurPlayer()) return;
  m_imgHero->SetSprite(UICommonCfg::GetSexIcon(static_cast<int32_t>(CurPlayer()->BodyType)));
  CreateWidget<CommHeadItem>(m_itemHead)->RefreshPlayerData(*CurPlayer()->HeadInfo);
  ShowPlayer();
}

void GameMainUI::ShowPlayer() {
  m_textRole->SetText(CurPlayer()->roleName);
  m_textLevel->SetText(NumberText(CurPlayer()->Level()));
}

void GameMainUI::OnClickFightBtn() {
  Features().StartChapter(ActorHelper::GetCurUnlockChapterID(ResDef::LevelDifficultType::DifficultNormal,
                                                             ResDef::ChapterType::CHAPTER_TYPE_NORMAL, 0));
}

void GameMainUI::OnClickMailBtn() { Upcall<IUiUpcalls>().ShowWindow("MailUI", false, {}); }

void GameMainUI::OnClickChatBtn() { Upcall<IUiUpcalls>().ShowWindow("ChatUI", false, {}); }

void GameMainUI::OnClickFriendBtn() { GameEvent::Get<IFriendUI>().ShowFriendUI(FriendUITabType::Friend); }

void GameMainUIController::RegUIMessage() {
  GameEvent::AddListener<&GameMainUIController::ShowGameMainUI>(ICommUI_Event::ShowGameMainUI, this);
  GameEvent::AddListener<&GameMainUIController::CloseGameMainUI>(ICommUI_Event::CloseGameMainUI, this);
}

void GameMainUIController::ShowGameMainUI(Delegate<void()> onLoaded) {
  UISys::Mgr().ShowNoTweenWindow<GameMainUI>();
  GameEvent::Get<ICommUI>().MainUIShowed();
  onLoaded();
}

void GameMainUIController::CloseGameMainUI() { UISys::Mgr().CloseWindow<GameMainUI>(); }

void InGame_main_screen() {
  RegisterWindows<GameMainUI>();
  AddController<GameMainUIController>();
}
