#include "features/main_screen/game_main_ui.h"

#include "core/service/upcalls.h"
#include "features/chat/chat_data.h"
#include "features/chat/chat_windows.h"
#include "features/chat/home_chat_info_block.h"
#include "features/friend/friend_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFriendUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/red_point/red_points.h"
#include "ui/window/window_classes.h"

void GameMainUI::RegisterEvent() {
  AddUIEvent<&GameMainUI::ShowGold>(IActorLogicEvent_Event::OnMainPlayerGoldChange);
}

void GameMainUI::OnCreate() {
  SetFit(m_rectContainer, true);
  CreateWidget<HomeChatInfoBlock>(m_itemChat);
  ShowRedPoint(m_tfMailRedPoint, ResDef::FuncType::FUNC_TYPE_MAIL);
  ShowRedPoint(m_tfFriendRedPoint, ResDef::FuncType::FUNC_TYPE_FRIEND);
  if (!CurPlayer()) return;
  m_textRole->SetText(CurPlayer()->roleName);
  ShowGold(0, CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_GOLD));
}

void GameMainUI::ShowGold(uint32_t, uint32_t newVal) { m_textGold->SetText(NumberText(newVal)); }

void GameMainUI::OnClickFightBtn() {
  Features().StartChapter(ActorHelper::GetCurUnlockChapterID(ResDef::LevelDifficultType::DifficultNormal,
                                                             ResDef::ChapterType::CHAPTER_TYPE_NORMAL, 0));
}

void GameMainUI::OnClickMailBtn() { Upcall<IUiUpcalls>().ShowWindow("MailUI", false, {}); }

void GameMainUI::OnClickChatBtn() { OpenChat({}); }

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
