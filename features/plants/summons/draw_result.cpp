#include "features/plants/summons/draw_result.h"

#include "base/format.h"
#include "client/audio/audio_sys.h"
#include "config/rows/build.h"
#include "config/rows/plant.h"
#include "core/package/mini_game_lib.h"
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/ITargetGiftUI.h"
#include "game/event/game_event.h"
#include "game/player/items/item_helper.h"
#include "game/share/game_club_data_mgr.h"
#include "game/summons/draw_card_data_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"
#include "ui/button/ui_button.h"
#include "ui/confirm/draw_plant_box_helper.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/plant_item/plant_item_style1.h"
#include "ui/reward/get_reward_ui.h"
#include "ui/reward/show_prizes.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

static Ptr<const ResDef::PlantConfig> RowOf(int32_t plantID) { return PlantTables().GetPlantConfig(plantID); }
static bool IsPrecious(int32_t quality) { return quality == COLOR_CHEN || quality == COLOR_RED; }

// --- a card

void DrawPlantItem::InitItem(const net::CSBuyBoxPlantEntry& drawn, bool isNew, bool isShownAlone) {
  PlantID = drawn.PlantID;
  IsShownAlone = isShownAlone;
  Tween::Cancel(m_goCard.Get());  // ends the motion of the draw before
  m_goFront->SetActive(false);
  m_goBack->SetActive(true);
  m_goNew->SetActive(isNew);
  m_textNum->SetText(Format("x{0}", drawn.Count));
  Ptr<const ResDef::PlantConfig> row = RowOf(PlantID);
  m_quality = row ? static_cast<int32_t>(row->Quality) : 0;
  if (!row) return;
  m_textName->SetText(row->Name);
  UISpriteHelper::SetSprite(m_imgQuality, UICommonCfg::GetDrawPlantQualityImgName(m_quality));
  UISpriteHelper::SetSprite(m_imgIcon, row->CardIcon);
  const std::string element = UICommonCfg::GetSkillMagicTypeImgName(static_cast<int32_t>(row->MagicType));
  m_imgAttrIcon->SetActive(!element.empty());
  UISpriteHelper::SetSprite(m_imgAttrIcon, element);
  m_imgGridType->SetActive(!row->BoxShape.empty());
  UISpriteHelper::SetSprite(m_imgGridType, row->BoxShape);
}

void DrawPlantItem::Appear(float delay, Delegate<void()> done) {
  constexpr float kSeconds = 0.25f;
  m_goCard->Scale = {0, 0, 1};
  Tween::Scale(m_goCard.Get(), {1, 1, 1}, kSeconds)
      .Delay(delay)
      .Curve(Ease::OutBack)
      .Done(std::move(done))
      .Start();
}
void DrawPlantItem::Flip(Delegate<void()> done) {
  constexpr int32_t kRedSound = 263;
  constexpr float kHalf = 0.12f, kWait = 0.25f, kLongWait = 1;
  m_done = std::move(done);
  if (m_quality == COLOR_RED) UIButton::PlaySound(kRedSound);
  const float wait = m_quality == COLOR_RED ? kLongWait : m_quality >= COLOR_ZI ? kWait : 0;
  Tween::Scale(m_goCard.Get(), {0, 1, 1}, kHalf)
      .Delay(IsShownAlone ? wait : 0)
      .Done(Delegate<void()>::Of<&DrawPlantItem::TurnOver>(this))
      .Start();
}
void DrawPlantItem::TurnOver() {
  constexpr int32_t kNewSound = 247, kOldSound = 249;
  constexpr float kHalf = 0.12f;
  UIButton::PlaySound(IsShownAlone ? kNewSound : kOldSound);
  m_goBack->SetActive(false);
  m_goFront->SetActive(true);
  if (m_glow) DestroyUIEffect(m_glow);
  m_glow = nullptr;
  const uint32_t glow = m_quality == COLOR_RED    ? EffectUpPoolDrawCardPage_HongKa
                        : m_quality == COLOR_CHEN ? EffectUpPoolDrawCardPage_JinKa
                        : m_quality == COLOR_ZI   ? EffectUpPoolDrawCardPage_ZiKa
                                                  : EffectNone;
  if (glow != EffectNone) m_glow = CreateUIEffect(glow, m_tfEffCard);
  Tween::Scale(m_goCard.Get(), {1, 1, 1}, kHalf).Done(m_done).Start();
}

// --- all cards

void DrawPlantDisplayAllUI::RegisterEvent() {
  AddUIEvent<&DrawPlantDisplayAllUI::OnPlantClosed>(IDrawCardUI_Event::OnDisplayNewPlantUIClose);
}
void DrawPlantDisplayAllUI::OnCreate() {
  SetFit(m_rectContent, true);
  m_btnShare->SetActive(MiniGameLib::IsMiniGame());
  m_draws = CreateWidget<DrawButtons>(m_itemDraws);
  m_purse = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
}
void DrawPlantDisplayAllUI::OnDestroy() {
  GameEvent::Get<IDrawCardUI>().OnDrawCardShowAllClose(m_boxID);
  GameEvent::Get<IDrawCardUI>().OnDrawCardHideBgMask();
}

// Ten cards are dealt in batches of 2, 3, 3 and 2. Those that lie there from the draw before begin together.
static float DealtAfter(size_t place) {
  constexpr float kNextBatch = 0.05f;
  return kNextBatch * static_cast<float>(1 + (place + 1) / 3);
}
void DrawPlantDisplayAllUI::InitUI(const Ref<net::CSBuyPlantBoxRes>& res, const std::vector<int32_t>& newPlants) {
  constexpr int32_t kCardsSound = 246;
  if (!res) return Close();
  // What is still shown by itself belongs to the draw before, which doesn't go on.
  if (!std::exchange(m_alone, {}).empty()) UISys::Mgr().CloseWindow<DrawPlantDisplayPlantUI>();
  m_boxID = static_cast<int32_t>(res->BoxID);
  m_alone = newPlants;
  SetOver(false);
  std::vector<const net::CSBuyBoxPlantEntry*> drawn;
  for (int32_t i = 0; i < res->BuyBoxPlantCount; ++i) {
    const net::CSBuyBoxPlantEntry& entry = *res->BuyBoxPlantList[i];
    Ptr<const ResDef::PlantConfig> row = RowOf(entry.PlantID);
    if (!row) continue;
    drawn.push_back(&entry);
    const bool isKnown = std::find(m_alone.begin(), m_alone.end(), entry.PlantID) != m_alone.end();
    if (!isKnown && IsPrecious(static_cast<int32_t>(row->Quality))) m_alone.push_back(entry.PlantID);
  }
  auto contains = [](const std::vector<int32_t>& plants, int32_t id) {
    return std::find(plants.begin(), plants.end(), id) != plants.end();
  };
  UIButton::PlaySound(kCardsSound);
  m_waiting = static_cast<int32_t>(drawn.size());
  const bool areDealt = m_waiting > 1 && m_cards.size() < drawn.size();
  AdjustIconNum(m_cards, m_waiting, m_tfCards, m_itemCard);
  for (size_t i = 0; i < drawn.size(); ++i) {
    m_cards[i]->InitItem(*drawn[i], contains(newPlants, drawn[i]->PlantID), contains(m_alone, drawn[i]->PlantID));
    m_cards[i]->Appear(areDealt ? DealtAfter(i) : 0,
                       Delegate<void()>::Of<&DrawPlantDisplayAllUI::OnAppeared>(this));
  }
  m_draws->Init(m_boxID, true);
  const DrawCardDataMgr& boxes = DrawCardData();
  DrawCardDataMgr::Box box = boxes.GetDrawCardPoolCfgEntry(m_boxID);
  auto look = box ? boxes.GetDrawCardResourceCfgEntry(box->ResourceID) : nullptr;
  if (look) ShowTickets(*m_purse, static_cast<ResDef::DrawPanelType>(look->DrawCardPanelType));
  if (drawn.empty()) FlipRest();
}

void DrawPlantDisplayAllUI::OnAppeared() {
  if (--m_waiting == 0) FlipNext();
}
void DrawPlantDisplayAllUI::FlipNext() {
  if (m_alone.empty()) return FlipRest();
  const int32_t plantID = m_alone.front();
  for (Handle<DrawPlantItem> card : m_cards) {
    if (card->PlantID != plantID) continue;
    card->Flip(Delegate<void()>::Fn(this, [this, plantID] { OnFlipped(plantID, true); }));
  }
}
void DrawPlantDisplayAllUI::FlipRest() {
  for (Handle<DrawPlantItem> card : m_cards) {
    if (card->IsShownAlone) continue;
    ++m_waiting;
    card->Flip(Delegate<void()>::Fn(this, [this, id = card->PlantID] { OnFlipped(id, false); }));
  }
  if (m_waiting == 0) OnFlipped(0, false);
}
void DrawPlantDisplayAllUI::OnFlipped(int32_t plantID, bool isShownAlone) {
  if (isShownAlone) {
    return UISys::Mgr().ShowFullWindowAsync<DrawPlantDisplayPlantUI>(
        [=](Handle<DrawPlantDisplayPlantUI> window) { window->InitUI(plantID); });
  }
  if (--m_waiting > 0) return;
  m_waiting = 0;
  SetOver(true);
}
void DrawPlantDisplayAllUI::SetOver(bool isOver) {
  if (isOver) ShowsNews();  // whoever still taps to hurry the cards draws no others
  m_isOver = isOver;
  m_goBtnRoot->SetActive(isOver);
  if (Handle<Button> beside = FindChildComponent<Button>("ModalSprite")) beside->Interactable = isOver;
}
void DrawPlantDisplayAllUI::OnPlantClosed(int32_t plantID) {
  if (m_alone.empty() || m_alone.front() != plantID) return;
  m_alone.erase(m_alone.begin());
  FlipNext();
}

static void Share() {
  constexpr int32_t kFailed = 21001334;
  GameClubDataMgr::ShareScreen(G::R(kFailed));
}
void DrawPlantDisplayAllUI::OnClickShareBtn() { Share(); }
void DrawPlantDisplayPlantUI::OnClickShareToGameClubBtn() { Share(); }

void DrawPlantDisplayAllUI::OnClickReturnBtn() {
  GameEvent::Get<IDrawCardUI>().OnShowAllReturn();
  Close();
}

// --- one plant

UIWindowType DrawPlantDisplayPlantUI::GetWindowType() {
  return UISys::Mgr().GetWindow<GetRewardUI>() ? UIWindowType::WindowTop : UIWindowType::WindowNormal;
}
void DrawPlantDisplayPlantUI::OnCreate() {
  constexpr int32_t kSound = 248;
  UIButton::PlaySound(kSound);
  m_model = CreateWidgetByType<UIActorWidget>(m_goPlantModel);
  m_btnShareToGameClub->SetActive(MiniGameLib::IsMiniGame());
}
void DrawPlantDisplayPlantUI::OnDestroy() {
  AudioSys::GameMgr().StopPlantWordAudio();
  if (m_drawn != 0) GameEvent::Get<IDrawCardUI>().OnDisplayNewPlantUIClose(m_drawn);
  ShowRewards();
}

void DrawPlantDisplayPlantUI::InitUI(int32_t plantID) {
  if (std::exchange(m_drawn, plantID) != plantID) ShowPlant(plantID);
}
void DrawPlantDisplayPlantUI::ShowNewPlants(const Ref<DrawPlantDisplayPlantParam>& param) {
  if (m_param) {  // more new plants have come meanwhile
    m_param->awardList = ItemHelper::MergeTwoBootyList(m_param->awardList, param->awardList);
    m_param->newList.insert(m_param->newList.end(), param->newList.begin(), param->newList.end());
    return;
  }
  m_param = param;
  OnClickNextBtn();
}
void DrawPlantDisplayPlantUI::OnClickNextBtn() {
  if (!m_param) return Close();
  while (m_next < m_param->newList.size()) {
    if (ShowPlant(m_param->newList[m_next++])) return ShowsNews();
  }
  ShowRewards();
  Close();
  GameEvent::Get<ITargetGiftUI>().CheckAutoTargetGiftUIPop();
}
void DrawPlantDisplayPlantUI::ShowRewards() {
  constexpr int32_t kShowRewards = 2;
  const Ref<DrawPlantDisplayPlantParam> param = std::exchange(m_param, nullptr);
  if (!param || param->endType != kShowRewards) return;
  ShowPrizes({.Awards = param->awardList,
              .PopsIn = true,
              .WithExperience = param->bShowExp,
              .IsApart = param->isApartAward});
}

bool DrawPlantDisplayPlantUI::ShowPlant(int32_t plantID) {
  Ptr<const ResDef::PlantConfig> row = RowOf(plantID);
  if (!row) return false;
  const auto quality = static_cast<int32_t>(row->Quality);
  const bool isRed = quality >= COLOR_RED, isGold = quality == COLOR_CHEN;
  for (Handle<UIEffectGo>* effect : {&m_burst, &m_glow}) {
    if (*effect) DestroyUIEffect(std::exchange(*effect, nullptr));
  }
  m_burst = CreateUIEffect(isRed    ? EffectDrawPlantBoomRed
                           : isGold ? EffectDrawPlantBoomGold
                                    : EffectDrawPlantBoomZi,
                           m_tfEffHdBoom);
  m_glow = CreateUIEffect(isRed    ? EffectDrawPlantAppearRed
                          : isGold ? EffectDrawPlantAppearGold
                                   : EffectDrawPlantAppearZi,
                          m_tfEffHuode);
  m_goSpNode->SetActive(row->SPType != 0);
  CreateWidget<PlantAttrTypeItem>(m_itemAttrType)->ShowElement(static_cast<int32_t>(row->MagicType));
  m_textPlantName->SetText(row->Name);
  if (quality >= COLOR_ZI) {
    m_textPlantName->Tint = DrawPlantBoxHelper::GetDisplayPlantNameColor(quality);
    VqUIUitl::SetQexOutlineColor(m_textPlantName->GetNode(),
                                 DrawPlantBoxHelper::GetDisplayPlantNameOutlineColor(quality));
  }
  m_textTag->SetText(PlantUIHelper::GetPlantTagStr(*row));
  UISpriteHelper::SetSprite(m_imgQuality, UICommonCfg::GetPlantQualityImgNameJ(quality));
  m_textQuality->SetText(UICommonCfg::GetQualityName(quality));
  m_model->UpdateModel(static_cast<uint32_t>(row->ModelID));
  AudioSys::GameMgr().PlayPlantWordAudio(plantID);
  return true;
}
