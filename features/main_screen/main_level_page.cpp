#include "features/main_screen/main_level_page.h"

#include "features/main_screen/button_regions.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFashionUI.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/model_config_mgr.h"
#include "ui/chat_line/home_chat_info_block.h"
#include "ui/player_head/player_head_item.h"

void MainLevelPage::RegisterEvent() {
  AddUIEvent<&MainLevelPage::ShowPlayer>(IActorLogicEvent_Event::OnMainPlayerLevelChange);
  AddUIEvent<&MainLevelPage::ShowPlayer>(IRoleStyleSettingUI_Event::HeadInfoChange);
  AddUIEvent<&MainLevelPage::ShowPlayer>(IFashionUI_Event::UpdateFashionData);
  AddUIEvent<&MainLevelPage::ShowMoreUI>(ICommUI_Event::ShowMoreUI);
}

void MainLevelPage::OnCreate() {
  CreateWidget<HomeChatInfoBlock>(m_itemHomeChatMsg);
  MakeRegions();
  ShowMoreUI(false);
  if (!CurPlayer()) return;
  m_head = CreateWidget<PlayerHeadItem>(m_itemHead);
  m_head->ActiveSex(false);  // the level stands there
  ShowPlayer();
}

void MainLevelPage::MakeRegions() {
  struct {
    MainButtonPlace Place;
    Handle<Node> On, Buttons;
  } const regions[] = {
      {MainButtonPlace::TopRight, m_itemTopRight, m_itemTopRight},
      {MainButtonPlace::MiddleLeft, m_itemMiddleLeftScrollView, m_tfMiddleLeft},
      {MainButtonPlace::MiddleRight, m_itemMiddleRightScrollView, m_tfMiddleRight},
      {MainButtonPlace::LowerLeft, m_itemLowerLeft, m_itemLowerLeft},
      {MainButtonPlace::LowerRight, m_itemLowerRight, m_itemLowerRight},
      {MainButtonPlace::More, m_imgMoreBg->GetNode(), m_imgMoreBg->GetNode()},
  };
  for (const auto& region : regions) {
    CreateWidget<MainButtonRegion>(region.On)->Init(region.Place, m_itemComBtn, region.Buttons);
  }
}

void MainLevelPage::ShowMoreUI(bool show) {
  m_imgMoreBg->SetActive(show);
  m_btnCloseMore->SetActive(show);
}
void MainLevelPage::OnClickCloseMoreBtn() { GameEvent::Get<ICommUI>().ShowMoreUI(false); }

void MainLevelPage::ShowPlayer() {
  if (!m_head || !CurPlayer()) return;
  m_head->SetSelfValue();
  ShowClothes();
  m_textRole->SetText(CurPlayer()->roleName);
  m_textLevel->SetText(NumberText(CurPlayer()->Level()));
}

// He stands in the garden in what he wears.
void MainLevelPage::ShowClothes() {
  constexpr int32_t kCloth = 1;
  ModelConfigMgr& models = ModelConfigMgr::Instance();
  uint32_t cloth = CurPlayer()->FashionData->GetWearingFashionIdByFashionType(kCloth);
  auto body = static_cast<ResDef::RoleBodyType>(CurPlayer()->BodyType);
  auto model = models.GetModelConfig(models.GetFashionModelId(body, cloth));
  if (model) m_imgHero->SetSprite(model->ModelFile);
}

void MainLevelPage::OnClickMatchBtn() {
  Features().StartChapter(ActorHelper::GetCurUnlockChapterID(ResDef::LevelDifficultType::DifficultNormal,
                                                             ResDef::ChapterType::CHAPTER_TYPE_NORMAL, 0));
}

void MainLevelPage::ShowPart(int32_t part) {
  if (part == 1) OnClickMatchBtn();
}
