#include "features/main/screen/main_level_page.h"

#include <algorithm>
#include <cmath>

#include "config/rows/fashion.h"
#include "core/package/base_config_info.h"
#include "engine/motion/tween.h"
#include "engine/ui/containers.h"
#include "features/main/chapter/chapter_card.h"
#include "features/main/screen/button_regions.h"
#include "features/main/screen/role_info.h"
#include "game/chapter/select_chapter_data_mgr.h"
#include "game/chat/chat_data.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IChatUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IFashionUI.h"
#include "game/event/ILevelUI.h"
#include "game/event/ITeamUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/model_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/chat_line/home_chat_info_block.h"
#include "ui/style/festival_theme_change_helper.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

using ResDef::ChapterType;

static int32_t NewestChapter() {
  return ActorHelper::GetCurUnlockChapterID(ResDef::LevelDifficultType::DifficultNormal,
                                            ChapterType::CHAPTER_TYPE_NORMAL, 0);
}

void MainLevelPage::RegisterEvent() {
  using Actor = IActorLogicEvent_Event;
  using Comm = ICommUI_Event;
  AddUIEvent<&MainLevelPage::OnSelectChapter>(ILevelUI_Event::OnSelectChapter);
  AddUIEvent<&MainLevelPage::SelectChapter>(ILevelUI_Event::OnChapterDataChange);
  AddUIEvent<&MainLevelPage::SelectChapter>(Comm::NotifyNew2ChapterBoxData);
  AddUIEvent<&MainLevelPage::SelectChapter>(Actor::OnMainPlayerLevelDataChange);
  AddUIEvent<&MainLevelPage::RefreshLevel>(ITeamUI_Event::UpdateChapterBoxData);
  AddUIEvent<&MainLevelPage::SetChapterState>(Comm::ChangeChapterState);
  AddUIEvent<&MainLevelPage::ShowMoreUI>(Comm::ShowMoreUI);
  AddUIEvent<&MainLevelPage::ShowWorldChat>(Comm::ShowWorldChatUI);
  AddUIEvent<&MainLevelPage::CheckFestival>(Comm::OnActivityOpenChg);
  AddUIEvent<&MainLevelPage::ShowClothes>(IFashionUI_Event::UpdateFashionData);
  AddUIEvent<&MainLevelPage::ShowClothes>(Actor::OnMainPlayerSexDataChange);
}

void MainLevelPage::OnCreate() {
  constexpr uint32_t kLeaves = 43, kBehindMatchButton = 44, kOnMatchButton = 189;
  m_nameColor = m_textBattleName->Tint;
  CreateWidget<LevelPageRoleInfoUI>(m_itemRoleNode);
  MakeRegions();
  m_card = CreateWidget<ChapterSelectWidget>(m_itemChapter);
  m_card->Init(true);
  CreateWidget<HomeChatInfoBlock>(m_itemHomeChatMsg);
  CreateUIEffect(kLeaves, m_tfEffectRoot);
  CreateUIEffect(kBehindMatchButton, m_tfMatchEffectRoot);
  CreateUIEffect(kOnMatchButton, m_tfEffectFightBtn);
  ShowMoreUI(false);
  SelectChapter();
  ShowClothes();
  CheckFestival();
}

void MainLevelPage::MakeRegions() {
  if (BaseConfigInfo::IsOtherLanguageAreaType()) {  // longer names need more room
    for (Handle<Node> column : {m_tfMiddleLeft, m_tfMiddleRight}) column->Get<Column>()->Gap = 10;
  }
  struct {
    MainButtonPlace Place;
    Handle<Node> Button, On, Buttons;
  } const regions[] = {
      {MainButtonPlace::TopRight, m_itemComBtn, m_itemTopRight, m_itemTopRight},
      {MainButtonPlace::MiddleLeft, m_itemColumnBtn, m_itemMiddleLeftScrollView, m_tfMiddleLeft},
      {MainButtonPlace::MiddleRight, m_itemColumnBtn, m_itemMiddleRightScrollView, m_tfMiddleRight},
      {MainButtonPlace::LowerLeft, m_itemComBtn, m_itemLowerLeft, m_itemLowerLeft},
      {MainButtonPlace::LowerRight, m_itemComBtn, m_itemLowerRight, m_itemLowerRight},
      {MainButtonPlace::More, m_itemMoreBtn, m_imgMoreBg->GetNode(), m_imgMoreBg->GetNode()},
      {MainButtonPlace::Match, m_itemComBtn, m_itemMatchButtons, m_itemMatchButtons},
      {MainButtonPlace::Task, m_itemTaskBtn, m_itemGuideTask, m_itemGuideTask},
  };
  for (const auto& region : regions) {
    CreateWidget<MainButtonRegion>(region.On)->Init(region.Place, region.Button, region.Buttons);
  }
}

// Glides on by as many buttons as are in sight, also when a second tap comes on the way: whole ones are seen then.
void MainLevelPage::ScrollOn(Node& column) const {
  constexpr float kSeconds = 0.3f;
  const float button = m_itemColumnBtn->Size().y + column.Get<Column>()->Gap, view = column.Parent()->Size().y;
  const float now = column.GetRect()->Anchored.y, last = column.Size().y - view;
  const float next = std::min((std::round(now / button) + std::floor(view / button)) * button, last);
  Tween::Cancel(&column);
  Tween::MoveLocalY(&column, column.Position().y + next - now, kSeconds).Curve(Ease::OutCubic).Start();
}

// Tells the tutorial about two buttons at which it may point.
void MainLevelPage::TellGuide(bool isSeen) {
  isSeen ? GameEvent::Get<ICommUI>().OnVisibleMainLevelPage() : GameEvent::Get<ICommUI>().OnHideMainLevelPage();
  if (m_card) m_card->ResendGuideEvent(isSeen);
}

void MainLevelPage::ShowMoreUI(bool show) {
  m_imgMoreBg->SetActive(show);
  m_btnCloseMore->SetActive(show);
}
void MainLevelPage::OnClickCloseMoreBtn() { GameEvent::Get<ICommUI>().ShowMoreUI(false); }

// --- the chosen chapter

void MainLevelPage::OnSelectChapter(int32_t, bool isUpdateUI) { isUpdateUI ? SelectChapter() : ShowMatchButton(); }

void MainLevelPage::SelectChapter() {
  ShowMatchButton();
  RefreshLevel();
}

void MainLevelPage::ShowMatchButton() {
  m_chapter = SelectChapterDataMgr::Instance().CurSelectChapterId;
  auto row = m_chapter ? LevelTables().GetChapterCfg(m_chapter) : nullptr;
  if (row) {
    m_difficult = row->Difficult;
    m_isNormal = row->ChapterType == ToInt(ChapterType::CHAPTER_TYPE_NORMAL);
    m_textMatchCost->SetText(NumberText(row->StartCostStma));
    UICommonCfg::SetSprite(m_imgMatchCost, UICommonCfg::GetCurrencyIconName(ResDef::CurrencyType::CURRENCY_STMA));
  }
  bool canFight = m_isNormal && m_chapter <= NewestChapter();
  m_btnMatch->SetActive(canFight);
  for (Handle<Node> around : {m_tfMatchEffectRoot, m_itemMatchButtons}) around->SetActive(canFight);
}

void MainLevelPage::RefreshLevel() {
  if (m_card) m_card->RefreshChapterLevel(m_isChapter && m_isNormal, m_chapter);
}

void MainLevelPage::SetChapterState(bool isShown) {
  m_isChapter = isShown;
  m_goFightBtns->SetActive(isShown);
  RefreshLevel();
}

void MainLevelPage::OnClickMatchBtn() {
  GameEvent::Get<ICommUI>().ShowChapterStartUI(m_chapter, static_cast<ResDef::LevelDifficultType>(m_difficult),
                                               false);
}

void MainLevelPage::ShowPart(int32_t part) {
  if (part != 1) return;
  // The player may be looking at a chapter that is still locked.
  if (!m_btnMatch->GetNode()->ActiveSelf()) {
    SelectChapterDataMgr::Instance().ChangeSelectChpater(NewestChapter(), true);
  }
  OnClickMatchBtn();
}

// --- the garden

// The player stands in the garden in what he wears.
void MainLevelPage::ShowClothes() {
  constexpr auto kCloth = ResDef::FashionType::ClothFashionType;
  if (!CurPlayer()) return;
  ModelConfigMgr& models = ModelConfigMgr::Instance();
  uint32_t cloth = CurPlayer()->FashionData->GetWearingFashionIdByFashionType(kCloth);
  auto body = static_cast<ResDef::RoleBodyType>(CurPlayer()->BodyType);
  auto model = models.GetModelConfig(models.GetFashionModelId(body, cloth));
  if (model) m_imgHero->SetSprite(model->ModelFile);
}

void MainLevelPage::CheckFestival() {
  constexpr uint32_t kFireworks = 219;
  constexpr int32_t kColor = 21108032;
  bool isSpring = FestivalThemeChangeHelper::IsSpringFestival();
  if (isSpring && !m_fireworks) m_fireworks = CreateUIEffect(kFireworks, m_tfEffFestivalNode);
  if (!isSpring && m_fireworks) DestroyUIEffect(m_fireworks);
  m_textBattleName->Tint = isSpring ? ReadColor(G::R(kColor)) : m_nameColor;
  FestivalThemeChangeHelper::CheckImageChangeFestivalTexture(m_btnMatch->GetNode()->Get<Image>());
}

void MainLevelPage::ShowWorldChat() {
  constexpr uint32_t kLocalWorld = 4;
  auto shown = MakeRef<ChatShowData>();
  shown->chatType = kLocalWorld;
  GameEvent::Get<IChatUI>().SeletChatTbale(shown);
}
