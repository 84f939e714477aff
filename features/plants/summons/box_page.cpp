#include "features/plants/summons/box_page.h"

#include "base/format.h"
#include "client/audio/audio_sys.h"
#include "config/rows/activity.h"
#include "config/rows/build.h"
#include "config/rows/plant_display.h"
#include "engine/motion/tween.h"
#include "engine/ui/toggle.h"
#include "features/plants/summons/draw_result.h"
#include "features/plants/summons/summon_button.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/IPlantUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/ITargetGiftUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/item_config_data.h"
#include "game/player/items/item_helper.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/save/save_records.h"
#include "game/shop/shop_net_mgr.h"
#include "game/summons/draw_card_data_mgr.h"
#include "game/summons/draw_card_net_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"
#include "ui/confirm/draw_plant_box_helper.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/plant_item/plant_item_style1.h"
#include "ui/reward/show_prizes.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

static constexpr auto kAdvert = ResDef::AdType::AD_TYPE_ONE_DRAW;

// --- a box

void DrawBoxPage::RegisterEvent() {
  RefreshOn<&DrawBoxPage::Refresh>(IShopLogicEvent_Event::OnBuyBoxSrvCfgChange,
                                   IShopLogicEvent_Event::OnBuyBoxSrvDataChange, IADLogic_Event::OnADDataChange,
                                   IActorLogicEvent_Event::OnMainPlayerBagDataChange,
                                   IActorLogicEvent_Event::OnMainPlayerLevelChange);
  AddUIEvent<&DrawBoxPage::OnDrawCardRes>(IDrawCardUI_Event::OnDrawCardRes);
  AddUIEvent<&DrawBoxPage::OnShown>(IDrawCardUI_Event::OnDrawCardShowAllClose);
}
void DrawBoxPage::OnCreate() {
  m_draws = CreateWidget<DrawButtons>(m_itemDraws);
  m_blessing = CreateWidget<BlessingSlot>(m_itemBlessing);
  m_toggleSkipAnim->SetIsOnSilently(Skips());
  ChooseBox();
  RefreshSoon<&DrawBoxPage::Refresh>();
  DrawCardData().SetHasOpenUI(true);
}
void DrawBoxPage::OnDestroy() {
  EndDraw();
  ShowRewards();
}

void DrawBoxPage::Refresh() {
  if (m_boxID == 0) ChooseBox();
  Box box = DrawCardData().GetDrawCardPoolCfgEntry(m_boxID);
  auto record = DrawCardData().GetDrawCardPoolData(m_boxID);
  if (box && record) ShowBox(*box, *record);
}
void DrawBoxPage::ChooseBox() {
  using enum ResDef::DrawPanelType;
  auto boxes = DrawCardData().GetUnlockBuyBoxCfgList(IsLimited() ? DRAW_PANEL_TYPE_UP : DRAW_PANEL_TYPE_COMMOD);
  if (boxes.empty()) return;
  m_boxID = boxes[0]->BoxID;
  m_draws->Init(m_boxID, false);
  m_blessing->Init(m_boxID);
}
void DrawBoxPage::ShowBox(const net::CSBuyBoxConfigEntry& box, const net::CSBuyPlantBoxEntry& record) {
  constexpr int32_t kSureAfter = 20370005, kFree = 20370001, kWithAdverts = 2;
  if (auto look = DrawCardData().GetDrawCardResourceCfgEntry(box.ResourceID)) {
    ShowBackground(*look);
    UISpriteHelper::SetSprite(m_imgBox, look->BoxIcon);
  }
  const auto ticket = static_cast<uint32_t>(box.TenCostItemID);
  const auto goods = ItemConfigDataMgr::GetItemConfig(ticket);
  UISpriteHelper::SetSprite(m_imgCurrency, goods ? goods->IconName() : "");
  m_textOwnCurrency->SetText(Format("x{0}", ActorHelper::GetItemCountByItemId(ticket)));
  m_textLeftTimes->SetText(G::R(kSureAfter, record.EnsureCnt));
  m_draws->Refresh();  // a draw may have become free
  const AdDataMgr& adverts = AdData();
  m_btnADBuy->SetActive(box.BoxType == kWithAdverts && adverts.IsCanWatchAD(kAdvert));
  const int32_t most = adverts.GetAdMaxWatchNum(kAdvert);
  m_textADBuy->SetText(Format("{0}({1}/{2})", G::R(kFree), most - adverts.GetAdCanWatchNum(kAdvert), most));

  Countdown::Show(m_textTime, DrawCardData().NextFreeDraw(box.BoxID),
                  [self = Handle<DrawBoxPage>(this)](int32_t seconds) {
                    constexpr int32_t kFreeIn = 20370011;
                    if (seconds > 0)
                      return G::R(kFreeIn, TimeUtil::GetFormatTime(seconds, FormatTimeType::DayHourMinSecType));
                    if (self) self->RefreshSoon<&DrawBoxPage::Refresh>();
                    return std::string();
                  });
}

void DrawBoxPage::ShowBackground(const net::CSBuyBoxResourceConfigEntry& look) {
  UISpriteHelper::SetSprite(m_imgBg, look.BoxBg);
}

bool& DrawBoxPage::Skips() const {
  return IsLimited() ? DrawCardDataMgr::AutoSkipDrawCardAnimUp : DrawCardDataMgr::AutoSkipDrawCardAnim;
}
void DrawBoxPage::OnToggleSkipAnimChange(bool isOn) {
  Skips() = isOn;
  SaveSetting(IsLimited() ? SystemSaveData::skipDrawUpAnim : SystemSaveData::skipDrawCardAnim, isOn);
}
void DrawBoxPage::OnClickADBuyBtn() { AdData().ShowAd(kAdvert); }
void DrawBoxPage::OnClickChanceViewBtn() { OpenWindow("DrawPlantChancePreviewUI", {m_boxID}); }

// --- a draw: the box opens, the cards are shown, then the rewards

// The plants among the results that the player hasn't had before.
static std::vector<int32_t> NewPlantsOf(const net::CSBuyPlantBoxRes& res) {
  std::vector<int32_t> plants;
  for (int32_t i = 0; CurPlayer() && i < res.BuyBoxPlantCount; ++i) {
    const int32_t id = res.BuyBoxPlantList[i]->PlantID;
    Ref<PlantData> plant = CurPlayer()->PlantDataMgr->GetPlantData(id);
    const bool isListed = std::find(plants.begin(), plants.end(), id) != plants.end();
    if (plant && plant->IsNew() && !isListed) plants.push_back(id);
  }
  return plants;
}

void DrawBoxPage::OnDrawCardRes(const Ref<net::CSBuyPlantBoxRes>& res) {
  if (static_cast<int32_t>(res->BoxID) != m_boxID) return;
  const bool isAgain = std::exchange(DrawPlantBoxHelper::IsReDraw, false);
  const bool isRefused = res->Result->Ret != 0;
  // Earlier rewards are shown with the new ones: alone they would cover the box, and look like what it holds.
  const Ref<net::CSBootyAwardList> earlier = isRefused ? nullptr : std::exchange(m_rewards, nullptr);
  // After a refusal the cards of the limited box stay as they are.
  if (isAgain && (isRefused ? !IsLimited() : !Skips())) UISys::Mgr().CloseWindow<DrawPlantDisplayAllUI>();
  if (isRefused && !m_res) ShowRewards();  // he has left the cards: the earlier ones have waited for this draw
  if (isRefused) return;
  m_res = res;
  m_newPlants = NewPlantsOf(*res);
  m_rewards = ItemHelper::MergeTwoBootyList(earlier, res->BootyList);
  DrawPlantBoxHelper::IsDrawing = true;
  if (Skips()) return ShowCards();
  Animate();
}
void DrawBoxPage::Animate() {
  constexpr int32_t kSound = 245, kLimitedSound = 261, kShakes = 8;
  const float seconds = IsLimited() ? 1.95f : 2.56f;
  const float large = IsLimited() ? 1.05f : 1.18f;  // the plants of the limited box fill the screen
  GameEvent::Get<IDrawCardUI>().OnIsAnimationingChange(true);
  if (!IsLimited()) GameEvent::Get<IDrawCardUI>().SetTabActiveAction(false);
  EndTimer(m_soundTimer);
  AudioSys::GameMgr().StopAudioClip(m_sound);  // who draws again doesn't wait for its end
  m_sound = AudioSys::GameMgr().PlayAudioEffect(IsLimited() ? kLimitedSound : kSound);
  AudioSys::GameMgr().FadeOutBgm();
  Replay(m_flash, IsLimited() ? EffectUpPoolDrawCardPage_ZhuanChang : EffectDrawPlantDrawAnim, m_tfEffDraw);
  Tween::Scale(m_goStage.Get(), {large, large, 1}, seconds / (2 * kShakes))
      .PingPong(kShakes)
      .Unscaled()
      .Done(Delegate<void()>::Of<&DrawBoxPage::ShowCards>(this))
      .Start();
}
// The sound of the limited box ends before the music comes back.
void DrawBoxPage::ShowCards() {
  constexpr float kSoundEnds = 0.75f;
  if (m_flash) m_flash->SetActive(false);
  GameEvent::Get<IDrawCardUI>().OnIsAnimationingChange(false);
  if (IsLimited() && m_sound != 0) {
    m_soundTimer = AfterReal<&DrawBoxPage::EndSound>("DrawUpBoxPage.StopDrawCardAudio", kSoundEnds);
  } else {
    AudioSys::GameMgr().FadeInBgm();
  }
  UISys::Mgr().ShowWindowAsync<DrawPlantDisplayAllUI>(
      [this](Handle<DrawPlantDisplayAllUI> window) { window->InitUI(m_res, m_newPlants); }, true, false);
}
void DrawBoxPage::EndSound() {
  AudioSys::GameMgr().StopAudioClip(std::exchange(m_sound, 0));
  AudioSys::GameMgr().FadeInBgm();
}
void DrawBoxPage::EndDraw() {
  if (!std::exchange(m_res, nullptr)) return;
  DrawPlantBoxHelper::IsDrawing = false;
  AudioSys::GameMgr().FadeInBgm();
  GameEvent::Get<ITargetGiftUI>().CheckAutoTargetGiftUIPop();  // gifts have waited for its end
}
// The new plants of this draw have been celebrated already.
void DrawBoxPage::OnShown(int32_t boxID) {
  if (boxID != m_boxID) return;
  GameEvent::Get<IDrawCardUI>().SetTabActiveAction(true);
  EndDraw();
  RefreshSoon<&DrawBoxPage::Refresh>();
  // While a further draw is under way, they wait for what it brings, or until he leaves the hall.
  if (!ShopNetMgr::Instance().IsBoxAwaited()) ShowRewards();
}
void DrawBoxPage::ShowRewards() {
  Ref<net::CSBootyAwardList> rewards = std::exchange(m_rewards, nullptr);
  if (!CurPlayer()) return;
  ShowPrizes({.Awards = rewards, .PopsIn = true});
}

// --- the box that is open for some days

// The box may have a picture of its own, and a figure above it. Without them it looks like any box.
void DrawUpBoxPage::ShowBackground(const net::CSBuyBoxResourceConfigEntry& look) {
  DrawBoxPage::ShowBackground(look);
  UISpriteHelper::SetSprite(m_imgBg, Format("up_bg{0}", look.ResourceID));
  const std::string path = "UiSpineModel/UpBg/" + look.BoxBg;
  if (std::exchange(m_figurePath, path) == path) return;
  if (m_figure) m_figure->Destroy();
  m_figure = CreateWidgetByResPath<UISpineWidget>(path, m_tfBgRoot);
  PlayFigure();
}
void DrawUpBoxPage::PlayFigure() {
  if (!m_figure) return;
  m_figure->SetSpineAnimation("appear", false, true);
  m_figure->SetSpineAnimationDelay("idle", true, false, m_figure->GetSpineAnimationDuration("appear"));
}

void DrawUpBoxPage::OnPageShowed(int32_t, int32_t) {
  PlayFigure();
  Box box = DrawCardData().GetDrawCardPoolCfgEntry(m_boxID);
  auto sounds = box ? PlantTables().GetUpPoolAudioConfigByPoolID(box->ResourceID) : nullptr;
  if (!sounds) return;
  StopSounds();
  m_music = AudioSys::GameMgr().PlayAudioEffect(sounds->UpPoolAudioID);
  m_voice = AudioSys::GameMgr().PlayAudioEffect(sounds->UpPoolSpeakAudioID);
}
void DrawUpBoxPage::StopSounds() {
  for (uint32_t sound : {m_music, m_voice}) AudioSys::GameMgr().StopAudioClip(sound);
}
void DrawUpBoxPage::OnDestroy() {
  StopSounds();
  DrawBoxPage::OnDestroy();
}

static std::string NameOf(uint32_t plantID) {
  auto row = PlantTables().GetPlantConfig(static_cast<int32_t>(plantID));
  return row ? row->Name : "";
}
void DrawUpBoxPage::ShowBox(const net::CSBuyBoxConfigEntry& box, const net::CSBuyPlantBoxEntry& record) {
  constexpr int32_t kSureAfter = 20710002, kPlants = 2;
  DrawBoxPage::ShowBox(box, record);
  Countdown::Show(m_textTime, record.ActivityEndTime, [](int32_t seconds) {
    constexpr int32_t kOpenFor = 20710003;
    return seconds <= 0 ? G::R(texts::kActivityIsOver)
                        : G::R(kOpenFor, TimeUtil::GetFormatTime(seconds, FormatTimeType::DayHourMinSecType));
  });
  auto pool = DrawCardData().GetUpBoxCfgByPoolID(box.UPPoolID);
  m_goBox->SetActive(!pool);
  if (!pool) return;
  const auto& plants = pool->UPPlantCfgs;
  m_textLeftTimes->SetText(
      G::R(kSureAfter, record.UpEnsureCnt, NameOf(plants[0]->PlantID), NameOf(plants[1]->PlantID)));
  AdjustIconNum(m_plants, kPlants, m_tfPlantInfoRoot, m_itemPlantInfo);
  for (size_t i = 0; i < m_plants.size(); ++i) m_plants[i]->InitItem(*plants[i]);
}

// --- one of the limited box's plants

void DrawUpPlantInfoItem::BindMemberProperty() {
  m_like = CreateWidget<CommGiveLikeWidget>(m_itemGiveLike);
  m_video = CreateWidget<VideoBtnItem>(m_itemVideo);
  m_like->Init(Delegate<void()>::Of<&DrawUpPlantInfoItem::OnLike>(this));
  BindClickEvent<&DrawUpPlantInfoItem::OnTap>(this);
}
void DrawUpPlantInfoItem::RegisterEvent() {
  AddUIEvent<&DrawUpPlantInfoItem::RefreshLikes>(IDrawCardUI_Event::OnUpdateUpPoolLikeData);
}
void DrawUpPlantInfoItem::InitItem(const net::CSUpBoxPlantEntry& entry) {
  m_go->GetRect()->Anchored = {entry.DescPosX, entry.DescPosY};
  const auto plantID = static_cast<int32_t>(entry.PlantID);
  const bool isShown = std::exchange(m_plantID, plantID) == plantID;
  RefreshLikes();
  auto row = PlantTables().GetPlantConfig(m_plantID);
  if (!row || isShown) return;
  m_goSpNode->SetActive(row->SPType != 0);
  m_textPlantName->SetText(row->Name);
  m_textPlantDesc->SetText(PlantUIHelper::GetPlantTagStr(*row));
  UISpriteHelper::SetSprite(m_imgPlant, row->CardIcon);
  const auto quality = static_cast<int32_t>(row->Quality);
  UISpriteHelper::SetSprite(m_imgPlantQuality, UICommonCfg::GetPlantQualityImgNameJ(quality));
  m_textQuality->SetText(UICommonCfg::GetQualityName(quality));
  CreateUIEffect(UICommonCfg::GetQualityPZEffName(quality, !IsNormal(*row)), m_tfEffPzNode);
  m_video->InitPlantID(m_plantID);
}
void DrawUpPlantInfoItem::RefreshLikes() {
  auto likes = DrawCardData().GetDbCSUpPoolLikeEntry(kLikes, m_plantID);
  m_like->Show(static_cast<bool>(likes));
  if (!likes) return;
  const bool canLike = static_cast<int32_t>(likes->MineLikeCnt) < DrawCardData().MaxCanGiveLikeCnt;
  m_like->SetLikeNum(static_cast<uint32_t>(likes->TotalLikeCnt));
  m_like->SetGray(!canLike);
  m_like->SetRedPointActive(canLike);
}
void DrawUpPlantInfoItem::OnLike() {
  auto likes = DrawCardData().GetDbCSUpPoolLikeEntry(kLikes, m_plantID);
  if (likes && static_cast<int32_t>(likes->MineLikeCnt) < DrawCardData().MaxCanGiveLikeCnt) {
    DrawCardNetMgr::Instance().UpPoolGiveLikeReq(kLikes, static_cast<uint32_t>(m_plantID));
  }
}
void DrawUpPlantInfoItem::OnTap(Handle<DrawUpPlantInfoItem>) {
  auto row = PlantTables().GetPlantConfig(m_plantID);
  if (!row || !CurPlayer()) return;
  Ref<PlantData> plant = CurPlayer()->PlantDataMgr->GetPlantData(m_plantID);
  if (IsNormal(*row)) {
    GameEvent::Get<IPlantUI>().OnShowNormalDetailUI(plant);
  } else {
    GameEvent::Get<IPlantUI>().OnShowHybridDetailUI(plant);
  }
}
