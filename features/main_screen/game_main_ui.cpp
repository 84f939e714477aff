#include "features/main_screen/game_main_ui.h"

#include "core/service/upcalls.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFashionUI.h"
#include "game/event/IFriendUI.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/friends/contacts_data.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/red_point/red_points.h"
#include "game/tables/model_config_mgr.h"
#include "ui/chat_line/home_chat_info_block.h"
#include "ui/currency/currency_display_block.h"
#include "ui/player_head/player_head_item.h"
#include "ui/window/window_classes.h"

void GameMainUI::RegisterEvent() {
  AddUIEvent<&GameMainUI::ShowPlayer>(IActorLogicEvent_Event::OnMainPlayerLevelChange);
  AddUIEvent<&GameMainUI::ShowPlayer>(IRoleStyleSettingUI_Event::HeadInfoChange);
  AddUIEvent<&GameMainUI::ShowPlayer>(IFashionUI_Event::UpdateFashionData);
}

void GameMainUI::OnCreate() {
  SetFit(m_rectContainer, true);
  CreateWidget<HomeChatInfoBlock>(m_itemChat);
  ShowRedPoint(m_tfMailRedPoint, ResDef::FuncType::FUNC_TYPE_MAIL);
  ShowRedPoint(m_tfFriendRedPoint, ResDef::FuncType::FUNC_TYPE_FRIEND);
  CreateWidgetByType<CurrencyDisplayBlock>(m_tfPurse);
  if (!CurPlayer()) return;
  m_head = CreateWidget<PlayerHeadItem>(m_itemHead);
  m_head->ActiveSex(false);  // the level stands there
  ShowPlayer();
}

void GameMainUI::ShowPlayer() {
  if (!m_head || !CurPlayer()) return;
  m_head->SetSelfValue();
  ShowClothes();
  m_textRole->SetText(CurPlayer()->roleName);
  m_textLevel->SetText(NumberText(CurPlayer()->Level()));
}

// He stands in the garden in what he wears.
void GameMainUI::ShowClothes() {
  constexpr int32_t kCloth = 1;
  ModelConfigMgr& models = ModelConfigMgr::Instance();
  uint32_t cloth = CurPlayer()->FashionData->GetWearingFashionIdByFashionType(kCloth);
  auto body = static_cast<ResDef::RoleBodyType>(CurPlayer()->BodyType);
  auto model = models.GetModelConfig(models.GetFashionModelId(body, cloth));
  if (model) m_imgHero->SetSprite(model->ModelFile);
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
