#include "features/challenges/tour/main_tour_ui.h"

#include <algorithm>

#include "client/audio/audio_sys.h"
#include "config/rows/activity.h"
#include "config/rows/chapter.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "game/advert/ad_data_mgr.h"
#include "game/benefit/benefits.h"
#include "game/event/IADLogic.h"
#include "game/event/ITourUI.h"
#include "game/event/ImonthlyCard.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/red_point/red_points.h"
#include "game/save/save_records.h"
#include "game/tables/common_effect_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/texture_change_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "game/tour/tour_data_mgr.h"
#include "proto/result.h"
#include "proto/role_data.h"
#include "ui/item/booty_helper.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/style/festival_theme_change_helper.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::CurrencyType;

namespace {
constexpr auto kAdvert = ResDef::AdType::AD_TYPE_QUICK_FINISH_BATTLE;
// How many quick tours at once: the server knows each choice by its parameter.
constexpr FuncIdDef kMultiples[] = {FuncIdDef::TourRatioFirst, FuncIdDef::TourRatioSecond,
                                    FuncIdDef::TourRatioThird};

int32_t Param(FuncIdDef param) { return ParamConfigMgr::Instance().GetIntParam(param); }
// None when the player hasn't got that privilege.
Ref<net::CSPrivilegeEntry> Privilege(PrivilegeType type) {
  return PrivilegeDataMgr::Instance().GetPrivilegeData(static_cast<int32_t>(type));
}
bool IsUnlimited() { return static_cast<bool>(Privilege(PrivilegeType::PRIVILEGE_TYPE_QUIK_TOUR)); }
bool HasReward() {
  const Ref<net::CSBootyAwardList> found = TourData().GetHangTourAwardInfo();
  return found && found->AwardItemCnt > 0;
}

// In seconds. Month cards make it longer.
int32_t LongestTour() {
  const int32_t usual = Param(FuncIdDef::TourMaxTime);
  const Ref<net::CSPrivilegeEntry> more = Privilege(PrivilegeType::PRIVILEGE_TYPE_ADD_TOUR_TIME);
  if (!more || !MonthlyCardDataMgr::CheckActiveIsOpen()) return usual;
  return static_cast<int32_t>(int64_t{usual} * (more->Val + 100) / 100);
}
}  // namespace

void MainTourCurrencyItem::InitItem(uint32_t itemId, int32_t num) {
  m_showData = BootyHelper::GetBaseShowData(itemId, num, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  UISpriteHelper::SetSprite(m_imgIcon, m_showData->Icon);
  m_textNum->SetText(Format("+{0}", num));
}
void MainTourCurrencyItem::OnClickClickBtn() { BootyHelper::CommonClickFunc(m_showData); }

void MainTourUI::RegisterEvent() {
  AddUIEvent<&MainTourUI::RefreshTourInfo>(ITourUI_Event::OnRefreshTourInfo);
  AddUIEvent<&MainTourUI::RefreshAD>(IADLogic_Event::OnADDataChange);
  AddUIEvent<&MainTourUI::MonthCard>(ImonthlyCard_Event::OnMonthlyDataChange);
}

void MainTourUI::OnCreate() {
  ShowScene();
  UISys::Mgr().SetPaid(m_btnTour->GetNode(), true);
  using ResDef::ChapterType, ResDef::LevelDifficultType;
  const auto chapter = LevelTables().GetChapterCfg(
      ActorHelper::GetMaxPassChapterID(LevelDifficultType::DifficultNormal, ChapterType::CHAPTER_TYPE_NORMAL));
  if (!chapter) return;
  m_textCharter->SetText(G::R(20240003, chapter->ChapterNum, chapter->Name));
  m_quickTourTiLi = chapter->TourCostStma;
  RefreshMultiple();
  for (const ResDef::ChapterHangDropCurrency& drop : chapter->HangDropCurrency) {
    if (drop.Type == 0 || drop.Num <= 0) continue;
    CreateWidgetByPrefab<MainTourCurrencyItem>(m_itemCurrency, m_tfCurrencyRoot)->InitItem(drop.Type, drop.Num);
  }
  RefreshTourInfo();
  StartSounds();
}
// After a login it comes by itself, above the button that begins a battle.
void MainTourUI::OnAsked(const std::vector<int32_t>& byItself) {
  if (byItself.empty()) return;
  for (Handle<Button> button : {m_btnTour, m_btnADBuy}) UISys::Mgr().SetNewlyPaid(button->GetNode());
}
void MainTourUI::OnDestroy() {
  for (uint32_t sound : m_sounds) AudioSys::GameMgr().StopAudioClip(sound);
  GameEvent::Get<ITourUI>().OnMainTourUIClose();
}

void MainTourUI::ShowScene() {
  constexpr uint32_t kScene = 11, kFireworks = 226;
  const bool isSpring = FestivalThemeChangeHelper::IsSpringFestival();
  if (const auto scene = CommonEffectConfigMgr::Instance().GetCommonSpineCfg(kScene)) {
    const std::string& path = scene->EffectPath;
    CreateWidgetByResPath<UISpineWidget>(
        isSpring ? TextureChangeCfgMgr::Instance().GetSpringSpineActPath(path) : path, m_tfYouLi);
  }
  if (isSpring) CreateUIEffect(kFireworks, m_tfFirework);
}
// Plays the sound of the garden, and that of steps: another one goes on after the first four.
void MainTourUI::StartSounds() {
  constexpr int32_t kGarden = 219, kFourSteps = 220, kTenSteps = 221;
  constexpr float kAfterFourSteps = 1.45f;
  const auto play = [this](int32_t sound) { m_sounds.push_back(AudioSys::GameMgr().PlayAudioEffect(sound)); };
  play(kGarden);
  play(kFourSteps);
  After("MainTourUI.Steps", kAfterFourSteps, [=] { play(kTenSteps); });
}

void MainTourUI::RefreshMultiple() {
  const bool canChoose =
      FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_TOUR_RATIO) && IsUnlimited();
  m_goMultiple->SetActive(canChoose);
  if (canChoose) m_selectMultipleIndex = Saved<FastTourSaveData>().m_lastFastTourMutiple;
  ShowMultiple();
}
void MainTourUI::ShowMultiple() {
  m_selectMultipleIndex = std::clamp(m_selectMultipleIndex, 0, static_cast<int32_t>(std::size(kMultiples)) - 1);
  const int32_t multiple = Param(kMultiples[m_selectMultipleIndex]);
  m_textConsume->SetText(Format("{0}", m_quickTourTiLi * multiple));
  m_textCost->SetText(G::R(21101001, multiple));
  m_textCostTip->SetText(G::R(21101002, multiple));
}
void MainTourUI::ChooseMultiple(int32_t index) {
  constexpr float kShown = 2;
  m_selectMultipleIndex = index;
  ShowMultiple();
  if (m_goCostTip->ActiveSelf()) return;
  m_goCostTip->SetActive(true);
  After<&MainTourUI::HideCostTip>("MainTourUI.CostTip", kShown);
}

void MainTourUI::RefreshTourInfo() {
  const Ref<net::CSBootyAwardList> found = TourData().GetHangTourAwardInfo();
  if (!found) return ShowTip("协议CS_CMD_NOTIFY_TOUR_DATA:12320 数据为空");
  ShowRewards(*this, m_rewardList, *found, m_rectItemRoot, m_itemReward);
  m_goNoReward->SetActive(!HasReward());
  m_tfReceiveRedNode->SetActive(HasReward());
  m_tfTourRedNode->SetActive(TourData().IsShowFastTourRedDot());
  RefreshAD();
  MonthCard();
}
void MainTourUI::RefreshAD() {
  const AdDataMgr& adverts = AdData();
  const int32_t left = adverts.GetAdCanWatchNum(kAdvert);
  m_btnADBuy->SetActive(adverts.IsCanWatchAD(kAdvert));
  m_textAdTime->SetText(G::R(left >= 1 ? 21001291 : 21001290, left));
}
void MainTourUI::MonthCard() {
  const float left = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::QuickTourDailyLimitCnt) -
                     static_cast<float>(TourData().QuiTourCnt());
  m_textMonthlyCardTips->SetText(IsUnlimited() ? G::R(21001294) : G::R(left > 0 ? 21001293 : 21001292, left));
  const bool areCardsSold = FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_MONTHLY_CARD, false);
  m_btnMootCard->SetActive(!IsUnlimited() && areCardsSold);

  const int32_t longest = LongestTour();
  m_textGuajiMaxTime->SetText(G::R(21001289, static_cast<float>(longest) / 3600));
  const uint32_t end = TourData().GetTourStartTimestamp() + static_cast<uint32_t>(longest);
  Countdown::Show(m_textTime, end, [longest](int32_t secondsLeft) {
    const int32_t passed = std::clamp(longest - secondsLeft, 0, longest);
    return G::R(21001295, TimeUtil::GetFormatTime(passed, FormatTimeType::DayToHourMinSecType));
  });
}

void MainTourUI::OnClickTourBtn() {
  if (!CurPlayer()) return;
  const uint32_t stamina = CurPlayer()->GetMoney(CurrencyType::CURRENCY_STMA);
  if (stamina < static_cast<uint32_t>(m_quickTourTiLi)) return ShowTip(21001288);
  if (std::exchange(Saved<FastTourSaveData>().m_lastFastTourMutiple, m_selectMultipleIndex) !=
      m_selectMultipleIndex)
    Saved<FastTourSaveData>().Save();
  TourNetMgr::DrawQuickTourBootyReq(static_cast<int32_t>(kMultiples[m_selectMultipleIndex]));
}
void MainTourUI::OnClickADBuyBtn() { AdData().ShowAd(kAdvert); }
void MainTourUI::OnClickReceiveBtn() {
  if (!HasReward()) return ShowTip(20240002);
  TourNetMgr::Instance().DrawHangTourBootyReq();
}
void MainTourUI::OnClickMootCardBtn() {
  UIJumpMgr::Instance().JumpUI(static_cast<uint32_t>(UiWindowIdEnum::MonthlyCardUI));
  Close();
}

void InGame_tour() {
  constexpr auto kFunction = ResDef::FuncType::FUNC_TYPE_TOUR;
  RegisterWindows<MainTourUI>();
  AddMainButton(kFunction, {MainButtonPlace::LowerLeft, 10},
                {.Click = [] { UISys::Mgr().ShowWindowAsync<MainTourUI>(); }});
  AddRedPoint(kFunction, &HasReward, ITourUI_Event::OnRefreshTourInfo);
}
